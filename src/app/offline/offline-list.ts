import { EMPTY, Observable, catchError, concat, defer, forkJoin, map, of, switchMap, tap, throwError } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import { CoreService } from '@core/core.service';
import type { LocalStore } from '@core/local/local-store';
import { LocalTable } from '@core/local/local-table';
import { TransferItem, isRunning, progressOf, runAlone, runTasks, showProgress } from '@core/local/run-tasks';
import { serverRows } from '@core/local/server-rows';
import { sameId } from '@core/values/same-id';
import { RunnerTask, renewing } from '@core/task-runner';
import { OfflineProject } from './offline-project';

/** Something that can be taken along: a region node as the server gave it. */
export interface OfflineItem extends TransferItem {
  name?: string;
  orderNo?: number;
  /** The package holds data that waits to be sent. */
  offline?: boolean;
}

/** A region with those of its parts that are on this device, or those that are only on the server. */
export interface OfflineListRecord {
  id: string;
  name?: string;
  fullName?: string;
  status?: number;
  role?: number;
  children?: OfflineItem[] | null;
  /** Position in the server's list. */
  orderNo?: number;
  /** "local" for a region of this device. */
  sourceId?: string;
  expand?: boolean;
}

export type OfflinePackage = OfflineProject & { hasOffline(): Observable<unknown> };

/** Region types 1 and 2. */
const LISTED_REGIONS = 3;

/** The packages of one kind of work: those on this device and those that the server offers. */
export abstract class OfflineList<T extends OfflineListRecord = OfflineListRecord> extends LocalTable<T> {
  constructor(
    readonly api: ApiRegistry,
    readonly enterpriseId: string,
    readonly model: string,
  ) {
    super(`model_${model}`);
  }

  /** The package of an item, made anew for each call. */
  abstract getItem(id: string, ...more: any[]): OfflinePackage;

  /** A choice of businesses for an item, as labels and values; none by default. */
  getChooser(_item?: OfflineItem): { label: string; value: unknown }[] | null {
    return null;
  }

  getDownloadTasks(item: OfflineItem): RunnerTask[] {
    return this.getItem(item.id).getDownloadTasks();
  }

  getUploadTasks(item: OfflineItem): RunnerTask[] {
    return this.getItem(item.id).getUploadTasks();
  }

  /** Whether the item's download or upload is under way, whichever page started it. */
  isRunning(item: TransferItem): boolean {
    return isRunning(item, this.table);
  }

  /** What is on this device, then the same with what the server still offers. Without the server only the first. */
  query(): Observable<T[]> {
    const offer = serverRows(() => this.api.regions.query(this.enterpriseId, '', LISTED_REGIONS, '', 2));
    return this.findAll().pipe(
      switchMap((local) => {
        for (const region of local) {
          region.sourceId = 'local';
          showProgress(region.children ?? [], this.table);
        }
        return concat(
          of(local),
          offer.pipe(
            map((regions) => [...local, ...this.stillOffered(regions as OfflineListRecord[] as T[], local)]),
            catchError(() => EMPTY),
          ),
        );
      }),
    );
  }

  /** Fetches the package of an item, and once that is on the device files the item under its region. `list` is the one in which the user found it. */
  download(list: T[], item: OfflineItem, done: () => void, fail: (error: unknown) => void): void {
    if (this.isRunning(item)) return;
    const fetched = (tasks: readonly RunnerTask[]) => progressOf(item, tasks, this.table);
    const renewed = defer(() => concat(fetched(renewing(this.getDownloadTasks(item))), this.file(list, item, this.enforced)));
    // What an earlier package has left behind, or this one when it fails, belongs to nobody.
    const emptied = (failure?: unknown) => defer(() => this.getItem(item.id).takeBack(failure));
    const added = defer(() => concat(fetched(this.getDownloadTasks(item)), this.file(list, item, this.local))).pipe(
      catchError((error: unknown) =>
        concat(
          emptied(error),
          throwError(() => error),
        ),
      ),
    );
    const download = this.find(holds(item.id)).pipe(switchMap((listed) => (listed ? renewed : concat(emptied(), added))));
    runAlone(item, download, this.table).subscribe({ complete: done, error: fail });
  }

  /** Sends what was entered. After a success the caller lets the package drop it (`clearBatchs`). */
  upload(_list: unknown, item: OfflineItem, done: () => void, fail: (error: unknown) => void): void {
    if (this.isRunning(item)) return;
    runTasks(item, this.getUploadTasks(item), this.table).subscribe({ complete: done, error: fail });
  }

  /** Whether any package holds data that waits to be sent. */
  hasOffline(): Observable<boolean> {
    return this.findAll(null, false).pipe(
      map((regions) => regions.flatMap(({ children }) => children ?? [])),
      switchMap((items) => (items.length ? forkJoin(items.map(({ id }) => this.getItem(id).hasOffline())) : of([]))),
      map((answers) => answers.some((answer) => answer === true)),
    );
  }

  /** Removes an item from the list, then its package from the device. */
  clearItem(id: string, ..._more: any[]): Observable<true> {
    const without = (region: T | undefined): Observable<unknown> => {
      if (!region) return of(null);
      const children = region.children!.filter((item) => !sameId(item.id, id));
      return children.length ? this.enforced.addOrUpdate({ ...region, children }) : this.enforced.delete(region.id);
    };
    return this.find(holds(id)).pipe(
      switchMap(without),
      // The answer comes first, and whoever takes only that must not keep the package on the device.
      tap(() => queueMicrotask(() => this.getItem(id).remove(false).subscribe({ error: CoreService.error() }))),
      map(() => true as const),
    );
  }

  /** The server's regions with those items that no region of this device holds. All of them learn their place in its list. */
  private stillOffered(regions: T[], local: T[]): T[] {
    const known = local.flatMap(({ children }) => children ?? []);
    regions.forEach((region, orderNo) => {
      region.orderNo = orderNo;
      place(local, region);
      region.children?.forEach((item, position) => {
        item.orderNo = position;
        place(known, item);
      });
      region.children = region.children?.filter((item) => !known.some(({ id }) => sameId(id, item.id)));
      showProgress(region.children ?? [], this.table);
    });
    return regions.filter(({ children }) => children?.length);
  }

  /** Another download may have changed the table since the list was shown, so the item joins the rows as they are now. */
  private file(list: T[], item: OfflineItem, table: LocalStore<T>): Observable<unknown> {
    return table.rewrite((rows) => {
      const items = rows.flatMap(({ children }) => children ?? []);
      for (const shown of list) {
        place(rows, shown);
        for (const child of shown.children ?? []) place(items, child);
      }
      if (!rows.some(holds(item.id))) {
        const { id, name, status, role } = list.find(holds(item.id))!;
        const region = rows.find((row) => sameId(row.id, id));
        if (region) region.children = [...(region.children ?? []), CoreService.copy(item)];
        else rows.push({ id, name, status, role, children: [CoreService.copy(item)] } as T);
      }
      for (const { children } of rows) children?.sort(byOrder);
      return rows.sort(byOrder);
    });
  }
}

type Placed = Pick<OfflineListRecord, 'id' | 'orderNo'>;

const holds =
  (itemId: string) =>
  ({ children }: OfflineListRecord): boolean =>
    !!children?.some(({ id }) => sameId(id, itemId));

/** What the server has not listed yet comes last. */
const byOrder = (a: Placed, b: Placed): number => (a.orderNo ?? Infinity) - (b.orderNo ?? Infinity) || 0;

/** Gives a row the place of its counterpart. */
function place(rows: Placed[], { id, orderNo }: Placed): void {
  const row = rows.find((candidate) => sameId(candidate.id, id));
  if (row && orderNo !== undefined) row.orderNo = orderNo;
}
