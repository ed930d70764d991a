import type { TargetValueRecord } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import type { MeasuredValueRecord } from '@api/records/measure.record';
import { sameId } from '@core/values/same-id';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { type MeasurePanelData, sentRow } from '../container/panel-data';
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
  accepted: boolean;
  /** The server has a value of it at this point. */
  readonly disable: boolean;
  expanded = false;

  private readonly pointId: string;
  /** The acceptance, where it went to the station on an earlier day. Confirmed again, it stays the same one. */
  private readonly sent?: MeasuredValueRecord;
  /**
   * How many photos of an accepted target are no longer here, because they were sent: unknown until the others are counted. Those
   * that were taken since the acceptance went to the station are further ones.
   */
  private photosSent?: number;

  constructor(
    private readonly local: LocalMeasure,
    private readonly data: MeasurePanelData,
    readonly target: TargetRecord,
    private readonly entry: TargetValueRecord,
  ) {
    this.pointId = pointIdOf(data);
    this.group = formPhotoGroup(local.model, data.matter.regionId, target.id, this.pointId);
    [this.standard, this.photoRule = ''] = (target.remark ?? '').split('&&');
    const { region, library } = data.event;
    this.disable = data.remoteValues.some(
      (row) =>
        sameId(row.targetId, target.id) &&
        sameId(row.geomeryPointId, this.pointId) &&
        sameId(row.regionId, region.id) &&
        sameId(row.libraryId, library.id),
    );
    this.sent = sentRow(data, this.pointId, target.id);
    this.accepted = !target.flags || !!this.sent || this.isConfirmed;
  }

  private get isConfirmed(): boolean {
    return this.entry.values.some(({ geomeryPointId }) => sameId(geomeryPointId, this.pointId));
  }

  /** It has photos, but too few: they go nowhere. */
  get fallsShort(): boolean {
    return this.piclength > 0 && !this.accepted;
  }

  /** Photos are taken for good. A target that asks for none is accepted only by 确定: its form may just have been looked at. */
  imagesLength(count: number): void {
    const wanted = this.target.flags ?? 0;
    this.photosSent ??= this.sent ? wanted : this.accepted ? Math.max(wanted - count, 0) : 0;
    this.piclength = count;
    this.accepted = count + this.photosSent >= wanted;
    if (count || !this.accepted) this.confirm();
  }

  /** Brings the verdict into the matter. One that the station has goes there again only with further photos. */
  confirm(): void {
    const { local, entry, pointId } = this;
    if (!this.accepted) entry.values = entry.values.filter(({ geomeryPointId }) => !sameId(geomeryPointId, pointId));
    else if (!this.isConfirmed && (!this.sent || this.piclength)) {
      const { latlng, drawingId } = this.data.marker ?? {};
      const [lat, lng] = latlng?.map(String) ?? [];
      local.newTargetValuePoint(entry, pointId, this.group, lat, lng, this.sent?.drawingId ?? drawingId, this.sent?.id).compareValue = 0;
    }
  }
}
