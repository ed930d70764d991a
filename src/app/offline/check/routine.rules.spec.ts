/*
 * Pins down the plain functions with which a check's record is built, read and labelled. Each test
 * hands them small literal values and compares what comes back, with no station, store or device
 * in between. The tests share only the constant plan, so their order does not matter.
 */
import dayjs from 'dayjs';
import type { PlanRecord } from '@api/records/plan.record';
import type { ProblemRecord } from '@api/records/problem.record';
import { CheckItemType, type ServerRoutineRecord } from '@api/records/routine.record';
import { dictionaryLabel } from '../data-dictionary';
import {
  checkItemLabel,
  checkTime,
  classed,
  editableRoutine,
  isFilledIn,
  newRoutine,
  supervisorTypes,
  withCheckItems,
} from './routine.rules';

const plan = { id: 'P', projectId: 'A', engineeringId: 'A1', routine: { checkPersonId: '1001', checkPersonName: '李工' } } as PlanRecord;

it('a check bears the chosen day with the time of the choice, in local time', () => {
  // Date counts months from 0, so this moment is 2 March at 14:03:05, and only its time of day may
  // reach the result.
  const time = checkTime('2026-03-01', new Date(2026, 2, 2, 14, 3, 5));
  expect(time).toBe(`2026-03-01T14:03:05${dayjs('2026-03-01').format('Z')}`);
});

it('choosing items of one kind leaves the other kind in its place, typed entries included', () => {
  const entry = (type: CheckItemType, checkItemId: string, name: string) => withCheckItems([], type, [{ id: checkItemId, name }], 'P')[0];
  const [entity, typed] = [entry(CheckItemType.Entity, 'E0101', '脚手架'), entry(CheckItemType.Behaviour, 'X01QT', '未戴安全帽')];
  const before = [entry(CheckItemType.Behaviour, 'X0101', '资质'), entity, typed];

  // The other kind is kept first and the choice is put behind it. X0101 is missing from the choice
  // and drops out; X01QT contains QT, so its name lands in extend again.
  const after = withCheckItems(before, CheckItemType.Behaviour, [{ id: 'X01QT', name: '未戴安全帽' }], 'P');
  expect(after).toEqual([entity, typed]);
  expect(typed).toEqual({ extend: '未戴安全帽', supervisionId: 'P', type: 1, checkItemId: 'X01QT', checkItemName: null });
  expect(withCheckItems(after, CheckItemType.Entity, [], 'P')).toEqual([typed]);

  // E01 matches the second item but has no name, so that label gets no prefix.
  const categories = [
    { id: 'X01', name: '建设单位' },
    { id: 'E01', name: null! },
  ];
  expect([typed, entity].map((item) => checkItemLabel(item, categories))).toEqual(['建设单位>未戴安全帽', '脚手架']);
});

// The first item's type beats the old tag. A null type or missing items fall back to the tag, and
// only then to 其它.
it.each([
  [{ problems: [{ problemType: '实体监督' }], tags: '旧' }, '实体监督'],
  [{ problems: [{ problemType: null }], tags: '行为监督' }, '行为监督'],
  [{ problems: null, tags: '行为监督' }, '行为监督'],
  [{}, '其它'],
])('the problem %o stands under %s', (problem, tags) => {
  expect(classed(problem as ProblemRecord).tags).toBe(tags);
});

it('a check that nobody has carried out is not filled in, whatever the server writes for that', () => {
  expect(
    [undefined, null, '', '0001-01-01T00:00:00', '2026-03-01'].map((checkTime) => isFilledIn({ checkTime } as ServerRoutineRecord)),
  ).toEqual([...[false, false, false, false], true]);
});

it('the special check that the inspector describes counts only while it is ticked', () => {
  const other = { checked: true, extendContent: '消防', extendValue: '3号' };
  const described = { type: 0, supervisionId: 'P', extendContent: '消防', extendValue: '3号' };
  expect(supervisorTypes({ data: [{ key: '2' }], other }, 'P')).toEqual([{ type: '2', supervisionId: 'P' }, described]);
  expect(supervisorTypes({ data: [], other: { ...other, checked: false } }, 'P')).toEqual([]);
});

it('a record can be written whatever the server lacks', () => {
  const lists = { supervisorTypes: [], checkItemInputs: [], personnalRandomChecks: [] };
  expect(editableRoutine({ id: 'P', checkTime: '2026-03-01', checkItemInputs: null! }, plan)).toMatchObject({ planId: 'P', ...lists });
  expect(newRoutine(plan, null, null)).toMatchObject({ planId: 'P', checkPersonId: '1001', supervisionGroupId: '', ...lists });
});

// Both entries have the key 4, so only the type 2 leads to 主体. A code that the dictionary lacks
// gives an empty text, while no code gives undefined.
it.each([
  [4, '主体'],
  ['4', '主体'],
  ['5', ''],
  [null, undefined],
])('the code %o has the label %o', (key, label) => {
  const dictionary = [
    { type: 4, key: '4', value: '在建' },
    { type: 2, key: '4', value: '主体' },
  ];
  expect(dictionaryLabel(dictionary, 2, key)).toBe(label);
});
