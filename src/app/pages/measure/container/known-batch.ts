import type { BatchRecord, BatchRegionRecord, CoreBatchRecord } from '@api/records/batch.record';

/** The same batch as its summary knows it: sent once more, it must not lose what it was sent with. */
export function asSummarised(batch: BatchRecord, summary?: CoreBatchRecord | null): BatchRecord {
  if (!summary) return batch;
  const { name, tags, accountabilityUnitId, accountabilityUnitName, teamId, teamName } = summary;
  const parts = (summary.regions ?? []).filter(({ regionId }) => regionId !== batch.regionId);
  return {
    ...batch,
    ...{ name, tags: tags ?? '', accountabilityUnitId, accountabilityUnitName, teamId, teamName },
    batchRegionShipsDto: [...batch.batchRegionShipsDto, ...parts.map(({ regionId }) => regionLink(batch, regionId))],
  };
}

export function regionLink(batch: BatchRecord, regionId: string): BatchRegionRecord {
  return { batchId: batch.id, regionId, finishRate: 0, defaultLibraryId: batch.libraryId };
}
