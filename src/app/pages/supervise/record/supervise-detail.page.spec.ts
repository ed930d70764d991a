/*
 * Runs SuperviseDetailPage against a FakeStation that stands in for the ApiRegistry, and checks
 * the text that ends up on the page. A test first puts its answers into the station, then calls
 * open(), which creates and renders the page, and then reads the result with lines(). The order
 * matters, because the page loads its record in ngOnInit. The station is built anew before each
 * test, so answers changed in one test do not reach the next.
 */
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular';
import { IonNav } from '@ionic/angular/ion-nav';
import { of } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import type { ProblemRecord } from '@api/records/problem.record';
import type { ServerRoutineRecord } from '@api/records/routine.record';
import { AuthService } from '@auth/auth.service';
import { FakeStation } from '@testing/fake-station';
import { SheetPhotosComponent } from './sheet-photos.component';
import { type DetailRow, SuperviseDetailPage } from './supervise-detail.page';

/**
 * Shared by the station's project and the row that open() passes, so the page finds the project
 * that it asks for.
 */
const ENGINEERING = '990100120240001001';

/**
 * Each kind becomes one item of the problem, in the order given, so the first kind decides the
 * heading. Without kinds the problem has no items at all.
 */
const found = (id: string, ...kinds: string[]): ProblemRecord => ({
  id,
  bid: 'P',
  status: 1,
  problemDescription: id,
  problems: kinds.map((problemType) => ({ bid: id, problemId: '', problemDescription: '', problemType })),
});

describe('the record of a check as the server has it', () => {
  let station: FakeStation;

  beforeEach(() => {
    station = new FakeStation();
    station.projects = [{ id: ENGINEERING, name: '教学楼', extend: { id: ENGINEERING, name: '教学楼', progressType: '1024' } }];
    // Two documents of type 1, none of type 2, and two more of which only one has a row of its
    // own: hence 2份, 0份 and 1份 in the tests below.
    station.documents = [1, 1, 4, 8].map((type, index) => ({ id: `D${index}`, bid: 'P', type }) as never);
    station.answer('libraries.categories', () => [{ id: 'X01', name: '施工单位' }]);
    // The same key occurs under several types, so a lookup has to match both: key 1 is 到岗情况 under
    // 65536 but 起重机械 under 67108864.
    station.answer('enterprises.dataDictionary', () => [
      { type: 2, key: '1024', value: '主体' },
      { type: 65536, key: '1', value: '到岗情况' },
      { type: 65536, key: '2', value: '制度建立' },
      { type: 67108864, key: '1', value: '起重机械' },
      { type: 67108864, key: '16', value: '消防' },
    ]);
    TestBed.configureTestingModule({
      providers: [
        { provide: ApiRegistry, useValue: station.api },
        { provide: AuthService, useValue: { enterpriseId: 'QXBUR07' } },
        { provide: IonNav, useValue: {} },
        { provide: ModalController, useValue: {} },
      ],
    });
    // The photo component shows only the name of its group here, so lines() can check which photos
    // belong to which problem without a real photo grid.
    TestBed.overrideComponent(SheetPhotosComponent, { set: { template: '{{ group() }}', imports: [] } });
  });

  // The fields are assigned before the first detectChanges, since that call runs ngOnInit, which
  // already reads data, document and local. An entry in data overrides the defaults, as with type.
  function open(data: Partial<DetailRow>, fields: Partial<SuperviseDetailPage> = {}): HTMLElement {
    const page = TestBed.createComponent(SuperviseDetailPage);
    Object.assign(page.componentInstance, { data: { id: 'P', engineeringId: ENGINEERING, type: 1, ...data }, ...fields });
    page.detectChanges();
    return page.nativeElement as HTMLElement;
  }

  /** The lines under a title, or of the blocks without one. */
  function lines(page: HTMLElement, title?: string): string[] {
    // A title that no section has leaves nothing to search in, so the test stops with an error
    // instead of comparing an empty list.
    const sections = [...page.querySelectorAll('sheet-section')];
    const section = title ? sections.find((one) => one.querySelector('h2')!.textContent === title)! : page;
    // Without a title, whatever lies inside a sheet-section is dropped, which leaves the blocks
    // that stand directly on the page.
    const parts = [...section.querySelectorAll('h3, sheet-text, .row, sheet-photos')].filter(
      (part) => title || !part.closest('sheet-section'),
    );
    return parts.map((part) => part.textContent!.trim());
  }

  it('asks the region for the engineering and its units, and the own enterprise for all else', () => {
    open({});
    // join turns null and empty arguments into nothing, so the null plan argument of getDocuments
    // appears as two spaces in a row. Sorting makes the comparison independent of the order in
    // which the requests go out.
    const asked = station.takeRequests().map(({ name, args }) => [name, ...args].join(' '));
    expect(asked.sort()).toEqual([
      'businessPlan.getDocuments QXBUR07  P',
      'businessPlan.getRoutine QXBUR07 P',
      'enterprises.dataDictionary QXBUR07',
      'libraries.categories QXBUR07 8388608   2',
      `regions.projectCompanyQuery QXBUR07000 ${ENGINEERING}`,
      `regions.projectsGet QXBUR07000 ${ENGINEERING}`,
      'routineSupervision.supervisionShip QXBUR07000 P',
    ]);
  });

  // The first item finds its category because X0101 begins with the category id X01. The second
  // matches no category and has no name, so its own text is shown alone.
  const items = [
    { type: 1, checkItemId: 'X0101', checkItemName: '持证情况' },
    { type: 1, checkItemId: 'Y01QT', checkItemName: null, extend: '未戴安全帽' },
  ];
  // Each row holds a name, the type of the check, the fields of the routine, the title of the
  // section and its expected lines. In the row with three kinds of a special check, the types 0, 1
  // and 16 are sorted downwards as numbers, so 消防 (16) comes first and the described one (0) last.
  it.each<[string, number, object, string, string[]]>([
    [
      'items with their categories',
      1,
      { checkItemInputs: items },
      '监督检查内容',
      ['行为监督抽查：', '1、施工单位>持证情况', '2、未戴安全帽', '实体监督抽查：'],
    ],
    [
      'all contents of a first supervision',
      4,
      {},
      '监督检查内容',
      ['监督检查内容：', '1、到岗情况', '2、制度建立', '行为监督抽查：', '实体监督抽查：'],
    ],
    [
      'the answers of a special check',
      32,
      { thisCorrection: 1, materialSource: 4, checkItemStandard: 4 },
      '监督检查内容',
      ['责任单位是否按要求完成自查自纠：已完成', '责任单位是否按要求上报自查资料：不适用', '现场是否符合专项检查文件要求：不符合'],
    ],
    [
      'the kinds of a special check, the described one last',
      32,
      { supervisorTypes: [{ type: 0, extendContent: '防暑', extendValue: '7号' }, { type: '1' }, { type: '16' }] },
      '专项检查类别',
      ['消防\n起重机械\n其他专项检查:防暑\n专项检查文件编号：7号'],
    ],
    [
      'certificates, and training for the promoters',
      1,
      {
        personnalRandomChecks: [
          { type: '4', person1: '3', person2: '0' },
          { type: '256', person1: '12', person2: '1' },
        ],
      },
      '抽查作业人员持证情况',
      ['建筑电工', '有证人员3', '无证人员0', '安全知识宣传人员', '已培训人员12', '未培训人员1'],
    ],
    ['documents without the warnings', 1, {}, '发出执法文书情况', ['责令整改通知书2份', '责令停工通知书0份', '不良行为认定书1份']],
  ])('shows %s', (_, type, routine, title, expected) => {
    station.routine = { id: 'P', ...routine } as ServerRoutineRecord;
    expect(lines(open({ type }), title)).toEqual(expected);
  });

  it('is shown too where the server has neither a dictionary nor check items', () => {
    // serverRecord turns a null list into an empty one. The item also has no checkItemId, so its
    // bare name must remain when no category can be looked up.
    for (const name of ['libraries.categories', 'enterprises.dataDictionary']) station.answer(name, () => null);
    station.routine = { id: 'P', checkItemInputs: [{ ...items[0], checkItemId: null }] } as ServerRoutineRecord;
    expect(lines(open({}), '监督检查内容')).toContain('1、持证情况');
  });

  it('lists problems under the kind of their first item, and leaves none out', () => {
    station.routine = { id: 'P', requirement: '立即整改' };
    // 临边 has two kinds and goes under the first. 无类别 has no items and 扬尘 a kind without a heading
    // of its own, so both land under 其它类, where the numbering starts again at 1.
    station.problems = [found('临边', '实体监督', '行为监督'), found('无类别'), found('扬尘', '其它监督'), found('洞口', '实体监督')];
    expect(lines(open({}), '存在的主要问题')).toEqual([
      ...['实体监督：', '1、临边', 'normal-problemP临边', '2、洞口', 'normal-problemP洞口'],
      ...['其它类：', '1、无类别', 'normal-problemP无类别', '2、扬尘', 'normal-problemP扬尘'],
      '立即整改',
    ]);
  });

  // The page fills in the server's documents only where the caller gave none, and an empty list
  // counts as given. The four documents of the station must therefore not show up.
  it('counts the documents that the caller gave, even if there are none', () => {
    const page = open({}, { document: [] });
    expect(lines(page, '发出执法文书情况')).toEqual(['责令整改通知书0份', '责令停工通知书0份', '不良行为认定书0份']);
  });

  it('lists what waits in the package of a plan that is to be finished, and goes out with it', () => {
    // 洞口 waits under an id that the server has too, so the waiting version replaces it, while 扬尘
    // is added.
    station.routine = { id: 'P' } as ServerRoutineRecord;
    station.problems = [found('临边', '实体监督'), found('洞口', '实体监督')];
    const problems = [{ ...found('洞口', '实体监督'), problemDescription: '洞口已盖' }, found('扬尘', '其它监督')];
    const local = {
      localIssues_up: { findEntered: () => of(problems) },
      localWenshu: {
        // D0 is already on the server and must not be counted twice, so type 1 stays at two; the
        // new one raises type 2 from none to one.
        findEntered: () =>
          of([
            { id: 'D0', type: 1 },
            { id: 'new', type: 2 },
          ]),
      },
    };
    const page = open({}, { done: true, local: local as never });
    expect(lines(page, '存在的主要问题')).toEqual(expect.arrayContaining(['1、临边', '2、洞口已盖', '1、扬尘']));
    expect(lines(page, '发出执法文书情况')).toEqual(['责令整改通知书2份', '责令停工通知书1份', '不良行为认定书1份']);
  });

  it.each([
    [{ type: 2, imageProgress: '1024', disclosureContents: [] }, '形象进度主体', { 监督检查内容: ['无'] }],
    [{ type: 128, setStatus: 1, content: [{ itemDes: '' }], material: [] }, '施工完成时间', { 工程内容: ['其它'], 材料内容: ['无'] }],
  ])('shows the task of a row that is no check: %o', (data, row, lists) => {
    // The project itself has a progress, yet the second row shows none: a task uses only the
    // progress that its own row carries.
    const page = open(data as Partial<DetailRow>);
    expect(lines(page)).toContain(row);
    expect(lines(page).some((line) => line.startsWith('形象进度'))).toBe('imageProgress' in data);
    for (const [title, expected] of Object.entries(lists)) expect(lines(page, title)).toEqual(expected);
    expect(page.querySelector('check-sheet')).toBeNull();
  });

  it('offers to finish the plan only when the whole record is there', () => {
    const buttons = (page: HTMLElement) => [...page.querySelectorAll('ion-button')].map((button) => button.textContent!.trim());
    // One failed request is enough to fail the whole record, because forkJoin gives nothing unless
    // all its parts succeed. The retry asks for everything again, and this time the units are
    // answered.
    station.failOnce = ['regions.projectCompanyQuery'];
    const page = open({}, { done: true });
    expect(buttons(page)).toEqual(['', '重试']);
    expect(lines(page)).toEqual(expect.not.arrayContaining(['工程名称教学楼']));
    // The retry button is the last one on the page; the one before it has no text.
    [...page.querySelectorAll('ion-button')].at(-1)!.dispatchEvent(new Event('click'));
    TestBed.tick();
    expect(buttons(page)).toEqual(['', '完成计划']);
    expect(lines(page)).toContain('工程名称教学楼');
  });
});
