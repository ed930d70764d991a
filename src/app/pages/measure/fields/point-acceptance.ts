import type { TargetValueRecord } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import { sameId } from '@core/values/same-id';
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

  /** Photos are taken for good. A target that asks for none is accepted only by 确定: its form may just have been looked at. */
  imagesLength(count: number): void {
    this.piclength = count;
    this.accepted = count >= (this.target.flags ?? 0);
    if (count || !this.accepted) this.confirm();
  }

  /** Brings the verdict into the matter. */
  confirm(): void {
    const { local, entry, pointId } = this;
    const isHere = ({ geomeryPointId }: { geomeryPointId: string }) => sameId(geomeryPointId, pointId);
    if (!this.accepted) entry.values = entry.values.filter((point) => !isHere(point));
    else if (!entry.values.some(isHere)) {
      const { latlng, drawingId } = this.data.marker ?? {};
      const [lat, lng] = latlng?.map(String) ?? [];
      local.newTargetValuePoint(entry, pointId, this.group, lat, lng, drawingId).compareValue = 0;
    }
  }
}
