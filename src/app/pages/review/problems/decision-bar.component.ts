import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';

/** The code of 撤销操作, beside those of the statuses that a decision gives. */
export const WITHDRAW = -1;

export interface Offer {
  code: number;
  label: string;
}

/** The buttons that decide; once that is done, what was decided and the way back. */
@Component({
  selector: 'decision-bar',
  imports: [IonIcon],
  styleUrl: './decision-bar.component.scss',
  template: `
    @if (outcome(); as outcome) {
      <p role="status">{{ outcome }}</p>
      <button type="button" class="withdraw" (click)="chosen.emit(withdraw)">
        <ion-icon name="tk-return" aria-hidden="true" />撤销操作
      </button>
    } @else {
      @for (offer of offers(); track offer.code) {
        <button type="button" [class.main]="$last" (click)="chosen.emit(offer.code)">{{ offer.label }}</button>
      }
    }
  `,
})
export class DecisionBarComponent {
  /** The usual choice stands last. */
  readonly offers = input.required<readonly Offer[]>();
  readonly outcome = input<string>();
  readonly chosen = output<number>();

  protected readonly withdraw = WITHDRAW;
}
