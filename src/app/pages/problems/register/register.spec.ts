/*
 * Checks the logic behind the registering of problems without rendering a page or opening a
 * package. Trees are compared as one-line outlines, drafts mostly through the records they give,
 * and classes as names followed by ids. Small builders make the input, with ids doubling as names,
 * so an expected text can be read straight off its case.
 */
import type { LibraryCategoryRecord, LibraryRecord } from '@api/records/library.record';
import type { ProblemRecord } from '@api/records/problem.record';
import type { ProblemLibraryNode } from '../picker/library-list';
import { problemClasses } from './problem-classes';
import { ProblemDraft } from './problem-draft';
import { problemTree } from './problem-tree';

const category = (id: string, children: LibraryCategoryRecord[] | null = null) => ({ id, name: id, type: 1, children });
/**
 * Without targets given, a library gets one item: L holds L1, named x. Passing null makes a
 * library without items, which undefined would not, as it brings the default back.
 */
const library = (id: string, categoryId: string | null, targets: Record<string, string | null> | null = { [`${id}1`]: 'x' }) =>
  ({
    id,
    name: id,
    type: 1,
    categoryId,
    targets: targets && Object.entries(targets).map(([key, name]) => ({ id: key, name })),
  }) as LibraryRecord;
/**
 * A branch is written as its name with its children in brackets, a leaf as its name alone, so a
 * branch without children, L(), still differs from a leaf.
 */
const outline = (nodes: ProblemLibraryNode[]): string =>
  nodes.map(({ name, children }) => (children ? `${name}(${outline(children)})` : name)).join();

describe('the tree of the problem library', () => {
  // In the third case A is the only root and gives way to A1, which gives way to L. L stays
  // because it has a categoryId. In the fourth, two libraries stop that loop at once, and M then
  // falls out for want of items. In the last, the ids sort as text, n10, n9, n91. Only the first
  // number with its mark is cut, so 第2、3、条 becomes 第3、条, and the missing name leaves the empty end
  // after the comma.
  it.each([
    [
      'hangs libraries under their categories',
      [category('A', [category('A1')]), category('B')],
      [library('L', 'A1'), library('M', 'B')],
      'A(A1(L(x))),B(M(x))',
    ],
    ['drops empty roots and strays', [category('A'), category('B')], [library('L', 'A'), library('M', 'Z'), library('N', null)], 'A(L(x))'],
    ['passes over single categories, but no library', [category('A', [category('A1')])], [library('L', 'A1')], 'L(x)'],
    ['begins with the libraries where there is no category', [], [library('L', 'A'), library('M', 'A', null)], 'L(x)'],
    ['is empty without both', [], [], ''],
    [
      'sorts items by id as text, and cuts the first number from their names',
      [],
      [library('L', 'A', { n9: '第2、3、条', n10: '12、未覆盖', n91: null })],
      'L(未覆盖,第3、条,)',
    ],
  ])('%s', (_, categories, libraries, expected) => {
    const before = structuredClone([categories, libraries]);
    expect(outline(problemTree(categories, libraries))).toBe(expected);
    // The rows are shared, so building a tree must leave its input as it was.
    expect([categories, libraries]).toEqual(before);
  });
});

describe('a problem in its form', () => {
  const plan = { id: 'P', engineeringId: 'E' };
  const item = (problemId: string, problemType: string) => ({ bid: 'q', problemId, problemDescription: `事项${problemId}`, problemType });
  // The stored status is 4, so that a test can see toRecord() set it back to 1.
  const edit = (fields: object) => new ProblemDraft('q', plan, { id: 'q', bid: 'P', status: 4, ...fields } as ProblemRecord);

  it('is stored with the path and the items that were chosen, and refused without any', () => {
    const draft = new ProblemDraft('q', plan);
    const level = [{ name: '行为' }, { name: null }, { name: '人员' }];
    // The path alone is no choice: without items the draft is still refused and its label stays
    // empty.
    draft.choose({ item: [], level });
    expect([draft.refusal, draft.label]).toEqual(['未选择问题项', '']);
    draft.choose({ item: ['a', 'b'].map((id) => ({ id, name: `事项${id}`, tags: `类${id}` })), level });
    expect([draft.refusal, draft.label]).toEqual([undefined, '已选择2项']);
    // The level without a name leaves an empty place between two marks in the text. The tags come
    // from the first item only. The location is undefined here, which toEqual treats like a
    // missing field.
    expect(draft.toRecord()).toEqual({
      id: 'q',
      bid: 'P',
      responsibilityUnit: '1',
      rectificationTimeLimit: 7,
      description: '',
      groupId: 'normal-problemPq',
      problemDescription: '行为>>人员>事项a；事项b',
      ProblemSources: 1,
      tags: '类a',
      problems: [item('a', '类a'), item('b', '类b')],
      status: 1,
      engineeringId: 'E',
    });
  });

  // A draft is free text if its tags begin with 其它 and no item has a problemId. The first case has
  // such an item and passes, while the second and third are free text and need a remark. In the
  // fourth the tags name another class, so one item is enough even without a problemId.
  it.each([
    ['其它监督', [item('a', '其它监督')], undefined],
    ['其它监督', [item('', '其它')], '请填写问题描述'],
    ['其它', null, '请填写问题描述'],
    ['行为监督', [item('', '其它')], undefined],
    [null, null, '未选择问题项'],
  ])('with the tags %s, the items %j and no remark meets the refusal %s', (tags, problems, refusal) => {
    expect(edit({ tags, problems }).refusal).toBe(refusal);
  });

  it('keeps its items, unit and place, but nothing that the server has added', () => {
    const kept = { problems: [item('a', '其它监督'), item('1QT', '其它监督')], problemDescription: '甲>乙', tags: '其它监督', lng: 3 };
    const record = edit({ ...kept, responsibilityUnit: 4, sourceType: 1 }).toRecord();
    // The unit 4 comes back as text, and the lat that was not stored comes back as null.
    expect(record).toMatchObject({ ...kept, lat: null, responsibilityUnit: '4', status: 1 });
    expect(record).not.toHaveProperty('sourceType');
  });

  it('is made of its remark as a free text, until items are chosen', () => {
    const draft = edit({ tags: '其它', problemDescription: '其它>旧>文' });
    draft.remark = '新';
    const problems = [{ bid: 'q', problemId: '', problemDescription: '新', problemType: '其它' }];
    // Only the part before the first > survives in a free text, so 其它>旧>文 with the remark 新
    // becomes 其它>新. The label shows the old text, as there are no items to count.
    expect([draft.label, draft.toRecord()]).toMatchObject(['其它>旧>文', { problemDescription: '其它>新', tags: '其它', problems }]);
    draft.choose({ item: [{ id: 'a', name: '事项a', tags: '实体监督' }], level: [] });
    expect(draft.toRecord()).toMatchObject({ tags: '实体监督', problems: [item('a', '实体监督')] });
  });

  it('opens the picker at its first stored item, also one that was added by hand, or at the top', () => {
    // B has no libraries but is needed: with A as the only root, the tree would begin below it and
    // the paths would lack A and A1. B itself is dropped only afterwards.
    const tree = problemTree([category('A', [category('A1')]), category('B')], [library('L', 'A1'), library('M', 'A1')]);
    const pathOf = (id: string) =>
      edit({ problems: [item(id, '')], problemDescription: 'A>A1>L>事项' })
        .selectionIn(tree)
        .level.map(({ name }) => name);
    // M1 is found by its id, and an id that is nowhere in the tree leads to the top. The last one
    // is traced by the text A>A1>L>事项, whose final part names no branch and ends the path.
    expect(['M1', 'gone', '1-aQT'].map(pathOf)).toEqual([['A', 'A1', 'M'], [], ['A', 'A1', 'L']]);
  });
});

it('lists problems under every class that their tags name', () => {
  const classesOf = (...all: (string | null)[]) =>
    problemClasses(all.map((tags, id) => ({ id: `${id}`, tags }) as ProblemRecord)).map(
      ({ name, problems }) => name + problems.map(({ id }) => id),
    );
  // The ids are the places in the call: 2 stands in both named classes, 0 and 3 name neither, and
  // 4 and 5 have no tags and appear nowhere.
  expect(classesOf('其它监督', '实体监督', '行为监督,实体监督', '杂项', null, '')).toEqual(['行为监督2', '实体监督1,2', '其它0,3']);
  expect(classesOf(null)).toEqual([]);
});
