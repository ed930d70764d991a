import type { FileRecord } from '@api/records/file.record';
import { dayText } from '@core/values/day-text';
import { onServer } from '@shared/photos';

/** The scene photos of one day. */
export interface ScenePhotoDay {
  /** That of its first photo. */
  creationTime: FileRecord['creationTime'];
  children: FileRecord[];
}

/** By local day, the latest first, and last the photos without a readable time. Within a day they keep their order. */
export function sceneDays(files: readonly FileRecord[] | null): ScenePhotoDay[] {
  const days = new Map<string, ScenePhotoDay>();
  for (const file of files ?? []) {
    const day = dayText(file.creationTime);
    if (!days.has(day)) days.set(day, { creationTime: file.creationTime, children: [] });
    days.get(day)!.children.push(onServer(file));
  }
  return [...days].sort(([a], [b]) => b.localeCompare(a)).map(([, day]) => day);
}
