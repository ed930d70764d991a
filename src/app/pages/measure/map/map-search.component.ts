/*
 * Offers the drawing's points by the text typed on the keypad and emits the one that is tapped.
 * The text, the open state and the filtering come from `PointSearch`; this class supplies the
 * points to search, empties the text and closes the list after a choice.
 */
import { Component, OnChanges, SimpleChanges, input, output } from '@angular/core';
import { KeyboardComponent } from '../keypad/keyboard.component';
import type { MeasurePoint } from '../points/measure-point';
import { PointSearch } from '../points/point-search';

/** Finds a point of the drawing by its name. */
@Component({
  selector: 'talvik-mapsearch',
  imports: [KeyboardComponent],
  template: `
    <button type="button" class="field searching" [class.blank]="!keyValue" [attr.aria-expanded]="showKey" (click)="openLayer()">
      {{ keyValue || '搜索' }}
    </button>
    @if (showKey) {
      <div class="found searching">
        @for (point of filterMarker(); track point.id) {
          <button type="button" (click)="sendData(point)">{{ point.tag.text }}</button>
        }
      </div>
      <keyboard class="searching" (key)="onKey($event)" />
    }
  `,
  styleUrls: ['../points/point-search.scss', './map-search.component.scss'],
})
export class MapSearchComponent extends PointSearch implements OnChanges {
  readonly markers = input<readonly MeasurePoint[]>([]);
  readonly showSearch = input(false);
  readonly outPut = output<MeasurePoint>();

  /**
   * A getter, so that each search reads the markers of that moment and not those at construction.
   */
  protected get searched(): readonly MeasurePoint[] {
    return this.markers();
  }

  ngOnChanges({ showSearch }: SimpleChanges): void {
    // Runs when the search is shown and when it is hidden, so no text outlasts either switch.
    if (showSearch) this.keyValue = '';
  }

  sendData(point: MeasurePoint): void {
    // The button then shows the chosen point's text in place of 搜索.
    this.keyValue = String(point.tag.text ?? '');
    this.showKey = false;
    this.outPut.emit(point);
  }
}
