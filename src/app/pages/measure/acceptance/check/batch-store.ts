import { Observable, concat, forkJoin, of, switchMap } from 'rxjs';
import type { BatchRecord, CoreBatchRecord, MatterRecord, PartyFields } from '@api/records/batch.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/same-id';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { isEntered } from '../../rating/formula-check.service';
import type { OpenBatch } from './open-batch';
import { CheckResult, isCheckedHere } from './parties';
import { type BatchVerdict, judge } from './verdict';

/** What a saved check leaves in the package's tables. */
interface SavedCheck {
  batch: BatchRecord;
  matter: MatterRecord;
  summary: CoreBatchRecord;
}

/** The records to store, or null where the check holds nothing. The open check stays as it is, whatever becomes of them. */
export function savedCheck(open: OpenBatch): SavedCheck | null {
  const { summary, responsible, items, zj } = open;
  const matter = cleaned(open);
  if (!matter.libraries.length) return null;
  const kept = matter.libraries.flatMap(({ targets }) => targets);
  // On the screen an empty cell counts as a pass. What is stored is judged by the values that there are.
  const verdict = judge(
    items.flatMap(({ target }) => kept.filter(({ targetId }) => sameId(targetId, target.id)).map((value) => ({ target, value }))),
  );
  return {
    batch: CoreService.copy({ ...open.batch, ...responsible.fields, name: summary.name, tags: zj ? '1' : '0' }),
    matter,
    summary: CoreService.copy({ ...counted(open, verdict), targets: kept.map(({ targetId }) => targetId) }),
  };
}

export function storeCheck({ batchs, matters, coreBatch }: LocalMeasure, { batch, matter, summary }: SavedCheck): Observable<unknown> {
  return concat(forkJoin([batchs.addOrUpdate(batch), matters.addOrUpdate(matter)]), coreBatch.addOrUpdate(summary));
}

/** Takes the open check back, whether or not it was saved, and leaves the other checks of its batch what they need. */
export function discardCheck({ batchs, matters, coreBatch }: LocalMeasure, { batch, matter, summary }: OpenBatch): Observable<unknown> {
  const dropBatch = matters
    .findAll(({ batchId }) => sameId(batchId, batch.id), false)
    .pipe(switchMap((others) => (others.length ? of(null) : batchs.delete(batch.id))));
  // The stored summary, because a save that the device refused has changed that one alone.
  const takeBack = coreBatch.get(summary.id).pipe(
    switchMap((stored) => {
      const before = stored && withoutCheck({ ...stored, name: summary.name }, matter.id);
      return before ? coreBatch.addOrUpdate(before) : coreBatch.delete(summary.id);
    }),
  );
  return concat(matters.delete(matter.id), dropBatch, takeBack);
}

function cleaned({ matter, responsible }: OpenBatch): MatterRecord {
  const copy = CoreService.copy(matter);
  for (const library of copy.libraries) {
    for (const target of library.targets) {
      target.values = target.values
        .filter((point) => point?.result)
        .map((point) => ({ ...point, values: (point.values ?? []).filter(isEntered) }))
        .filter(({ values }) => values.length);
    }
    Object.assign(library, responsible.fields, { targets: library.targets.filter(({ values }) => values.length) });
  }
  return { ...copy, libraries: copy.libraries.filter(({ targets }) => targets.length) };
}

/** The summary with the check in it. The count is the check's own number, so no second save raises it. */
function counted({ summary, matter, role: { party } }: OpenBatch, { result, ybp }: BatchVerdict): CoreBatchRecord {
  const before: PartyFields = Object.fromEntries(
    Object.values(party ?? {}).map((field) => [field, summary[field as keyof PartyFields] ?? null]),
  );
  return {
    ...summary,
    ...(!isCheckedHere(summary) && { bak: summary }),
    earlier: { [matter.id]: before, ...summary.earlier },
    ...(party && {
      [party.result]: result ? CheckResult.Pass : CheckResult.Fail,
      [party.rate]: ybp,
      [party.date]: new Date(),
      [party.times]: Math.max(summary[party.times] ?? 0, matter.batchTimes ?? 0),
    }),
  };
}

/** Nothing is left of a summary that was made for this check alone. */
function withoutCheck(summary: CoreBatchRecord, matterId: string): CoreBatchRecord | undefined {
  const { [matterId]: before, ...earlier } = summary.earlier ?? {};
  if (Object.keys(earlier).length) return { ...summary, ...before, earlier };
  return summary.s ? undefined : (summary.bak ?? summary);
}
