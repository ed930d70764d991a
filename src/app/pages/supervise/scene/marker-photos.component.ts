import { Component, inject, input, output } from '@angular/core';
import dayjs from 'dayjs';
import type { Marker } from 'leaflet';
import { mergeMap, toArray } from 'rxjs';
import type { FileRecord } from '@api/records/file.record';
import type { GeometryRecord } from '@api/records/geometry.record';
import { CoreService } from '@core/core.service';
import { toast } from '@core/messages';
import { type GeoMarkerRecord, MapViewComponent, type SheetFeature, giveSiteIcon } from '@shared/maps';
import { PhotoService, PhotoSource, type PhotoStore } from '@shared/photos';
import { Questions } from '@shared/questions';

/** A point of an operation picture at which photos are taken. */
export type SceneMarker = GeometryRecord & GeoMarkerRecord;

/** What is drawn on an operation picture, without the rows that stand for something else. */
export function toMarkers(rows: readonly GeometryRecord[]): SceneMarker[] {
  return rows.filter(({ extend }) => !extend).map((row) => ({ ...row, name: row.aliasName }));
}

/** A project's operation picture (项目运营图), on which a tap on a camera point takes photos for it. */
@Component({
  selector: 'marker-photos',
  imports: [MapViewComponent],
  template: `
    <p>请点击相机点位拍摄照片</p>
    <map-view [pic]="pic()" [markers]="markers()" [online]="online()" (onFilter)="onFilter($event)" (onSelected)="onSelected($event)" />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
    }

    p {
      margin: 0;
      padding: 12px 16px;
      background: var(--ion-item-background);
      font-size: 14px;
    }

    map-view {
      flex: 1;
      min-height: 0;
    }
  `,
})
export class MarkerPhotosComponent {
  readonly pic = input<string>();
  readonly markers = input<SceneMarker[]>();
  /** The photos go to the server at once. */
  readonly online = input(false);
  readonly store = input.required<PhotoStore>();
  /** The file groups of the points are this text and the point's id. */
  readonly groups = input.required<string>();
  /** The group whose photos the user wants to see. */
  readonly opened = output<string>();

  private readonly photos = inject(PhotoService);
  private readonly questions = inject(Questions);
  /** The point that was tapped last, unless the user has tapped beside it since. */
  private tapped?: Marker;

  /** A row that can't be read is left out by the map. */
  onFilter(marker: SceneMarker): void {
    marker.geoData = readFeature(marker.geometry);
    giveSiteIcon(marker);
  }

  onSelected(marker: SceneMarker | null): void {
    this.tapped = marker?.tag as Marker | undefined;
    if (marker) void this.offer(this.groups() + marker.id);
  }

  addPhoto(group: string, source: number): void {
    const des = dayjs().format('YYYY-M-D');
    this.photos
      .getPhoto(false, source)
      .pipe(
        mergeMap((photo) => this.store().addOrUpdate({ ...photo, group, des })),
        toArray(),
      )
      .subscribe({ next: (kept) => this.confirm(kept), error: CoreService.error() });
  }

  private async offer(group: string): Promise<void> {
    await this.questions.offer([
      { text: '拍照', handler: () => this.addPhoto(group, PhotoSource.Camera) },
      { text: '从相册选择', handler: () => this.addPhoto(group, PhotoSource.Album) },
      { text: '已拍照片查看', handler: () => this.opened.emit(group) },
    ]);
  }

  private confirm(kept: FileRecord[]): void {
    const icon = this.tapped?.getElement();
    if (!icon || (this.online() && !haveArrived(kept))) return;
    Object.assign(icon.style, { background: '#FF8D12', borderRadius: '14px' });
    toast('照片添加成功');
  }
}

/** A photo that is sent comes twice, the second time as one that the server has. */
function haveArrived(photos: FileRecord[]): boolean {
  const arrived = photos.filter(({ __upload }) => !__upload);
  return photos.every(({ id }) => arrived.some((photo) => photo.id === id));
}

function readFeature(text: string | null | undefined): GeoMarkerRecord['geoData'] {
  try {
    return JSON.parse(text ?? '') as SheetFeature;
  } catch {
    return null;
  }
}
