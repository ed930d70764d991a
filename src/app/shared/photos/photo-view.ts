import { contentUrl, findOnDevice, isServerFile, isVideo, localAddress, thumbUrl } from '@api/file-address';
import type { FileRecord } from '@api/records/file.record';
import { CoreService } from '@core/core.service';
import type { PhotoViewItem } from './viewer/photo-viewer.service';

const TILE = 100;
const FULL = 600;

/** The same record with the address of its tile on the server. */
export function onServer(file: FileRecord): FileRecord {
  return { ...file, url: thumbUrl(file.uniqueId, TILE, file.name) };
}

/** The same record with the address of its own file on the device; a server file without one stays on the server. */
export async function onDevice(file: FileRecord): Promise<FileRecord> {
  const url = localAddress(file);
  const missing = isServerFile(file) && !(await findOnDevice(url));
  return missing ? onServer(file) : { ...file, url };
}

/** The address of a file's tile. */
export function tileSource(file: FileRecord): string | undefined {
  return isServerFile(file) ? onServer(file).url : file.url;
}

/** What the full-screen viewer shows of a listed file. */
export function toViewItem(file: FileRecord): PhotoViewItem {
  const video = isVideo(file);
  const thumb = video ? CoreService.config.get<string>('video:thumb:image') : undefined;
  if (!isServerFile(file)) return { url: file.url ?? '', thumb, alt: '-' };
  return { url: video ? contentUrl(file.uniqueId, file.name) : thumbUrl(file.uniqueId, FULL), thumb, alt: '-' };
}
