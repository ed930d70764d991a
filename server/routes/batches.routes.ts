import type { FastifyInstance, FastifyRequest } from 'fastify';
import {
  type ExtendFieldRecord,
  type LibraryValueRecord,
  type MatterRecord,
  type TargetValueRecord,
  ValueDataType,
  type ValuePointRecord,
} from '@api/records/batch.record';
import type { CheckedTargetRecord } from '@api/records/measure.record';
import { calc } from '@pages/measure/fields/fields';
import { passRate, passShare } from '@pages/measure/rating/pass-share';
import type { StationContext } from '../station-context';
import type { Id } from '../support/collection';
import { mergeRows } from '../support/merge';
import { filters } from '../support/query';

interface Row {
  id: Id;
}

/** Batches of measurements, with their matters and values. */
export function batchRoutes(server: FastifyInstance, { data }: StationContext): void {
  server.post<{ Body: Row[] }>('/batch/batchs/batchs', ({ body }) => body.map((row) => data.batches.save(row)).length);
  server.post<{ Body: MatterRecord[] }>('/batch/matters/batchs', ({ body }) => {
    for (const sent of body) {
      const libraries = mergeLibraries(data.matters.get(sent.id)?.libraries, sent.libraries);
      data.matters.save({ ...sent, libraries });
    }
    return body.length;
  });

  server.get('/batch/targetValues', (request) => measured(request).flatMap(({ targets }) => targets.flatMap(({ values }) => values)));
  server.get('/batch/libraryExtends', (request) => measured(request).flatMap(({ libraryExtends }) => libraryExtends ?? []));
  server.get('/batch/Region/batchTargetInfo', (request) =>
    measured(request).flatMap(({ regionId, targets }) => targets.map(({ targetId }): CheckedTargetRecord => ({ regionId, targetId }))),
  );

  server.get('/batch/acceptanceBatchsQuery', (request) => {
    const { regionId = '' } = filters(request);
    return data.batchSummaries.filter((summary) => summary.regionId.startsWith(regionId));
  });

  /** What has been sent for the region that a request names, and for those within it. */
  function measured(request: FastifyRequest): LibraryValueRecord[] {
    const { batchType, regionId = '' } = filters(request);
    return data.matters
      .filter((matter) => !batchType || String(matter.batchType) === batchType)
      .flatMap(({ libraries }) => libraries)
      .filter((library) => library.regionId.startsWith(regionId));
  }
}

/** A matter that is sent again brings only what was entered since. */
function mergeLibraries(kept: LibraryValueRecord[] | undefined, sent: LibraryValueRecord[]): LibraryValueRecord[] {
  return mergeRows(kept, sent, ['libraryId', 'regionId'], (before, library) => ({
    targets: mergeRows(withoutMoved(before.targets, library.targets), library.targets, ['targetId', 'regionId'], (known, target) => {
      const values = mergeRows(known.values, target.values, ['id']);
      return { values, rate: rateOf(values) };
    }),
    libraryExtends: mergeRows(before.libraryExtends, library.libraryExtends, ['geomeryPointId', 'regionId'], (known, form) => ({
      fields: mergeFields(known.fields, form.fields),
    })),
  }));
}

/**
 * The phone has sent the rate of those values alone that it had. Findings have none, nor has a place of a group that stayed empty;
 * what is accepted by its photos has no entries.
 */
function rateOf(rows: readonly ValuePointRecord[]): number | null {
  const measured = rows.filter(({ dataType }) => dataType === ValueDataType.Measured);
  return passRate(passShare(measured.filter(({ values, groupId }) => !!groupId || values?.some(Boolean))));
}

/** A finding that was changed may come under another target than before. */
function withoutMoved(kept: TargetValueRecord[], sent: TargetValueRecord[]): TargetValueRecord[] {
  const targetOf = new Map(sent.flatMap(({ targetId, values }) => values.map(({ id }) => [id, targetId])));
  return kept.map((target) => ({
    ...target,
    values: target.values.filter(({ id }) => (targetOf.get(id) ?? target.targetId) === target.targetId),
  }));
}

/** Two phones may have filled in one form. What it works out follows from all that is kept. */
function mergeFields(kept: ExtendFieldRecord[] | undefined, sent: ExtendFieldRecord[] = []): ExtendFieldRecord[] {
  const fields = mergeRows(kept, sent, ['name']);
  const workedOut = fields.map((field) => ({ ...field }));
  calc(workedOut);
  return fields.map((field, index) => ({ ...field, value: workedOut[index].value ?? field.value }));
}
