/*
 * Sets up a picture map for round, named labels. The drawing and its events come from
 * `PictureMap`; this class supplies the style settings and sheet options, the look of the labels,
 * and the opening view.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { WHOLE_SHEET } from '@core/values/sheet';
import { GeoMarkerRecord, PictureMap, PictureMapStyle } from './picture-map';

/** A picture whose named points are round labels, coloured by kind. */
@Component({
  selector: 'map-geo',
  template: '',
  styles: `
    map-geo {
      display: block;
      height: 100%;

      .iconDiv,
      .jl,
      .zb,
      .zj,
      .wcs {
        overflow: hidden;
        border-radius: 50%;
        background: #e0e0e0;
        color: #444;
        font-size: 12px;
        line-height: 30px;
        text-align: center;
        white-space: nowrap;
        opacity: 0.8;
      }

      .jl {
        background: #7574de;
      }

      .zb {
        background: #249bf4;
      }

      .zj {
        background: #1ebe6e;
      }

      .current {
        animation: map-geo-blink 0.5s infinite alternate;
      }
    }

    @keyframes map-geo-blink {
      from {
        opacity: 1;
      }

      to {
        opacity: 0.1;
      }
    }
  `,
  // The labels are made by the map, outside the component's template.
  encapsulation: ViewEncapsulation.None,
})
export class MapGeoComponent<T extends GeoMarkerRecord = GeoMarkerRecord> extends PictureMap<T> {
  protected readonly style: PictureMapStyle = {
    roundLabels: true,
    photoMark: false,
    tagTapped: false,
    labelled: 'all',
    fitAreasAfter: 0,
    fitPoints: false,
  };

  protected sheetOptions() {
    return { online: true };
  }

  /**
   * The base class has to build first, since `handle` is read right after it. Where there is no
   * handle, nothing is fitted; otherwise the map opens on the whole sheet, whatever points it
   * holds.
   */
  protected override build(): void {
    super.build();
    this.handle?.map.fitBounds(WHOLE_SHEET);
  }
}
