/*
 * Tests the pickers and the finding form through their drawn text, against a fake server and a
 * local package in memory. open creates a page and draws it, texts reads it, tap clicks in it.
 * Pickers that a page opens are replaced by the variable choice, and the value a page closes with
 * lands in result. beforeEach rebuilds this shared state, so a test must set choice before the tap
 * that needs it.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular';
import { IonNav } from '@ionic/angular/ion-nav';
import { of } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import { LibraryCategoryType } from '@api/records/library.record';
import type { PlanRecord } from '@api/records/plan.record';
import { AuthService } from '@auth/auth.service';
import { SupervisionPlanPackage } from '@offline/check/plan-package';
import { Pickers } from '@shared/pickers';
import { StackedPage } from '@shared/stacked-page';
import { FakeStation } from '@testing/fake-station';
import { newDevice } from '@testing/memory-files';
import { hearToasts } from '@testing/toasts';
import { DutySubjectPage } from './choosers/duty-subject.page';
import { ExsitProblemPage } from './choosers/exsit-problem.page';
import { BadBehaviorPage } from './determination/bad-behavior.page';
import { WaringDescPage } from './determination/waring-desc.page';
import { WaringOptionPage } from './determination/waring-option.page';
import { DocumentDetailPage } from './issued/document-detail.page';

const plan = { id: 'P', engineeringId: 'E', planName: '教学楼' } as PlanRecord;
const nav = { push: vi.fn() };
/**
 * Closing is stubbed on the prototype, so it covers the pages that inherit it; saved takes the
 * call as the sign that a form is finished.
 */
const close = vi.spyOn(StackedPage.prototype, 'close').mockResolvedValue();

let station: FakeStation;
let local: SupervisionPlanPackage;
let said: string[];
/** With what the page has closed. */
let result: unknown;
/** What the user chooses in the next picker. */
let choice: unknown;
let view: HTMLElement;
let refresh: () => void;

beforeEach(() => {
  newDevice();
  // Clears the recorded calls of push and close, on which the toHaveBeenCalledOnce checks rely.
  vi.clearAllMocks();
  said = hearToasts();
  // A marker unlike undefined, so that a page closed without a value can be told from one that is
  // still open.
  result = 'still open';
  station = new FakeStation();
  // The fake pickers answer at once with choice, whichever page they are asked to open.
  TestBed.configureTestingModule({
    providers: [
      { provide: ModalController, useValue: { dismiss: async (given: unknown) => (result = given) } },
      { provide: Pickers, useValue: { open: () => of(choice) } },
      { provide: IonNav, useValue: nav },
      { provide: ApiRegistry, useValue: station.api },
      { provide: AuthService, useValue: { enterpriseId: 'QXBUR07', current: () => ({ name: '李工', enterprise: { mid: 'm1' } }) } },
    ],
  });
  local = new SupervisionPlanPackage(station.api, 'QXBUR07', 'P', 'A', 'E', 1);
  // The warnings are put in out of key order on purpose of the order check: openOn expects them as
  // 1, 2, 4.
  local.dataDictionary.replaceInvoke([
    ...Object.entries({ 黄色警示: '4', 一般预警: '1', 红色警示: '2' }).map(([value, key]) => ({ type: 1024, key, value })),
    { type: 512, key: '3', value: '三档' },
  ]);
});

/**
 * The fields are assigned before the first redraw, because ngOnInit runs in it and reads them.
 */
function open<Page extends object>(type: Type<Page>, fields: Partial<Page>): Page {
  const fixture = TestBed.createComponent(type);
  const page = Object.assign(fixture.componentInstance, fields);
  view = fixture.nativeElement;
  // Marks the view first, so that a component which waits to be marked is redrawn too.
  refresh = () => {
    fixture.changeDetectorRef.markForCheck();
    fixture.detectChanges();
  };
  refresh();
  return page;
}

/**
 * Redraws before reading and strips whitespace, so expected texts are written without spaces or
 * line breaks.
 */
function texts(selector: string): string[] {
  refresh();
  return [...view.querySelectorAll(selector)].map(({ textContent }) => textContent!.replace(/\s/g, ''));
}

/**
 * Clicks the first element that contains the text. Without a match the index is -1 and the click
 * throws, which fails the test.
 */
function tap(selector: string, text: string): void {
  view.querySelectorAll<HTMLElement>(selector)[texts(selector).findIndex((shown) => shown.includes(text))].click();
}

it('the details name a person as such even when the dictionary fails', () => {
  // One request fails: the work unit still shows, as it comes from orgCode, while the engineering
  // type keeps its label without a value.
  station.failOnce = ['enterprises.dataDictionary'];
  open(DocumentDetailPage, { data: { id: 'D', bid: 'P', type: 1, unitType: 2, orgCode: '三建' }, engineeringData: { type: '1' } });
  expect(texts('.row')).toEqual(expect.arrayContaining(['工作单位三建', '工程类型']));
  expect(said).toEqual(['加载失败']);
});

it('the picker of subjects opens on the category of the present one, and its search holds on every tab', () => {
  // Builds ids as category id plus name, such as Z2项目经理, which the choice of the opening tab
  // depends on.
  const category = (id: string, ...names: string[]) => ({
    id,
    name: id,
    type: 1,
    libraries: names.map((name) => ({ id: id + name, name, type: 1 })),
  });
  const data = [category('Z1', '施工单位', '监理单位'), category('Z2', '项目经理', '监理工程师')];
  const page = open(DutySubjectPage, { data, sel: { id: 'Z2项目经理' } });
  expect([texts('[aria-selected=true]'), texts('[aria-current=true]')]).toEqual([['Z2'], ['项目经理']]);
  page.outs('监理');
  tap('[role=tab]', 'Z1');
  // The search 监理 was typed on Z2; finding just 监理单位 on Z1 shows that it outlived the change of
  // tab.
  expect(texts('ion-item')).toEqual(['监理单位']);
  tap('ion-item', '监理单位');
  // The very object of the caller comes back, not a copy.
  expect(result).toBe(data[0].libraries[1]);
});

it('the common problems give way to what a search finds', () => {
  const page = open(ExsitProblemPage, { data: [{ name: '临边防护' }, { name: '临时用电' }] });
  expect(texts('h2, ion-item')).toEqual(['常见问题', '1', '2']);
  page.outs('用电');
  expect(texts('h2, ion-item')).toEqual(['临时用电']);
  tap('ion-button', '取消');
  // Cancelling closes with undefined, which replaces the marker.
  expect(result).toBeUndefined();
});

it('a reason for a card is chosen by a tap', () => {
  // The number 4 marks the reason whose id is the string '4'.
  open(WaringDescPage, { sel: 4 });
  expect(texts('[aria-current=true]')).toEqual(['发生安全事故一次死亡1人的']);
  tap('ion-item', '10人');
  expect(result).toEqual({ id: '7', name: '发生安全事故一次死亡10人及以上的' });
});

describe('the picker of warnings', () => {
  async function openOn(warning?: number): Promise<WaringOptionPage> {
    const page = open(WaringOptionPage, { local, data: { warning, warningTime: '6' } });
    // The options arrive after the first drawing, so the rows are polled. 个月 shows on the two
    // cards alone.
    await expect.poll(() => texts('ion-item')).toEqual(['一般预警', '红色警示个月', '黄色警示个月']);
    return page;
  }

  it('gives the present warning with its months', async () => {
    (await openOn(2)).sure();
    expect(result).toMatchObject({ id: '2', desc: '6' });
  });

  it('forgets the months of a warning that is left', async () => {
    const page = await openOn(2);
    // Inputs exist on cards only, so index 1 is the yellow card in the third row. Its field is
    // empty, so the tap marks it and clears the 6 of the red one.
    view.querySelectorAll('input')[1].click();
    expect(page.selected?.id).toBe('4');
    tap('ion-item', '红色警示');
    page.sure();
    // toEqual ignores an undefined desc, so this passes only if the months are gone.
    expect(result).toEqual({ id: '2', name: '红色警示' });
  });

  it('stays open while nothing is marked', async () => {
    // No entry has the key 8, so nothing is marked.
    (await openOn(8)).sure();
    expect(result).toBe('still open');
  });
});

describe('the form of a determination', () => {
  // The flags of 3 give the score of 3 that the form shows later.
  const item = { id: 'I', name: '不在岗', extend: 'B7', flags: 3, libraryId: 'L1' };

  // Of the two libraries only L1 is offered as a subject: its flags 5 contain the bit 4, the 3 of
  // L2 does not. Its extends of 1-2 picks the member 周, whose enterprise type is 1.
  beforeEach(() => {
    const type = LibraryCategoryType.BadBehaviour;
    local.localLibrary.categories.replaceInvoke([{ id: 'K', name: '人员行为', type }]);
    local.localLibrary.replaceInvoke([
      { id: 'L1', name: '项目总监', type, categoryId: 'K', flags: 5, extends: '1-2', targets: [item] },
      { id: 'L2', name: '施工单位', type, categoryId: 'K', flags: 3 },
    ]);
    local.queryAllMember.replaceInvoke([
      { id: 'a', name: '郑', enterpriseType: 2, enterpriseName: '三建' },
      { id: 'b', name: '周', enterpriseType: 1 },
    ]);
  });

  // Without data the form starts a new finding. The draft appears some time after opening, so
  // tests must wait for it before they touch the page.
  async function openForm(data?: EnforcementDocumentRecord): Promise<BadBehaviorPage> {
    const page = open(BadBehaviorPage, { local, plan, data, new: !data });
    await expect.poll(() => page.draft).toBeDefined();
    return page;
  }

  // Waits for the page to close before it reads the local documents, as saving is not finished
  // when ok returns.
  async function saved(page: BadBehaviorPage): Promise<EnforcementDocumentRecord[]> {
    page.ok();
    await expect.poll(() => close).toHaveBeenCalledOnce();
    return new Promise((resolve) => local.localWenshu.findAll().subscribe(resolve));
  }

  it('tells the first thing that is missing, shows the finding, and stores it', async () => {
    const page = await openForm();
    expect(texts('form-row')).toEqual(expect.arrayContaining(['检查类型已选0项', '整改时限5天', '执法人员李工']));
    // No person is chosen yet, so this tap yields the first message, 未选择责任人.
    tap('form-row', '工作单位');
    page.ok();
    expect(page.draft.subjects.map(({ name }) => name)).toEqual(['项目总监']);
    // Presets 周, who has no enterprise name; that is why the work unit is still reported after the
    // items are chosen.
    page.selectUnit(page.draft.subjects[0]);
    choice = { item: [item], level: [{ id: 'L1', name: '人员行为' }] };
    tap('form-row', '存在问题');
    await expect.poll(() => texts('form-row'), { timeout: 20_000 }).toContain('扣分3分');
    page.ok();
    page.draft.setWorkUnit('监理');
    // Each ok reports the field that the next line fills, so the three messages come in the order
    // of the draft's list.
    for (const field of ['idCode', 'idName', 'idNumber'] as const) {
      page.ok();
      page.draft.identity[field] = field;
    }
    expect(said).toEqual([
      '未选择责任人',
      '未选择问题项',
      '未选择工作单位',
      '未填写责任人身份证',
      '未填写资格证书名称',
      '未填写资格证书编号',
    ]);

    // The pickers answer with string keys; the record below must hold the numbers 2 and 3.
    choice = { id: '2', desc: '6' };
    tap('form-row', '警示');
    choice = { key: '3' };
    tap('form-row', '档次');
    page.preView();
    await expect.poll(() => nav.push).toHaveBeenCalledOnce();
    // Opens the page that was pushed, with the fields it was pushed with, so its rows can be read.
    open(...(nav.push.mock.calls[0] as [Type<object>, object]));
    expect(texts('.row')).toEqual(expect.arrayContaining(['责任人周', '违法条款人员行为', '编码B7', '警示红色警示6个月', '档次三档']));

    const [record] = await saved(page);
    // The typed 6 is stored as 6个月, the clause comes from the first level of the selection, and
    // the problem carries the id of its new record.
    expect(record).toMatchObject({
      bid: 'P',
      type: 4,
      unitTypeId: 'L1',
      accountabilityUnitId: 'b',
      orgCode: '监理',
      problems: [{ bid: record.id, problemId: 'I' }],
      breachClauseId: 'L1',
      warning: 2,
      warningTime: '6个月',
      grade: 3,
      deductScore: 3,
      lawEnforcementPerson: 'm1',
    });
  }, 30_000);

  // The two durations take different ways through restore: months are read and written again, 长期
  // is passed on.
  it.each(['6个月', '长期'])('saves a stored one as it was, with a typed work unit and the duration %s', async (warningTime) => {
    const stored: EnforcementDocumentRecord = {
      id: 'D',
      bid: 'P',
      type: 4,
      engineeringId: 'E',
      unitTypeId: 'L1',
      accountabilityUnitId: 'b',
      accountabilityUnitName: '周',
      orgCode: '监理',
      problems: [{ bid: 'D', problemId: 'I' }],
      warning: 2,
      warningTime,
      personIdentityCard: '1',
      personCertificateName: '2',
      personCertificateCode: '3',
      supervisorTypes: [],
    };
    const page = await openForm(stored);
    expect(texts('form-row')).toContain(`警示红色警示${warningTime}`);
    // Exactly one document, equal to the stored one, shows that opening and saving change nothing
    // and add no second record.
    expect(await saved(page)).toEqual([stored]);
  });
});
