/*
 * Sets up a measuring package for defects on photos. The constructor first lets the base class
 * build its controllers, then puts its own titles, settings, region filter and target check on
 * them. After that a selection only switches `config.mark`.
 */
import type { ApiRegistry } from '@api/api-registry';
import type { TargetRecord } from '@api/records/library.record';
import { CoreService } from '@core/core.service';
import { LocalMeasure } from '@offline/measure/local-measure';
import { hasPresetPoints } from '@offline/measure/selection-controllers';

/** The measurement package of photographed defects. */
export class CameraEditLocalMeasure extends LocalMeasure {
  constructor(api: ApiRegistry) {
    super(api, CoreService.enterpriseId, '', 64, 'bizfsl', 64, 1);
    this.libraries.name = '请选择指标';
    this.libraries.categories.name = '请选择分项';
    this.canRegionType = CoreService.config.get('measure:select:region');
    Object.assign(this.config, {
      showNoteInTogger: true,
      showCameraInTogger: false,
      formula1TakePhoto: true,
      changeCategries: false,
      camera: true,
    });
    this.narrowRegions();
    this.hideAssessmentTargets();
  }

  override whenChangeRegion(): boolean {
    return false;
  }

  /** Preset points take the place of marks on the drawing. */
  override whenSelected(selection?: { targets: TargetRecord[] }): void {
    // One target with preset points is enough to turn marking off; a call without a selection
    // leaves the setting as it was.
    if (selection) this.config.mark = !selection.targets.some(hasPresetPoints);
  }

  private narrowRegions(): void {
    this.regions.regionType = CoreService.config.get('level');
    // A region passes when its type has no bit outside the setting: with 31, type 16 passes, while
    // 32 and 48 fail on bit 32.
    this.regions.filter = (test) => (region, index, regions) => {
      const types = CoreService.config.get<number>('measure:select:biz1');
      return !(region.regionType & ~types) && (!test || test(region, index, regions));
    };
  }

  private hideAssessmentTargets(): void {
    const controller = this.libraryTargetCtrl;
    // Bound before the replacement below, which would otherwise call itself without end.
    const isVisible = controller.isVisible.bind(controller);
    controller.isVisible = (target, path, bid) => !target.tags?.includes('评估专用') && isVisible(target, path, bid);
  }
}
