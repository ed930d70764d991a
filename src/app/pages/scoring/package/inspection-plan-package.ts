import { Observable, map } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { InspectionPlanRecord } from '@api/records/inspection.record';
import { type LibraryCategoryRecord, LibraryCategoryType } from '@api/records/library.record';
import { sameId } from '@core/values/same-id';
import type { RunnerTask } from '@core/task-runner';
import { removalsTask } from '@offline/check/package-upload';
import { LocalMeasure } from '@offline/measure/local-measure';
import { InspectionPlanTable } from './inspection-plan-table';

const BATCH_TYPE = 2048;
const REGION_TYPE = 6;

/** What is taken along of one inspection plan. The check tables and their items serve all plans, and stay when one leaves. */
export class InspectionPlanPackage extends LocalMeasure {
  /** The check items. */
  readonly localLibrary = this.libraries;
  /** The check tables, each with its sections. */
  readonly categories = this.libraries.categories;
  readonly Plan: InspectionPlanTable;

  constructor(
    api: ApiRegistry,
    enterpriseId: string,
    override readonly bid: string,
    readonly projectId?: string | null,
    readonly engineeringId?: string | null,
  ) {
    super(api, enterpriseId, bid, LibraryCategoryType.CheckTable, 'linspectionscore', BATCH_TYPE, REGION_TYPE);
    this.Plan = new InspectionPlanTable(api, enterpriseId, bid);
  }

  /** The sections of a plan's check table; nothing where this device lacks that table. */
  sectionsOf({ messageTracateId }: InspectionPlanRecord): Observable<LibraryCategoryRecord[] | undefined> {
    return this.categories.find(({ id }) => sameId(id, messageTracateId)).pipe(map((table) => table && (table.children ?? [])));
  }

  override getDownloadTasks(): RunnerTask[] {
    return [this.Plan.download(), this.categories.download(), this.localLibrary.download()];
  }

  /** Finishes the plan. */
  override getUploadTasks(): RunnerTask[] {
    return [this.Plan.publish(), this.files.upload(), removalsTask(this)];
  }

  syncgetUploadTasks(): RunnerTask[] {
    return [this.Plan.upload()];
  }

  /** True for every downloaded plan, scored or not. */
  override hasOffline(): Observable<boolean> {
    return this.Plan.stored().pipe(map(Boolean));
  }

  /** Also the last step of `clear`. */
  override clearBatchs(): void {
    this.Plan.clear();
  }
}
