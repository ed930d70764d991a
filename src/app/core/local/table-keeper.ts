import { whenLeaving } from '@platform/leaving';
import { CoreService } from '../core.service';
import { SAVE_FAILED, toast } from '../messages';
import { nextTurn, tableText, toText } from './row-text';
import { TableFiles, deviceTables, lastMoment, otherWindows, webTables } from './table-files';

/** How long the table waits for its save and for being dropped from memory. */
interface KeepingTimes {
  timeout: number;
  clearTimeout: number;
}

/** For tables that are only read to be written again. */
const REWRITE: KeepingTimes = { timeout: 0, clearTimeout: 60_000 };

/** Until a save that failed is tried again. */
const RETRY = 10_000;

/** What is known of a key beside its rows, which lie in `CoreService.cache`. */
class Shelf {
  /** Grows with every change of the rows. */
  version = 0;
  unsaved = false;
  /** How often another window has written the file. */
  writtenElsewhere = 0;
  loading: Promise<void> | null = null;
  /** The end of the last work on the file: there is one at a time. */
  fileWork: Promise<unknown> = Promise.resolve();
  /** The file is there but can't be read. It is put aside before it is replaced. */
  damaged = false;
  /** The version that was written down when the page was left. */
  keptVersion = -1;
  saveTime?: ReturnType<typeof setTimeout>;
  clearTime?: ReturnType<typeof setTimeout>;
}

/**
 * Brings the rows of all tables into memory and back into their files, for all table objects of the run. What was changed is
 * saved a moment after the last change, or at once when the page is left, and stays in memory until it is saved.
 */
class TableKeeper {
  private readonly shelves = new Map<string, Shelf>();
  /** Keys whose rows can't be saved at the moment, as the user knows. */
  private readonly failing = new Set<string>();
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

  /** The given list holds the rows of the key from now on. */
  put(key: string, rows: object[], times: KeepingTimes): void {
    const shelf = this.shelf(key);
    CoreService.cache.set(key, rows);
    shelf.version++;
    shelf.unsaved = true;
    this.autoClear(key, shelf, times);
    this.autoSave(times.timeout, key, shelf);
  }

  /** Ends when everything that was changed lies in its file, whatever happens to the phone then. Fails where that can't be done. */
  async saveAll(): Promise<void> {
    await Promise.all([...this.shelves].map(([key, shelf]) => this.saveNow(key, shelf)));
  }

  async clear(key: string): Promise<void> {
    await this.inTurn(this.forget(key), () => this.files.remove(key));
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
    CoreService.cache.set(key, null);
    lastMoment.forget(key);
    shelf.version++;
    shelf.unsaved = false;
    shelf.damaged = false;
    this.failing.delete(key);
    return shelf;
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

  private autoSave(delay: number, key: string, shelf: Shelf): void {
    clearTimeout(shelf.saveTime);
    shelf.saveTime = setTimeout(() => void this.save(key, shelf), delay);
  }

  private async saveNow(key: string, shelf: Shelf): Promise<void> {
    while (shelf.unsaved) {
      const { version } = shelf;
      clearTimeout(shelf.saveTime);
      await this.save(key, shelf);
      if (shelf.unsaved && shelf.version === version) throw new Error(`The table ${key} could not be saved`);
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
        if (shelf.damaged) await this.files.putAside(key);
        shelf.damaged = false;
        await this.files.write(key, pieces);
      });
      otherWindows.tell(key);
      if (version >= shelf.keptVersion) lastMoment.forget(key);
      if (version === shelf.version) shelf.unsaved = false;
      this.failing.delete(key);
    } catch (error) {
      CoreService.error()(error);
      // Rows that changed meanwhile have a save of their own ahead, and cleared ones need none.
      if (version !== shelf.version) return;
      // The phone may die before there is room. The large tables come from the server.
      if (pieces.length === 1 && shelf.keptVersion !== version) {
        lastMoment.keep(key, pieces[0]);
        shelf.keptVersion = version;
      }
      this.tellFailure(key);
      this.autoSave(RETRY, key, shelf);
    }
  }

  /** Told once, until everything is saved again. */
  private tellFailure(key: string): void {
    if (!this.failing.size) toast(SAVE_FAILED);
    this.failing.add(key);
  }

  private inTurn<T>(shelf: Shelf, work: () => Promise<T>): Promise<T> {
    const result = shelf.fileWork.then(work);
    shelf.fileWork = result.catch(() => undefined);
    return result;
  }
}

export const tableKeeper = new TableKeeper();
