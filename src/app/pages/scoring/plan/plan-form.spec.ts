/*
 * Checks the two ends of a plan: `PlanForm`, which turns a picked engineering and typed texts into
 * a record, and `planDetails`, which turns a record into labelled rows. Both work on the same
 * small dictionary and list of units. The form tests mostly start from `picked()`, change one
 * thing and compare the record with that of an untouched pick, which shows which ids survive a
 * change.
 */
import type { InspectionPlanRecord } from '@api/records/inspection.record';
import type { ProjectCompanyRecord } from '@api/records/project.record';
import type { UsableProject } from '@offline/supervised-projects';
import { planDetails } from './plan-details';
import { PlanForm } from './plan-form';

/**
 * Keys are texts here and numbers there, and the engineering below has them the other way round
 * for progress and street (1024 against '1024', '4' against 4), so a label is found only if the
 * lookup ignores the type.
 */
const DICTIONARY = [
  { type: 2, key: '1024', value: '主体' },
  { type: 256, key: 4, value: '西溪街道' },
  { type: 2048, key: '1', value: '普通房建' },
];
const GARAGE: UsableProject = { id: 'A1', name: '地下车库', extend: { id: 'A1', progressType: 1024, area: '4', type: '1' } };
/**
 * The supervisor stands first and a company of another kind in between, so the form has to pick
 * units by `orgType` and not by position.
 */
const UNITS: ProjectCompanyRecord[] = [
  { orgType: 1, orgId: 'S', orgName: '监理公司' },
  { orgType: 4, orgId: 'O', orgName: '投资公司' },
  { orgType: 2, orgId: 'C', orgName: '三建' },
];
/**
 * A fresh id differs at each run, so only its shape can be compared: digits, a dash and 32 hex
 * digits.
 */
const NEW_ID = expect.stringMatching(/^\d+-[0-9a-f]{32}$/);

function picked(dictionary = DICTIONARY): PlanForm {
  const form = new PlanForm();
  form.setEngineering(GARAGE, dictionary);
  form.setUnits(UNITS);
  return form;
}

describe('the form of a new plan', () => {
  it('asks for what is missing, in the order of its rows', () => {
    const form = new PlanForm();
    // Each message stands beside the entry that answers it, so the next message can only come once
    // that entry counts. The name of a single blank in the first step must still be reported as
    // missing. `UNITS.slice(1)` leaves out the supervisor, which keeps the message for 监理单位 due.
    const steps: [string, () => unknown][] = [
      ['请选择监管类别', () => Object.assign(form.data, { isTrdSuperviseName: '其他', name: ' ' })],
      ['请选择工程名称', () => (form.data.name = '车站')],
      ['请选择工程类型', () => (form.data.machNumber = '市政')],
      ['请填写形象进度', () => (form.imageProgress = '基础')],
      ['请填写街道区域', () => (form.area = '临江街道')],
      ['请填写施工单位', () => form.setUnits(UNITS.slice(1))],
      ['请填写监理单位', () => (form.units[1].orgName = '监理公司')],
      ['请选择参与人员', () => (form.users = [{ userId: '1', name: '李工' }])],
    ];
    for (const [message, enter] of steps) {
      expect(form.missing()).toBe(message);
      enter();
    }
    expect(form.missing()).toBeUndefined();
  });

  // The keys are those of the engineering itself, with 1024 as a number, while the texts come from
  // the dictionary.
  const site = { imageProgress: 1024, otherInfo: '4', securityOfficeName: '主体', securityMemberName: '西溪街道' };
  const contractor = { companyName: '三建', companyID: 'C', type: 2 };
  const supervisor = { companyName: '监理公司', companyID: 'S', type: 1 };
  const untouched = { projectId: 'A1', planSuperviseDto: site, planCompanyDtos: [contractor, supervisor] };

  // The last column holds only what differs from `untouched`. The spread is shallow, so a changed
  // `planSuperviseDto` or `planCompanyDtos` has to be given whole.
  it.each<[string, (form: PlanForm) => unknown, InspectionPlanRecord | object]>([
    ['a pick under another category keeps its ids', (form) => (form.data.isTrdSupervise = 1), {}],
    ['another name is tied to no engineering', (form) => (form.data.name = '车站'), { projectId: undefined }],
    [
      'a corrected progress goes without its key',
      (form) => (form.imageProgress = '主体封顶'),
      { planSuperviseDto: { ...site, imageProgress: undefined, securityOfficeName: '主体封顶' } },
    ],
    [
      'a corrected street goes without its key',
      (form) => (form.area = '东溪街道'),
      { planSuperviseDto: { ...site, otherInfo: undefined, securityMemberName: '东溪街道' } },
    ],
    [
      'a unit that was typed over is a new one',
      (form) => (form.units[0].orgName = '四建'),
      { planCompanyDtos: [{ companyName: '四建', companyID: NEW_ID, type: 2 }, supervisor] },
    ],
    [
      'an engineering without units leaves none of the earlier ones',
      (form) => {
        // This drops the picked units, so typing the old name again brings a new id and not 'S'.
        form.setUnits(null);
        form.units[1].orgName = '监理公司';
      },
      {
        planCompanyDtos: [
          { companyName: '', companyID: NEW_ID, type: 2 },
          { ...supervisor, companyID: NEW_ID },
        ],
      },
    ],
  ])('%s', (_, change, differences) => {
    const form = picked();
    change(form);
    // The rest of the plan holds a random id and today's dates, so only the fields that depend on
    // the pick are compared.
    const { projectId, planSuperviseDto, planCompanyDtos } = form.toPlan();
    expect({ projectId, planSuperviseDto, planCompanyDtos }).toEqual({ ...untouched, ...differences });
  });

  it.each<[string, (form: PlanForm) => unknown, object]>([
    ['is typed in', (form) => (form.data.name = '车站'), { name: '车站', projectId: null }],
    [
      'the register knows less of',
      (form) => form.setEngineering({ id: 'A2', name: '教学楼', extend: { id: 'A2' } }, DICTIONARY),
      { name: '教学楼', projectId: 'A2', extendCode: null, planSuperviseDto: { imageProgress: null, otherInfo: null } },
    ],
  ])('keeps nothing of a failed try, which the server may have, for an engineering that %s', (_, change, expected) => {
    const form = picked();
    change(form);
    // JSON leaves out `undefined` but keeps `null`, so this sees what would really be sent: a
    // repeated try has to name the empty fields.
    expect(JSON.parse(JSON.stringify(form.toPlan(true)))).toMatchObject(expected);
  });

  it('leaves the texts of a pick empty where the dictionary has not come', () => {
    const form = picked([]);
    // The code '1' comes from the engineering itself and stays; only the three texts need the
    // dictionary.
    expect([form.data.extendCode, form.data.machNumber, form.imageProgress, form.area]).toEqual(['1', '', '', '']);
  });
});

describe('the details of a plan', () => {
  // 封顶 differs on purpose from 主体, the dictionary's text for 1024, so a row shows which source it
  // was read from. The street key '8' is in no dictionary entry, so 南塘街道 is the fallback in each
  // case.
  const plan: InspectionPlanRecord = {
    id: 'P',
    isTrdSuperviseName: '省管项目',
    planSuperviseDto: { imageProgress: '1024', securityOfficeName: '封顶', otherInfo: '8', securityMemberName: '南塘街道' },
    planCompanyDtos: [
      { companyName: '四建', companyID: '1', type: 2 },
      { companyName: '原监理', companyID: '2', type: 1 },
    ],
  };

  // For '2', the district's category, progress and units come from the dictionary and `UNITS`. For
  // 1 the plan's own texts stand. The last value matches no category, so even the category's name
  // is taken from the plan.
  it.each([
    ['2', ['区住建局管项目', '主体', '南塘街道', '三建', '监理公司']],
    [1, ['市管项目', '封顶', '南塘街道', '四建', '原监理']],
    ['省管项目', ['省管项目', '封顶', '南塘街道', '四建', '原监理']],
  ])('of the category %j read %j', (isTrdSupervise, expected) => {
    const values = planDetails({ ...plan, isTrdSupervise }, DICTIONARY, UNITS).map(({ value }) => value);
    // The plan fills five of the ten rows; the filter drops the others.
    expect(values.filter(Boolean)).toEqual(expected);
  });

  it.each([null, { id: 'P', name: null, checkDate: null, planSuperviseDto: null, planCompanyDtos: null, planUsersDtos: null }])(
    'are ten empty rows for %j',
    (empty) => expect(planDetails(empty, [], null).map(({ value }) => value ?? '')).toEqual(Array(10).fill('')),
  );
});
