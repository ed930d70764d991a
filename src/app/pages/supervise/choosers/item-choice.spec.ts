/*
 * Tests ItemChoice without any page, on two categories with two items each. Each test begins with
 * a fresh choice from the same chosen list, because the tests change ticks and free items in
 * place.
 */
import type { LibraryCategoryRecord } from '@api/records/library.record';
import { type CheckItemInputRecord, CheckItemType } from '@api/records/routine.record';
import { ItemChoice } from './item-choice';

const category = (id: string, orderNo: number): LibraryCategoryRecord => ({
  id,
  name: id,
  type: 8388608,
  orderNo,
  children: ['01', '02'].map((number) => ({ id: id + number, name: id + number, type: 8388608 })),
});
const input = (type: CheckItemType, checkItemId: string | null, extend: string | null = null): CheckItemInputRecord => ({
  type,
  checkItemId,
  checkItemName: extend ? null : checkItemId,
  extend,
  supervisionId: 'P',
});
/**
 * For the behaviour kind only X0102 and the free item X02QT survive. The two entity rows have no
 * place in this choice, 'gone' is neither in the library nor a free entry, and the last row has no
 * id at all.
 */
const chosen = [
  input(CheckItemType.Entity, 'E0101'),
  input(CheckItemType.Entity, 'E01QT', '实体'),
  input(CheckItemType.Behaviour, 'X02QT', '围挡'),
  input(CheckItemType.Behaviour, 'X0102'),
  input(CheckItemType.Behaviour, 'gone'),
  input(CheckItemType.Behaviour, null),
];
const begin = () => new ItemChoice([category('X01', 1), category('X02', 2)], chosen, CheckItemType.Behaviour);

it('gives the ticked items in the order of the library, then the words of the inspector', () => {
  const choice = begin();
  expect(choice.result()).toMatchObject([{ id: 'X0102' }, { id: 'X02QT', name: '围挡' }]);
  choice.categories[0].children[0].checked = true;
  choice.categories[0].children[1].checked = false;
  expect(choice.result().map(({ id }) => id)).toEqual(['X0101', 'X02QT']);
});

it('knows for each category whether something is chosen, and takes one free item for it', () => {
  const choice = begin();
  const [first, second] = choice.categories;
  expect([first, second].map((one) => choice.isIn(one))).toEqual([true, true]);
  choice.removeOther(second);
  expect(choice.isIn(second)).toBe(false);
  // An empty text still makes a free item, so the category counts as chosen.
  choice.addOther(second, '');
  expect(choice.otherOf(second)).toEqual({ id: 'X02QT', name: '' });
  expect(choice.isIn(second)).toBe(true);
});
