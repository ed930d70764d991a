import { Observable, concat, forkJoin, switchMap } from 'rxjs';
import type { BatchRecord, CoreBatchRecord, MatterRecord } from '@api/records/batch.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { asSummarised } from '../../container/known-batch';
import { isEntered } from '../../rating/formula-check.service';
import type { OpenBatch } from './open-batch';
import { CheckResult, isCheckedHere } from './parties';
import { type BatchVerdict, judge } from './verdict';

type Summary = Partial<CoreBatchRecord>;

/** What a saved check leaves in the package's tables. */
interface SavedCheck {
  batch: BatchRecord;
  matter: MatterRecord;
  summary: CoreBatchRecord;
}

/** The records to store, or null where the check holds nothing. The open check stays as it is, whatever becomes of them. */
export function savedCheck(open: OpenBatch): SavedCheck | null {
  const { name, responsible, items, others, zj } = open;
  const matter = cleaned(open);
  if (!matter.libraries.length) return null;
  const kept = matter.libraries.flatMap(({ targets }) => targets);
  // On the screen an empty cell counts as a pass. What is stored is judged by the values that there are.
  const verdict = judge(
    [...items, ...others].flatMap(({ target }) =>
      kept.filter(({ targetId }) => sameId(targetId, target.id)).map((value) => ({ target, value })),
    ),
  );
  const choices = { name, ...responsible.fields, tags: zj ? '1' : '0' };
  const regions = open.batch.batchRegionShipsDto.map(({ regionId }) => ({ regionId }));
  return {
    batch: CoreService.copy({ ...open.batch, ...choices }),
    matter,
    summary: CoreService.copy(counted(open, verdict, { ...choices, regions, targets: kept.map(({ targetId }) => targetId) })),
  };
}

/** The summary comes last: it tells of a check that must be there, even if the phone dies in between. */
export function storeCheck(local: LocalMeasure, { batch, matter, summary }: SavedCheck): Observable<unknown> {
  const { batchs, matters, coreBatch } = local;
  const check = forkJoin([batchs.addOrUpdate(batch), matters.addOrUpdate(matter)]);
  return concat(local.stored(check), local.stored(coreBatch.addOrUpdate(summary)));
}

/**
 * Takes the open check back, whether or not it was saved, and leaves the other checks of its batch what they need. Nobody has to
 * keep it because the device is full.
 */
export function discardCheck(local: LocalMeasure, { bare, matter, summary }: OpenBatch): Observable<unknown> {
  const { batchs, matters, coreBatch } = local;
  // The stored summary, because a save that the device refused has changed that one alone.
  return coreBatch.get(summary.id).pipe(
    switchMap((stored) => {
      const before = stored && withoutCheck(stored, matter.id);
      const others = matters.findAll(({ batchId }) => sameId(batchId, bare.id), false);
      const batch = others.pipe(
        switchMap(({ length }) => (length ? batchs.addOrUpdate(asSummarised(bare, before)) : batchs.delete(bare.id))),
      );
      return concat(
        local.storedLater<unknown>(before ? coreBatch.addOrUpdate(before) : coreBatch.delete(summary.id)),
        local.storedLater(concat<unknown[]>(matters.delete(matter.id), batch)),
      );
    }),
  );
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
function counted({ summary, matter, role: { party } }: OpenBatch, { result, ybp }: BatchVerdict, choices: Summary): CoreBatchRecord {
  const before = takenOut(summary, matter.id);
  const now: Summary = {
    ...choices,
    ...(party && {
      [party.result]: result ? CheckResult.Pass : CheckResult.Fail,
      [party.rate]: ybp,
      [party.date]: new Date(),
      [party.times]: Math.max(summary[party.times] ?? 0, matter.batchTimes ?? 0),
    }),
  };
  const replaced = Object.fromEntries(Object.keys(now).map((field) => [field, before[field as keyof Summary] ?? null]));
  return {
    ...before,
    ...(!isCheckedHere(summary) && { bak: summary }),
    ...now,
    earlier: { [matter.id]: replaced, ...before.earlier },
  };
}

/** Nothing is left of a summary that was made for this check alone. */
function withoutCheck(summary: CoreBatchRecord, matterId: string): CoreBatchRecord | undefined {
  const rest = takenOut(summary, matterId);
  if (Object.keys(rest.earlier ?? {}).length) return rest;
  return summary.s ? undefined : (summary.bak ?? summary);
}

/** What a later check has set stays, and that check now follows the one before. */
function takenOut(summary: CoreBatchRecord, matterId: string): CoreBatchRecord {
  const { [matterId]: before = {}, ...earlier } = summary.earlier ?? {};
  const ids = Object.keys(summary.earlier ?? {});
  const later = ids.slice(0, Math.max(ids.indexOf(matterId), 0)).reverse();
  const rest: CoreBatchRecord = { ...summary, earlier };
  for (const [field, value] of Object.entries(before)) {
    const next = later.find((id) => field in earlier[id]);
    if (next) earlier[next] = { ...earlier[next], [field]: value };
    else Object.assign(rest, { [field]: value });
  }
  return rest;
}
