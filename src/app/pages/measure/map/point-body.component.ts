/*
 * Renders one point as an icon with text, or as a share ring once its look carries a percent; a
 * percent of 0 still gives the ring. The look comes from outside through a signal, and a long
 * press goes back to the shared work object with the point.
 */
import { ChangeDetectionStrategy, Component, Signal, input } from '@angular/core';
import { TkIcon } from '@shared/icons/tk-icon';
import { LongPressDirective } from '../drawing/long-press.directive';
import type { MeasurePoint, PointLook } from '../points/measure-point';
import { PieCharComponent } from './pie-char.component';
import type { PointWork } from './point-work';

/** What the map shows of a point. Drawn anew only when its own look changes, however many points there are. */
@Component({
  selector: 'point-body',
  imports: [LongPressDirective, PieCharComponent, TkIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  styleUrls: ['../drawing/drawing.scss', './point-body.component.scss'],
  template: `
    @let shown = look()();
    <div
      class="marker"
      role="img"
      [class]="shown.classes"
      [class.current]="shown.current"
      [attr.aria-label]="shown.text || (shown.icon === 'tk-camera' ? '拍照记录' : '测点')"
      (longPress)="work().press(point())"
    >
      @if (shown.percent === undefined) {
        <tk-icon [name]="shown.icon" />
        <span>{{ shown.text }}</span>
      } @else {
        <pie-char [percent]="shown.percent" [text]="shown.text" />
      }
    </div>
  `,
})
export class PointBodyComponent {
  readonly point = input.required<MeasurePoint>();
  /**
   * The signal itself is handed in, not its value: the body is made once, and later looks reach
   * the template through a set on this same signal.
   */
  readonly look = input.required<Signal<PointLook>>();
  readonly work = input.required<PointWork>();
}
