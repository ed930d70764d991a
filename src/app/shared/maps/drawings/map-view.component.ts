import { Component, input } from '@angular/core';
import { WHOLE_SHEET } from '@core/values/sheet';
import { GeoMarkerRecord, PictureMap, PictureMapStyle } from './picture-map';

/** A project's operation picture or a drawing, with its areas and its camera and video points. */
@Component({
  selector: 'map-view',
  template: '',
  styles: `
    :host {
      display: block;
      height: 100%;
    }
  `,
})
export class MapViewComponent<T extends GeoMarkerRecord = GeoMarkerRecord> extends PictureMap<T> {
  readonly online = input<boolean>();

  protected readonly style: PictureMapStyle = {
    roundLabels: false,
    photoMark: true,
    tagTapped: true,
    labelled: 'areas',
    fillOpacity: 0.2,
    fitAreasAfter: 500,
    fitPoints: true,
  };

  /** Shows the whole picture, whatever its features. */
  showSheet(): void {
    this.handle?.map.flyToBounds(WHOLE_SHEET);
  }

  protected sheetOptions() {
    return { online: this.online() };
  }
}
