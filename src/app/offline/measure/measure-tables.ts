import { Observable, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { BatchRecord, CoreBatchRecord, LibraryExtendRecord, MatterRecord } from '@api/records/batch.record';
import type { GeometryRecord } from '@api/records/geometry.record';
import { KEPT_OF_VALUE, type MeasuredValueRecord } from '@api/records/measure.record';
import type { ConstructionTeamRecord, RegionPartnerRecord, RegionRecord } from '@api/records/region.record';
import { CoreService } from '@core/core.service';
import { LocalTable } from '@core/local/local-table';
import { serverRows } from '@core/local/server-rows';
import { ServerTable } from '@core/local/server-table';
import { RunnerTask } from '@core/task-runner';
import type { SentForm } from './sent-matters';

/** Region type of the parts whose values are kept apart. */
const VALUE_REGION = 4;
const PARTNER_TYPE = 2;
/** The station's values are kept by building, whose id has so many characters. */
export const BUILDING_ID = 25;

/** The points, lines and areas on the drawings of a region. */
export class GeoTable extends ServerTable<GeometryRecord> {
  /** @param group begins the group of every geometry of the table */
  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly group: string,
    key = `geo_${group}`,
  ) {
    super(key, () => api.drawings.query('all', group, true));
  }
}

/** Acceptance batches (验收批) entered on this device. */
export class BatchTable extends LocalTable<BatchRecord> {
  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    owner: string,
  ) {
    super(`batchs_${owner}`);
  }
}

/** Their checks (验收批事项) entered on this device. */
export class MatterTable extends LocalTable<MatterRecord> {
  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    owner: string,
  ) {
    super(`matters_${owner}`);
  }
}

/** Values that the server already has, kept apart for each part of the region: its id is the suffix of their key. */
export class RemoteValuesTable extends LocalTable<MeasuredValueRecord> {
  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly regionId: string,
    readonly batchType: number,
    model: string,
  ) {
    super(`values_${model}-${regionId}`);
  }

  download(): RunnerTask<RegionRecord[]> {
    return {
      observe: serverRows(() => this.api.regions.query(this.enterpriseId, this.regionId, VALUE_REGION)),
      callback: (parts, runner) => runner.append(parts.map((part) => this.downloadPart(part))),
    };
  }

  private downloadPart({ id: part }: RegionRecord): RunnerTask<MeasuredValueRecord[]> {
    const kept = (value: MeasuredValueRecord) =>
      Object.fromEntries(KEPT_OF_VALUE.map((field) => [field, value[field]])) as unknown as MeasuredValueRecord;
    return {
      observe: serverRows(() => this.api.batchs.targetValues(this.enterpriseId, this.batchType, part)).pipe(
        switchMap((values) => this.receive(values.map(kept), part)),
      ),
    };
  }
}

export class LibraryExtendTable extends ServerTable<LibraryExtendRecord> {
  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly regionId: string,
    batchType: number,
    model: string,
  ) {
    super(
      `libraryextend-${model}-${regionId}`,
      () => api.batchs.libraryExtends(enterpriseId, batchType, regionId) as Observable<LibraryExtendRecord[]>,
    );
  }
}

/** The forms of measuring points as the station was sent them. They outlast the package: the next one must not begin them anew. */
export class SentFormTable extends LocalTable<SentForm> {
  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    owner: string,
  ) {
    super(`sentforms_${owner}`);
  }
}

/** Which targets were accepted where: "region-target". */
export class CheckedTargetTable extends LocalTable<{ id: string }> {
  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly regionId: string,
    readonly batchType: number,
  ) {
    super(`checkedtarget-${batchType}-${regionId}`);
  }

  download(): RunnerTask {
    const ask = () => this.api.batchs.batchTargetInfo(this.enterpriseId, this.batchType, CoreService.user?.enterprise.type, this.regionId);
    return {
      observe: serverRows(ask).pipe(
        switchMap((rows) => this.receive(rows.map(({ regionId, targetId }) => ({ id: `${regionId}-${targetId}` })))),
      ),
    };
  }
}

/** Construction teams and what each of them answers for. */
export class ConstructionTable extends ServerTable<ConstructionTeamRecord> {
  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly regionId: string,
  ) {
    super(
      `construction_${regionId}`,
      () => api.regions.constructionGet(enterpriseId, regionId, 'divide') as Observable<ConstructionTeamRecord[]>,
    );
  }
}

/** Responsible units and what each of them answers for. */
export class RegionPartnerTable extends ServerTable<RegionPartnerRecord> {
  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly regionId: string,
  ) {
    super(`region_partner_${regionId}`, () => api.regions.unitDivisionGet(enterpriseId, regionId.slice(0, 20), 'divide'));
  }

  /** The same for a single building. */
  secDownload(): RunnerTask<RegionPartnerRecord[]> {
    const ask = () => this.api.regions.unitDivisionGet(this.enterpriseId, this.regionId.slice(0, 25), 'division');
    return this.downloadFrom(ask);
  }
}

/** The state of each batch, for every role together. */
export class CoreBatchTable extends ServerTable<CoreBatchRecord> {
  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly regionId: string,
    readonly batchType: number,
  ) {
    super(`corebatch-${batchType}-${regionId}`, () => this.ask());
  }

  override download(fields?: string): RunnerTask<CoreBatchRecord[]> {
    return this.downloadFrom(() => this.ask(fields));
  }

  private ask(fields = 'tagets'): Observable<CoreBatchRecord[]> {
    return this.api.batchs.batchsQuery(this.enterpriseId, this.regionId, null, null, this.batchType, fields) as Observable<
      CoreBatchRecord[]
    >;
  }
}

export class PartnerTable extends ServerTable {
  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
  ) {
    super(`partner_${enterpriseId}`, () => api.enterprises.partners(enterpriseId, PARTNER_TYPE));
  }
}
