/*
 * Tests a check from the first key to the stored summary: verdict, typing, saving, taking back,
 * positions and the texts of the list. `choose` puts a fresh package and panel data into two
 * shared variables, on which `open`, `save`, `discard` and `listed` work, so it must run before
 * them. A typical test opens a check for a role, types or sets a verdict, saves it and reads the
 * summaries back.
 */
import { TestBed } from '@angular/core/testing';
import { Observable, lastValueFrom } from 'rxjs';
import { ModalController } from '@ionic/angular';
import type { CoreBatchRecord } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import { CoreService } from '@core/core.service';
import { onDevice } from '@core/local/on-device';
import type { LocalMeasure } from '@offline/measure/local-measure';
import type { MeasurePanelData } from '../container/panel-data';
import type { KeyValue } from '../keypad/number-text';
import { FormulaCheckService } from '../rating/formula-check.service';
import { newPackage, panelData, point, selection } from '../testing';
import { discardCheck, savedCheck, storeCheck } from './check/batch-store';
import { type OpenBatch, listBatches, openBatch } from './check/open-batch';
import { PARTIES, roleInSecondEntry, roleOf } from './check/parties';
import { judge } from './check/verdict';
import { MeasureBatchsUnitChooserPage } from './dialogs/measure-batchs-unit-chooser.page';
import { Positions, namePositions } from './dialogs/positions';
import { Typing } from './keys/typing';
import { lastCheck, titleOf } from './list/batch-texts';

/**
 * In the cases of the verdict 1 to 4 pass against the limit of 8 and 9 misses it. 13 also lies
 * beyond 8 × 1.5 = 12 and fails the check whatever its rate.
 */
const GENERAL = { formula: 2, warpOperate: '2', warpValue: '8', maxRate: 1.5 };
/**
 * Waits for the work to complete and gives its last value; work that completes without a value
 * rejects.
 */
const done = <T>(work: Observable<T>) => lastValueFrom(work);

let local: LocalMeasure;
let data: MeasurePanelData;

function choose(...targets: Partial<TargetRecord>[]): void {
  local = newPackage();
  data = panelData(local, selection(targets));
}

const listed = () => done(listBatches(local, data));
/**
 * Without an index the check begins a new batch. With one it joins the batch at that place in the
 * list, which is read anew at each opening, so the batch must have been saved or downloaded
 * before.
 */
const open = async (roleType: number, index?: number) =>
  done(openBatch(local, data, roleOf(roleType), index === undefined ? undefined : (await listed())[index]));
const save = (check: OpenBatch) => done(storeCheck(local, savedCheck(check)!));
const discard = (check: OpenBatch) => done(discardCheck(local, check));
/**
 * Gives one list for each item and one text for each of its values, so the values 1 and 23 read
 * ['1', '23'].
 */
const texts = ({ items }: OpenBatch) => items.map(({ value }) => value.values.map(({ values }) => values.join()));

function type(check: OpenBatch, ...keys: KeyValue[]): Typing {
  // Each call starts at the first item with a `Typing` of its own. On an item that already has
  // values it adds to them: the test of positions types a third value this way.
  const typing = new Typing(check.items, check.fields, new FormulaCheckService());
  typing.current(0);
  for (const key of keys) typing.onKey(key);
  return typing;
}

describe('the verdict', () => {
  // The first two cases have the same rate of 0.8, which falls short once the target asks for 90.
  // In the third even 10 would do, and the burst alone fails the check.
  it.each([
    ['four of five', {}, '1 2 3 4 9', true, 0.8],
    ['four of five where more is asked for', { qualifiedRate: 90 }, '1 2 3 4 9', false, 0.8],
    ['a burst, whatever the rate', { qualifiedRate: 10 }, '1 2 3 4 13', false, 0.8],
  ])('on %s', async (_, more, values, result, ybp) => {
    choose({ ...GENERAL, ...more }, GENERAL, { formula: 1 });
    const check = await open(16);
    // Puts `next` before each number but the first and types a number digit by digit: "4 13"
    // becomes 4, next, 1, 3.
    type(check, ...values.split(' ').flatMap((value, index) => [...(index ? ['next'] : []), ...value]));
    // For a `ybp` of 0.8 the expected `ztp` is (0.8 + 1) / 2 = 0.9. The second general target has
    // no values and must not lower `ybp`.
    expect(judge(check.items)).toEqual({ zk: true, yb: result, result, ybp, ztp: (ybp + 1) / 2 });
  });
});

describe('the keys', () => {
  it('pass over main-control and unticked items, drop the empty cell that they leave, and close after the last item', async () => {
    choose(GENERAL, { formula: 1 }, GENERAL, { formula: 8192 });
    const check = await open(16);
    check.items[2].checked = false;
    // The second point is refused, so the cell reads 1.5. The `next` keys leave an empty cell
    // behind, which has to be gone once null moves on. Typing then lands on the last item, as the
    // second is main-control and the third is unticked.
    const typing = type(check, '1', '.', '.', '5', 'next', 'next', null);
    expect(typing.keyboard).toBe('logic');
    for (const key of ['unQualified', null]) typing.onKey(key);
    expect([texts(check), check.items[3].value.values[0].result, typing.keyboard]).toEqual([[['1.5'], ['1'], [], ['不合格']], 2, null]);
  });

  it('stay in a cell whose formula wants more texts, and let a cleared one count as a pass again', async () => {
    choose({ ...GENERAL, formula: 8 }, GENERAL);
    const check = await open(16);
    const typing = type(check, '1', 'next', '2', '3', null, '9', '');
    // The 9 typed into the second item is cleared again, and the emptied value must go back to
    // result 1 instead of keeping the verdict on the 9.
    expect([texts(check), check.items[1].value.values[0].result]).toEqual([[['1', '23'], ['']], 1]);
    typing.current(0, 1);
    // The first key after going back to a filled cell replaces its text: 23 becomes 7, not 237.
    typing.onKey('7');
    expect(texts(check)[0]).toEqual(['1', '7']);
  });

  it.each([
    [4, [2, 2, 2, 2]],
    [32, [2, 2, 2, 2]],
    [128, [2, 2, 2, 2]],
    [2048, [2, 1, 1, 1]],
  ])('judge all values of an item anew where formula %i holds them against each other', async (formula, results) => {
    choose({ ...GENERAL, formula });
    const check = await open(16);
    const judged = () => check.items[0].value.values.map(({ result }) => result);
    // 0 and 9 lie further apart than the 8 that is allowed, which fails all four values, or under
    // formula 2048 the first alone. With 7 in place of 0 the largest gap is 2, and all must pass
    // although three of them weren't touched.
    const typing = type(check, '0', 'next', '9', 'next', '9', 'next', '8');
    expect(judged()).toEqual(results);
    typing.current(0, 0);
    typing.onKey('7');
    expect(judged()).toEqual([1, 1, 1, 1]);
    typing.onKey('0');
    typing.onKey('');
    expect(judged()).toEqual([1, 1, 1, 1]);
  });

  it('type into the fields of a check, which are its own', async () => {
    choose({ formula: 1 });
    const fields = [
      { name: 'a', type: 'number' },
      { name: 'b', type: 'field' },
      { name: 'c', type: 'text', bind: 'name' },
    ];
    // `d` has another `btype` and must not appear among the fields of the check. `c` is bound to
    // `name` and so starts with the text 1.
    data.libExtend = { name: '1', fields: [...fields.map((field) => ({ ...field, btype: 1 })), { name: 'd', btype: 2 }] };
    data.event.library.form = JSON.stringify(fields);
    const first = await open(16);
    const typing = type(first);
    typing.keyborad(0);
    // The 4 goes into `a`, `b` is not typed into, and the 2 is added to the 1 that `c` began with,
    // giving 12. The last null closes the keypad.
    for (const key of ['4', 'next', null, '2', null]) typing.onKey(key);
    expect([first.fields.map(({ value }) => value), typing.keyboard]).toEqual([['4', undefined, '12'], null]);
    const second = await open(16);
    // The 4 typed into the first check must not have reached the shared panel data, from which the
    // second one is opened.
    expect(second.fields[0].value).toBeUndefined();
    expect([first, second].map((check) => savedCheck(check)!.matter.libraries[0].libraryExtends.length)).toEqual([1, 1]);
  });
});

describe('a check', () => {
  beforeEach(() => choose({ formula: 1 }));

  // Roles 4 and 128 are looked up by `roleInSecondEntry`, and both are counted under the third
  // party.
  it.each([
    [1, roleOf, 'super', 'superResultPercent'],
    [4, roleInSecondEntry, 'third', 'thirdResultPercent'],
    [64, roleOf, 'partyA', 'partyResultPercent'],
    [128, roleInSecondEntry, 'third', 'thirdResultPercent'],
  ])('of role %i is counted once under its party, however often it is saved', async (roleType, role, party, rate) => {
    const check = await done(openBatch(local, data, role(roleType)));
    await save(check);
    await save(check);
    // The third save comes from a check that was opened anew on the listed batch. It has to
    // replace what is stored: the count stays at 1, and there is still a single matter.
    await save(await done(openBatch(local, data, role(roleType), (await listed())[0])));
    expect(await listed()).toMatchObject([{ [`${party}Result`]: '1', [`${party}Times`]: 1, [rate]: 1, targets: ['t0'] }]);
    expect(await done(local.matters.findAll())).toHaveLength(1);
  });

  it("is taken back alone, and leaves another role's check its batch and its verdict", async () => {
    await save(await open(1));
    const second = await open(16, 0);
    // The batch already holds a check of role 1, but this is the first one of its own party, so it
    // counts from 1.
    expect(second.matter.batchTimes).toBe(1);
    await save(second);
    await discard(await open(16, 0));
    expect(await listed()).toMatchObject([{ superResult: '1', superTimes: 1, partyAResult: null, partyATimes: 0 }]);
    expect([await done(local.batchs.findAll()), await done(local.matters.findAll())]).toMatchObject([[{}], [{ roleType: 1 }]]);
    // With the last check gone, the batch and its summary must go as well.
    await discard(await open(1, 0));
    expect([await listed(), await done(local.batchs.findAll())]).toEqual([[], []]);
  });

  it("keeps its verdict when an earlier check of the same party is taken back, and gives way to that one's when it goes itself", async () => {
    // Joins the listed batch if there is one and begins it otherwise, so all checks of this test
    // share a batch.
    const check = async (role: number, passes: boolean) => {
      const opened = await open(role, (await listed()).length ? 0 : undefined);
      opened.items[0].setVerdict(passes);
      await save(opened);
    };
    const verdict = async () => (await listed())[0]?.partyAResult;
    await check(16, true);
    await check(64, false);
    await discard(await open(16, 0));
    // Roles 16 and 64 both count for party A. The failed check of role 64 came later, so its '4'
    // stands, and the count stays at 2 although the earlier check is gone.
    expect(await listed()).toMatchObject([{ partyAResult: '4', partyATimes: 2 }]);

    await check(16, true);
    expect(await verdict()).toBe('1');
    await discard(await open(16, 0));
    // Role 16 had come last and passed. Once it is taken back, the failure of role 64 holds again.
    expect(await verdict()).toBe('4');
    await discard(await open(64, 0));
    expect(await listed()).toEqual([]);
  });

  it('is judged by all that it holds, whichever targets are chosen', async () => {
    choose(GENERAL, { formula: 1 });
    const { targets } = data.event;
    data.event.library.targets = targets;
    // The library keeps both targets while each check is opened for one of them: t0 first, then
    // t1.
    data.event.targets = targets.slice(0, 1);
    const first = await open(1);
    type(first, '2', '0');
    await save(first);
    data.event.targets = targets.slice(1);
    const second = await open(1, 0);
    second.items[0].checked = true;
    await save(second);
    // The second check adds t1, but the 20 typed for t0 still exceeds the limit of 8. The summary
    // has to judge both, so it stays failed.
    expect(await listed()).toMatchObject([{ superResult: '4', superResultPercent: 0, targets: ['t0', 't1'] }]);
  });

  it('takes its unit, its range and its self-check along when it is taken back, and leaves them to the next one once it is sent', async () => {
    data.event.region.children = ['r1', 'r2'].map((id) => ({ id, name: id, regionType: 256 }));
    const divisions = [{ regionId: 'floor', libraryId: 'library' }];
    // Both teams cover the same floor and library, so the check has two units to choose from and
    // begins with the first.
    local.construction.replaceInvoke(['a', 'b'].map((id) => ({ id: `team ${id}`, name: id, unitId: id, unitName: id, divisions })));
    const choices = ({ batch, responsible, zj }: OpenBatch) => [
      batch.batchRegionShipsDto.map(({ regionId }) => regionId).join(),
      responsible.team?.id,
      zj,
    ];
    const saveOtherwise = async () => {
      const check = await open(1);
      // The second call proves the taking back: the range without r2, the team b and the `zj` of
      // false from the first call must not show in a newly opened check.
      expect(choices(check)).toEqual(['floor,r1,r2', 'team a', true]);
      check.responsible.setUnit(check.responsible.units[1]);
      check.batch.batchRegionShipsDto.pop();
      check.zj = false;
      await save(check);
    };
    await saveOtherwise();
    // Values that are measured beside the check keep its batch.
    await done(local.matters.addOrUpdate(data.matter));
    await discard(await open(1, 0));
    expect(await listed()).toEqual([]);

    await saveOtherwise();
    // Clearing the batches stands for sending them. The summary stays, and the next check takes
    // its range, team and `zj` from the sent one instead of the defaults.
    local.clearBatchs();
    await save(await open(1, 0));
    expect(choices(await open(1, 0))).toEqual(['floor,r1', 'team b', false]);
    expect(await done(local.batchs.findAll())).toMatchObject([{ accountabilityUnitName: 'b', teamName: 'b', tags: '0' }]);
  });

  it('describes its batch only once it is saved, and until it is taken back', async () => {
    // Reads the name from the summary and from the stored batch together. After `clearBatchs` the
    // summary alone is left, so one name is expected until the next save.
    const described = async () => [...(await listed()), ...(await done(local.batchs.findAll()))].map(({ name }) => name);
    const describe = async (name: string) => Object.assign(await open(1, 0), { name });
    await save(Object.assign(await open(1), { name: '东侧' }));
    local.clearBatchs();
    await discard(await describe('西侧'));
    expect(await described()).toEqual(['东侧']);
    await save(await describe('西侧'));
    expect(await described()).toEqual(['西侧', '西侧']);
    await discard(await describe('南侧'));
    // Neither the saved 西侧 nor the unsaved 南侧 may remain: the summary returns to the name that was
    // sent, and the batch itself is gone.
    expect(await described()).toEqual(['东侧']);
  });

  it('lies on the device before its summary tells of it', async () => {
    // The spy notes the order in which files are written. A summary written first could tell of a
    // check that never reached the device if the work broke off in between.
    const write = vi.spyOn(CoreService.File, 'replaceText');
    await done(onDevice(storeCheck(local, savedCheck(await open(1))!)));
    const written = write.mock.calls.map(([, name]) => name);
    write.mockRestore();
    // `indexOf` gives -1 for a file that was never written, so the next line first makes sure that
    // batches and matters were written at all.
    const [summaries, ...others] = [local.coreBatch, local.batchs, local.matters].map(({ table }) => written.indexOf(`${table}.bin`));
    expect(Math.min(...others)).toBeGreaterThanOrEqual(0);
    expect(summaries).toBeGreaterThan(Math.max(...others));
  });

  it('of a downloaded batch follows the last one there, and leaves no trace when it is taken back', async () => {
    const { id } = data.batch;
    const downloaded: CoreBatchRecord = { id, regionId: 'floor', libraryId: 'library', batchNo: 1, superTimes: 1, superResult: '4' };
    local.coreBatch.replaceInvoke([downloaded]);
    const check = await open(1, 0);
    // The summary already counts one check by this party, so this one is a review and the second
    // in number, although no earlier check lies in the package.
    expect([check.isReview, check.matter.batchTimes]).toEqual([true, 2]);
    await save(check);
    expect(await listed()).toMatchObject([{ superTimes: 2, superResult: '1' }]);
    await discard(await open(1, 0));
    // The whole record is compared, so values that the check added to the summary must be gone
    // too.
    expect(await listed()).toEqual([downloaded]);
  });

  it('that follows a sent one gives way to that again', async () => {
    await save(await open(1));
    local.clearBatchs();
    const second = await open(1, 0);
    second.items[0].setVerdict(false);
    await save(second);
    // The first check is sent and can't be taken back here. Its pass and its count of 1 have to
    // return once the failed second one is gone.
    await discard(await open(1, 0));
    expect(await listed()).toMatchObject([{ superTimes: 1, superResult: '1' }]);
  });

  it('begins a batch under a number that no other point of the region has taken', async () => {
    for (const id of ['p1', 'p2', 'p1']) {
      data.marker = point(id);
      // No index is given, so the third save begins another batch at p1. It gets number 3, as the
      // numbers run through all points of the region and 2 belongs to p2.
      await save(await open(1));
    }
    expect((await done(local.coreBatch.findAll())).map(({ regionId, batchNo }) => `${regionId} ${batchNo}`)).toEqual([
      'p1 1',
      'p2 2',
      'p1 3',
    ]);
    expect(await done(local.matters.findAll())).toHaveLength(3);
  });
});

it('puts all values of a general item at one place, which moves and goes as a whole', async () => {
  choose(GENERAL);
  const check = await open(16);
  type(check, '1', 'next', '2');
  const { value } = check.items[0];
  const places = () => value.values.map(({ lat, lng }) => `${lat},${lng}`);
  // The general values share one group id. The naming is repeated after the third value is typed,
  // so that this value belongs to the group before a place is given.
  namePositions(value, true, (id) => `group-${id}`);
  type(check, '3');
  namePositions(value, true, (id) => `group-${id}`);
  new Positions(value).ybAdd([-1, 2]);
  const positions = new Positions(value);
  const [marker, ...others] = positions.markers;
  // Moving the one marker must carry all three values from -1,2 to 0,4, and removing it must leave
  // none of them with a marker.
  positions.move(marker.id, [0, 4]);
  expect([places(), others, new Positions(value).markers.length]).toEqual([['0,4', '0,4', '0,4'], [], 1]);
  positions.remove(marker);
  expect(new Positions(value).markers).toEqual([]);
});

// 0.85674 is shown as 85.67%, and a rate of 0 as '--', like a missing one. The title is 复验 as soon
// as there is a result, passed or failed.
it.each([
  [{ superResult: '1', superTimes: 2, superResultPercent: 0.85674 }, '复验合格', '85.67%', '复验'],
  [{ superResult: '4', superTimes: null, superResultPercent: 0 }, '初验不合格', '--', '复验'],
  [{ superResult: '1', superResultPercent: 1 }, '复验合格', '100%', '复验'],
  [{}, '--', '--', '抽验'],
])('lists %o', (fields, verdict, rate, title) => {
  const summary = { id: 'b', regionId: 'r', libraryId: 'l', batchNo: 1, ...fields };
  expect([lastCheck(summary, PARTIES.supervision), titleOf(summary, 1)]).toMatchObject([{ verdict, rate, day: '' }, title]);
});

it('picks a unit from those that a search leaves', () => {
  const dismiss = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: ModalController, useValue: { dismiss } }] });
  const fixture = TestBed.createComponent(MeasureBatchsUnitChooserPage);
  // The first entry has no name, and the search has to pass over it without failing.
  const list = [{ name: null }, { name: '木工班', unitName: '甲' }, { name: '砌筑班', unitName: '乙' }];
  fixture.componentInstance.list = list;
  fixture.componentInstance.outs('砌');
  fixture.detectChanges();
  const rows = (fixture.nativeElement as HTMLElement).querySelectorAll('ion-item');
  rows[0].click();
  // One row is left for 砌, and its click must hand back the third entry of the full list, not the
  // first.
  expect([rows.length, dismiss.mock.calls]).toEqual([1, [[list[2]]]]);
});
