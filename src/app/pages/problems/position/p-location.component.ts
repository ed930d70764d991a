/*
 * Builds a map from a picture once the map library has arrived, draws the markers on it and
 * reports taps. The map runs outside Angular's zone, and the outputs step back into it so that the
 * parent is checked. Input changes and finished loads both go through `redraws`, which feeds the
 * drawing and a later size check. `running` holds the subscriptions, and the map must outlive
 * them.
 */
import { AfterViewInit, Component, ElementRef, NgZone, OnChanges, OnDestroy, inject, input, output } from '@angular/core';
import type { FeatureGroup, LatLng } from 'leaflet';
import { Subject, Subscription, auditTime, exhaustMap, map, timer } from 'rxjs';
import type { SheetLoadEvent } from '@map-library';
import { CoreService } from '@core/core.service';
import { WHOLE_SHEET } from '@core/values/sheet';
import { MapService, type SheetMapHandle } from '@shared/maps/map.service';
import { TAP_WINDOW } from '@shared/maps/drawings/picture-map';

export interface PositionMarker {
  latlng: [lat: number, lng: number];
}

/** By then the page around the picture has come to rest. */
const SETTLED = 500;

/** A picture with markers, which tells where it is tapped. */
@Component({
  selector: 'p-location',
  template: '',
  styles: `
    :host {
      display: block;
      height: 100%;
    }
  `,
})
export class PLocationComponent implements AfterViewInit, OnChanges, OnDestroy {
  readonly pic = input<string | null>();
  readonly markers = input<readonly PositionMarker[] | null>();
  /** Whether the picture has loaded, told when loading has ended. Without the map library it never does. */
  readonly onPicLoad = output<boolean>();
  /** The tapped point as "lng,lat". */
  readonly latLngChange = output<string>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly maps = inject(MapService);
  private readonly zone = inject(NgZone);
  private readonly taps = new Subject<LatLng>();
  private readonly redraws = new Subject<void>();
  private readonly running = new Subscription();
  private handle?: SheetMapHandle;
  private layer?: FeatureGroup;

  ngAfterViewInit(): void {
    const building = this.maps.get().subscribe({
      next: () => this.zone.runOutsideAngular(() => this.build()),
      error: CoreService.error(() => this.onPicLoad.emit(false)),
    });
    this.running.add(building);
  }

  ngOnChanges(): void {
    const pic = this.pic();
    // Before the map exists a change needs no action: `build` reads the current picture, and the
    // load that follows draws the current markers.
    if (!this.handle || !pic || !this.markers()) return;
    // Compared first, so that a change of markers alone doesn't load the picture again.
    if (this.handle.uri !== pic) this.handle.pic(pic);
    this.zone.runOutsideAngular(() => this.redraws.next());
  }

  ngOnDestroy(): void {
    // Comes before the map is removed: it stops pending redraws from touching a removed map, and a
    // library that arrives late from building one.
    this.running.unsubscribe();
    this.handle?.map.remove();
  }

  private build(): void {
    const handle = (this.handle = this.maps.pic(this.element, this.pic() ?? '', { switch: true }));
    handle.map.on('sheet:load', (event) => {
      // Shows the whole picture first; the redraw requested below may then move the view to the
      // markers.
      handle.map.fitBounds(WHOLE_SHEET, { animate: false });
      this.zone.run(() => this.onPicLoad.emit((event as SheetLoadEvent).success));
      this.redraws.next();
    });
    handle.map.on('click', ({ latlng }) => this.taps.next(latlng));

    // The first point of a burst is held for the window and then told; `exhaustMap` drops taps
    // that come meanwhile.
    const firstTaps = this.taps.pipe(exhaustMap((point) => timer(TAP_WINDOW).pipe(map(() => point))));
    this.running.add(firstTaps.subscribe((point) => this.tell(point)));
    // Requests from the same turn, such as a load and an input change, end in one drawing.
    this.running.add(this.redraws.pipe(auditTime(0)).subscribe(() => this.draw(handle)));
    this.running.add(this.redraws.pipe(auditTime(SETTLED)).subscribe(() => handle.map.invalidateSize()));
  }

  private tell({ lat, lng }: LatLng): void {
    // Longitude comes first, unlike in Leaflet's own order: lat -20.5000004 and lng 100.25 become
    // "100.250000,-20.500000".
    this.zone.run(() => this.latLngChange.emit(`${lng.toFixed(6)},${lat.toFixed(6)}`));
  }

  private draw({ library, map: sheet }: SheetMapHandle): void {
    const points = (this.markers() ?? []).map(({ latlng }) => latlng);
    // The anchor is the middle of the icon's lower edge, so its foot stands on the point.
    const icon = library.icon({ iconUrl: 'shared/images/marker-icon.png', iconSize: [25, 35], iconAnchor: [12, 35] });
    this.layer ??= library.sheetGroup().addTo(sheet);
    this.layer.clearLayers();
    // A marker that listens keeps the tap from the picture under it.
    for (const point of points) this.layer.addLayer(library.marker(point, { icon, alt: '问题位置' }).on('click', () => undefined));
    // Several markers are brought into view together; a single one is only centred at the present
    // zoom, and without markers the view stays put.
    if (points.length > 1) sheet.fitBounds(points, { padding: [50, 50] });
    else if (points.length) sheet.panTo(points[0]);
  }
}
