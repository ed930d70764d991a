import { Observable, of, switchMap } from 'rxjs';
import type { MatterRecord } from '@api/records/batch.record';
import { LocalTable } from '@core/local/local-table';
import { toText } from '@core/local/row-text';

/** Whether a record, or a part of one, looks otherwise than when the station last answered for it. */
type IsNew = (part: object) => boolean;

/** What of a table has arrived in an upload that hasn't ended, as texts of how it was sent. */
const arrivedOf = ({ table }: LocalTable) => new LocalTable<{ id: string }>(`arrived_${table}`);

/**
 * Sends rows of a table, but for what has arrived in an earlier try and still looks so: a colleague may have changed it since.
 * @param pick gives what goes out; it asks for each part that counts by itself whether that is new
 */
export function sendNew<T extends object>(
  table: LocalTable<T>,
  pick: (isNew: IsNew) => T[],
  request: (rows: T[]) => Observable<unknown>,
): Observable<unknown> {
  const arrived = arrivedOf(table);
  const remember = (texts: string[]) => arrived.enforced.replaceAll(texts.map((id) => ({ id })));
  return arrived.findAll(null, false).pipe(
    switchMap((rows) => {
      const before = new Set(rows.map(({ id }) => id));
      const texts = new Set<string>();
      const picked = pick((part) => {
        const text = toText(part);
        texts.add(text);
        return !before.has(text);
      });
      const unchanged = [...texts].filter((text) => before.has(text));
      // What was changed goes out, and its answer may be lost: changed back after that, it must go out again.
      const prepared: Observable<unknown> = unchanged.length < before.size ? remember(unchanged) : of(null);
      return prepared.pipe(
        switchMap(() => request(picked)),
        switchMap(() => remember([...texts])),
      );
    }),
  );
}

export function forgetArrived(table: LocalTable): void {
  arrivedOf(table).clear();
}

/** Whoever enters something anew at a point that he has deleted means it, also where it reads as before. */
export function forgetPoint(table: LocalTable, pointId: string): Observable<unknown> {
  const arrived = arrivedOf(table);
  const isThere = ({ id }: { id: string }) => id.includes(pointId);
  return arrived.findAll(isThere, false).pipe(switchMap((notes) => (notes.length ? arrived.enforced.removeAll(isThere) : of(null))));
}

/** Matters with nothing in them but what is new. */
export function newParts(matters: readonly MatterRecord[], isNew: IsNew): MatterRecord[] {
  return matters.flatMap((matter) => {
    // A matter that is begun anew on a later day may hold what reads the same. Should an old note be left, it must not hold that back.
    const { id, checkedDate } = matter;
    const libraries = matter.libraries.flatMap((library) => {
      const targets = library.targets.flatMap((target) => {
        const values = target.values.filter((value) => isNew([checkedDate, value]));
        // Its verdict also changes with a value that is taken out.
        return isNew({ ...target, values: [] }) || values.length ? [{ ...target, values }] : [];
      });
      // A form doesn't say whose it is, and two may read the same.
      const { libraryId, regionId } = library;
      const libraryExtends = library.libraryExtends.filter((form) => isNew([id, checkedDate, libraryId, regionId, form]));
      const isOtherwise = isNew({ ...library, targets: [], libraryExtends: [] });
      return isOtherwise || targets.length || libraryExtends.length ? [{ ...library, targets, libraryExtends }] : [];
    });
    const isOtherwise = isNew({ ...matter, libraries: [] });
    return isOtherwise || libraries.length ? [{ ...matter, libraries }] : [];
  });
}
