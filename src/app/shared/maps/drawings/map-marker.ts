import { Directive, ElementRef, OnDestroy, OnInit, inject, input, output } from '@angular/core';
import type { Marker } from 'leaflet';

export type MarkerLayerName = 'layer' | 'green' | 'yellow' | 'red';

/** A marker on a drawing, as its page knows it; a tapped place of the drawing is one without an element. */
export interface MapMarkerRecord<Tag extends object = object> {
  id?: string;
  /** In the coordinates of the sheet, latitude first. */
  latlng: [number, number];
  /** The element that shows the marker. The map reads it only when the marker comes into sight. */
  el?: ElementRef<HTMLElement>;
  /** Where the marker lives; without one in the plain layer, which never gathers markers into clusters. */
  layer?: string;
  iconSize?: [number, number];
  iconAnchor?: [number, number];
  drawingId?: string;
  /** The page's own data; the map puts its marker beside them. */
  tag?: Tag & { mk?: Marker };
  status?: { selected?: boolean; editing?: boolean; current?: boolean };
  /** The page's own code. */
  dataType?: number;
}

/** What the user did on the map of a drawing. */
export interface MapMarkerOperation<Tag extends object = object> {
  cmd: 'click' | 'move' | 'editing' | 'edited';
  marker: MapMarkerRecord<Tag>;
}

/** Makes an element of the page a marker, which stands on the map as long as the element is there. */
@Directive({ selector: '[mapMarker]' })
export class MapMarkerDirective<Tag extends object = object> implements OnInit, OnDestroy {
  readonly mapMarker = input.required<MapMarkerRecord<Tag>>();
  readonly added = output<MapMarkerRecord<Tag>>();
  readonly removed = output<MapMarkerRecord<Tag>>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  ngOnInit(): void {
    this.mapMarker().el = this.element;
    this.added.emit(this.mapMarker());
  }

  ngOnDestroy(): void {
    this.removed.emit(this.mapMarker());
  }
}
