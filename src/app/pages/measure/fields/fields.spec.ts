import type { ExtendFieldRecord } from '@api/records/batch.record';
import { settledMatter } from '../container/matter.rules';
import { newPackage, panelData, point, row, selection } from '../testing';
import { evaluate } from './arithmetic';
import { calc } from './fields';
import { PointAcceptance } from './point-acceptance';

it.each([
  ['2*3.5', 7],
  ['0.1+.2', 0.3],
  ['1 - -3. * (2+1) / +2', 5.5],
  ['8-2-1', 5],
  ...['', '2*', '(1', '1)', '1 2', '1/0', '1/(1/0)', '{长}', '1e3', 'alert(1)', '.'].map((text) => [text, undefined]),
] as [string, number | undefined][])('evaluates "%s"', (text, value) => expect(evaluate(text)).toBe(value));

it('fills in placeholders letter for letter, from the shown fields first', () => {
  const fields: ExtendFieldRecord[] = [
    { name: 'double', formula: '{area}+{area}' },
    { name: 'a($+', value: '2' },
    { name: 'area', formula: '{a($+}*{hidden}' },
    { name: 'empty' },
    { name: 'none', formula: '2*{empty}', value: 1 },
  ];
  calc(fields, [
    { name: 'a($+', value: 9 },
    { name: 'hidden', value: 3.5 },
  ]);
  expect(fields.map(({ value }) => value)).toEqual([14, '2', 7, undefined, undefined]);
});

it('accepts a target at a point while it has its photos, and keeps what was accepted before', () => {
  const local = newPackage();
  const data = { ...panelData(local, selection([{}, { flags: 2 }, { flags: 1 }])), marker: point('here') };
  const [earlier, entry] = data.targetValues;
  earlier.values.push(row('here', [], { groupId: 'photos' }));
  entry.values.push(row('elsewhere', [], { groupId: 'photos' }));
  data.targetValues = data.targetValues.slice(1);
  const acceptance = new PointAcceptance(local, data, data.event.targets[1], entry);
  const stored = () =>
    settledMatter(data, false).libraries[0].targets.map(({ values }) => values.map(({ geomeryPointId }) => geomeryPointId));

  for (const count of [2, 3]) acceptance.imagesLength(count);
  expect(stored()).toEqual([['here'], ['elsewhere', 'here']]);
  expect(entry.values[1]).toMatchObject({ groupId: 'trial-att-floor-t1-here', lat: '-10', lng: '20', result: 1 });
  acceptance.imagesLength(1);
  expect([acceptance.fallsShort, stored()]).toEqual([true, [['here'], ['elsewhere']]]);

  const unasked = new PointAcceptance(local, data, { id: 't2', name: '' }, data.targetValues[1]);
  unasked.imagesLength(0);
  expect(stored()).toHaveLength(2);
  unasked.confirm();
  expect(stored()).toHaveLength(3);
});
