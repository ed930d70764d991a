/*
 * Checks how a table joins its local rows with a server's answer, narrows them through its filter,
 * and drops what was sent. Each test starts from a new table holding rows 1 and 2, with plain
 * observables in the server's place. Results are judged twice: by the lists a stream hands out, in
 * order, and by the rows stored afterwards.
 */
import { Observable, firstValueFrom, of, throwError, toArray } from 'rxjs';
import { DeviceFiles } from '@platform/device-files';
import { CoreService } from '../core.service';
import { LocalTable } from './local-table';

interface Row {
  id: number;
  group?: string;
  name?: string;
  builder?: object;
  owner?: object;
}

/**
 * Objects of one table name share their rows, so each test takes a new name: rows0, then rows1.
 */
let tables = 0;

describe('local table', () => {
  let table: LocalTable<Row>;
  const stored = () => firstValueFrom(table.findAll());
  // Gathers the whole stream, so an expected list of lists also fixes how many answers come.
  const all = <T>(stream: Observable<T>) => firstValueFrom(stream.pipe(toArray()));
  const offline = throwError(() => new Error('no network'));
  const inA = ({ group }: Row) => group === 'a';
  const a1: Row = { id: 1, group: 'a' };
  const b2: Row = { id: 2, group: 'b' };
  const a3: Row = { id: 3, group: 'a' };

  beforeEach(() => {
    CoreService.File = new DeviceFiles();
    table = new LocalTable<Row>(`rows${tables++}`);
    table.replaceInvoke([a1, b2]);
  });

  describe('with the server', () => {
    it('merges both, the local row first, and stores nothing', async () => {
      // Id 2 is known locally and id 3 comes twice; the first of each stays, giving 1, 2, 3.
      const server = of([{ id: 2, name: 'server' }, a3, { ...a3, name: 'again' }]);
      expect(await all(table.offlineAndOnline(server))).toEqual([
        [a1, b2],
        [a1, b2, a3],
      ]);
      expect(await all(table.offlineAndOnline(offline))).toEqual([[a1, b2]]);
      expect(await stored()).toEqual([a1, b2]);
    });

    it('shows the local rows first and puts the server rows in the place of the filtered ones', async () => {
      expect(await all(table.offlineFirst(of([a3]), inA))).toEqual([[a1], [a3]]);
      expect(await stored()).toEqual([b2, a3]);
      // Local rows are removed only once the server has answered, so a failure leaves a3 stored.
      expect(await all(table.offlineFirst(offline, inA))).toEqual([[a3]]);
    });

    it('keeps the rows of a suffix under that suffix', async () => {
      await all(table.offlineFirst(of([a3]), null, '-x'));
      expect([await stored(), await firstValueFrom(table.findAll(null, true, '-x'))]).toEqual([[a1, b2], [a3]]);
    });

    it('asks the server first and falls back to the local rows', async () => {
      expect(await all(table.onlineFirst(offline, inA))).toEqual([[a1]]);
      expect(await all(table.onlineFirst(of([a3]), inA))).toEqual([[a3]]);
      // The stream answers without waiting for its rows to be stored, hence the polling.
      await vi.waitFor(async () => expect(await stored()).toEqual([b2, a3]));
    });
  });

  it('keeps its rows when something else answers in the place of the server', async () => {
    const nothing = of(null as unknown as Row[]);
    expect(await all(table.offlineFirst(nothing))).toEqual([[a1, b2]]);
    expect(await all(table.onlineFirst(nothing))).toEqual([[a1, b2]]);
    expect(await stored()).toEqual([a1, b2]);
  });

  it('passes every test through a filter that its owner may replace', async () => {
    // findAll without a test hands undefined to the filter.
    table.filter = (test) => (row, index, rows) => row.group === 'b' && (!test || test(row, index, rows));
    expect(await stored()).toEqual([b2]);
    expect(await firstValueFrom(table.find(({ id }) => id === 1))).toBeUndefined();
    // Removal passes the filter too, so the hidden row 1 survives; `local` reads past the filter.
    await firstValueFrom(table.removeAll());
    expect(await firstValueFrom(table.local.findAll())).toEqual([a1]);
  });

  it('clears what was sent, but not what was entered or changed since', async () => {
    // Chosen twice in one row.
    const unit = { name: '一公司' };
    await firstValueFrom(table.addOrUpdate({ ...a1, builder: unit, owner: unit }));
    await firstValueFrom(table.findToSend());
    await firstValueFrom(table.patch(2, { name: 'changed while sending' }));
    await firstValueFrom(table.addOrUpdate(a3));
    // Row 1 still has the text it was sent with and goes; row 2 reads differently now, and row 3
    // was never sent.
    table.clearSent();
    expect((await stored()).map(({ id }) => id)).toEqual([2, 3]);
    // The first call forgot what was sent, so this one empties the whole table.
    table.clearSent();
    expect(await stored()).toEqual([]);
  });

  it('tells the failure of a change that no one waits for', async () => {
    const failed = vi.fn();
    CoreService.events.on('error:unknow', failed, failed, true);
    vi.spyOn(table.delayed, 'append').mockReturnValue(offline);
    table.appendInvoke([a3]);
    expect(failed).toHaveBeenCalledOnce();
  });
});
