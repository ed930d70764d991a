/*
 * Tests the three choosers against a package whose tables are filled by hand. A fake
 * ModalController stores what a chooser is dismissed with in result, so the tests can compare the
 * answer. The usual course is to open a page, call read to let the tables answer and the view
 * redraw, act on the page, and then look at result or at the texts on screen.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular';
import { DictionaryType } from '@api/records/dictionary.record';
import { LibraryCategoryType } from '@api/records/library.record';
import { type CheckItemInputRecord, CheckItemType, type PersonCheckRecord } from '@api/records/routine.record';
import { SupervisionPlanPackage } from '@offline/check/plan-package';
import type { PickerPage } from '@shared/pickers';
import { FakeStation } from '@testing/fake-station';
import { newDevice } from '@testing/memory-files';
import { BehaviorSupervisePage, EntitySupervisePage } from './behavior-supervise.page';
import { PersonCheckPage } from './person-check.page';
import { SpecialCheckListPage } from './special-check-list.page';

let local: SupervisionPlanPackage;
let result: unknown;
let view: HTMLElement;
let refresh: () => void;

beforeEach(() => {
  newDevice();
  // A marker no chooser answers with: it tells a page that is still open from one that was closed
  // with undefined.
  result = 'still open';
  TestBed.configureTestingModule({
    providers: [{ provide: ModalController, useValue: { dismiss: async (given: unknown) => (result = given) } }],
  });
  local = new SupervisionPlanPackage(new FakeStation().api, 'QXBUR07', 'P', 'A', 'A1', 1);
  local.dataDictionary.replaceInvoke([
    { type: DictionaryType.WorkerKind, key: '8', value: '架子工' },
    { type: DictionaryType.WorkerKind, key: '512', value: '爆破工' },
    ...['1', '3', '12'].map((key) => ({ type: DictionaryType.SpecialCheck, key, value: `专项${key}` })),
  ]);
});

/** Opens a chooser as the form does, but for the rows of its tables, which come a moment later. */
function open<Page extends PickerPage<any>>(type: Type<Page>, params: Partial<Page>): Page {
  const fixture = TestBed.createComponent(type);
  // The fields have to be set before the first detectChanges, since that runs ngOnInit, which
  // already reads local and sel.
  const page = Object.assign(fixture.componentInstance, { local }, params);
  fixture.detectChanges();
  view = fixture.nativeElement;
  refresh = () => {
    // Data that arrives through a subscription sets plain fields, so the view is marked first;
    // otherwise a view that is checked only when marked would keep its old texts.
    fixture.changeDetectorRef.markForCheck();
    fixture.detectChanges();
  };
  return page;
}

const read = async () => {
  // Gives the asynchronous table reads time to end before the view is drawn again.
  await new Promise((resolve) => setTimeout(resolve, 10));
  refresh();
};
const texts = (selector: string) => [...view.querySelectorAll(selector)].map(({ textContent }) => textContent!.trim());

describe('the spot check of persons', () => {
  const row = (type: string): PersonCheckRecord => ({ type, person1: type, person2: '', supervisionId: 'P' });

  it('begins with the promoters, who are asked for their training, and names a row by its trade', async () => {
    const page = open(PersonCheckPage, { supervisionId: 'P' });
    await read();
    for (const kind of page.person) page.select(kind);
    refresh();
    // The promoter's row stands first although nobody selected it. The kinds 8 and 512 follow in
    // the order of selection, and the heading of 512 stays empty.
    expect(texts('section h2')).toEqual(['安全知识宣传人员', '普通脚手架建筑架子工', '']);
    expect(texts('label')).toEqual(['已培训人员', '未培训人员', '有证人员', '无证人员', '有证人员', '无证人员']);
    expect(texts('section ion-button')).toHaveLength(2);
    page.sure();
    expect(result).toMatchObject(['256', '8', '512'].map((type) => ({ type, person1: '', person2: '', supervisionId: 'P' })));
  });

  it('changes the rows of the record themselves, and tells so', () => {
    // The list has rows, so the page works on this very array: delete(1) takes out the row of type
    // 2 and leaves 1 and 4 in sel, even though close answers with undefined.
    const sel = [row('1'), row('2'), row('4')];
    const edited = vi.fn();
    const page = open(PersonCheckPage, { sel, edited });
    page.delete(1);
    page.close();
    expect([sel.map(({ type }) => type), result, edited.mock.calls.length]).toEqual([['1', '4'], undefined, 1]);
  });
});

describe('the special checks', () => {
  it('come back in the order of the dictionary, without those that it no longer has', async () => {
    // Type 0 holds the inspector's own words, 12 is a number while the dictionary key is text, 99
    // has no entry, and '1' comes last although its entry comes first.
    const types = [{ type: 0, extendContent: '防汛', extendValue: '3号' }, { type: 12 }, { type: 99 }, { type: '1' }];
    const page = open(SpecialCheckListPage, { sel: types.map((one) => ({ ...one, supervisionId: 'P' })) });
    // Too early on purpose: the entries are not there yet, so sure must leave the page open.
    page.sure();
    expect(result).toBe('still open');
    await read();
    page.sure();
    expect(result).toMatchObject({
      data: [{ key: '1' }, { key: '12' }],
      other: { checked: true, type: 0, extendContent: '防汛', extendValue: '3号' },
    });
  });
});

describe('the check items', () => {
  const input = (type: CheckItemType, checkItemId: string) => ({ type, checkItemId, supervisionId: 'P' }) as CheckItemInputRecord;
  const category = (id: string, tags: string, orderNo: number) => {
    const type = LibraryCategoryType.CheckItem;
    return { id, name: id, type, tags, orderNo, children: [{ id: `${id}01`, name: `${id}的检查`, type }] };
  };

  beforeEach(() => {
    // W has the tag of the entities and the lowest number but another type. If the page looked at
    // tags alone, W would open in place of E.
    local.localLibrary.categories.replaceInvoke([
      category('X', '行为监督', 3),
      category('E', '实体监督', 7),
      { ...category('W', '实体监督', 1), type: LibraryCategoryType.Problem },
    ]);
    // E01 occurs three times among the earlier checks, which is where the (3) behind its name
    // comes from.
    local.superviseMatrix.replaceInvoke(['E01', 'X01', 'E01', 'E01'].map((checkItemId) => ({ checkItemId })));
  });

  // The first case has a chosen item, but of the other kind, so it does not count as begun. In the
  // last case the chosen item has no category, so the chosen tab opens without rows.
  it.each([
    ['the first category', CheckItemType.Entity, [input(CheckItemType.Behaviour, 'X01')], 7, ['E的检查(3)']],
    ['what is chosen', CheckItemType.Entity, [input(CheckItemType.Entity, 'E01')], 0, ['E的检查']],
    ['what is chosen, of which the library knows nothing', CheckItemType.Behaviour, [input(CheckItemType.Behaviour, 'YQT')], 0, []],
  ])('open on %s', async (_, type, sel, tab, rows) => {
    const page = open(BehaviorSupervisePage, { type, sel });
    page.sure();
    expect(result).toBe('still open');
    await read();
    expect([page.switchType, texts('ion-item')]).toEqual([tab, rows]);
  });

  it('come as one list where only entities are offered', async () => {
    const page = open(EntitySupervisePage, {});
    await read();
    // Category E has number 7 in the library, yet it appears under the fixed name beside the
    // chosen tab.
    expect([texts('[role=tab]'), texts('ion-item')]).toEqual([['已选择内容', '可选内容'], ['E的检查(3)']]);
    page.data[0].children[0].checked = true;
    page.sure();
    expect(result).toMatchObject([{ id: 'E01' }]);
  });
});
