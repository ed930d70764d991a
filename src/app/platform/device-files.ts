import { Capacitor } from '@capacitor/core';
import { Directory, Encoding, Filesystem, type WriteFileOptions } from '@capacitor/filesystem';

/** The two folders of the app's own data directory: the local tables, and the pictures and other files. */
export type Folder = 'data' | 'file';

export interface FileEntry {
  name: string;
  size: number;
}

const place = (folder: Folder, name?: string) => ({ path: name ? `${folder}/${name}` : folder, directory: Directory.Data });

/** The device has not taken a file, for want of room as a rule. */
export class WriteRefused extends Error {}

/** What a file is called while it is written to take the place of another. */
const successor = (name: string) => `${name}.new`;

/** The files that the app keeps on the device. In a browser the same files lie in its database. */
export class DeviceFiles {
  /** Addresses given out for pictures in a browser, which can't show a device file by its own address. */
  private readonly objectUrls = new Map<string, string>();
  private readonly folders = new Map<Folder, Promise<void>>();

  /** false where there is no place for files at all; the local tables then live in web storage. */
  get available(): boolean {
    return Capacitor.isNativePlatform() || typeof indexedDB !== 'undefined';
  }

  async createFolder(folder: Folder): Promise<void> {
    const { files } = await Filesystem.readdir({ path: '', directory: Directory.Data });
    if (!files.some((entry) => entry.name === folder)) await Filesystem.mkdir({ ...place(folder), recursive: true });
  }

  /** In a browser, files that find their folder missing at the same time would get in each other's way. */
  private async provideFolder(folder: Folder): Promise<void> {
    if (Capacitor.isNativePlatform()) return;
    const provided = this.folders.get(folder) ?? this.createFolder(folder);
    this.folders.set(folder, provided);
    await provided.catch((error: unknown) => {
      this.folders.delete(folder);
      throw error;
    });
  }

  async list(folder: Folder): Promise<FileEntry[]> {
    const { files } = await Filesystem.readdir(place(folder)).catch(whereMissing({ files: [] }));
    return files.filter((entry) => entry.type === 'file').map(({ name, size }) => ({ name, size }));
  }

  async exists(folder: Folder, name: string): Promise<boolean> {
    return Filesystem.stat(place(folder, name)).then(() => true, whereMissing(false));
  }

  /** The text of a file, or null when there is no such file. Any other failure is a failure. */
  async readText(folder: Folder, name: string): Promise<string | null> {
    const text = await this.readWhole(folder, name);
    // A phone that was switched off in the middle of `replaceText` may have only the new one.
    return text === null && Capacitor.isNativePlatform() ? this.readWhole(folder, successor(name)) : text;
  }

  private async readWhole(folder: Folder, name: string): Promise<string | null> {
    try {
      const { data } = await Filesystem.readFile({ ...place(folder, name), encoding: Encoding.UTF8 });
      return typeof data === 'string' ? data : await data.text();
    } catch (error) {
      if (await this.exists(folder, name)) throw error;
      return null;
    }
  }

  async readBlob(folder: Folder, name: string): Promise<Blob> {
    const { data } = await Filesystem.readFile(place(folder, name));
    return typeof data === 'string' ? (await fetch(`data:${mimeType(name)};base64,${data}`)).blob() : data;
  }

  async readAsDataURL(folder: Folder, name: string): Promise<string> {
    return toDataURL(await this.readBlob(folder, name), mimeType(name));
  }

  async writeText(folder: Folder, name: string, text: string): Promise<void> {
    await this.write(folder, name, { data: text, encoding: Encoding.UTF8 });
  }

  /**
   * Writes a text, given in pieces, in place of a file's present one, which stays until the new one is whole. A browser's
   * database does so by itself. The pieces go one by one, so that the screen never waits for a large file.
   */
  async replaceText(folder: Folder, name: string, pieces: readonly string[]): Promise<void> {
    const [first = '', ...others] = pieces;
    if (!Capacitor.isNativePlatform()) {
      return others.length ? this.writeBlob(folder, name, await blobOf(pieces)) : this.writeText(folder, name, first);
    }
    const next = successor(name);
    // A phone that was switched off in the middle may have the file under this name alone.
    if (!(await this.exists(folder, name)) && (await this.exists(folder, next))) await this.rename(folder, next, name);
    await this.replace(folder, name, async () => {
      await this.writeText(folder, next, first);
      for (const data of others) await Filesystem.appendFile({ ...place(folder, next), data, encoding: Encoding.UTF8 }).catch(refused);
    });
  }

  /** Where a file of that name is there, it stays until the new one is whole. */
  async writeBlob(folder: Folder, name: string, content: Blob): Promise<void> {
    this.forgetUrl(folder, name);
    if (!Capacitor.isNativePlatform()) return this.write(folder, name, { data: content });
    const data = await toBase64(content);
    await this.replace(folder, name, () => this.write(folder, successor(name), { data }));
  }

  /** @param write writes the successor. Unfinished, that would only keep the room that others need */
  private async replace(folder: Folder, name: string, write: () => Promise<void>): Promise<void> {
    try {
      await write();
    } catch (error) {
      await this.removeOne(folder, successor(name)).catch(() => undefined);
      throw error;
    }
    await this.rename(folder, successor(name), name);
  }

  private async write(folder: Folder, name: string, content: Pick<WriteFileOptions, 'data' | 'encoding'>): Promise<void> {
    await this.provideFolder(folder).catch(refused);
    const start = Date.now();
    await Filesystem.writeFile({ ...place(folder, name), ...content, recursive: true }).catch(refused);
    if (Capacitor.isNativePlatform()) return;
    // A browser calls a file written before its database has found room for it.
    const written = await Filesystem.stat(place(folder, name)).catch(whereMissing(null));
    if (!written || written.mtime < start) throw new WriteRefused(`There is no room for ${folder}/${name}`);
  }

  /** Puts a file under a new name, in place of one that bears it already. */
  async rename(folder: Folder, from: string, to: string): Promise<void> {
    this.forgetUrl(folder, from);
    this.forgetUrl(folder, to);
    await Filesystem.rename({
      from: place(folder, from).path,
      to: place(folder, to).path,
      directory: Directory.Data,
      toDirectory: Directory.Data,
    });
  }

  /** A file that is already gone counts as removed. */
  async remove(folder: Folder, name: string): Promise<void> {
    this.forgetUrl(folder, name);
    if (folder === 'data' && Capacitor.isNativePlatform()) await this.removeOne(folder, successor(name));
    await this.removeOne(folder, name);
  }

  private async removeOne(folder: Folder, name: string): Promise<void> {
    try {
      // Another removal may have been faster, and somebody may have written the file anew by now.
      await Filesystem.deleteFile(place(folder, name)).catch(whereMissing(undefined));
    } catch (error) {
      // Not every phone says in these words that there is none.
      if (await this.exists(folder, name)) throw error;
    }
  }

  /** An address that a picture element can show. */
  async url(folder: Folder, name: string): Promise<string> {
    if (Capacitor.isNativePlatform()) return Capacitor.convertFileSrc((await Filesystem.getUri(place(folder, name))).uri);
    const key = `${folder}/${name}`;
    const known = this.objectUrls.get(key);
    if (known) return known;
    const url = URL.createObjectURL(await this.readBlob(folder, name));
    this.objectUrls.set(key, url);
    return url;
  }

  private forgetUrl(folder: Folder, name: string): void {
    const url = this.objectUrls.get(`${folder}/${name}`);
    if (url) URL.revokeObjectURL(url);
    this.objectUrls.delete(`${folder}/${name}`);
  }
}

function refused(cause: Error): never {
  throw new WriteRefused(cause?.message, { cause });
}

/** Answers for what isn't there. Any other failure stays one: a file that can't be read at this moment is not a missing file. */
function whereMissing<T>(answer: T): (error: Error) => T {
  return (error) => {
    if (/does not exist/i.test(error?.message)) return answer;
    throw error;
  };
}

const ANY_TYPE = 'application/octet-stream';
const MIME_TYPES: Readonly<Record<string, string>> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  svg: 'image/svg+xml',
  pdf: 'application/pdf',
  mp4: 'video/mp4',
  mov: 'video/quicktime',
};

function mimeType(name: string): string {
  return MIME_TYPES[name.split('.').pop()?.toLowerCase() ?? ''] ?? ANY_TYPE;
}

/** A browser copies a long text each time that it touches its entry, but never a blob. */
async function blobOf(pieces: readonly string[]): Promise<Blob> {
  const blobs: Blob[] = [];
  for (const piece of pieces) {
    blobs.push(new Blob([piece]));
    await new Promise((resolve) => setTimeout(resolve));
  }
  return new Blob(blobs);
}

/** The form in which the phone's file system takes bytes. */
export async function toBase64(content: Blob): Promise<string> {
  return (await toDataURL(content, ANY_TYPE)).split(',')[1];
}

function toDataURL(blob: Blob, type: string): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(blob.type ? blob : new Blob([blob], { type }));
  });
}
