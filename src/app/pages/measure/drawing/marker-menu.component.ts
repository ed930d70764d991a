/*
 * Shows a move and a delete button and tells its host which one was tapped. It knows no marker, so
 * the host must remember to which one the menu belongs.
 */
import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { TkIcon } from '@shared/icons/tk-icon';

/** What the popup of a pressed marker offers. */
@Component({
  selector: 'marker-menu',
  imports: [TkIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  styles: `
    :host {
      display: flex;
      margin: -9px -16px -9px -12px;
    }

    button {
      display: grid;
      flex: none;
      place-items: center;
      width: 48px;
      height: 44px;
      background: none;
      color: var(--ion-color-primary);
      font-size: 24px;
    }

    button + button {
      color: var(--ion-color-danger);
    }
  `,
  template: `
    <button type="button" aria-label="移动" (click)="moved.emit()"><tk-icon name="tk-move" /></button>
    <button type="button" aria-label="删除" (click)="deleted.emit()"><tk-icon name="tk-delete" /></button>
  `,
})
export class MarkerMenuComponent {
  readonly moved = output();
  /**
   * Told at the tap itself: no question is asked and nothing is deleted here.
   */
  readonly deleted = output();
}
