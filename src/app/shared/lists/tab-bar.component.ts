import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TapOnceDirective } from '../taps/tap-once.directive';

export interface Tab<Status> {
  name: string;
  status: Status;
  /** Unfolds something below the bar, and has a triangle to say so. */
  unfolds?: boolean;
}

/** Tabs of equal width. Stands in the header, below the title. */
@Component({
  selector: 'tab-bar',
  imports: [IonIcon, TapOnceDirective],
  host: { role: 'tablist' },
  styles: `
    :host {
      display: flex;
      border-bottom: 1px solid var(--ion-item-border-color);
      background: #fff;
    }

    button {
      flex: 1;
      height: 46px;
      padding: 0;
      border-bottom: 3px solid transparent;
      background: none;
      color: var(--muted-color);
      font-size: 16px;
      white-space: nowrap;

      &[aria-selected='true'] {
        border-color: var(--ion-color-primary);
        color: var(--ion-color-primary);
        font-weight: 600;
      }
    }

    ion-icon {
      font-size: 12px;
    }

    [aria-selected='false'] ion-icon {
      transform: rotate(180deg);
    }
  `,
  template: `
    @for (tab of tabs(); track tab.status) {
      <button type="button" role="tab" [attr.aria-selected]="tab.status === selected()" (tapOnce)="chosen.emit(tab)">
        {{ tab.name }}
        @if (tab.unfolds) {
          <ion-icon name="tk-triangle-down" aria-hidden="true" />
        }
      </button>
    }
  `,
})
export class TabBarComponent<Status> {
  readonly tabs = input.required<readonly Tab<Status>[]>();
  /** The status of the marked tab. */
  readonly selected = input<Status | null>();
  /** Every tap, also one on the marked tab. */
  readonly chosen = output<Tab<Status>>();
}
