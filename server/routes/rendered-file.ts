import { randomUUID } from 'node:crypto';
import type { FileRecord } from '@api/records/file.record';
import type { FileStore } from '../support/file-store';
import { pdfPage } from '../support/pdf';

/** Renders a record as PDF and keeps it as the one file of its group, until the record changes. Phones tell renderings apart by the unique id. */
export function renderedFile(files: FileStore, group: string, heading: string, lines: string[]): FileRecord {
  return (
    files.get(group) ?? files.store({ id: group, uniqueId: randomUUID(), group, name: `${heading}.pdf` }, () => pdfPage(heading, lines))
  );
}
