/*
 * Feeds a `map-view` with the picture and the feature rows of one drawing and group, and passes
 * its events on to the page. A change of inputs sets the picture's address and asks the server for
 * the rows, whose arrival fills `markers`. On the way out, a filtered row first gets its geometry
 * parsed.
 */
import { Component, OnChanges, SimpleChanges, inject, input, output, viewChild } from '@angular/core';
import type { Subscription } from 'rxjs';
import { DrawingsApi } from '@api/clients/drawings.api';
import { contentUrl } from '@api/file-address';
import type { GeometryRecord } from '@api/records/geometry.record';
import { toastFailure } from '@core/messages';
import { PageReads } from '../../page-reads';
import { MapViewComponent } from './map-view.component';
import type { GeoMarkerRecord } from './picture-map';

export type DrawingMarkerRecord = GeometryRecord & GeoMarkerRecord;

/** A drawing of the server with the features that belong to it under a group. */
@Component({
  selector: 'map-group-v2',
  imports: [MapViewComponent],
  template: `
    <map-view
      [pic]="pic"
      [markers]="markers"
      [online]="online()"
      (onSelected)="onSelected.emit($event)"
      (onFilter)="filter($event)"
      (onPicLoad)="picLoaded($event)"
    />
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
  `,
})
export class MapGroupV2Component implements OnChanges {
  /** The file of the drawing. */
  readonly uniqueId = input<string>();
  readonly group = input<string>();
  readonly online = input<boolean>();
  readonly onSelected = output<DrawingMarkerRecord | null>();
  readonly onFilter = output<DrawingMarkerRecord>();
  readonly onPicLoad = output<boolean>();

  pic = '';
  markers?: DrawingMarkerRecord[];

  private readonly drawings = inject(DrawingsApi);
  private readonly view = viewChild.required(MapViewComponent);
  private readonly reads = new PageReads();
  private request?: Subscription;

  ngOnChanges(changes: SimpleChanges): void {
    const [uniqueId, group] = [this.uniqueId(), this.group()];
    // Nothing is asked until both inputs are there. If one is taken away later, the last picture
    // and markers stay as they are.
    if (!uniqueId || !group) return;
    this.pic = contentUrl(uniqueId);
    // Neither what a drawing showed nor what is still to come for it may lie on the next one.
    if (changes['uniqueId'] || changes['group']) this.markers = [];
    // A change of `online` alone comes through here too: the rows are asked for again, while the
    // present markers stay until the answer.
    this.request?.unsubscribe();
    this.request = this.reads.read(this.drawings.query(uniqueId, group), (rows) => {
      // No answer body counts as no rows. The label is taken from `aliasName`, which replaces any
      // `name` the row brought along.
      this.markers = (rows ?? []).map((row) => ({ ...row, name: row.aliasName }));
    });
  }

  invilde(): void {
    this.view().invalidateSize();
  }

  filter(row: DrawingMarkerRecord): void {
    // Written onto the row itself, so the page receives the same object that the map holds, now
    // with its outline.
    row.geoData = parse(row.geometry);
    this.onFilter.emit(row);
  }

  /** Without the picture, outlines on grey would pass for the drawing. */
  picLoaded(success: boolean): void {
    if (!success) this.reads.whenInFront(() => toastFailure('加载失败'));
    this.onPicLoad.emit(success);
    this.view().showSheet();
  }
}

/**
 * A missing geometry is read as the text 'null' and gives null, and so does text that is no JSON,
 * such as '{"type":'. One broken row therefore can't stop `filter` from emitting.
 */
function parse(geometry: string | null | undefined): GeoMarkerRecord['geoData'] {
  try {
    return JSON.parse(geometry ?? 'null');
  } catch {
    return null;
  }
}
