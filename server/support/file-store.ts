import type { FileRecord } from '@api/records/file.record';
import { Collection } from './collection';
import { instant } from './dates';

/** The bytes of a file, or how to make them when somebody asks. */
export type Content = Buffer | (() => Buffer | Promise<Buffer>);

/** The records of the stored files and, by their unique ids, what is in them. */
export class FileStore extends Collection<FileRecord> {
  private readonly contents = new Map<string, Content>();

  /** Files are asked for by either of their ids. */
  override get(id: string | number | undefined): FileRecord | undefined {
    return super.get(id) ?? this.rows.find((file) => file.uniqueId === String(id));
  }

  /** Keeps the ids that it is sent, so that a repeated upload gives no second file. */
  store(file: Partial<FileRecord> & { id: string }, content: Content): FileRecord {
    const uniqueId = file.uniqueId || file.id;
    const record = {
      ...file,
      uniqueId,
      creationTime: instant(file.creationTime),
      url: `/api/v2/files/${encodeURIComponent(uniqueId)}/content`,
    };
    // These two only mean something on the device that made the file.
    delete record.__upload;
    delete record.progress;
    this.contents.set(uniqueId, content);
    return this.save(record);
  }

  async read(uniqueId: string): Promise<Buffer | undefined> {
    const content = this.contents.get(uniqueId);
    if (typeof content !== 'function') return content;
    const bytes = await content();
    this.contents.set(uniqueId, bytes);
    return bytes;
  }
}

const SIGNATURES: [type: string, offset: number, bytes: string][] = [
  ['image/png', 0, '\x89PNG'],
  ['image/jpeg', 0, '\xff\xd8\xff'],
  ['image/gif', 0, 'GIF8'],
  ['image/webp', 8, 'WEBP'],
  ['application/pdf', 0, '%PDF'],
  ['video/mp4', 4, 'ftyp'],
  ['video/webm', 0, '\x1aE\xdf\xa3'],
];

/** What a file is, told by its first bytes: its name may say anything. */
export function typeOf(content: Buffer): string {
  const found = SIGNATURES.find(([, offset, bytes]) => content.toString('latin1', offset, offset + bytes.length) === bytes);
  return found?.[0] ?? 'application/octet-stream';
}
