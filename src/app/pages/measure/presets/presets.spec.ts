/*
 * Follows preset points from the server's list, through what is stored locally, to the request
 * that sends them. `start` builds a package on in-memory files and a fake station and hands out
 * helpers that share it. The tests open or store a group with these helpers, then compare the
 * stored or sent rows as `group:id` texts. An emptied group appears among them as a row without an
 * id, such as `A:null`.
 */
import { firstValueFrom, lastValueFrom } from 'rxjs';
import type { GeometryRecord } from '@api/records/geometry.record';
import type { LibraryRecord, TargetRecord } from '@api/records/library.record';
import { CoreService } from '@core/core.service';
import { CoreModule } from '@core/start-up';
import { FakeStation } from '@testing/fake-station';
import { MemoryFiles } from '@testing/memory-files';
import { MeasurePointsLocal } from './points-package';
import type { PointRow } from './points-table';
import { PresetGroup } from './preset-group';

/**
 * Counted up by each `start`, so that no two tests work under the same project name.
 */
let projects = 0;

/**
 * A default parameter replaces only `undefined`, so a point without a value has to be given null
 * or an empty text. The `uniqueId` is the one that `open` loads with.
 */
const point = (id: string, group: string, extend: unknown = '2900'): GeometryRecord => ({
  id,
  group,
  extend,
  geometry: '-1,2',
  uniqueId: 'plan',
});
const told = (rows: PointRow[]) => rows.map(({ group, id }) => `${group}:${id}`);

/**
 * `CoreService.File` is static and outlives a test, so each call puts in a new store before the
 * package is built.
 */
function start(serverPoints: GeometryRecord[], checkExtend = true) {
  CoreModule.forRoot(undefined, { 'measure:point:checkextend': checkExtend });
  CoreService.File = new MemoryFiles();
  const station = new FakeStation();
  const local = new MeasurePointsLocal(station.api, 'E', `project${projects++}`);
  local.measureGeo.replaceInvoke(serverPoints);
  return {
    local,
    open: (group: string) => firstValueFrom(PresetGroup.load(local, group, 'plan')),
    store: (group: string, points: GeometryRecord[]) => firstValueFrom(local.localMeasureGeo.replaceGroup(group, points)),
    stored: async () => told(await firstValueFrom(local.localMeasureGeo.findAll())),
    // Waits for the upload to complete before it looks at the station; the rows are the second
    // argument of the request.
    async send() {
      await lastValueFrom(local.getUploadTasks()[0].observe);
      return told(station.takeRequests()[0].args[1]);
    },
  };
}

describe('a group of preset points', () => {
  it('shows the points of the server, and stores nothing until it is touched', async () => {
    // One marker is left of four points: the second `a` is a duplicate, `x` can't be read as a
    // position, and `c` belongs to another group.
    const { open, stored } = start([point('a', 'A'), point('a', 'A'), { ...point('b', 'A'), geometry: 'x' }, point('c', 'B')]);
    const group = await open('A');
    expect(group.markers).toMatchObject([{ id: 'a', latlng: [-1, 2], old: true }]);
    expect([await firstValueFrom(group.store()), await stored()]).toEqual([false, []]);
  });

  it('drops the points that lost or never got a value here, and keeps one that came without', async () => {
    // Null stands for a value that never came, while 0 counts as a value.
    const { open } = start([point('emptied', 'A'), point('came without', 'A', null), point('zero', 'A', 0)]);
    const group = await open('A');
    group.markers[0].point.extend = '';
    // This marker never gets a value, so it goes together with the one emptied above.
    group.addMarker([-5, 5], '厨房');
    group.dropUnvalued();
    // Both lists are compared, because a point dropped from only one would leave `data` and
    // `markers` out of step.
    for (const rows of [group.data, group.markers]) expect(rows.map(({ id }) => id)).toEqual(['came without', 'zero']);
  });

  it('stays empty once it is emptied, beside other empty groups, until it gets points again', async () => {
    const { open, store, stored } = start([point('a', 'A')]);
    // Storing an empty list leaves a row with a null id, which keeps the server's point `a` from
    // showing up again.
    await store('A', []);
    await store('B', []);
    const group = await open('A');
    expect([group.markers, await stored()]).toEqual([[], ['A:null', 'B:null']]);
    const { id, old } = group.addMarker([-5, 5], '厨房');
    await firstValueFrom(group.store());
    // The new point takes the place of `A:null`, while the row of group B stays. The rewritten
    // group comes last.
    expect([old, await stored()]).toEqual([false, ['B:null', `A:${id}`]]);
  });
});

describe('the package of preset points', () => {
  // With the check, `new` is left out for its empty value, but `came without` is sent because the
  // server has it as well. B loses its only point that way and is sent as an emptied group.
  it.each([
    [true, ['A:valued', 'A:came without', 'B:null', 'C:null']],
    [false, ['A:valued', 'A:new', 'A:came without', 'B:only new', 'C:null']],
  ])('with the check of values %s sends %j', async (checkExtend, sent) => {
    const { store, send } = start([point('came without', 'A', '')], checkExtend);
    await store('A', [point('valued', 'A'), point('new', 'A', ''), point('came without', 'A', '')]);
    await store('B', [point('only new', 'B', '')]);
    await store('C', []);
    expect(await send()).toEqual(sent);
  });

  it('drops what was sent and keeps what came meanwhile; deleted, it keeps nothing', async () => {
    const { local, store, stored, send } = start([]);
    for (const group of ['A', 'B']) await store(group, []);
    await send();
    // Stored after the sending but before `clearBatchs`, so it must survive while A and B go.
    await store('C', []);
    local.clearBatchs();
    expect(await stored()).toEqual(['C:null']);

    await send();
    await store('D', []);
    // Unlike `clearBatchs`, this also takes D, which was never sent.
    local.clear();
    expect(await firstValueFrom(local.hasOffline())).toBe(false);
  });

  it('offers only the targets that have preset points, each with its tags', async () => {
    const { local } = start([]);
    const targets: TargetRecord[] = [
      { id: '1', name: '开间', options: 33, tags: '住宅' },
      { id: '2', name: '平整度', options: 1 },
    ];
    const library = (id: string, own: TargetRecord[] | null): LibraryRecord => ({ id, name: id, type: 1, targets: own });
    // Only the first library holds the target with preset points; the second has just the other
    // target, and the third has null for a list.
    local.libraries.replaceInvoke([library('with', targets), library('without', targets.slice(1)), library('none', null)]);
    expect(await firstValueFrom(local.libraries.findAll(() => false))).toMatchObject([{ id: 'with' }]);
    const { libraryTargetCtrl: rules } = local;
    expect(targets.filter((target) => rules.isVisible(target, [])).map((target) => rules.name(target))).toEqual(['开间(住宅)']);
  });
});
