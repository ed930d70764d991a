import { WriteRefused } from '@platform/device-files';
import { whenLeaving } from '@platform/leaving';
import { CoreService } from '../core.service';
import { SAVE_FAILED, SAVE_GOES_ON, toastFailure } from '../messages';
import { nextTurn, tableText, toText } from './row-text';
import { TableFiles, deviceTables, lastMoment, listsFiles, otherWindows, webTables } from './table-files';

/** How long the table waits for its save and for being dropped from memory. */
interface KeepingTimes {
  timeout: number;
  clearTimeout: number;
}

/** For tables that are only read to be written again. */
const REWRITE: KeepingTimes = { timeout: 0, clearTimeout: 60_000 };

const EMPTY_TABLE = '[]';

/** Until a save that failed is tried again. */
const RETRY = 10_000;

/** Web storage takes no more within a moment. */
const KEPT_PIECES = 5;

/** Makes of the rows of a table, which it may change in their list, those that are to take their place. */
export type Edit<T extends object, R> = (rows: T[]) => { rows: T[]; answer: R };

interface Change {
  edit: Edit<any, any>;
  /** The rows that it gives don't depend on those that are there. */
  renews: boolean;
  /** The table has been cleared or replaced since: it is answered, and changes nothing. */
  outdated: boolean;
  resolve: (answer: any) => void;
  reject: (error: unknown) => void;
}

/** What is known of a key beside its rows, which lie in `CoreService.cache`. */
class Shelf {
  /** Grows with every change of the rows. */
  version = 0;
  unsaved = false;
  /** Nothing but what needs no room is unsaved. It outlasts the application, or comes from the server again: no reason for an alarm. */
  isUntold = false;
  /** How often another window has written the file. */
  writtenElsewhere = 0;
  loading: Promise<void> | null = null;
  /** The end of the last work on the file: there is one at a time. */
  fileWork: Promise<unknown> = Promise.resolve();
  /** The file is there but can't be read. It is put aside before it is replaced. */
  damaged = false;
  /** What waits for its turn to be written. */
  changes: Change[] = [];
  /** What is being written. */
  begun: Change[] = [];
  changing = false;
  /** The version that was written down when the page was left. */
  keptVersion = -1;
  saveTime?: ReturnType<typeof setTimeout>;
  clearTime?: ReturnType<typeof setTimeout>;
}

/**
 * Brings the rows of all tables into memory and back into their files, for all table objects of the run. What was `put` is
 * saved a moment later, or at once when the page is left, and stays in memory until it is saved. A `change` is seen only when
 * it is saved.
 */
class TableKeeper {
  private readonly shelves = new Map<string, Shelf>();
  /** Keys whose rows can't be saved at the moment, as the user knows. */
  private readonly failing = new Set<string>();
  /** The end of the last removal of a file. */
  private removal: Promise<unknown> = Promise.resolve();
  /** What `saveAll` waits for: tables that are being cleared, or read for a change, and changes that need no room. */
  private readonly underWay = new Set<Promise<unknown>>();
  private started = false;

  /** Brings the rows of a key into `CoreService.cache`. Never done within the call. */
  async load(key: string, times: KeepingTimes): Promise<void> {
    const shelf = this.shelf(key);
    this.autoClear(key, shelf, times);
    const { version } = shelf;
    if (CoreService.cache.get(key)) await nextTurn();
    if (CoreService.cache.get(key) || shelf.version !== version) return;
    await (shelf.loading ??= this.read(key, shelf, times).finally(() => (shelf.loading = null)));
  }

  /** The given list holds the rows of the key from now on. A change of single rows that is still under way is made to it too. */
  replace(key: string, rows: object[], times: KeepingTimes, needsNoRoom = false): void {
    this.outdate(this.shelf(key), ({ renews }) => renews);
    this.put(key, rows, times, needsNoRoom);
  }

  private put(key: string, rows: object[], times: KeepingTimes, needsNoRoom = false): void {
    const shelf = this.shelf(key);
    shelf.isUntold = needsNoRoom && (shelf.isUntold || !shelf.unsaved);
    CoreService.cache.set(key, rows);
    shelf.version++;
    shelf.unsaved = true;
    this.autoClear(key, shelf, times);
    this.autoSave(times.timeout, key, shelf);
  }

  /** Answers when the change lies in the file. Where that can't be done it fails, the user is told, and the rows are as before. */
  change<T extends object, R>(key: string, times: KeepingTimes, edit: Edit<T, R>, renews = false): Promise<R> {
    const shelf = this.shelf(key);
    return new Promise((resolve, reject) => {
      shelf.changes.push({ edit, renews, outdated: false, resolve, reject });
      if (!shelf.changing) void this.makeChanges(key, shelf, times);
    });
  }

  /** Answers when the change is in memory, to be saved later. */
  changeLater<T extends object, R>(key: string, times: KeepingTimes, edit: Edit<T, R>, needsNoRoom = false): Promise<R> {
    return this.awaited(
      this.load(key, times).then(() => {
        const { rows, answer } = edit((CoreService.cache.get(key) as T[] | null | undefined) ?? []);
        this.put(key, rows, times, needsNoRoom);
        return answer;
      }),
    );
  }

  /**
   * For what has happened already, or must not fail for want of room. Answers when the change lies in the file or, where the device
   * refuses it, in memory and with what outlasts the application: from there it goes on being saved.
   */
  enforce<T extends object, R>(key: string, times: KeepingTimes, edit: Edit<T, R>, renews: boolean): Promise<R> {
    const change = async () => {
      const answer = renews ? this.renewLater(key, times, edit) : await this.changeLater(key, times, edit, true);
      await this.isOnDevice(key);
      return answer;
    };
    return this.awaited(change());
  }

  private renewLater<T extends object, R>(key: string, times: KeepingTimes, edit: Edit<T, R>): R {
    const { rows, answer } = edit([]);
    this.replace(key, rows, times, true);
    return answer;
  }

  /** Whether the device has, or now takes, what the table holds. */
  async isOnDevice(key: string): Promise<boolean> {
    return this.saveNow(key, this.shelf(key)).then(
      () => true,
      () => false,
    );
  }

  /**
   * Ends when what was changed in the tables lies in their files, whatever happens to the phone then. Fails where that can't be done.
   * @param keys all tables, unless they are given
   */
  async saveAll(keys: Iterable<string> = this.shelves.keys()): Promise<void> {
    await Promise.allSettled(this.underWay);
    await Promise.all([...keys].map((key) => this.saveNow(key, this.shelf(key))));
  }

  /** Files leave the device in the order in which their tables were cleared: if the phone dies in between, the first are gone. */
  async clear(key: string): Promise<void> {
    const { removal } = this;
    const removed = this.inTurn(this.forget(key), async () => {
      await removal;
      await this.files.remove(key);
    });
    this.removal = removed.catch(() => undefined);
    await this.awaited(removed);
    otherWindows.tell(key);
  }

  /** Fails when anything is left on the device. */
  async clearAll(): Promise<void> {
    const running = [...this.shelves.keys()].map((key) => this.forget(key).fileWork);
    CoreService.cache = new Map();
    lastMoment.keys().forEach(lastMoment.forget);
    await Promise.allSettled(running);
    await this.files.removeAll();
  }

  private async awaited<R>(work: Promise<R>): Promise<R> {
    this.underWay.add(work);
    try {
      return await work;
    } finally {
      this.underWay.delete(work);
    }
  }

  private get files(): TableFiles {
    return CoreService.File.available ? deviceTables : webTables;
  }

  private start(): void {
    this.started = true;
    whenLeaving(() => this.saveAtOnce());
    otherWindows.onWritten((key) => this.dropOutdated(key));
    // What the last run could not write any more goes into its files, whether or not someone opens the tables.
    for (const key of lastMoment.keys()) this.load(key, REWRITE).catch(CoreService.error());
  }

  private shelf(key: string): Shelf {
    if (!this.started) this.start();
    const known = this.shelves.get(key) ?? new Shelf();
    this.shelves.set(key, known);
    return known;
  }

  /** Drops the rows, and with them every save that is still to come. */
  private forget(key: string): Shelf {
    const shelf = this.shelf(key);
    clearTimeout(shelf.saveTime);
    this.outdate(shelf, () => true);
    CoreService.cache.set(key, null);
    lastMoment.forget(key);
    shelf.version++;
    shelf.unsaved = false;
    shelf.damaged = false;
    this.failing.delete(key);
    return shelf;
  }

  private outdate({ begun, changes }: Shelf, test: (change: Change) => boolean): void {
    for (const change of [...begun, ...changes].filter(test)) change.outdated = true;
  }

  /** Drops the rows from memory once they have lain unused for a while. */
  private autoClear(key: string, shelf: Shelf, times: KeepingTimes): void {
    clearTimeout(shelf.clearTime);
    shelf.clearTime = setTimeout(() => {
      if (shelf.unsaved) this.autoClear(key, shelf, times);
      else CoreService.cache.set(key, null);
    }, times.clearTimeout);
  }

  /** What was changed here meanwhile is the latest, and about to be saved. */
  private dropOutdated(key: string): void {
    const shelf = this.shelves.get(key);
    if (!shelf || shelf.unsaved) return;
    shelf.writtenElsewhere++;
    CoreService.cache.set(key, null);
  }

  private async read(key: string, shelf: Shelf, times: KeepingTimes): Promise<void> {
    const { version, writtenElsewhere } = shelf;
    const kept = lastMoment.read(key);
    const rows = this.parse(shelf, kept ?? (await this.inTurn(shelf, () => this.files.read(key))));
    // Whoever changed or cleared the table meanwhile knows better than the file.
    if (shelf.version !== version) return;
    if (shelf.writtenElsewhere !== writtenElsewhere) return this.read(key, shelf, times);
    if (kept) this.put(key, rows, times);
    else CoreService.cache.set(key, rows);
  }

  /** A damaged table is empty for its readers. */
  private parse(shelf: Shelf, text: string | null): object[] {
    try {
      const rows = JSON.parse(text || '[]') ?? [];
      if (!Array.isArray(rows)) throw new Error('The file of a table holds no list');
      return rows;
    } catch (error) {
      shelf.damaged = true;
      CoreService.events.emit('error:file', (error as Error).message);
      return [];
    }
  }

  private async makeChanges(key: string, shelf: Shelf, times: KeepingTimes): Promise<void> {
    shelf.changing = true;
    while (shelf.changes.length) {
      try {
        // A large table is not read only to be replaced.
        if (!shelf.changes[0].renews) await this.load(key, times);
        // Those that came while the rows were read, or others were written, go together.
        shelf.begun = shelf.changes.splice(0);
        const answers = await this.writeChanges(key, shelf, times);
        shelf.begun.forEach(({ resolve }, index) => resolve(answers[index]));
      } catch (error) {
        toastFailure(SAVE_FAILED);
        for (const { reject } of shelf.begun.length ? shelf.begun : shelf.changes.splice(0)) reject(error);
      }
      shelf.begun = [];
    }
    shelf.changing = false;
  }

  private async writeChanges(key: string, shelf: Shelf, times: KeepingTimes): Promise<unknown[]> {
    const { version, writtenElsewhere } = shelf;
    const isCurrent = () => shelf.version === version && shelf.writtenElsewhere === writtenElsewhere;
    const { rows, answers } = changed(key, shelf.begun);
    if (shelf.begun.every(({ outdated }) => outdated)) return answers;
    const pieces = await tableText(rows, isCurrent);
    const isMade = await this.inTurn(shelf, async () => {
      if (!pieces || !isCurrent()) return false;
      await this.replaceFile(key, shelf, pieces);
      if (!isCurrent()) return false;
      this.put(key, rows, times);
      this.markSaved(key, shelf, shelf.version);
      return true;
    });
    if (isMade) return answers;
    // Other rows have come meanwhile, and must not lack the changes.
    await this.load(key, times);
    return this.writeChanges(key, shelf, times);
  }

  private autoSave(delay: number, key: string, shelf: Shelf): void {
    clearTimeout(shelf.saveTime);
    shelf.saveTime = setTimeout(() => void this.save(key, shelf), delay);
  }

  private async saveNow(key: string, shelf: Shelf): Promise<void> {
    while (shelf.unsaved) {
      const { version } = shelf;
      clearTimeout(shelf.saveTime);
      await this.save(key, shelf);
      if (shelf.unsaved && shelf.version === version) throw new WriteRefused(`The table ${key} could not be saved`);
    }
  }

  private async save(key: string, shelf: Shelf): Promise<void> {
    const { version } = shelf;
    const pieces = await tableText(CoreService.cache.get(key) ?? [], () => shelf.version === version);
    // Rows that changed meanwhile have a save of their own ahead.
    if (pieces) await this.write(key, shelf, version, pieces);
  }

  private saveAtOnce(): void {
    // Leaving is told more than once.
    const unsaved = [...this.shelves].filter(([, shelf]) => shelf.unsaved && shelf.keptVersion !== shelf.version);
    const texts = unsaved.map(([key, shelf]) => ({ key, shelf, text: toText(CoreService.cache.get(key) ?? []) }));
    // The large tables, which might leave no room for the others, come from the server.
    for (const { key, shelf, text } of texts.sort((a, b) => a.text.length - b.text.length)) {
      clearTimeout(shelf.saveTime);
      lastMoment.keep(key, text);
      shelf.keptVersion = shelf.version;
      void this.write(key, shelf, shelf.version, [text]);
    }
  }

  private async write(key: string, shelf: Shelf, version: number, pieces: string[]): Promise<void> {
    try {
      await this.inTurn(shelf, async () => {
        // Rows that have changed since lie in the file already or have a save of their own ahead, and cleared ones need none. Those that
        // another save has written meanwhile may leave the memory at any time: to try again later would empty the file.
        if (version !== shelf.version || !shelf.unsaved) return;
        await this.replaceFile(key, shelf, pieces);
        this.markSaved(key, shelf, version);
      });
    } catch (error) {
      CoreService.error()(error);
      if (version !== shelf.version) return;
      // The phone may die before there is room. The largest tables come from the server.
      if (pieces.length <= KEPT_PIECES && shelf.keptVersion !== version) {
        lastMoment.keep(key, pieces.join(''));
        shelf.keptVersion = version;
      }
      if (!shelf.isUntold) this.tellFailure(key);
      this.autoSave(RETRY, key, shelf);
    }
  }

  private async replaceFile(key: string, shelf: Shelf, pieces: string[]): Promise<void> {
    if (shelf.damaged) await this.files.putAside(key);
    shelf.damaged = false;
    const isEmpty = pieces.length === 1 && pieces[0] === EMPTY_TABLE;
    if (isEmpty && listsFiles(key)) return this.files.remove(key);
    try {
      await this.files.write(key, pieces);
    } catch (error) {
      // A full device must let go of what it has: no file is as good as an empty table.
      if (!isEmpty) throw error;
      await this.files.remove(key);
    }
  }

  private markSaved(key: string, shelf: Shelf, version: number): void {
    otherWindows.tell(key);
    if (version >= shelf.keptVersion) lastMoment.forget(key);
    this.failing.delete(key);
    if (version !== shelf.version) return;
    clearTimeout(shelf.saveTime);
    shelf.unsaved = false;
  }

  /** Told once, until everything is saved again. */
  private tellFailure(key: string): void {
    if (!this.failing.size) toastFailure(SAVE_GOES_ON);
    this.failing.add(key);
  }

  private inTurn<T>(shelf: Shelf, work: () => Promise<T>): Promise<T> {
    const result = shelf.fileWork.then(work);
    shelf.fileWork = result.catch(() => undefined);
    return result;
  }
}

/** A list of its own, which can be changed without touching that in memory. */
const rowsOf = (key: string): object[] => [...((CoreService.cache.get(key) as object[] | null | undefined) ?? [])];

/** The rows of a key as the changes make them, one after the other. */
function changed(key: string, changes: readonly Change[]): { rows: object[]; answers: unknown[] } {
  let rows = rowsOf(key);
  const answers = changes.map(({ edit, outdated }) => {
    const { rows: next, answer } = edit(outdated ? [...rows] : rows);
    if (!outdated) rows = next;
    return answer;
  });
  return { rows, answers };
}

export const tableKeeper = new TableKeeper();
