import type { MatterRecord, TargetValueRecord } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/same-id';
import type { LocalMeasure } from '@offline/measure/local-measure';
import type { MeasurePanelData } from '../container/panel-data';
import { formPhotoGroup } from '../drawing/photo-groups';

/** Stands for the point where none was chosen on a drawing. */
const NO_POINT = 'fyw';

export const pointIdOf = ({ marker }: MeasurePanelData): string => marker?.id ?? NO_POINT;

/** A target at one point: it is accepted there once it has the photos that it asks for. */
export class PointAcceptance {
  readonly group: string;
  readonly standard: string;
  readonly photoRule: string;
  piclength = 0;
  accepted = false;
  /** The server has a value of it at this point. */
  disable = false;
  expanded = true;

  private readonly pointId: string;

  constructor(
    private readonly local: LocalMeasure,
    private readonly data: MeasurePanelData,
    readonly target: TargetRecord,
    private readonly entry: TargetValueRecord,
  ) {
    this.pointId = pointIdOf(data);
    this.group = formPhotoGroup(local.model, data.matter.regionId, target.id, this.pointId);
    [this.standard, this.photoRule = ''] = (target.remark ?? '').split('&&');
  }

  /** It has photos, but too few: they go nowhere. */
  get fallsShort(): boolean {
    return this.piclength > 0 && !this.accepted;
  }

  imagesLength(count: number): void {
    const { local, entry, pointId } = this;
    const isHere = ({ geomeryPointId }: { geomeryPointId: string }) => sameId(geomeryPointId, pointId);
    this.piclength = count;
    this.accepted = count >= (this.target.flags ?? 0);
    if (!this.accepted) entry.values = entry.values.filter((point) => !isHere(point));
    else if (!entry.values.some(isHere)) {
      const { latlng, drawingId } = this.data.marker ?? {};
      const [lat, lng] = latlng?.map(String) ?? [];
      local.newTargetValuePoint(entry, pointId, this.group, lat, lng, drawingId).compareValue = 0;
    }
  }
}

/** Brings the entries of the chosen targets into the matter. Gives a copy of it to store, without those that have no points. */
export function matterToStore(local: LocalMeasure, { matter, event, targetValues }: MeasurePanelData): MatterRecord {
  const library = local.newLibraryValue(matter, event.region, event.library.id);
  const others = library.targets.filter(({ targetId }) => !targetValues.some((entry) => sameId(entry.targetId, targetId)));
  library.targets = [...others, ...targetValues];
  const libraries = matter.libraries.map((one) =>
    one === library ? { ...one, targets: one.targets.filter(({ values }) => values.length) } : one,
  );
  return CoreService.copy({ ...matter, libraries });
}
