import { CoreService } from '../core.service';

/** Where the text of a table lies while the table is not in memory. */
export interface TableFiles {
  /** null: there is none. */
  read(key: string): Promise<string | null>;
  write(key: string, pieces: string[]): Promise<void>;
  remove(key: string): Promise<void>;
  /** Keeps what can't be read under another name. */
  putAside(key: string): Promise<void>;
  removeAll(): Promise<void>;
}

const ASIDE = '.damaged';

/** A key may hold ids of the server; as a file name it must not lead out of the folder. */
function fileName(key: string): string {
  const encode = (text: string) => encodeURIComponent(text).replace(/[!'()*~]/g, (sign) => `%${sign.charCodeAt(0).toString(16)}`);
  return `${key.replace(/[^\w.-]+/g, encode)}.bin`;
}

/**
 * The tables that list files. Whoever removes a file reads all of them, so an empty one leaves none on the device. Any other table does:
 * a file is found sooner than missed.
 */
export const listsFiles = (key: string): boolean => key.startsWith('files');

/** The keys of all tables that have a file on the device, or wait for the room for one. */
export async function storedTables(): Promise<string[]> {
  const names = (await CoreService.File.list('data')).map(({ name }) => name);
  const keys = names.filter((name) => name.endsWith('.bin')).map((name) => decodeURIComponent(name.slice(0, -'.bin'.length)));
  return [...new Set([...keys, ...lastMoment.keys()])];
}

/** One file for each table. */
export const deviceTables: TableFiles = {
  read: (key) => CoreService.File.readText('data', fileName(key)),
  write: (key, pieces) => CoreService.File.replaceText('data', fileName(key), pieces),
  remove: (key) => CoreService.File.remove('data', fileName(key)),
  putAside: async (key) => {
    const name = fileName(key);
    if (await CoreService.File.exists('data', name)) await CoreService.File.rename('data', name, name + ASIDE);
  },
  removeAll: async () => {
    const folders = ['data', 'file'] as const;
    const listed = await Promise.all(folders.map(async (folder) => ({ folder, files: await CoreService.File.list(folder) })));
    const removals = listed.flatMap(({ folder, files }) => files.map(({ name }) => CoreService.File.remove(folder, name)));
    const failure = (await Promise.allSettled(removals)).find((removal) => removal.status === 'rejected');
    if (failure) throw failure.reason;
  },
};

/** What web storage holds besides tables. */
const NO_TABLES = ['token', 'profile', '_init_'];

/** Where there is no place for files, the tables share web storage with a few other things. */
export const webTables: TableFiles = {
  read: async (key) => localStorage.getItem(key),
  write: async (key, pieces) => localStorage.setItem(key, pieces.join('')),
  remove: async (key) => localStorage.removeItem(key),
  putAside: async (key) => localStorage.setItem(key + ASIDE, localStorage.getItem(key) ?? ''),
  removeAll: async () => {
    for (const key of Object.keys(localStorage)) {
      if (!NO_TABLES.includes(key) && (key.endsWith(ASIDE) || isList(localStorage.getItem(key)))) localStorage.removeItem(key);
    }
  },
};

function isList(text: string | null): boolean {
  try {
    return Array.isArray(JSON.parse(text ?? ''));
  } catch {
    return false;
  }
}

/**
 * Rows that are not in their file yet when the page is left. Files take a while to write, and a page that is closed or
 * loaded again has none left; web storage takes them at once, as far as its few megabytes go.
 */
export const lastMoment = {
  keep(key: string, text: string): void {
    try {
      localStorage.setItem(LAST_MOMENT + key, text + SPARE);
      localStorage.setItem(LAST_MOMENT + key, text);
    } catch {
      // Too large: the file that is being written must do, or that of the largest table, which comes from the server as a rule.
      localStorage.removeItem(LAST_MOMENT + key);
      const sizeOf = (other: string) => lastMoment.read(other)!.length;
      const [largest] = lastMoment.keys().sort((a, b) => sizeOf(b) - sizeOf(a));
      if (!largest || sizeOf(largest) <= text.length) return;
      lastMoment.forget(largest);
      lastMoment.keep(key, text);
    }
  },
  read: (key: string) => localStorage.getItem(LAST_MOMENT + key),
  forget: (key: string) => localStorage.removeItem(LAST_MOMENT + key),
  /** The tables whose files were still to be written when the application was left. */
  keys: () =>
    Object.keys(localStorage)
      .filter((key) => key.startsWith(LAST_MOMENT))
      .map((key) => key.slice(LAST_MOMENT.length)),
};

const LAST_MOMENT = 'unsaved:';

/** Is left free in web storage: nobody could sign in without room for the token and the profile. */
const SPARE = ' '.repeat(50_000);

const WRITTEN = 'written';

/** The windows of one browser share the files of the tables, but not their memory. */
export const otherWindows = {
  tell(key: string): void {
    try {
      // An item that changes is told to every window but this one.
      localStorage.setItem(WRITTEN, key);
      localStorage.removeItem(WRITTEN);
    } catch {
      // No room: they find out when they next read the file.
    }
  },
  onWritten(hear: (key: string) => void): void {
    window.addEventListener('storage', ({ key, newValue }) => {
      if (key === WRITTEN && newValue) hear(newValue);
    });
  },
};
