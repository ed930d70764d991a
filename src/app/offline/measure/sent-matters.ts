import type { ExtendFieldRecord, LibraryExtendRecord, MatterRecord } from '@api/records/batch.record';

/** A form as the station was sent it, which the phone remembers by its matter and its point. */
export type SentForm = LibraryExtendRecord & { id: string };

/** Each role has a form of its own at a point. */
export const sentFormId = (matterId: string, pointId?: string): string => `${matterId}-${pointId}`;

export const hasProposals = ({ libraries }: MatterRecord): boolean =>
  libraries.some(({ libraryExtends }) => libraryExtends.some(({ isProposed }) => isProposed));

/**
 * What a library proposes goes out only where the station has nothing of the place: somebody may have put it right there.
 * @param known the places of which the station has something, by the ids of their forms
 */
export function dropProposals(matters: readonly MatterRecord[], known: ReadonlySet<string>): void {
  for (const { id, libraries } of matters) {
    for (const library of libraries) {
      library.libraryExtends = library.libraryExtends.filter(
        ({ isProposed, geomeryPointId }) => !isProposed || !known.has(sentFormId(id, geomeryPointId)),
      );
      for (const form of library.libraryExtends) delete form.isProposed;
    }
  }
}

/**
 * The forms of a matter's points, each with what was sent before for another category. An acceptance check has one of its own, and no
 * second day.
 */
export function pointForms({ id, batchTimes, libraries }: MatterRecord, sent: readonly SentForm[]): SentForm[] {
  const forms = batchTimes ? [] : libraries.flatMap(({ libraryExtends }) => libraryExtends);
  return forms.map((form) => {
    const formId = sentFormId(id, form.geomeryPointId);
    const isMissing = ({ name }: ExtendFieldRecord) => !form.fields?.some((field) => field.name === name);
    const earlier = sent.find((one) => one.id === formId)?.fields?.filter(isMissing) ?? [];
    return { ...form, id: formId, fields: form.fields && [...form.fields, ...earlier] };
  });
}

/** Takes out of the matters what the station needn't know: which of its values were followed by theirs. */
export function takeFollowed(matters: readonly MatterRecord[]): { id: string; by: string }[] {
  const values = matters.flatMap(({ libraries }) => libraries.flatMap(({ targets }) => targets.flatMap((target) => target.values)));
  return values.flatMap((row) => {
    const { follows } = row;
    delete row.follows;
    return follows?.isComplete ? follows.states.map((id) => ({ id, by: row.id })) : [];
  });
}
