/*
 * Ties the preset points to the offline packages: one class is the package of a project, the other
 * the list that creates such packages. Edited groups lie in a table of their own beside the
 * downloaded points, and an upload compares the two.
 */
import { Observable, map } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { LibraryRecord } from '@api/records/library.record';
import { CoreService } from '@core/core.service';
import { type RunnerTask, sendThenRenew } from '@core/task-runner';
import { LocalMeasure } from '@offline/measure/local-measure';
import { LocalMeasureList } from '@offline/measure/local-measure-list';
import { hasPresetPoints } from '@offline/measure/selection-controllers';
import { MeasurePointsGeoTable } from './points-table';

/**
 * Shared by both classes, so that the list and its packages name the same model.
 */
const MODEL = 'points';

/** The package in which the preset points (预设点位) of one project are placed. It offers only the targets that have such points. */
export class MeasurePointsLocal extends LocalMeasure {
  readonly localMeasureGeo: MeasurePointsGeoTable;

  constructor(api: ApiRegistry, enterpriseId: string, regionId: string) {
    super(api, enterpriseId, regionId, 1, MODEL, 0, 16);
    this.localMeasureGeo = new MeasurePointsGeoTable(api, enterpriseId, regionId, CoreService.config.get('measure:point:checkextend'));
    this.libraries.filter = () => (library: LibraryRecord) => library.targets?.some(hasPresetPoints);

    const controller = this.libraryTargetCtrl;
    // Bound before it is replaced: looked up later, the name would lead to the new function, which
    // would call itself without end.
    const isVisible = controller.isVisible.bind(controller);
    controller.isVisible = (target, path, bid) => hasPresetPoints(target) && isVisible(target, path, bid);
    controller.name = ({ name, tags }) => (tags ? `${name}(${tags})` : name);
  }

  override getUploadTasks(): RunnerTask[] {
    // The changed groups go first and the download follows, so that it can bring back what was
    // just sent.
    return sendThenRenew([this.localMeasureGeo.upload(this.measureGeo)], [this.measureGeo.download()]);
  }

  override hasOffline(): Observable<boolean> {
    // Rows of empty groups count too, so a project in which points were only deleted still has
    // something to send.
    return this.localMeasureGeo.findAll(null, false).pipe(map((rows) => rows.length > 0));
  }

  override clear(): void {
    this.localMeasureGeo.forgetSent();
    super.clear();
  }

  override clearBatchs(): void {
    super.clearBatchs();
    this.localMeasureGeo.clearSent();
  }
}

export class MeasurePointsProjects extends LocalMeasureList {
  constructor(api: ApiRegistry, enterpriseId: string) {
    super(api, enterpriseId, MODEL);
  }

  /**
   * Each call makes a new package, with table objects of its own.
   */
  getItem(id: string): MeasurePointsLocal {
    return new MeasurePointsLocal(this.api, this.enterpriseId, id);
  }
}
