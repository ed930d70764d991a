/*
 * Checks the local stores against a disk in memory that can refuse, delay or hold up its work.
 * `store` and `delayed` share one settings object and so work on the same table: changes through
 * the first are on the device when they answer, those through the second are saved a while later.
 * Most tests change rows, move the fake clock, and call restart(), which empties the cache so that
 * the next read has to find the rows in a file or in web storage. `told` counts the messages and
 * file errors that go out over the event bus.
 */
import { defer, firstValueFrom, forkJoin, of, toArray } from 'rxjs';
import { DeviceFiles, FileEntry, Folder } from '@platform/device-files';
import { CoreService } from '../core.service';
import { DelayedStore, EnforcedStore, LocalStore, TableSettings } from './local-store';
import { onDevice } from './on-device';

interface Row {
  /**
   * Of no fixed type, because the tests mix numbers, texts, null and rows without any id.
   */
  id?: unknown;
  name?: string;
  unit?: object;
}

/** Texts on a disk that may be full, out of order or slow. */
class TestDisk {
  /**
   * Set to false, it makes the store keep its tables in web storage, under the bare table name.
   */
  available = true;
  /**
   * Keyed by folder and file name, such as data/plans0.bin. Tests also write here directly, to
   * play a file from an earlier start.
   */
  readonly texts = new Map<string, string>();
  /**
   * Names of finished writes; a refused one leaves no entry, so the length tells how often the
   * disk was really written.
   */
  readonly written: string[] = [];
  refuses: 'write' | 'read' | 'remove' | null = null;
  /** Reads end only when this does. */
  busy: Promise<void> = Promise.resolve();
  /** Milliseconds until a text is written. */
  delay = 0;

  async list(folder: Folder): Promise<FileEntry[]> {
    const inside = [...this.texts].filter(([path]) => path.startsWith(folder));
    return inside.map(([path, { length }]) => ({ name: path.slice(folder.length + 1), size: length }));
  }
  async exists(folder: Folder, name: string): Promise<boolean> {
    return this.texts.has(`${folder}/${name}`);
  }
  async readText(folder: Folder, name: string): Promise<string | null> {
    // Taken before the wait, so a slow read returns what the file held when the read began, even
    // if it was replaced or removed meanwhile. The tests about changes during a reading depend on
    // this order.
    const text = this.texts.get(`${folder}/${name}`) ?? null;
    await this.busy;
    if (this.refuses === 'read') throw new Error('The disk does not answer');
    return text;
  }
  async replaceText(folder: Folder, name: string, pieces: string[]): Promise<void> {
    // Looked at when a write begins, not when it ends: a delayed write that is under way still
    // succeeds after the disk has begun to refuse.
    if (this.refuses === 'write') throw new Error('The disk is full');
    if (this.delay) await new Promise((resolve) => setTimeout(resolve, this.delay));
    this.texts.set(`${folder}/${name}`, pieces.join(''));
    this.written.push(name);
  }
  async rename(folder: Folder, from: string, to: string): Promise<void> {
    this.texts.set(`${folder}/${to}`, this.texts.get(`${folder}/${from}`)!);
    this.texts.delete(`${folder}/${from}`);
  }
  async remove(folder: Folder, name: string): Promise<void> {
    if (this.refuses === 'remove') throw new Error('The file is in use');
    this.texts.delete(`${folder}/${name}`);
  }
}

/**
 * Counts on across the tests, so that each gets a table name of its own and meets no rows, files
 * or late saves of another.
 */
let tables = 0;

describe('local store', () => {
  let disk: TestDisk;
  let store: LocalStore<Row>;
  /** The same rows. */
  let delayed: DelayedStore<Row>;
  let table: string;
  const told = vi.fn();

  // Even with 0 it lets waiting promises go on, which a plain synchronous step of the clock would
  // not do.
  const later = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds);
  const answer = async <T>(stream: Parameters<typeof firstValueFrom<T>>[0]): Promise<T> => {
    // Subscribes at once, so the work has begun before the clock moves. Awaiting a stream directly
    // could hang, since the fake clock stands still unless it is moved.
    const value = firstValueFrom(stream);
    // A failure is looked at after the clock has moved.
    value.catch(() => undefined);
    // Enough for a write of 20 ms, yet far below the second after which a delayed save comes due,
    // so asking for an answer doesn't trigger that save.
    await later(50);
    return value;
  };
  const file = (suffix = '') => disk.texts.get(`data/${table}${suffix}.bin`);
  /** The application was ended and starts again. */
  const restart = () => (CoreService.cache = new Map());

  beforeEach(() => {
    vi.useFakeTimers();
    localStorage.clear();
    CoreService.events.on('message:toast', told, told, true);
    CoreService.events.on('error:file', told, told, true);
    told.mockClear();
    disk = new TestDisk();
    CoreService.File = disk as unknown as DeviceFiles;
    table = `plans${tables++}`;
    store = new LocalStore<Row>();
    delayed = new DelayedStore<Row>();
    // Both stores must have the same table, or changes through one would not meet those through
    // the other.
    store.settings = delayed.settings = new TableSettings(table);
  });

  afterEach(async () => {
    // Lets delayed saves, retries and slow writes run out while the clock is still the fake one;
    // otherwise they could reach into the next test.
    await later(200_000);
    vi.useRealTimers();
  });

  it('finds rows as copies, by an id of the very same type', async () => {
    const stored = { id: 12, name: 'a' };
    store.replace([stored, { id: 'x' }]);
    (await answer(store.get(12)))!.name = 'changed';
    expect(stored.name).toBe('a');
    // With false as second argument the stored object itself comes back, which also shows that
    // replace() keeps the caller's objects and doesn't copy them.
    expect(await answer(store.get(12, false))).toBe(stored);
    expect(await answer(store.get('12'))).toBeUndefined();
    expect(await answer(store.findAll(({ id }) => id === 'x'))).toEqual([{ id: 'x' }]);
  });

  // Functions that are given the store, because this list is built before beforeEach has made one.
  it.each<[string, (store: LocalStore<Row>) => ReturnType<LocalStore<Row>['append']> | ReturnType<LocalStore<Row>['patch']>, unknown[]]>([
    [
      'replaces a row in its place, whatever the type of its id',
      (s) => s.addOrUpdate({ id: '1', name: 'new' }),
      ['1:new', '2', 'null:none'],
    ],
    ['takes a row without an id for the row without one', (s) => s.addOrUpdate({ name: 'new' }), ['1', '2', 'undefined:new']],
    ['adds an unknown row at the end', (s) => s.addOrUpdate({ id: 3 }), ['1', '2', 'null:none', '3']],
    ['merges fields into a stored row', (s) => s.patch('2', { name: 'new' }), ['1', '2:new', 'null:none']],
    ['makes a row of the fields of an unknown id', (s) => s.patch(3, { name: 'new' }), ['1', '2', 'null:none', '3:new']],
    ['moves known rows to the end', (s) => s.append([{ id: '1', name: 'new' }, { id: 4 }]), ['2', 'null:none', '1:new', '4']],
    ['removes only where the filter answers exactly true', (s) => s.removeAll(({ id }) => (id === 1 ? true : id)), ['2', 'null:none']],
    ['removes all without a filter', (s) => s.removeAll(), []],
  ])('%s', async (_, change, expected) => {
    store.replace([{ id: 1 }, { id: 2 }, { id: null, name: 'none' }]);
    await answer<unknown>(change(store));
    const rows = await answer(store.findAll());
    // Each row becomes its id, followed by its name if it has one. Row 2 shows why the filter must
    // answer exactly true: it gets 2 as its answer, which is truthy, and yet the row stays.
    expect(rows.map(({ id, name }) => `${id}${name ? `:${name}` : ''}`)).toEqual(expected);
  });

  it('deletes by a loosely matching id', async () => {
    store.replace([{ id: '12' }]);
    expect(await answer(store.delete(13))).toBeNull();
    // Unlike get(), which tells 12 from '12', delete() takes them for the same id, and it answers
    // with the removed row.
    expect(await answer(store.delete(12))).toEqual({ id: '12' });
    expect(await answer(store.findAll())).toEqual([]);
  });

  it('keeps every one of the changes that meet a table that is still being read', async () => {
    disk.texts.set(`data/${table}.bin`, '[{"id":1}]');
    const other = new LocalStore<Row>();
    other.settings = new TableSettings(table);
    // All three begin in the same turn, before the file has been read, and through two settings
    // objects. Were each to work on its own reading, the last would overwrite the others.
    await answer(forkJoin([store.append([{ id: 2 }]), other.addOrUpdate({ id: 3 }), store.append([{ id: 4 }])]));
    expect(await answer(store.findAll())).toEqual([{ id: 1 }, { id: 2 }, { id: 3 }, { id: 4 }]);
  });

  it('takes over settings that are not empty', () => {
    // The 0 counts as empty, so the timeout of 1000 stays, while 5 is taken over.
    store.settings.settting({ id: 'key', timeout: 0, clearTimeout: 5 });
    expect(store.settings).toMatchObject({ table, id: 'key', timeout: 1000, clearTimeout: 5 });
  });

  it('gives the rows of each key to whoever asked for them', async () => {
    disk.texts.set(`data/${table}-a.bin`, '[{"id":"a"}]');
    disk.texts.set(`data/${table}-b.bin`, '[{"id":"b"}]');
    const both = forkJoin([store.findAll(null, true, '-a'), store.findAll(null, true, () => '-b')]);
    expect(await answer(both)).toEqual([[{ id: 'a' }], [{ id: 'b' }]]);
  });

  it('does not bring back the old file when the table was replaced or cleared during the reading', async () => {
    for (const [change, expected] of [
      [() => store.replace([{ id: 'new' }]), [{ id: 'new' }]],
      [() => store.clear(), []],
    ] as const) {
      restart();
      disk.texts.set(`data/${table}.bin`, '[{"id":"old"}]');
      // The read lasts 20 ms and the change comes after 5, so the old text arrives when the table
      // already has newer contents. It must not replace them.
      disk.busy = new Promise((resolve) => setTimeout(resolve, 20));
      const rows = firstValueFrom(store.findAll());
      await later(5);
      change();
      await later(20);
      expect(await rows).toEqual(expected);
      // The delayed save of replace() comes due in this wait, before the next round starts.
      await later(1000);
    }
    expect(file()).toBeUndefined();
  });

  it('has a change on the device when it answers', async () => {
    await answer(store.append([{ id: 1 }, { id: 2 }]));
    expect(file()).toBe('[{"id":1},{"id":2}]');
    await answer(forkJoin([store.addOrUpdate({ id: 3 }), store.delete(1), store.patch(2, { name: 'new' })]));
    // Two writes in all: one for the first append, and one that the three changes made together
    // share.
    expect([file(), disk.written.length]).toEqual(['[{"id":2,"name":"new"},{"id":3}]', 2]);
  });

  it('leaves the rows as they were where the disk refuses a change, and says so', async () => {
    await answer(store.append([{ id: 1 }]));
    disk.refuses = 'write';
    for (const change of [() => store.addOrUpdate({ id: 2 }), () => store.patch(1, { name: 'new' }), () => store.append([{ id: 1 }, {}])]) {
      told.mockClear();
      await expect(answer<unknown>(change())).rejects.toThrow('full');
      expect(told).toHaveBeenCalledOnce();
    }
    disk.refuses = null;
    await later(20_000);
    // A refused change is given up, not put off: even 20 seconds after the disk has room again,
    // neither memory nor file has it.
    expect([await answer(store.findAll()), file()]).toEqual([[{ id: 1 }], '[{"id":1}]']);
  });

  it('can be emptied while the disk is full', async () => {
    await answer(store.addOrUpdate({ id: 1 }));
    disk.refuses = 'write';
    // Succeeds although writes are refused, and the restart below shows that the deletion lasts.
    await answer(store.delete(1));
    restart();
    expect(await answer(store.findAll())).toEqual([]);
  });

  it('loses none of the changes that meet while one is being written', async () => {
    // The names alone come to 2000 times 400, or 800,000 characters, so the changes below meet a
    // table of some size.
    const rows = Array.from({ length: 2000 }, (_, id) => ({ id, name: 'old '.repeat(100) }));
    store.replace(rows);
    const changes = answer(forkJoin([store.delete(0), store.patch(1, { name: 'new' })]));
    delayed.patch(2, { name: 'typed' }).subscribe();
    await later(10);
    store.append([{ id: 'late' }]).subscribe();
    await changes;
    await later(1100);
    restart();
    // Lets through just the rows that may have changed. Row 0 would appear because of !id if its
    // deletion were lost, and any other row whose name was touched shows as well.
    expect((await answer(store.findAll())).filter(({ id, name }) => !id || id === 'late' || !name?.startsWith('old'))).toEqual([
      { id: 1, name: 'new' },
      { id: 2, name: 'typed' },
      { id: 'late' },
    ]);
  });

  describe.each<[string, () => void, Row[]]>([
    ['a change', () => store.addOrUpdate({ id: 1, name: 'new' }).subscribe(), [{ id: 1, name: 'new' }]],
    ['a new list', () => store.replaceAll([{ id: 2 }]).subscribe(), [{ id: 2 }]],
    ['what is typed', () => delayed.patch(1, { name: 'new' }).subscribe(), [{ id: 1, name: 'new' }]],
    ['an empty table', () => store.clear(), []],
  ])('%s stays, whatever older save is still under way', (_, change, expected) => {
    const leave = () => window.dispatchEvent(new Event('pagehide'));
    const refuse = () => (disk.refuses = 'write');

    it.each<[string, () => void]>([
      ['as the user goes on', () => undefined],
      ['as the application is left', leave],
      ['as there is no room for a while', refuse],
    ])('%s', async (_, meanwhile) => {
      // The save of the older rows begins after a second, and takes 20 ms.
      for (const moment of [0, 990, 999, 1000, 1001, 1010, 1020, 1030]) {
        disk.delay = 20;
        store.replace([{ id: 1, name: 'old' }]);
        await later(moment);
        meanwhile();
        await later(disk.refuses ? 30 : 0);
        disk.refuses = null;
        change();
        // Shorter than the 20 ms of a write, so the page is left while the change may still be on
        // its way to the disk.
        await later(15);
        leave();
        await later(12_000);
        restart();
        // The moment stands on both sides merely so that a failure names the round in which it
        // happened.
        expect([moment, await answer(store.findAll())]).toEqual([moment, expected]);
      }
    });
  });

  it.each<[string, () => void, () => void, Row[]]>([
    ['a list and then another', () => store.replaceAll([{ id: 1 }]).subscribe(), () => store.replace([{ id: 2 }]), [{ id: 2 }]],
    ['a row and then a list', () => store.addOrUpdate({ id: 1 }).subscribe(), () => store.replace([{ id: 2 }]), [{ id: 2 }, { id: 1 }]],
    ['a row and then its deletion', () => store.addOrUpdate({ id: 1 }).subscribe(), () => store.clear(), []],
    ['a list and then its deletion', () => store.replaceAll([{ id: 1 }]).subscribe(), () => store.clear(), []],
  ])('takes %s in this order, however long the first takes', async (_, first, second, expected) => {
    // With -1 the second change follows in the same turn; 19 is the last millisecond before the
    // first write ends. A row that was not yet written is added to the list that came meanwhile,
    // hence 2 before 1 in the second case.
    for (const moment of [-1, 0, 10, 19]) {
      disk.delay = 20;
      first();
      if (moment >= 0) await later(moment);
      second();
      await later(12_000);
      restart();
      expect([moment, await answer(store.findAll())]).toEqual([moment, expected]);
      store.clear();
      await later();
    }
  });

  it('saves once, a second after the last of several changes, and reads the file again after a minute', async () => {
    for (const id of [1, 2, 3]) {
      await answer(delayed.addOrUpdate({ id }));
      // With the 50 ms in answer() each round takes 550 ms, less than the second of delay. Each
      // change therefore puts the save off again, and nothing is written during the loop.
      await later(500);
    }
    expect(disk.written).toEqual([]);
    await later(1000);
    expect(disk.written).toEqual([`${table}.bin`]);

    // Changed behind the store's back, to tell rows in memory from rows in the file: after 50
    // seconds the three old rows still come, after another minute those of the file.
    disk.texts.set(`data/${table}.bin`, '[{"id":"from the file"}]');
    await later(50_000);
    expect(await answer(store.findAll())).toHaveLength(3);
    await later(60_000);
    expect(await answer(store.findAll())).toEqual([{ id: 'from the file' }]);
  });

  it('saves again what changes while a table is being written', async () => {
    store.replace(Array.from({ length: 2000 }, (_, id) => ({ id, name: 'old '.repeat(100) })));
    // Ends just as the delayed save comes due, so the patch meets a table that is being written.
    // The second save has to carry it.
    await later(1000);
    await answer(store.patch(1999, { name: 'new' }));
    await later(1100);
    restart();
    expect(await answer(store.get(1999))).toEqual({ id: 1999, name: 'new' });
    expect(await answer(store.findAll())).toHaveLength(2000);
  });

  it('writes objects that several rows share each time, and leaves out only what stands inside itself', async () => {
    const unit: { name: string; self?: object } = { name: '一公司 😀' };
    // An object inside itself, on which a plain JSON.stringify would throw. Just this inner
    // reference may vanish; the same unit in two rows is no circle and has to be written out in
    // both.
    unit.self = unit;
    store.replace([{ id: 1, unit }, { id: 2, unit }, unit as Row]);
    await later(1100);
    restart();
    expect(await answer(store.findAll())).toEqual([
      { id: 1, unit: { name: '一公司 😀' } },
      { id: 2, unit: { name: '一公司 😀' } },
      { name: '一公司 😀' },
    ]);
  });

  it('leaves a table empty that is cleared right after a change', async () => {
    await answer(store.addOrUpdate({ id: 1 }));
    store.clear();
    await later(2000);
    // The file must also stay away after two seconds, when a save left over from the change would
    // have brought it back.
    expect([file(), await answer(store.findAll())]).toEqual([undefined, []]);
  });

  it('keeps what a full disk refuses, says so once, and saves it as soon as there is room', async () => {
    disk.refuses = 'write';
    store.replace([{ id: 1 }]);
    // Two minutes of failing attempts may lead to one message, not one for each attempt.
    await later(120_000);
    expect(told).toHaveBeenCalledOnce();
    expect(await answer(store.findAll())).toEqual([{ id: 1 }]);
    disk.refuses = null;
    await later(10_000);
    expect(file()).toBe('[{"id":1}]');
  });

  it('keeps the file of a table that was just saved when the page is left and the disk is full by then', async () => {
    disk.delay = 100;
    store.replace([{ id: 1 }]);
    // The save begins at 1000 ms and takes 100, so the page is left in the middle of it. The write
    // still succeeds, and what follows on the full disk must not remove its file.
    await later(1050);
    window.dispatchEvent(new Event('pagehide'));
    disk.refuses = 'write';
    await later(200_000);
    expect(file()).toBe('[{"id":1}]');
  });

  it('takes a damaged file for an empty table, but keeps it aside', async () => {
    // Cut off in the middle of a row, as JSON that can't be parsed. The text is moved aside under
    // another name, so the later save of row 2 doesn't destroy it.
    disk.texts.set(`data/${table}.bin`, '[{"id":1},{"i');
    expect(await answer(store.findAll())).toEqual([]);
    expect(told).toHaveBeenCalledOnce();
    await answer(store.addOrUpdate({ id: 2 }));
    await later(1100);
    expect([file(), disk.texts.get(`data/${table}.bin.damaged`)]).toEqual(['[{"id":2}]', '[{"id":1},{"i']);
  });

  it('never takes a file that can not be read at the moment for an empty table', async () => {
    disk.texts.set(`data/${table}.bin`, '[{"id":1}]');
    disk.refuses = 'read';
    // The change has to fail: taking the table for empty would save row 2 alone and wipe out row
    // 1.
    await expect(answer(store.addOrUpdate({ id: 2 }))).rejects.toThrow('does not answer');
    disk.refuses = null;
    await later(2000);
    expect(await answer(store.findAll())).toEqual([{ id: 1 }]);
  });

  it('has everything after a restart, even when the page was closed before the disk had it', async () => {
    disk.refuses = 'write';
    await answer(delayed.addOrUpdate({ id: 1 }));
    // The disk refuses, so the rows can outlive the restart just in web storage. Once the file has
    // them, that copy has to go, as the last line checks.
    window.dispatchEvent(new Event('pagehide'));
    restart();
    disk.refuses = null;
    expect(await answer(store.findAll())).toEqual([{ id: 1 }]);
    await later(1100);
    expect(file()).toBe('[{"id":1}]');
    expect(localStorage.length).toBe(0);
  });

  it('keeps the small tables of a closed page first: room may be left for them alone', async () => {
    const room = 100_000;
    const setItem = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key: string, text: string) {
      const taken = Object.keys(this).reduce((sum, name) => sum + this[name].length, 0);
      if (taken + text.length > room) throw new DOMException('full', 'QuotaExceededError');
      // Sets the property directly, because setItem is the mocked function here and would call
      // itself.
      this[key] = text;
    });
    disk.refuses = 'write';
    const library = new LocalStore<Row>();
    library.settings = new TableSettings(`library of ${table}`);
    // As JSON this table takes 99,983 characters and leaves 17, too few for the 28 of the small
    // one. Both are outstanding when the page closes, so the small one has to be kept first
    // although it was changed last.
    library.replace([{ name: 'x'.repeat(room - 30) }]);
    store.replace([{ name: 'entered on site' }]);
    window.dispatchEvent(new Event('pagehide'));
    setItem.mockRestore();
    restart();
    expect(await answer(store.findAll())).toEqual([{ name: 'entered on site' }]);
    disk.refuses = null;
  });

  it('saves everything without delay when asked, and tells when that fails', async () => {
    store.replace([{ id: 1 }]);
    await answer(store.saveAll());
    expect(file()).toBe('[{"id":1}]');
    store.replace([{ id: 2 }]);
    disk.refuses = 'write';
    // The failure is told, but the rows remain outstanding and reach the file once there is room.
    await expect(answer(store.saveAll())).rejects.toThrow('could not be saved');
    disk.refuses = null;
    await later(10_000);
    expect(file()).toBe('[{"id":2}]');
  });

  it.each([1, 400])('has the %i rows that a full disk refused, even when the phone dies without a word', async (count) => {
    const rows = Array.from({ length: count }, (_, id) => ({ id, name: 'x'.repeat(1000) }));
    disk.refuses = 'write';
    store.replace(rows);
    // No pagehide is sent here: the copy in web storage must already be made when the save is
    // refused, after about a second.
    await later(1100);
    restart();
    disk.refuses = null;
    expect(await answer(store.findAll())).toEqual(rows);
  });

  it('drops the largest tables for want of web storage, and leaves some for a new sign-in, however much a full disk refuses', async () => {
    disk.refuses = 'write';
    const measured = [{ name: 'x'.repeat(300_000) }];
    store.replace(measured);
    // Together with the measured rows these come to some 5.4 million characters, more than web
    // storage usually holds. The measured table, with 300,000, is smaller than the libraries of
    // 450,000 and so has to outlast them.
    for (const [index, size] of [...Array<number>(10).fill(450_000), 190_000, 450_000, 6000].entries()) {
      await later(1100);
      const library = new LocalStore<Row>();
      library.settings = new TableSettings(`library ${index} of ${table}`);
      library.replace([{ name: 'x'.repeat(size) }]);
    }
    await later(1100);
    // A token of this size must still fit, or nobody could sign in while the disk is full.
    expect(() => localStorage.setItem('token', 'x'.repeat(5000))).not.toThrow();
    restart();
    disk.refuses = null;
    expect(await answer(store.findAll())).toEqual(measured);
  });

  it('takes a change that needs no room, whatever the disk says, and alarms nobody', async () => {
    const sure = new EnforcedStore<Row>();
    sure.settings = store.settings;
    await answer(store.append([{ id: 1 }, { id: 2 }]));
    disk.refuses = 'write';
    // The shorter table is accepted on a full disk without any message, in contrast to the refused
    // changes of an ordinary store.
    await answer(sure.delete(1));
    await later(60_000);
    expect([await answer(store.findAll()), told.mock.calls]).toEqual([[{ id: 2 }], []]);
    restart();
    expect(await answer(store.findAll())).toEqual([{ id: 2 }]);
    disk.refuses = null;
  });

  it('has what nobody has waited for on the device, too, before something is shown as done', async () => {
    const sure = new EnforcedStore<Row>();
    sure.settings = store.settings;
    await answer(store.append([{ id: 1 }, { id: 2 }]));
    disk.delay = 100;
    const forgotten = onDevice(defer(() => of(sure.delete(1).subscribe())));
    // The file is read at the very moment onDevice answers. Read after the 200 ms it would be
    // right in any case, since the write takes 100, and would prove nothing about the waiting.
    const stored = firstValueFrom(forgotten).then(() => file());
    await later(200);
    expect(await stored).toBe('[{"id":2}]');
  });

  it('goes on from what another window of the browser has saved, even while it reads', async () => {
    const told = vi.spyOn(Storage.prototype, 'setItem');
    store.replace([{ id: 1 }]);
    await later(1100);
    // The store's last entry in web storage after a save is what another window would hear of. Its
    // key and value are caught here to be sent back as if they came from there.
    const [key, newValue] = told.mock.calls.at(-1)!;
    told.mockRestore();
    const saveElsewhere = (text: string) => {
      disk.texts.set(`data/${table}.bin`, text);
      window.dispatchEvent(new StorageEvent('storage', { key, newValue }));
    };

    saveElsewhere('[{"id":1},{"id":2}]');
    disk.busy = new Promise((resolve) => setTimeout(resolve, 20));
    const change = firstValueFrom(store.addOrUpdate({ id: 4 }));
    await later(5);
    // Comes while the read is still held up, and that read carries the text without row 3. The
    // expected four rows show that the change is made on the newer file.
    saveElsewhere('[{"id":1},{"id":2},{"id":3}]');
    await later(20);
    await change;
    expect(await answer(store.findAll())).toEqual([1, 2, 3, 4].map((id) => ({ id })));
  });

  describe('space and wipe', () => {
    const wipe = () => answer(store.danger_clear_all_local_data());

    beforeEach(() => {
      disk.texts.set('data/a.bin', 'x'.repeat(1500));
      disk.texts.set('file/b.jpg', 'x'.repeat(2000));
    });

    it('counts both folders', async () => {
      // The sum is told after each folder: 1500 characters of data first, then 2000 of files added
      // to them.
      expect(await answer(store.checkSpace().pipe(toArray()))).toEqual(['扫描中', '0 B', '1.5 KB', '3.5 KB']);
      // The units go by thousands, not by 1024, with at most three decimals: 1,234,567 becomes
      // 1.235 MB.
      expect([999, 1000, 999_999, 1_234_567, 1e9].map((size) => store.formatSizeUnits(size))).toEqual([
        '999 B',
        '1 KB',
        '999.999 KB',
        '1.235 MB',
        '1 GB',
      ]);
    });

    it('leaves nothing, not even rows that were still to be saved', async () => {
      // Its delayed save is still outstanding when the wipe begins, and must not write the file
      // again two seconds later.
      store.replace([{ id: 1 }]);
      await wipe();
      await later(2000);
      expect([disk.texts.size, await answer(store.findAll())]).toEqual([0, []]);
    });

    it('fails when a file stays', async () => {
      disk.refuses = 'remove';
      await expect(wipe()).rejects.toThrow('in use');
    });

    it('spares the session where the tables share web storage with it', async () => {
      disk.available = false;
      // A JSON array like the rows of a table, so its form alone must not get it wiped.
      localStorage.setItem('token', '[1]');
      localStorage.setItem('theme', 'dark');
      store.replace([{ id: 1 }]);
      await later(1100);
      expect(localStorage.getItem(table)).toBe('[{"id":1}]');
      expect(await answer(store.checkSpace())).toBe('浏览器不支持');
      await wipe();
      expect(Object.keys(localStorage).sort()).toEqual(['theme', 'token']);
    });
  });
});
