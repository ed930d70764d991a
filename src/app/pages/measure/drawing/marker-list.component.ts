/*
 * Draws a marker for each record it is given and hands the record back when the marker is added to
 * the map, removed from it or long pressed. The kind only decides the look, a red disc or a circle
 * icon, while the text comes from a function of the host.
 */
import { Component, input, output } from '@angular/core';
import { MapMarkerDirective, type MapMarkerRecord } from '@shared/maps';
import { TkIcon } from '@shared/icons/tk-icon';
import { LongPressDirective } from './long-press.directive';

/** Markers with a short text across them. The map takes each one away and leaves its frame here, so that the list keeps its order. */
@Component({
  selector: 'marker-list',
  imports: [LongPressDirective, MapMarkerDirective, TkIcon],
  styleUrl: './drawing.scss',
  styles: `
    .finding {
      border-radius: 50%;
      background: #ee172b;
    }

    /* The circle of the icon fills the marker. */
    tk-icon {
      color: #00c853;
      scale: 1.2;
    }
  `,
  template: `
    @for (one of markers(); track one) {
      <div>
        <div
          class="marker"
          [class.finding]="kind() === 'finding'"
          [class.current]="one.status?.current"
          [mapMarker]="one"
          (added)="added.emit(one)"
          (removed)="removed.emit(one)"
          (longPress)="pressed.emit(one)"
        >
          @if (kind() === 'preset') {
            <tk-icon name="tk-circle" />
          }
          <span>{{ textOf()(one) }}</span>
        </div>
      </div>
    }
  `,
})
export class MarkerListComponent<Marker extends MapMarkerRecord> {
  /**
   * Tracked by the object itself: a copy of a record, even with equal contents, gets a new
   * element.
   */
  readonly markers = input<readonly Marker[]>();
  readonly kind = input.required<'finding' | 'preset'>();
  /**
   * Called from the template whenever it is checked, so it has to be cheap and must change
   * nothing.
   */
  readonly textOf = input.required<(marker: Marker) => unknown>();
  readonly added = output<Marker>();
  readonly removed = output<Marker>();
  readonly pressed = output<Marker>();
}
