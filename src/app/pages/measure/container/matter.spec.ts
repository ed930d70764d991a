/*
 * Checks how a matter is rated, settled and stored, from the rules on hand-made panel data up to
 * MatterStore with a local package. Rows are put into targetValues while the rules read
 * matter.libraries, so the cases depend on both holding the same objects. Result 1 is a pass, 2 is
 * out of tolerance and 4 a burst; dataType 2 marks a finding, which takes no part in the pass
 * rate. The store cases open first, then enter values, then store and read back.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import type { MeasuredValueRecord } from '@api/records/measure.record';
import type { UserProfile } from '@api/records/user.record';
import type { LocalMeasure } from '@offline/measure/local-measure';
import type { MeasureSelectionEvent } from '../chooser/selection';
import { FormulaCheckService } from '../rating/formula-check.service';
import { newPackage, panelData, point, row, selection } from '../testing';
import { bringIn, entryAt, follow } from '../values/value-entry';
import { MatterStore } from './matter-store';
import { dropUnfinished, rateMatter, settledMatter } from './matter.rules';
import { stateOf } from './place-state';

const USER = { displayName: '李工', enterprise: { name: '监督站' } } as UserProfile;

describe('a matter that is left', () => {
  // settledMatter takes the results as given and applies the pass rate to them. With 3 of 4
  // passing, 0.75 falls short of 80 percent and the 2 becomes 4. At 60 percent 0.6 is enough:
  // formula 2 leaves an existing 4 alone, while formula 1 sets each failure anew, so its 4 becomes
  // 2. A qualifiedRate of 0 skips the step.
  it.each([
    [2, 80, [1, 1, 1, 2], 0.75, [1, 1, 1, 4]],
    [2, 60, [1, 1, 1, 2, 4], 0.6, [1, 1, 1, 2, 4]],
    [1, 60, [1, 1, 1, 2, 4], 0.6, [1, 1, 1, 2, 2]],
    [1, 0, [2, 4], 0, [2, 4]],
  ] as const)('of formula %s, which asks for %s percent, rates %j', (formula, qualifiedRate, results, rate, rated) => {
    const data = panelData(newPackage(), selection([{ formula, qualifiedRate }]));
    const finding = row('camera', [], { dataType: 2, result: 2 });
    data.targetValues[0].values.push(...results.map((result) => row('a', ['1'], { result })), finding);
    const [settled] = settledMatter(data, false).libraries[0].targets;
    expect([settled.rate, settled.values.map(({ result }) => result)]).toEqual([rate, [...rated, 2]]);
  });

  it('loses the targets that stayed empty, but no camera record and nothing that the panels hold', () => {
    const data = panelData(newPackage(), selection([{}, {}]));
    data.targetValues[0].values.push(row('a', ['']), row('b', []));
    data.targetValues[1].values.push(row('camera', [], { dataType: 2 }));
    const { targets } = settledMatter(data, false).libraries[0];
    expect(targets.map(({ targetId, rate }) => [targetId, rate])).toEqual([['t1', null]]);
    // Settling filters into new arrays, so the panels still have both empty rows.
    expect(data.targetValues[0].values).toHaveLength(2);
  });
});

describe('the forms of a matter', () => {
  const FORM = [
    { name: '房间', bind: 'name' },
    { name: '做法', type: 'field', value: '两道涂膜' },
    { name: '长' },
    { name: '面积', formula: '{长}*2' },
  ];

  // A form that stands as it began is kept if it was confirmed or if a row at its own point speaks
  // for it. The row at 'measured' has a groupId and no entries, which is enough by itself; beside
  // an aliasName any row at the point would do. There is no row at 'p', so a category alone is
  // dropped.
  it.each([
    ['was only opened', {}, {}, false],
    ['was confirmed as it began', {}, {}, true, true],
    ['has a size', { 长: '2' }, {}, true],
    ['had a size that was cleared', { 长: '' }, {}, false],
    ['has another value than it began with', { 做法: '一道涂膜' }, {}, true],
    ['stands as it began where something was accepted', {}, { geomeryPointId: 'measured' }, true],
    ['has a category without a value', {}, { aliasName: '户门' }, false],
    ['has the category of a value', {}, { aliasName: '户门', geomeryPointId: 'measured' }, true],
  ] as [string, Record<string, string>, object, boolean, boolean?][])(
    'keep one that %s: %j %j, %s',
    (_, entered, more, isKept, isConfirmed) => {
      const data = panelData(newPackage(), selection([{ formula: 512 }], { form: JSON.stringify(FORM) }));
      // The room name and the area differ from FORM in every case, and the first case shows that
      // they don't count as filled in. An entered '' is not replaced by the ??, so the cleared
      // size reaches the form as empty.
      const given: Record<string, unknown> = { 房间: '301室', 面积: 4, ...entered };
      const fields = FORM.map((field) => ({ ...field, value: (given[field.name] ?? field.value) as string }));
      const [library] = data.matter.libraries;
      const form = { geomeryPointId: 'p', name: '301室', fields, ...more };
      library.libraryExtends.push(form);
      // The map is keyed by the form object itself, so this must be the one pushed into
      // libraryExtends. A form that the map lacks would be kept without further questions.
      data.openedForms.set(form, { fields: FORM, isConfirmed: !!isConfirmed });
      library.targets[0].values.push(row('measured', [], { groupId: 'photos' }));
      expect(settledMatter(data, false).libraries[0].libraryExtends).toHaveLength(isKept ? 1 : 0);
      // What was entered needs no value beside it.
      library.targets[0].values = [];
      // Without values the target goes, and the library with it unless a form is left. A form at
      // 'measured' had the row alone to speak for it.
      expect(settledMatter(data, false).libraries).toHaveLength(isKept && !('geomeryPointId' in more) ? 1 : 0);
    },
  );
});

describe('an open matter', () => {
  const check = new FormulaCheckService();

  // 3 passes beside the failure make 0.75, below 80 percent, so it becomes a burst; 4 passes make
  // exactly 0.8 and it stays 2. At 100 percent rateMatter skips the pass rate, though 3 of 4 would
  // miss it.
  it.each([
    [80, 3, 4],
    [80, 4, 2],
    [100, 3, 2],
  ])(
    'shows a main-control failure by the %s percent asked for, beside %s passes, and leaves findings alone',
    (qualifiedRate, passes, result) => {
      const data = panelData(newPackage(), selection([{ formula: 1, qualifiedRate }]));
      const failed = [row('a', ['2'], { result: 2 }), row('b', [], { dataType: 2, result: 2 }), row('c', [], { dataType: 2, result: 4 })];
      data.targetValues[0].values.push(...failed, ...Array.from({ length: passes }, () => row('d', ['1'])));
      rateMatter(data, check);
      expect(failed.map((one) => one.result)).toEqual([result, 2, 4]);
    },
  );

  it('is rated group by group, and loses every point left empty but the current one', () => {
    const data = panelData(newPackage(), selection([{ formula: 4, warpOperate: 2, warpValue: '3' }]));
    const [value] = data.targetValues;
    // In their shared group 1 and 9 lie 8 apart where 3 is allowed, so both fail. The 5 passes
    // because it has a group of its own apart from them.
    value.values.push(row('x', []), row('y', ['']), row('a', ['1']), row('b', ['9']), row('c', ['5'], { groupIndex: 2 }));
    value.values.push(row('current', [], { groupIndex: 2 }));
    rateMatter(data, check);
    dropUnfinished(data, point('current'));
    expect(value.values.map(({ geomeryPointId, result }) => geomeryPointId + result)).toEqual(['a2', 'b2', 'c1', 'current1']);
  });

  // A pair needs both entries, so ['3', ''] stays at the current point alone. [''] was never begun
  // and goes even there. In the group one entry marks the point as begun, and the empty rows keep
  // their places beside it, hence 3 both times.
  it.each([
    ['a pair', { formula: 8 }, [['3', '']], [1, 0]],
    ['a value', { formula: 2 }, [['']], [0, 0]],
    ['a group of rows', { formula: 32 }, [[''], ['3'], []], [3, 3]],
  ])('keeps of %s that was begun at the current point what there is, until the point is left', (_, target, entries, kept) => {
    const data = panelData(newPackage(), selection([target]));
    data.targetValues[0].values.push(...entries.map((values) => row('a', values)));
    const count = (...current: Parameters<typeof point>[]) =>
      settledMatter(data, false, current.length ? point(...current[0]) : undefined).libraries[0]?.targets[0].values.length ?? 0;
    expect([count(['a']), count()]).toEqual(kept);
  });
});

describe('the matter of a selection', () => {
  let local: LocalMeasure;
  let event: MeasureSelectionEvent;
  let store: MatterStore;
  const opened = (role = 64) => firstValueFrom(store.open(local, event, role, USER));
  const stored = async () => (await firstValueFrom(local.matters.findAll()))[0]?.libraries[0].targets;

  beforeEach(() => {
    local = newPackage();
    event = selection([{}]);
    store = TestBed.inject(MatterStore);
  });

  it('is its own, else that of another role, and never an acceptance check', async () => {
    const { matter } = panelData(local, event);
    local.matters.replaceInvoke([{ ...matter, id: 'check', batchTimes: 1 }]);
    expect((await opened()).matter).toMatchObject({ id: matter.id, checkedUser: '李工', checkedUnit: '监督站', enterpriseType: 8 });
    await firstValueFrom(local.matters.findAll());
    // 'other' stands first in the list, but the search by id comes before the fallback to a matter
    // without batchTimes.
    local.matters.replaceInvoke([{ ...matter, id: 'other' }, matter]);
    expect((await opened()).matter.id).toBe(matter.id);
    await firstValueFrom(local.matters.findAll());
    local.matters.replaceInvoke([
      { ...matter, id: 'check', batchTimes: 1 },
      { ...matter, id: 'other' },
    ]);
    expect((await opened()).matter.id).toBe('other');
  });

  // Regions are compared by the beginning of their ids: 'floor-room' lies in 'floor', 'roof' does
  // not. The value of t9 is left out because its target is not chosen.
  it('comes with what the station has of its targets in the region', async () => {
    const value = { regionId: 'floor', targetId: 't0', geomeryPointId: 'a' } as MeasuredValueRecord;
    local.remoteValues.replaceInvoke(
      [value, { ...value, regionId: 'floor-room' }, { ...value, targetId: 't9' }, { ...value, regionId: 'roof' }],
      'floor',
    );
    expect((await opened()).remoteValues.map(({ regionId }) => regionId)).toEqual(['floor', 'floor-room']);
  });

  it('comes without the values that this phone has followed, unless they have changed or the station lacks the later one', async () => {
    const value = (id: string, result = 4, entry = '13') => row(id, [entry], { id, regionId: 'floor', result: result as 1 });
    const ids = ['repaired', 'repaired before an update', 'switched', 'measured anew', 'unfollowed'];
    local.remoteValues.replaceInvoke([...ids.map((id) => value(id)), value('later', 1)], 'floor');
    // A value is left out when its present state was followed by one that the station has, as with
    // the first two; the second is noted by id and result alone. 'switched' now has 4 instead of
    // 1, and 'measured anew' 13 instead of 14, so their notes no longer match. 'on its way' is not
    // among the sent ids, so 'unfollowed' goes on counting.
    local.followedValues.replaceInvoke([
      { id: stateOf(value('repaired')), by: 'later' },
      { id: stateOf(value('switched', 1)), by: 'later' },
      { id: stateOf(value('measured anew', 4, '14')), by: 'later' },
      { id: 'repaired before an update 4', by: 'later' },
      { id: stateOf(value('unfollowed')), by: 'on its way' },
    ]);
    expect((await opened()).remoteValues.map(({ id }) => id)).toEqual([...ids.slice(2), 'later']);
  });

  it.each([
    [4, 0.8, 2],
    [3, 0.75, 4],
  ] as const)(
    'judges a failure that gets a remark on a later day among all places, %s of which have passed',
    async (passes, rate, result) => {
      event = selection([{ formula: 1, qualifiedRate: 80 }, { formula: 2 }]);
      event.library.targets = event.targets;
      event.targets = event.targets.slice(0, 1);
      const matterId = panelData(local, event).matter.id;
      // These rows have no entries and count by their result. With 4 passes the rate is 4 / 5 and
      // the failure is a 2; with 3 it is 3 / 4, below 80 percent, and a burst.
      const sent = ['failed', 'passed 1', 'passed 2', 'passed 3', 'passed 4'].slice(0, passes + 1).map((place) => {
        const verdict = place === 'failed' ? result : 1;
        return { id: place, geomeryPointId: place, matterId, regionId: 'floor', targetId: 't0', dataType: 1, result: verdict };
      }) as MeasuredValueRecord[];
      // The last value belongs to another matter, so sentBefore does not hold it.
      local.remoteValues.replaceInvoke([...sent, { ...sent[0], id: 'of another role', matterId: 'other' }], 'floor');
      const data = await opened();
      const entry = entryAt(point('failed'), event.targets[0], local, data);
      bringIn(entry, local, data);
      entry.value.description = '窗边';
      await firstValueFrom(store.store(local, data));
      const judged = [{ rate, values: [{ id: 'failed', description: '窗边', result }] }];
      expect(await stored()).toMatchObject(judged);

      // Work on another target changes nothing in that.
      event.targets = event.library.targets!.slice(1);
      // The first target is no longer chosen but still in library.targets, where targetOf finds
      // its rules, so it is rated as before.
      await firstValueFrom(store.store(local, await opened()));
      expect(await stored()).toMatchObject(judged);
    },
  );

  /** The tolerance is 8, and from 12 on a value is a burst. Each value has its place. */
  it.each([
    ['a failure among passes', ['a 5', 'b 5', 'c 5', 'd 5'], ['e 10'], 4 / 5, [2]],
    ['one failure too many', ['a 5', 'b 5', 'c 5', 'd 5', 'e 10'], ['f 10'], 4 / 6, [4]],
    ['a place that was repaired', ['a 13', 'b 5', 'c 5'], ['a 5', 'd 5', 'e 10'], 4 / 5, [1, 1, 2]],
  ] as const)('judges %s among all that the station has, and that no more', async (_, before, now, rate, results) => {
    // Sent values count in the rate but are not stored again. Four passes and e give 4 / 5, which
    // is enough; where e had failed before, f makes it 4 / 6 and becomes a 4. In the third case
    // the new a stands in for the 13, so a, b, c and d pass beside e; counting both would give 4 /
    // 6.
    event = selection([{ formula: 2, warpOperate: 2, warpValue: '8', maxRate: 1.5, qualifiedRate: 80 }]);
    const matterId = panelData(local, event).matter.id;
    const measured = (text: string) => row(text[0], [text.slice(2)], { matterId, regionId: 'floor' });
    const sent = before.map((text) => ({ ...measured(text), result: text.endsWith(' 5') ? 1 : 2 }) as MeasuredValueRecord);
    local.remoteValues.replaceInvoke(sent, 'floor');
    const data = await opened();
    const rows = now.map(measured);
    for (const value of rows) follow({ target: event.targets[0], value, values: [value] }, data);
    data.targetValues[0].values.push(...rows);
    await firstValueFrom(store.store(local, data));
    const [target] = await stored();
    expect([target.rate, target.values.map(({ result }) => result)]).toEqual([rate, results]);
  });

  it('is stored with the ratings that its own values give, also of targets that are not chosen', async () => {
    const group = { formula: 4, singleGroup: 3, warpOperate: 2, warpValue: '4' };
    event = selection([group, { formula: 2, warpOperate: 2, warpValue: '8' }]);
    event.library.targets = event.targets;
    event.targets = event.targets.slice(0, 1);
    const data = await opened();
    const [library] = data.matter.libraries;
    data.targetValues[0].values.push(...['10', '12', '20', ''].map((entry, index) => row(`p${index}`, [entry])));
    local.newTargetValue(library, event.region, 't1').values.push(row('a', ['5']), row('b', ['13']));
    // Settling works the rate out anew: 5 passes and 13 fails against 8, so 0.5 replaces this 1.
    library.targets[1].rate = 1;
    await firstValueFrom(store.store(local, data));
    expect(await stored()).toMatchObject([
      { rate: 0, values: [{ result: 2 }, { result: 2 }, { result: 2 }] },
      { rate: 0.5, values: [{ result: 1 }, { result: 2 }] },
    ]);
  });

  it('is stored with its batch from its first value to its last, and not when it is only looked at', async () => {
    const summary = { id: local.getBatchId(event.region, event.library, null, null, null, 1), name: '东段', tags: '0' };
    local.coreBatch.replaceInvoke([{ ...summary, regionId: 'floor', libraryId: 'library', batchNo: 1, regions: [{ regionId: 'room' }] }]);
    const rows = async () => [await firstValueFrom(local.batchs.findAll()), await firstValueFrom(local.matters.findAll())];
    const [data, other] = [await opened(), await opened(1)];
    const save = async (one: typeof data, ...values: ReturnType<typeof row>[]) => {
      one.targetValues[0].values = values;
      await firstValueFrom(store.store(local, one));
      return (await rows()).map(({ length }) => length);
    };
    expect(await save(data)).toEqual([0, 0]);
    expect([await save(data, row('a', ['1'])), await save(other, row('a', ['1']))]).toEqual([
      [1, 1],
      [1, 2],
    ]);
    // No batch was stored when the matter was opened, so its name, tags and the link to 'room'
    // come from the summary; 'floor' is its own link.
    expect((await rows())[0]).toMatchObject([
      { name: '东段', tags: '0', batchRegionShipsDto: [{ regionId: 'floor' }, { regionId: 'room' }] },
    ]);
    // Emptying the first matter deletes that matter alone, because the other role's still needs
    // the batch. Emptying the second takes the batch along.
    expect([await save(data), await save(other)]).toEqual([
      [1, 1],
      [0, 0],
    ]);
  });
});
