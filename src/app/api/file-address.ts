import { CoreService } from '@core/core.service';
import type { FileRecord } from './records/file.record';

/** How the files of the device are addressed. Their place on the disk may change with an update of the app; this doesn't. */
export const deviceAddress = (name: string): string => `file:///file/${name}`;

export const FILES_PATH = '/api/v2/files';

/** Base address of the server's file store. */
export const fileStore = (): string => CoreService.nApi + FILES_PATH;

/** The extension of a record's name; "file" where it has none that could name a file on the device. */
export function fileExtension(record: Pick<FileRecord, 'name'>): string {
  return /\.([A-Za-z0-9]{1,10})$/.exec(record.name ?? '')?.[1] ?? 'file';
}

/** The name of a record's file on the device. A file known by its id alone is named "….file" until its record is known. */
export function localName(file: Partial<FileRecord> | string, tile = false): string {
  const id = typeof file === 'string' ? file : file.uniqueId || file.id;
  if (!id || /[/\\]|\.\./.test(id)) throw new Error(`${id} can't name a file on the device`);
  return `${id}${tile ? '_1' : ''}.${typeof file === 'string' ? 'file' : fileExtension({ name: file.name ?? '' })}`;
}

/** The address of a record's file on the device, whether or not it is there; empty where no file could bear its id. */
export function localAddress(file: Partial<FileRecord> | string, tile = false): string {
  try {
    return deviceAddress(localName(file, tile));
  } catch {
    return '';
  }
}

const isLocalAddress = (address: string | undefined): address is string => !!address?.startsWith('file://');

/** The name of the device file behind an address. */
export const nameInAddress = (address: string): string => address.slice(address.lastIndexOf('/') + 1);

export function contentUrl(uniqueId: string, name?: string | null, store = fileStore()): string {
  return `${store}/${encodeURIComponent(uniqueId)}/content${name ? `/${encodeURIComponent(name)}` : ''}`;
}

/** Where a document is shown from: the file server, which an installation may keep apart from the REST server. */
export const documentUrl = (uniqueId: string): string => contentUrl(uniqueId, null, `${CoreService.file}/api/v2/files`);

/** A picture of the given size. The name, where given, tells a picture from a video. */
export function thumbUrl(uniqueId: string, size: number, name?: string | null, store = fileStore()): string {
  return `${store}/${encodeURIComponent(uniqueId)}/thumb?size=${size}${name ? `&name=${encodeURIComponent(name)}` : ''}`;
}

/** The picture of a drawing, in the size of the deepest zoom. */
export function tileUrl(uniqueId: string, store = fileStore()): string {
  return `${store}/${encodeURIComponent(uniqueId)}/content/tile.png?size=${256 * 2 ** CoreService.config.get<number>('pdf:zoom', 4)}`;
}

/** A file that the server holds; any other lies on this device. */
export function isServerFile({ url }: Pick<FileRecord, 'url'>): boolean {
  return !!url && !/^(file|blob|data):/.test(url) && url.includes('api');
}

/** By the extension of the file name, which stands at the end of the path or under "name" in the query. */
export function isVideo(file: string | Pick<FileRecord, 'url' | 'name'>): boolean {
  if (typeof file !== 'string') return isVideo(file.name ?? '') || isVideo(file.url ?? '');
  const name = /[?&]name=([^&#]*)/.exec(file)?.[1] ?? file.split('?')[0];
  return /\.(mp4|mov)$/i.test(name);
}

/**
 * The name under which the device holds the file at a local address, or null. A file asked for by its id alone may have
 * been stored with the extension of its record.
 */
export async function findOnDevice(address: string): Promise<string | null> {
  const name = nameInAddress(address);
  if (!name || !CoreService.File.available) return null;
  if (await CoreService.File.exists('file', name)) return name;
  if (!name.endsWith('.file')) return null;
  const stem = name.slice(0, -'file'.length);
  return (await CoreService.File.list('file')).find((entry) => entry.name.startsWith(stem))?.name ?? null;
}

/** An address that a picture element can show. Fails where the device has lost the file. */
export async function showable(address: string): Promise<string> {
  if (!isLocalAddress(address)) return address;
  const name = await findOnDevice(address);
  if (!name) throw new Error(`${nameInAddress(address)} is not on the device`);
  return CoreService.File.url('file', name);
}
