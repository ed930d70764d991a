/*
 * Tests how documents are filled in, reopened and saved, on one small project whose tables the
 * cases share. completeOrder takes a draft through subject, party and items in the order the form
 * needs; a case then changes something and looks at isComplete, the offered lists or toRecord.
 * Stored orders come about the same way: the record of a complete draft, altered where the case
 * needs it, goes through reopened into a new draft. The tables are deeply frozen, so a draft that
 * wrote into a shared row would throw instead of spoiling the next case.
 */
import type { EnforcementDocumentRecord, EnforcementDocumentType } from '@api/records/document.record';
import type { PlanRecord } from '@api/records/plan.record';
import { dayText } from '@core/values/day-text';
import { readDuration, writeDuration } from '../document-texts';
import { checkOfficers } from './document-draft';
import type { FormTables } from './form-tables';
import { OrderDraft } from './order-draft';
import { isIdentityNumber } from './parties';
import { WarningDraft } from './warning-draft';

const PLAN = { id: 'P', engineeringId: 'E' } as PlanRecord;
const CREDIT_CODE = '91990101KS0000002X';
const IDENTITY = '99010119801201123X';

/**
 * The flags tell a unit (1) from a person (2). The tags begin with the kind of company: '2' fits
 * O2 by its orgType, '8' fits no company here, and '2-1' is a post at a company of kind 2.
 */
const subject = (id: string, name: string, flags: number, tags: string) => ({ id, name, flags, tags, type: 1073741824 });
const BUILDER = subject('U1', '施工单位', 1, '2');
const TESTER = subject('V1', '检测单位', 1, '8');
const MANAGER = subject('P1', '项目经理', 2, '2-1');

/**
 * The formula holds the document types that offer an item, as bits: 7 is 1 + 2 + 4, the 2 of CRANE
 * is type 2 alone, the 5 of ABSENT is 1 + 4. ABSENT also lists its subjects in tags, so P1 is
 * offered it and U1 is not.
 */
const EDGES = {
  id: 'edges',
  name: '临边',
  extend: 'B1',
  formula: 7,
  calculatePoints: 4,
  weights: 6,
  flags: 3,
  options: 2,
  measuringPointsStr: '2',
  measurementsNumberStr: '5',
  extend1Str: '1',
  maxRate: 'S',
  warpValue: 'C',
  warpOperate: 'D',
  addpointsPercent: 12,
  extend2: 4,
  singleGroup: 8,
  controlValue: '9',
};
const CRANE = { id: 'crane', name: '塔吊', formula: 2, calculatePoints: 2, measuringPointsStr: '2', measurementsNumberStr: '1' };
const ABSENT = { id: 'absent', name: '不在岗', formula: 5, tags: 'P1,P2' };

/** Frozen, as a change would go into the package's own rows. */
function frozen<T>(value: T): T {
  // Each object is frozen before its values are visited, so nested rows and lists follow. EDGES,
  // shared by two ships, is just visited twice; a value that contained itself would never come to
  // an end.
  if (value && typeof value === 'object') Object.values(Object.freeze(value)).forEach(frozen);
  return value;
}

/**
 * Some rows matter by their place. Member m12 is in both teams but counts once; account 1 is part
 * of the text '12,11' without being one of its numbers; L2 is shipped before L1, though the
 * library lists L1 first; the last ship has no target. Member d belongs to a company of kind 1, so
 * he is no choice for the manager.
 */
const TABLES = frozen<FormTables>({
  routine: { checkPersonId: '12,11', checkPersonName: '王工,李工', supervisionGroupId: 'T1', supervisionGroupName: '一组' },
  teams: [
    { id: 'T1', name: '一组', members: [11, 12].map((accountNumber) => ({ id: `m${accountNumber}`, accountNumber, name: '' })) },
    { id: 'T2', name: '二组', members: [1, 12].map((accountNumber) => ({ id: `m${accountNumber}`, accountNumber, name: '' })) },
  ],
  dictionary: [{ type: 512, key: '2', value: '二档' }],
  companies: [
    { orgId: 'O1', orgName: '监理', orgType: 1 },
    {
      orgId: 'O2',
      orgName: '三建',
      orgType: 2,
      orgCode: 'KS000002X',
      creditCode: CREDIT_CODE,
      projectLeaderId: 'a',
      professionUserId3: 'b',
    },
  ],
  members: [
    { id: 'a', name: '郑', enterpriseType: 2, enterpriseName: '三建', identityCard: IDENTITY },
    { id: 'b', name: '韩', enterpriseType: 2 },
    { id: 'c', name: '工人', enterpriseType: 2 },
    { id: 'd', name: '周', enterpriseType: 1 },
  ],
  categories: [[BUILDER], [MANAGER], [TESTER]].map((libraries) => ({ ...libraries[0], id: libraries[0].id[0], libraries })),
  libraries: ['L1', 'L2', 'L3'].map((id) => ({ id, name: `条款${id}`, type: 1024 })),
  ships: [
    ...Object.entries({ L2: EDGES, L1: EDGES, L3: CRANE }).map(([libraryId, target]) => ({ libraryId, targetId: target.id, target })),
    { libraryId: 'L1', targetId: ABSENT.id, target: ABSENT },
    { libraryId: 'L1', targetId: 'lost', target: null },
  ],
  earlier: [],
});

/**
 * Whole tables are replaced, not merged: passing earlier swaps that list and leaves the others as
 * they are.
 */
const newOrder = (type: EnforcementDocumentType, tables: Partial<FormTables> = {}) =>
  new OrderDraft(type, PLAN, { ...TABLES, ...tables }, '2026-05-01');

/**
 * The order of steps counts: choosing a subject empties the items, and choosing a party empties
 * the identity. Delivery, days and officers already have values from the constructor.
 */
function completeOrder(type: EnforcementDocumentType, to = BUILDER): OrderDraft {
  const draft = newOrder(type);
  draft.chooseSubject(to);
  if (to === MANAGER) {
    // A person is not chosen along with the subject, as O2 is for the builder. The first one
    // offered, 郑, brings both an identity number and a work unit; the certificate has to follow,
    // as chooseParty starts a new identity.
    draft.chooseParty(to, draft.offeredParties(to)[0]);
    Object.assign(draft.identity, { idName: '建造师', idNumber: '77' });
  }
  draft.chooseItems({ item: [EDGES], level: [] });
  return Object.assign(draft, { signUp: '郑', contactNumber: '139', reformContent: '整改' });
}

/**
 * The record is frozen in place, so neither restore nor the caller can change it afterwards.
 */
function reopened(stored: EnforcementDocumentRecord): OrderDraft {
  const draft = newOrder(stored.type);
  draft.restore(frozen(stored));
  return draft;
}

const names = (rows: { name: string }[]) => rows.map(({ name }) => name);

// The shape is tested, not the calendar: 30 February 3000 passes, while month 13, day 32 and the
// year 1780 do not. Of the two lengths, 18 may end in X or x, 15 has digits only.
it.each([
  ['99010119801201123x', true],
  ['990101801231123', true],
  ['99010130000230123X', true],
  ['99010119801301123X', false],
  ['99010119801232123X', false],
  ['99010117801201123X', false],
  ['99010119801201123Y', false],
  ['99010119801201123', false],
  ['09010119801201123X', false],
  ['99010180123112X', false],
])('%s is an identity number: %s', (text, expected) => expect(isIdentityNumber(text)).toBe(expected));

// A count from 1000 up loses its number: 1200 becomes 长期 and comes back as 1000. Text comes back
// as text, '12' and not 12, and an empty duration passes through both ways.
it.each([
  [12, '12个月', '12'],
  [1200, '长期', 1000],
  [0, 0, 0],
  [null, null, null],
])('a warning of %j months is written %j and read back as %j', (months, written, read) => {
  expect([writeDuration(months), readDuration(written)]).toEqual([written, read]);
});

it('takes the officers from the check, each member once, and has none without its record', () => {
  // The ids follow the order of the teams, not that of checkPersonId, which has 12 before 11.
  expect(checkOfficers(TABLES)).toEqual({ id: 'm11,m12', name: '王工,李工', supervisionGroupId: 'T1', supervisionGroupName: '一组' });
  // toEqual passes over undefined properties, so name and team may be present without a value.
  expect(checkOfficers({ teams: TABLES.teams })).toEqual({ id: '' });
});

describe('the problem item', () => {
  it.each([
    [1, BUILDER, { L1: ['临边'], L2: ['临边'] }],
    [2, BUILDER, { L1: ['临边'], L2: ['临边'], L3: ['塔吊'] }],
    [4, MANAGER, { L1: ['临边', '不在岗'], L2: ['临边'] }],
  ] as const)('is offered by the type (%i) and the subject', (type, to, expected) => {
    const draft = newOrder(type);
    // A call for another subject comes first, to show that it leaves the clauses of the next one
    // whole.
    draft.offeredClauses(TESTER);
    // A clause with no item for this type and subject is left out altogether, as L3 is for type 1.
    expect(Object.fromEntries(draft.offeredClauses(to).map(({ id, children }) => [id, names(children)]))).toEqual(expected);
  });

  it('tells what it entails', () => {
    const remarks = (type: 1 | 2) =>
      newOrder(type)
        .offeredClauses(MANAGER)
        .flatMap(({ children }) => children.map(({ remark }) => remark));
    // The first two are the items of L1: EDGES, then ABSENT, which has neither card nor points and
    // so an empty remark. The last one for type 2 is CRANE, without a district deduction.
    expect(remarks(1).slice(0, 2)).toEqual(['黄牌,省扣分：2,市扣分：5,区扣分：1', '']);
    expect(remarks(2).at(-1)).toBe('红牌,省扣分：2,市扣分：1');
  });

  it('gives the document its values, and its clauses in the order of the library', () => {
    const record = completeOrder(1).toRecord();
    // The item's columns are renamed on their way into the record: calculatePoints becomes
    // warning, weights 6 becomes '6个月', options becomes grade, addpointsPercent becomes
    // termValidity.
    expect(record).toMatchObject({
      bid: 'P',
      problemDescription: '临边+B1',
      problemId: 'edges',
      problems: [{ bid: record.id, problemId: 'edges' }],
      breachClauseId: 'L1,L2',
      breachClauseDescription: '条款L1,条款L2',
      warning: 4,
      warningTime: '6个月',
      deductScore: 3,
      grade: 2,
      provinceSysdeduct: '2',
      citySysdeduct: '5',
      districtSysdeduct: '1',
      provinceSysCode: 'S',
      citySysCode: 'C',
      districtSysCode: 'D',
      termValidity: 12,
      districtTermValidity: 4,
      singleGroup: 8,
      screStandard: '9',
    });
  });

  it('leaves nothing of the former one, and has to be chosen again for another subject', () => {
    const draft = completeOrder(1);
    draft.chooseSubject(BUILDER);
    // The items are gone, yet the warning of the former one is still shown, as only chooseItems
    // replaces fromItem.
    expect([draft.isComplete, draft.warningText]).toEqual([false, '黄色警示6个月']);
    // The first item alone supplies the values. 甲 has months but no card, so no warning is shown,
    // and EDGES in second place adds only to the description. Names and extends are joined
    // separately, hence the comma after "+" for the extend that 甲 lacks.
    draft.chooseItems({ item: [{ id: 'x', name: '甲', weights: 6 }, EDGES], level: [] });
    expect([draft.isComplete, draft.warningText]).toEqual([true, '']);
    expect(draft.toRecord()).toMatchObject({
      problemDescription: '甲,临边+,B1',
      breachClauseId: '',
      grade: undefined,
      citySysCode: undefined,
    });
  });
});

describe('the party', () => {
  // A document of another check, Q, to the same subject and party; more comes last and can
  // override any field.
  const earlier = (to: typeof BUILDER, accountabilityUnitId: string, accountabilityUnitName: string, more: object) => ({
    earlier: [
      { id: 'D', bid: 'Q', type: 1, unitType: to.flags, unitTypeId: to.id, accountabilityUnitId, accountabilityUnitName, ...more },
    ] as EnforcementDocumentRecord[],
  });

  it('of a unit subject is its company, with the code of an earlier document before its own', () => {
    expect(completeOrder(1).toRecord()).toMatchObject({ accountabilityUnitId: 'O2', creditCode: CREDIT_CODE, orgCode: undefined });
    const draft = newOrder(1, earlier(BUILDER, 'O2', '三建', { creditCode: 'corrected' }));
    draft.chooseSubject(BUILDER);
    expect(draft.codes).toEqual({ creditCode: 'corrected' });
  });

  it('is offered by the subject; a typed name stands first unless a company fits', () => {
    const offered = (to: typeof BUILDER) => {
      const draft = newOrder(1);
      draft.chooseSubject(to);
      // The id 'qt' marks a party whose name was typed.
      draft.chooseParty(to, { id: 'qt', name: '新' });
      return names(draft.offeredParties(to));
    };
    // In turn: a company fits the builder, so the typed name is dropped; none fits the tester, so
    // all companies follow it; O2 names two people for the manager; nobody holds post 9.
    expect([BUILDER, TESTER, MANAGER, { ...MANAGER, tags: '2-9' }].map(offered)).toEqual([
      ['三建'],
      ['新', '监理', '三建'],
      ['新', '郑', '韩'],
      ['新'],
    ]);
  });

  it.each([
    ['a', '郑', { personIdentityCard: 'known', personCertificateName: '建造师', orgCode: '四建' }],
    ['qt', '郑', { personIdentityCard: undefined, personCertificateName: undefined, orgCode: undefined }],
  ])('who is the person %s takes over from an earlier document only if listed', (id, name, expected) => {
    // Party a is passed without papers or work unit, so what the record shows can come only from
    // the earlier document, whose orgCode holds the work unit of a person.
    const draft = newOrder(
      4,
      earlier(MANAGER, id, name, { personIdentityCard: 'known', personCertificateName: '建造师', orgCode: '四建' }),
    );
    draft.chooseSubject(MANAGER);
    draft.chooseParty(MANAGER, { id, name });
    expect(draft.toRecord()).toMatchObject({ ...expected, creditCode: undefined });
  });

  it('never keeps the code of the former one', () => {
    // Without a credit code the stored order goes by its organisation code, which must have 9
    // characters.
    const draft = reopened({ ...completeOrder(2).toRecord(), creditCode: undefined, orgCode: 'KS000002X' });
    expect([draft.codeType.name, draft.isComplete]).toEqual(['组织机构代码', true]);
    // The draft still asks for an organisation code, and the new party has none.
    draft.chooseParty(BUILDER, { id: 'qt', name: '新' });
    expect([draft.toRecord().orgCode, draft.isComplete]).toEqual([undefined, false]);
  });
});

// Blanks count as content but not as signer or telephone, which are trimmed. One more digit makes
// the credit code 19 long instead of 18.
it.each<[string, EnforcementDocumentType, typeof BUILDER, (draft: OrderDraft) => unknown, boolean]>([
  ['a finding without a term', 4, MANAGER, (draft) => (draft.days = null), true],
  ['an order without a term', 1, BUILDER, (draft) => (draft.days = 0), false],
  ['a stop without days', 2, BUILDER, (draft) => (draft.days = null), false],
  ['a content of blanks', 1, BUILDER, (draft) => (draft.reformContent = ' '), true],
  ['no content', 1, BUILDER, (draft) => (draft.reformContent = ''), false],
  ['a signer of blanks', 1, BUILDER, (draft) => (draft.signUp = ' '), false],
  ['a telephone of blanks', 1, BUILDER, (draft) => (draft.contactNumber = ' '), false],
  ['no officers', 1, BUILDER, (draft) => draft.setOfficers([]), false],
  ['no delivery', 1, BUILDER, (draft) => (draft.pushType = undefined), false],
  ['a code that is too long', 2, BUILDER, (draft) => (draft.codes.creditCode += '1'), false],
  ['a party without a name', 1, BUILDER, (draft) => (draft.selPartner = { id: 'qt', name: '' }), false],
  ['a person without a work unit', 1, MANAGER, (draft) => draft.setWorkUnit(''), false],
  ['a person without a certificate', 1, MANAGER, (draft) => (draft.identity.idNumber = ''), false],
])('%s (type %i)', (_, type, to, change, isComplete) => {
  const draft = completeOrder(type, to);
  // Shows that the draft was complete before, so a false below is due to the change alone.
  expect(draft.isComplete).toBe(true);
  change(draft);
  expect(draft.isComplete).toBe(isComplete);
});

describe('a stored order', () => {
  // Where the subject changes, recordObject changes with it, since toRecord writes both from the
  // subject's name. 韩 has no work unit in the register, so '劳务' can survive only from the record.
  it.each<[string, EnforcementDocumentType, typeof BUILDER, Partial<EnforcementDocumentRecord>]>([
    ['to a unit', 1, BUILDER, {}],
    ['to a person', 4, MANAGER, {}],
    ['to a person whose work unit was typed', 4, MANAGER, { accountabilityUnitId: 'b', accountabilityUnitName: '韩', orgCode: '劳务' }],
    ['to a typed person', 1, MANAGER, { accountabilityUnitId: 'qt', accountabilityUnitName: '何', orgCode: '劳务' }],
    ['whose subject is in a later category', 2, BUILDER, { unitTypeId: 'V1', unitTypeName: '检测单位', recordObject: '检测单位' }],
    ['whose subject has left the library', 1, MANAGER, { unitTypeId: 'gone', unitTypeName: '工长', recordObject: '工长' }],
    ['whose grade has left the dictionary', 1, BUILDER, { grade: 99, warningTime: '长期' }],
    ['whose date can’t be read', 2, BUILDER, { signInTime: '待定', stoppageScope: '三层' }],
  ])('%s is saved again as it was', (_, type, to, changes) => {
    const stored = { ...completeOrder(type, to).toRecord(), ...changes };
    const draft = reopened(stored);
    expect(draft.toRecord()).toEqual(stored);
    expect(draft.isComplete).toBe(true);
  });

  it.each([
    ['gone', { singleGroup: 1, screStandard: 'old' }, []],
    ['edges', { singleGroup: 8, screStandard: '9' }, ['L1', 'L2']],
  ])('keeps all its items, and what the library can’t tell of the first (%s)', (first, expected, path) => {
    // The bid must equal the stored id, as toRecord writes the draft's own id into each problem.
    const problems = [first, 'crane'].map((problemId) => ({ bid: 'D', problemId }));
    const draft = reopened({ ...completeOrder(2).toRecord(), id: 'D', problems, singleGroup: 1, screStandard: 'old' });
    // With edges first, the library's 8 and '9' replace the stored 1 and 'old'; with an unknown
    // item first, the stored values stay. The path is that of the first item, so L3 of the crane
    // is absent.
    expect(draft.toRecord()).toMatchObject({ ...expected, problems });
    expect(draft.selProblem.level.map(({ id }) => id)).toEqual(path);
  });

  it.each([
    [1, BUILDER, '责任单位'],
    [4, MANAGER, '责任个人'],
  ] as const)('of type %i that tells no kind of subject, and whose subject has left the library, goes by its type', (type, to, label) => {
    const stored = { ...completeOrder(type, to).toRecord(), unitTypeId: 'gone' };
    // Both fields that tell the kind are taken away; the saved record must have them again,
    // derived from the document's type.
    const draft = reopened({ ...stored, unitType: undefined, recordObjectType: undefined });
    expect([draft.partyLabel, draft.isComplete, draft.toRecord()]).toEqual([label, true, stored]);
  });

  it('to a typed person offers people, never companies', () => {
    const draft = reopened({ ...completeOrder(4, MANAGER).toRecord(), accountabilityUnitId: 'qt', accountabilityUnitName: '何' });
    // A reopened order offers all members of the employer's kind, 工人 included, where choosing the
    // subject anew would offer only 郑 and 韩.
    expect(names(draft.offeredParties(MANAGER))).toEqual(['何', '郑', '韩', '工人']);
  });

  it('loses the time of its dates, and can’t be saved with a company that has left the project', () => {
    // Unlike a person, a company is looked up among those of the project, and one that isn't found
    // leaves no party.
    const draft = reopened({ ...completeOrder(1).toRecord(), releaseTime: '2026-04-30T23:30:00', accountabilityUnitId: 'gone' });
    expect([draft.releaseTime, draft.selPartner, draft.isComplete]).toEqual(['2026-04-30', undefined, false]);
  });
});

describe('a warning notice', () => {
  it('begins with the builder, and takes its usual description back with every subject', () => {
    const draft = new WarningDraft(PLAN, TABLES);
    expect(draft.toRecord()).toMatchObject({ type: 8, unitTypeId: 'U1', accountabilityUnitId: 'O2', signInTime: dayText(new Date()) });
    draft.problemdes = '另行说明';
    draft.chooseSubject(TESTER);
    // No company is of the tester's kind, so the builder's company goes and none takes its place.
    expect([draft.problemdes, draft.selPartner, draft.isComplete]).toEqual(['详见监督意见书', undefined, false]);
  });

  it('keeps its warning, its subject of any category, and a typed unit', () => {
    const kept = {
      id: 'D',
      warning: 1,
      unitType: 1,
      unitTypeId: 'V1',
      unitTypeName: '检测单位',
      accountabilityUnitId: 'qt',
      accountabilityUnitName: '新',
    } as const;
    const draft = new WarningDraft(PLAN, TABLES);
    // The record has no dates and null for its check types: it is then issued today, with an empty
    // list.
    draft.restore({ ...kept, bid: 'P', type: 8, problemDescription: '另行说明', rectificationTerm: 3, supervisorTypes: null });
    expect(draft.toRecord()).toMatchObject({ ...kept, supervisorTypes: [], releaseTime: dayText(new Date()) });
    expect([names(draft.offeredParties()), draft.isComplete]).toEqual([['新', '监理', '三建'], true]);
  });
});
