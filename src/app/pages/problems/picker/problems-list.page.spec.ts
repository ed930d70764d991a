/*
 * Drives the picker through its rendered buttons and compares what it hands to the modal's
 * `dismiss`. `open` may be called several times in a test: the pages then share the nodes of
 * `data`, and with them the ticks that the tree keeps, while `results` collects one entry for each
 * closing. `beforeEach` builds a new tree, so ticks kept on `data` don't pass from one test to the
 * next. Dialogs are replaced by `answer`, questions by `answeredOverlays`.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { of } from 'rxjs';
import { Pickers, type ProblemSelection, findLeaf } from '@shared/pickers';
import { buttonName } from '@testing/buttons';
import { answeredOverlays } from '@testing/overlays';
import type { ProblemLibraryNode } from './library-list';
import { ProblemsListPage } from './problems-list.page';

/**
 * Items use their name as id, so a test can name a leaf and find it by the same string.
 */
const library = (id: string, ...items: string[]) => ({ id, name: id, children: items.map((name) => ({ id: name, name, libraryId: id })) });
const makeTree = (): ProblemLibraryNode[] => [
  { id: 'A', name: '行为', children: [{ id: 'A1', name: '人员', children: [library('甲库', 'a', 'b', 'c'), library('乙库', 'd')] }] },
  { id: 'B', name: '其它监督', tags: '其它监督', children: [{ id: 'B1', name: '文明', children: [library('丙库', 'e')] }] },
];
/**
 * Two names mean a depth of one: a root's children are already the leaves.
 */
const TWO_LEVELS = ['一级分类', '问题项'];

let data: ProblemLibraryNode[];
let fixture: ComponentFixture<ProblemsListPage>;
let results: (ProblemSelection | undefined)[];
let asked: string[];
let answers: string[];

beforeEach(() => {
  [data, results, asked, answers] = [makeTree(), [], [], []];
  vi.spyOn(IonContent.prototype, 'scrollToTop').mockResolvedValue();
  vi.spyOn(IonContent.prototype, 'scrollToPoint').mockResolvedValue();
  const overlays = answeredOverlays(
    (question) => asked.push(question),
    () => answers,
  );
  TestBed.configureTestingModule({
    providers: [overlays, { provide: IonModalToken, useValue: { dismiss: (result?: ProblemSelection) => results.push(result) } }],
  });
});

afterEach(() => vi.restoreAllMocks());

function open(fields: Partial<ProblemsListPage> = {}): void {
  fixture = TestBed.createComponent(ProblemsListPage);
  Object.assign(fixture.componentInstance, { data }, fields);
  fixture.detectChanges();
}

const all = (selector: string) => [...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>(selector)];
const texts = (selector: string) => all(selector).map(({ textContent }) => textContent.trim());
const ticked = () => texts('[aria-pressed=true]');
const returned = () => results.at(-1)?.item.map(({ name }) => name);

function tap(...names: string[]): void {
  for (const name of names) {
    // Rows carry a number such as "1、a"; it is cut off so that `tap` takes the bare name. A node's
    // name finds its tab when it is on the path and its row when it is not.
    all('button, ion-button')
      .find((one) => buttonName(one).replace(/^\d+、/, '') === name)!
      .click();
    fixture.detectChanges();
  }
}

/** Taps a control whose dialog answers at once. */
function answer(control: string, result: unknown): void {
  vi.spyOn(TestBed.inject(Pickers), 'open').mockReturnValue(of(result));
  tap(control);
}

it('returns the ticks of the list shown, in its order, and opens on them again', () => {
  open();
  expect([texts('nav > *'), all('.row').length]).toEqual([['一级分类'], 8]);
  // The second 乙库 is the tab, which leads back up to the list of libraries. In 甲库 the taps c, b,
  // a, b leave a and c ticked, returned in list order; d is ticked in another list and stays out.
  tap('行为', '人员', '乙库', 'd', '乙库', '甲库', 'c', 'b', 'a', 'b', '确认');
  expect(returned()).toEqual(['a', 'c']);

  open({ sel: results[0] });
  expect([texts('nav > *'), ticked()]).toEqual([
    ['行为', '人员', '甲库', '问题项'],
    ['1、a', '3、c'],
  ]);
  // Going up to 人员 leaves the path at 行为 alone; above the leaves nothing is ticked, so the result
  // has a level but no items.
  tap('人员', '确认');
  expect(results[1]).toEqual({ item: [], level: [data[0]] });
});

it('keeps ticks beyond 取消 only in a list that was entered by tapping', () => {
  open();
  tap('行为', '人员', '甲库', 'a', '取消');
  // Opening by `level` shows a copy of the list, which starts with the kept tick of a. The tick of
  // b goes into the copy's own set and is lost with it.
  open({ sel: { level: findLeaf(data, 3, 'a').level } });
  tap('b', '取消');
  open();
  tap('行为', '人员', '甲库', '确认');
  expect([results[0], returned()]).toEqual([undefined, ['a']]);
  // Confirming has cleared the kept ticks, so entering the same list again starts empty.
  open();
  tap('行为', '人员', '甲库');
  expect(ticked()).toEqual([]);
});

it('adds items by hand under 其它监督 alone, and shows those of a stored problem again', () => {
  open();
  tap('行为', '人员', '甲库');
  expect(all('.other')).toEqual([]);
  tap('行为', '其它监督', '文明', '丙库');
  // An empty name is filtered out; only the second dialog adds a row.
  answer('手动添加其它问题', '');
  answer('手动添加其它问题', '围挡破损');
  tap('确认');
  const id = expect.stringMatching(/^\d+-[\da-f]{32}QT$/);
  expect(results[0]!.item).toEqual([{ id, name: '围挡破损', tags: '其它监督', categoryId: 'B1', libraryId: '丙库' }]);

  // Stored items carry `problemId` instead of `id`. The fresh tree has no row for the second one,
  // so it must be restored from its ending QT, keeping its id and taking its description as name.
  const item = [{ problemId: 'e' }, { problemId: '1-aQT', problemDescription: '围挡破损' }];
  open({ data: makeTree(), sel: { item, level: results[0]!.level } });
  tap('确认');
  expect(results[1]!.item).toMatchObject([{ id: 'e' }, { id: '1-aQT', name: '围挡破损' }]);
});

it('keeps the items that were added by hand on a way up and down again, in their own list alone', () => {
  data[1].children![0].children!.push(library('丁库', 'f'));
  const item = [{ problemId: 'e' }, { problemId: '1-aQT', problemDescription: '围挡破损' }];
  open({ sel: { item, level: findLeaf(data, 3, 'e').level } });
  answer('手动添加其它问题', '道路积水');
  // 丁库 is not the list in which the items were chosen, so no hand-added rows are restored there.
  tap('丙库', '丁库');
  expect(texts('[aria-pressed]')).toEqual(['1、f']);
  // The first return to 丙库 restores both additions in the node's own list. The second finds them
  // already there and must not add them twice, which the three names below prove.
  tap('丁库', '丙库', '文明', '文明', '丙库', '确认');
  expect(returned()).toEqual(['e', '围挡破损', '道路积水']);
});

it('adds what a search finds in the open library, and moves on to another one', () => {
  open({ sel: findLeaf(data, 3, 'c') });
  answer('搜索', findLeaf(data, 3, 'a'));
  // 甲库 is open, so a joins c instead of replacing it.
  expect(ticked()).toEqual(['1、a', '3、c']);
  // d lies in 乙库, outside the open path, so it replaces the earlier choice and the page moves to
  // that library.
  answer('搜索', findLeaf(data, 3, 'd'));
  tap('确认');
  expect([returned(), results[0]!.level.at(-1)!.id]).toEqual([['d'], '乙库']);
});

it('adds what a search finds to what was chosen before, from another level too, and shows next time what it returned', () => {
  open();
  tap('行为', '人员', '甲库', 'a', '确认');
  open({ sel: results[0] });
  // Back at the roots the tick of a is no longer on show; the search has to bring it back from
  // what was chosen before.
  tap('行为');
  answer('搜索', findLeaf(data, 3, 'c'));
  tap('确认');
  expect(returned()).toEqual(['a', 'c']);

  open();
  tap('行为', '人员', '甲库', 'a');
  answer('搜索', findLeaf(data, 3, 'c'));
  // Here a was ticked in the tree's own list but is unticked in the copy that the search opened.
  // Confirming has to clear both sets, or a would come back on the next opening.
  tap('a', '确认');
  open({ sel: results[2] });
  expect(ticked()).toEqual(['3、c']);
});

it('draws a long list as far as the item that a search has found', () => {
  data = [library('库', ...Array.from({ length: 300 }, (_, index) => `n${index}`))];
  open({ title: TWO_LEVELS });
  tap('库');
  expect(all('.row')).toHaveLength(40);
  // The leaf has index 200, so 240 rows are drawn and its number reads 201; with the first 40
  // alone it would not be on the page.
  answer('搜索', findLeaf(data, 1, 'n200'));
  expect(ticked()).toEqual(['201、n200']);
});

describe('in single mode', () => {
  const issued = [{ problemId: 'b' }];
  // Emits the matching row for b and `undefined` for any other item, synchronously like `of`.
  const local = { engDocumentLibrary: { find: (test: (row: object) => boolean) => of(issued.find(test)) } } as never;
  // These nodes are shared by the tests of this block; single mode clears the ticks of each list
  // it shows, so none carry over.
  const single = { data: [library('甲库', 'a', 'b')], title: TWO_LEVELS, isSingle: true, local };
  const settled = () => new Promise((resolve) => setTimeout(resolve));

  // No question in either row: a has no issued document, and for b the lookup is switched off. The
  // result is there without waiting.
  it.each([
    ['a', true],
    ['b', false],
  ])('returns %s at once (isExist %s)', (name, isExist) => {
    open({ ...single, isExist });
    tap('甲库', name);
    expect([returned(), asked]).toEqual([[name], []]);
  });

  it('asks about an item on which a document was issued, whether it was tapped or searched for', async () => {
    answers = ['cancel', 'confirm'];
    open({ ...single, isExist: true, sel: findLeaf(single.data, 1, 'a') });
    tap('b');
    await settled();
    expect([asked, results]).toEqual([['最近30天内已就该问题下发过质量或安全执法文书，是否继续下发？'], []]);
    // The search must drop the tick of a that came with `sel`: `ok` asks its question only when
    // exactly one item is ticked.
    answer('搜索', findLeaf(single.data, 1, 'b'));
    tap('确认');
    await settled();
    expect([asked.length, returned()]).toEqual([2, ['b']]);
  });

  it('offers under a filter only the items of that library', () => {
    data = [
      { id: 'X', name: '有', children: [library('L1', 'a'), library('L2', 'b')] },
      { id: 'Y', name: '无', children: null },
    ];
    open({ title: TWO_LEVELS, isSingle: true, filter: { id: 'L2' } });
    expect(texts('button.row')).toEqual(['有']);
    tap('有', 'b');
    // The narrowed root takes the id of the library and keeps its own as `_id`, so one tap leads
    // from 有 to the items of L2.
    expect(results[0]!.level).toMatchObject([{ id: 'L2', _id: 'X' }]);
    // Filtering works on new nodes; the caller's tree still has both libraries.
    expect(data[0].children).toHaveLength(2);
  });
});
