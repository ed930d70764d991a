import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Layer, Popup } from 'leaflet';
import { Subscription, timer } from 'rxjs';
import { ElementRegistry, MapMarkerRecord, MapMarkersComponent, PathDragging } from '@shared/maps';

/** By then the finger of a long press has gone. */
const MENU_OPENS_AFTER = 500;
/** The tap on a button of the menu is over, and can't fall through to the map. */
const MENU_CLOSES_AFTER = 300;

/**
 * The tools, the one popup and the one dragged marker of a map. Elements are named as they were registered by `mapRef`.
 * A marker whose tag has a `layer` is a line or an area, and is dragged as a whole. To be made where `inject` may be called.
 */
export class MarkerHandling<Marker extends MapMarkerRecord> {
  /** The marker to which the menu belongs. */
  pressMarker?: Marker;
  popup?: Popup;

  private readonly elements = inject(ElementRegistry);
  private readonly page = inject(DestroyRef);
  private dragged?: Marker;
  private waiting?: Subscription;

  constructor(private readonly map: () => MapMarkersComponent) {}

  showTools(name: string): void {
    this.map().addControl({ position: 'topright', el: this.elements.getEl(name)! });
  }

  /** Takes the place of the open popup. */
  openPopup(marker: Marker, name: string): void {
    this.closePopup();
    this.popup = this.map().popup(marker, this.elements.getEl(name)!);
  }

  closePopup(): void {
    this.popup?.remove();
    this.popup = undefined;
  }

  /** Opens the menu with which a marker is moved or deleted. */
  press(marker: Marker, menu: string): void {
    this.pressMarker = marker;
    this.later(MENU_OPENS_AFTER, () => this.openPopup(marker, menu));
  }

  /** The menu's first button: from now on the pressed marker can be dragged. */
  moveMarker(): void {
    this.cancelEdit();
    this.later(MENU_CLOSES_AFTER, () => {
      this.closePopup();
      if (this.pressMarker) this.editing(this.pressMarker);
    });
  }

  /** The menu's second button: gives the pressed marker, for the page to delete it. */
  takePressed(): Marker | undefined {
    const { pressMarker, popup } = this;
    this.pressMarker = undefined;
    if (pressMarker === this.dragged) this.cancelEdit();
    this.later(MENU_CLOSES_AFTER, () => this.popup === popup && this.closePopup());
    return pressMarker;
  }

  /** The marker that can be dragged; with one given, that one from now on. */
  editing(marker?: Marker): Marker | undefined {
    if (marker) {
      this.cancelEdit();
      this.setDraggable(marker, true);
    }
    return this.dragged;
  }

  cancelEdit(): void {
    if (this.dragged) this.setDraggable(this.dragged, false);
  }

  /** Ends all that is open or about to open, as when other markers come. */
  reset(): void {
    this.waiting?.unsubscribe();
    this.cancelEdit();
    this.closePopup();
    this.pressMarker = undefined;
  }

  private setDraggable(marker: Marker, editing: boolean): void {
    this.dragged = editing ? marker : undefined;
    (marker.status ??= {}).editing = editing;
    const shape = (marker.tag as { layer?: Layer } | undefined)?.layer;
    if (shape) dragShape(shape, editing);
    else if (editing) this.map().edit(marker);
    else this.map().cancelEdit(marker);
  }

  private later(delay: number, work: () => void): void {
    this.waiting?.unsubscribe();
    this.waiting = timer(delay).pipe(takeUntilDestroyed(this.page)).subscribe(work);
  }
}

function dragShape({ dragging }: Layer & { dragging?: PathDragging }, on: boolean): void {
  if (on) dragging?.enable();
  else dragging?.disable();
}
