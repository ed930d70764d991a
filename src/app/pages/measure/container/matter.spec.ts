import { firstValueFrom } from 'rxjs';
import type { UserProfile } from '@api/records/user.record';
import { newPackage, panelData, row, selection } from '../testing';
import { openMatter, storeMatter } from './matter-store';
import { settledMatter } from './matter.rules';

const USER = { displayName: '李工', enterprise: { name: '监督站' } } as UserProfile;

describe('a matter that is left', () => {
  it.each([
    [2, 80, [1, 1, 1, 2], 0.75, [1, 1, 1, 4]],
    [2, 60, [1, 1, 1, 2, 4], 0.6, [1, 1, 1, 2, 4]],
    [1, 60, [1, 1, 1, 2, 4], 0.6, [1, 1, 1, 2, 2]],
    [1, 0, [2, 4], 0, [2, 4]],
  ] as const)('of formula %s, which asks for %s percent, rates %j', (formula, qualifiedRate, results, rate, rated) => {
    const { matter, event, targetValues } = panelData(newPackage(), selection([{ formula, qualifiedRate }]));
    const finding = row('camera', [], { dataType: 2, result: 2 });
    targetValues[0].values.push(...results.map((result) => row('a', ['1'], { result })), finding);
    const [settled] = settledMatter(matter, event, false).libraries[0].targets;
    expect([settled.rate, settled.values.map(({ result }) => result)]).toEqual([rate, [...rated, 2]]);
  });

  it('loses the chosen targets that stayed empty, but no camera record and nothing that the panels hold', () => {
    const { matter, event, targetValues } = panelData(newPackage(), selection([{}, {}, {}]));
    targetValues[0].values.push(row('a', ['']), row('b', []));
    targetValues[1].values.push(row('camera', [], { dataType: 2 }));
    const { targets } = settledMatter(matter, { ...event, targets: event.targets.slice(0, 2) }, true).libraries[0];
    expect(targets.map(({ targetId, rate }) => [targetId, rate])).toEqual([
      ['t1', null],
      ['t2', 0],
    ]);
    expect(matter.libraries[0].targets[0].values).toHaveLength(2);
  });
});

describe('the matter of a selection', () => {
  it('is its own, else that of another role, and never an acceptance check', async () => {
    const local = newPackage();
    const event = selection([{}]);
    const { matter } = panelData(local, event);
    const opened = async () => (await firstValueFrom(openMatter(local, event, 64, USER))).matter;

    local.matters.replaceInvoke([{ ...matter, id: 'check', batchTimes: 1 }]);
    expect(await opened()).toMatchObject({ id: matter.id, checkedUser: '李工', checkedUnit: '监督站', enterpriseType: 8 });
    await firstValueFrom(local.matters.findAll());
    local.matters.replaceInvoke([{ ...matter, id: 'other' }, matter]);
    expect((await opened()).id).toBe(matter.id);
    await firstValueFrom(local.matters.findAll());
    local.matters.replaceInvoke([
      { ...matter, id: 'check', batchTimes: 1 },
      { ...matter, id: 'other' },
    ]);
    expect((await opened()).id).toBe('other');
  });

  it('takes its batch along when it goes as the last one, and brings it back', async () => {
    const local = newPackage();
    const { matter, batch } = panelData(local, selection([{}]));
    const other = { ...matter, id: 'other' };
    const batches = async (stored: typeof matter) => {
      await firstValueFrom(storeMatter(local, stored, batch));
      return (await firstValueFrom(local.batchs.findAll())).length;
    };
    expect([await batches(matter), await batches(other)]).toEqual([1, 1]);
    expect([await batches({ ...matter, libraries: [] }), await batches({ ...other, libraries: [] })]).toEqual([1, 0]);
    expect(await batches(matter)).toBe(1);
  });
});
