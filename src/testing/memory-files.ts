/*
 * Keeps files as blobs in one Map, under keys made of folder, slash and name. Text is stored as a
 * blob too, so every read, listing and rename works on the same entries. `newDevice` puts an empty
 * instance into the shared CoreService along with new settings and an empty cache, replacing what
 * an earlier call left there.
 */
import { ConfigStore } from '@core/config-store';
import { CoreService } from '@core/core.service';
import { DeviceFiles, FileEntry, Folder } from '@platform/device-files';

/** The files of a device for unit tests, whose environment can't store pictures. */
export class MemoryFiles extends DeviceFiles {
  readonly contents = new Map<string, Blob>();

  override get available(): boolean {
    return true;
  }

  override async createFolder(): Promise<void> {
    return;
  }

  override async list(folder: Folder): Promise<FileEntry[]> {
    // The slash keeps folder `a` from matching `ab/x`; `a/x` is listed as `x`.
    const inside = [...this.contents].filter(([path]) => path.startsWith(`${folder}/`));
    return inside.map(([path, { size }]) => ({ name: path.slice(folder.length + 1), size }));
  }

  override async exists(folder: Folder, name: string): Promise<boolean> {
    return this.contents.has(`${folder}/${name}`);
  }

  override async readText(folder: Folder, name: string): Promise<string | null> {
    // A missing file gives null, whereas an empty one gives an empty string.
    return (await this.contents.get(`${folder}/${name}`)?.text()) ?? null;
  }

  override async readBlob(folder: Folder, name: string): Promise<Blob> {
    const content = this.contents.get(`${folder}/${name}`);
    if (!content) throw new Error('File does not exist.');
    return content;
  }

  override writeText(folder: Folder, name: string, text: string): Promise<void> {
    return this.writeBlob(folder, name, new Blob([text]));
  }

  override async writeBlob(folder: Folder, name: string, content: Blob): Promise<void> {
    this.contents.set(`${folder}/${name}`, content);
  }

  override async rename(folder: Folder, from: string, to: string): Promise<void> {
    // Reading first means that a missing source rejects before anything changes. An existing
    // target is overwritten.
    this.contents.set(`${folder}/${to}`, await this.readBlob(folder, from));
    this.contents.delete(`${folder}/${from}`);
  }

  override async remove(folder: Folder, name: string): Promise<void> {
    this.contents.delete(`${folder}/${name}`);
  }

  override async url(folder: Folder, name: string): Promise<string> {
    // Read only so that a missing file rejects.
    await this.readBlob(folder, name);
    return `blob:${folder}/${name}`;
  }
}

/** The app starts anew on a device without files, with the built-in settings. */
export function newDevice(): MemoryFiles {
  const files = new MemoryFiles();
  Object.assign(CoreService, { File: files, config: new ConfigStore(), cache: new Map() });
  return files;
}
