/*
 * Checks how the records of an engineering are gathered and how scene photos are grouped by day.
 * The record tests share a fake station that is made anew before each one; answers or a failure
 * are set on it first, and then `read` turns the resulting observable into a promise. The photo
 * tests need no station, as `sceneDays` is a plain function.
 */
import dayjs from 'dayjs';
import { firstValueFrom } from 'rxjs';
import { FakeStation } from '@testing/fake-station';
import { engineeringRecords } from './engineering-records';
import { sceneDays } from './scene-days';

describe('the records of an engineering', () => {
  // The merge test compares this whole list, so names, arguments and order all count there. The
  // other two tests take only the names from it.
  const REQUESTS = [
    { name: 'businessPlan.getRoutines', args: ['QXBUR07', '12', null, true] },
    { name: 'businessPlan.projectDocuments', args: ['QXBUR07', '12'] },
    { name: 'regions.projectsGet', args: ['QXBUR07000', '12'] },
    { name: 'enterprises.dataDictionary', args: ['QXBUR07'] },
    { name: 'routineSupervision.getSupervisionDisclosure', args: ['QXBUR07', '', '', 2] },
    { name: 'routineSupervision.queryEngState', args: ['QXBUR07', '', '', null, '12', 2] },
    { name: 'regions.projectCompanyQuery', args: ['QXBUR07000', '12'] },
  ];
  let station: FakeStation;
  const read = () => firstValueFrom(engineeringRecords(station.api, 'QXBUR07', '12'));

  beforeEach(() => (station = new FakeStation()));

  it('are merged by time, with checks before disclosures before state settings of the same moment', async () => {
    const day = '2026-03-05';
    const checks = [{ id: 'timeless' }, { id: 'check', checkTime: day, problemRecoredsNum: 3 }];
    // The ids differ in value and in kind: '13' must drop out, while the number 12 must still
    // match the '12' that `read` asks for.
    const disclosures = [
      { id: 'elsewhere', engineeringId: '13', supervisionDate: day },
      { id: 'disclosure', engineeringId: 12, supervisionDate: day },
    ];
    const states = [
      { id: 'state', settingDate: day },
      { id: 'latest', settingDate: '2026-03-06' },
    ];
    station.answer('businessPlan.getRoutines', () => ({ items: checks }));
    station.answer('routineSupervision.getSupervisionDisclosure', () => ({ items: disclosures }));
    station.answer('routineSupervision.queryEngState', () => ({ items: states }));
    const { routine } = await read();
    // The state of 6 March leads, the three of 5 March follow by kind, and the check without a
    // time comes last. A count of 3 is kept; disclosures and states get 0.
    expect(routine.map(({ id, problemRecoredsNum }) => [id, problemRecoredsNum])).toEqual([
      ['latest', 0],
      ['check', 3],
      ['disclosure', 0],
      ['state', 0],
      ['timeless', undefined],
    ]);
    expect(station.requests).toEqual(REQUESTS);
  });

  it('are empty where every answer is null', async () => {
    for (const { name } of REQUESTS) station.answer(name, () => null);
    // `toEqual` passes over keys whose value is undefined, so a `data` key without a value does
    // not matter here.
    expect(await read()).toEqual({ dictionary: [], units: [], routine: [], documents: [] });
  });

  it.each(REQUESTS)('fail as a whole with $name', async ({ name }) => {
    // One failing request is enough to reject the read; no partial result comes out.
    station.failOnce = [name];
    await expect(read()).rejects.toThrow(name);
  });
});

describe('the days of the scene photos', () => {
  // Turns a local time into its UTC text, so the expected local days hold in whatever time zone
  // the tests run.
  const local = (time: string) => dayjs(time).toISOString();

  // The last column holds the photos' indexes, one string for each day. In the first case 00:20 on
  // 5 March stands alone, although it is only half an hour after the photo of 23:50.
  it.each<[string, (string | undefined)[], string[]]>([
    ['are local days, the latest first', [local('2026-03-04 23:50'), local('2026-03-05 00:20'), local('2026-03-04 08:00')], ['1', '0,2']],
    ['keep the order of the server within a day', ['2026-03-05T09:00:00', '2026-03-05T18:00:00', '2026-03-05T07:00:00'], ['0,1,2']],
    ['end with one group of those without a readable time', [undefined, '2026-03-05', '不详'], ['1', '0,2']],
  ])('%s', (_, times, days) => {
    const files = times.map((creationTime, index) => ({ id: String(index), uniqueId: 'u', group: '', name: '1.jpg', creationTime }));
    expect(sceneDays(files).map(({ children }) => children.map(({ id }) => id).join())).toEqual(days);
  });
});
