import { Observable, Subject, defer, firstValueFrom, of, throwError, toArray } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import { CoreService } from '@core/core.service';
import { RunnerTask } from '@core/task-runner';
import { DeviceFiles, WriteRefused } from '@platform/device-files';
import { OfflineItem, OfflineList, OfflineListRecord, OfflinePackage } from './offline-list';

/**
 * Counts up so that each list gets a table name of its own, such as `model_test0`, and finds no
 * rows of an earlier test.
 */
let models = 0;

describe('list of offline packages', () => {
  let offer: () => Observable<OfflineListRecord[]>;
  let work: Record<string, Observable<unknown>>;
  let unsent: string[];
  const cleared: string[] = [];
  let list: OfflineList;

  class Packages extends OfflineList {
    getItem(id: string): OfflinePackage {
      // The first task ends at once. A Subject in `work` therefore holds an item at one of two
      // tasks, which shows as "1/2".
      const tasks = (): RunnerTask[] => [{ observe: of(1) }, { observe: work[id] ?? of(2) }];
      return {
        getDownloadTasks: tasks,
        getUploadTasks: tasks,
        hasOffline: () => of(unsent.includes(id)),
        remove: () => defer(() => of(cleared.push(id))),
        takeBack: () => of(cleared.push(id)),
      } as unknown as OfflinePackage;
    }
  }

  const region = (id: string, ...items: string[]): OfflineListRecord => ({
    id,
    name: `${id} 工程`,
    status: 2,
    role: 1,
    children: items.map((item) => ({ id: item, name: item })),
  });
  const load = () => firstValueFrom(list.query().pipe(toArray()));
  const names = (rows: OfflineListRecord[]) =>
    rows.map(({ id, sourceId, children }) => `${sourceId ?? 'server'} ${id}: ${children?.map((item) => item.id)}`);
  const find = (rows: OfflineListRecord[], id: string): OfflineItem =>
    rows.flatMap(({ children }) => children ?? []).find((item) => item.id === id)!;
  const download = async (id: string) => {
    // The last answer holds the local rows as well as the offered ones, so an item is found there
    // whether it is to be fetched or renewed.
    const rows = (await load()).at(-1)!;
    return new Promise<void>((resolve, reject) => list.download(rows, find(rows, id), resolve, reject));
  };

  beforeEach(() => {
    // A new instance also sheds the `replaceText` spy that an earlier test put on the old one.
    CoreService.File = new DeviceFiles();
    offer = () => of([region('P', 'A', 'B', 'C'), region('Q', 'D')]);
    work = {};
    unsent = [];
    cleared.length = 0;
    list = new Packages({ regions: { query: () => offer() } } as unknown as ApiRegistry, 'E', `test${models++}`);
  });

  it('shows what is on the device, then what the server still offers', async () => {
    await download('D');
    await download('B');
    await download('A');
    // D, B and A were fetched in this order, yet the rows follow the places in the server's list.
    expect((await load()).map(names)).toEqual([
      ['local P: A,B', 'local Q: D'],
      ['local P: A,B', 'local Q: D', 'server P: C'],
    ]);
    expect((await firstValueFrom(list.findAll()))[0]).toMatchObject({ id: 'P', name: 'P 工程', status: 2, role: 1 });
    offer = () => throwError(() => new Error('no network'));
    expect(await load()).toHaveLength(1);
  });

  it('files both of two downloads that run side by side', async () => {
    work = { A: new Subject(), B: new Subject() };
    const both = [download('A'), download('B')];
    await vi.waitFor(() => expect(list.isRunning({ id: 'A' }) && list.isRunning({ id: 'B' })).toBe(true));
    expect(find((await load()).at(-1)!, 'A').extends).toBe('1/2');
    // B is filed first and makes the local region; A then has to join that region, though its own
    // list was read when neither was there.
    (work['B'] as Subject<void>).complete();
    (work['A'] as Subject<void>).complete();
    await Promise.all(both);
    expect((await load()).map(names)[0]).toEqual(['local P: A,B']);
  });

  it('renews on a full device what is there, and fetches nothing new', async () => {
    await download('A');
    work = { A: throwError(() => new WriteRefused('full')) };
    vi.spyOn(CoreService.File, 'replaceText').mockRejectedValue(new WriteRefused('full'));
    await download('A');
    // B's tasks succeed. What is refused is the filing of its row, since a new item does not go
    // through the enforced store.
    await expect(download('B')).rejects.toThrow(WriteRefused);
    expect((await load()).map(names)[0]).toEqual(['local P: A']);
  });

  it('files nothing when a download fails, and keeps nothing of it either', async () => {
    work = { A: throwError(() => new Error('no network')) };
    await expect(download('A')).rejects.toThrow('no network');
    // Once before the download begins and once after it failed.
    expect([(await load())[0], cleared]).toEqual([[], ['A', 'A']]);
  });

  it('begins a download without what an item that was removed has left behind', async () => {
    work = { A: defer(() => of(cleared.push('download of A'))) };
    await download('A');
    expect(cleared).toEqual(['A', 'download of A']);
  });

  it('knows whether any package holds unsent work', async () => {
    expect(await firstValueFrom(list.hasOffline())).toBe(false);
    await download('A');
    await download('D');
    expect(await firstValueFrom(list.hasOffline())).toBe(false);
    unsent = ['D'];
    expect(await firstValueFrom(list.hasOffline())).toBe(true);
  });

  it.each([false, true])(
    'removes an item, then its package, and a region with its last item, for good; on a full device: %s',
    async (isFull) => {
      await download('A');
      await download('B');
      cleared.length = 0;
      if (isFull) vi.spyOn(CoreService.File, 'replaceText').mockRejectedValue(new WriteRefused('full'));
      await firstValueFrom(list.clearItem('A'));
      // Without the cache the next list has to come from the device, so a removal kept only in
      // memory would show.
      CoreService.cache = new Map();
      expect((await load()).map(names)[0]).toEqual(['local P: B']);
      await firstValueFrom(list.clearItem('B'));
      CoreService.cache = new Map();
      expect((await load())[0]).toEqual([]);
      expect(cleared).toEqual(['A', 'B']);
    },
  );

  it('keeps the package when the list can not be read', async () => {
    await download('A');
    cleared.length = 0;
    // A is the only item of its region, so clearing it deletes the row instead of rewriting it.
    // The error skips the step that removes the package.
    vi.spyOn(list.enforced, 'delete').mockReturnValue(throwError(() => new Error('disk')));
    await expect(firstValueFrom(list.clearItem('A'))).rejects.toThrow('disk');
    expect(cleared).toEqual([]);
  });
});
