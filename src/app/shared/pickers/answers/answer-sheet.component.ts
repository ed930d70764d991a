/*
 * Lists answers as radio-style rows in a modal sheet and reports what the user does, without
 * keeping state of its own. The caller owns both the open state and the present answer: a tap
 * emits the answer and a dismissal emits `closed`, and the sheet follows only when the caller
 * changes its inputs.
 */
import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonModal } from '@ionic/angular/ion-modal';
import { addIcons } from 'ionicons';
import { radioButtonOff, radioButtonOn } from 'ionicons/icons';
import type { Code, Labels } from '@api/records/code-table';
import { sameId } from '@core/values/same-id';

addIcons({ radioButtonOff, radioButtonOn });

export interface Answer {
  key: number;
  value: string;
}

/**
 * Object keys are strings, so `{ 2: 'B', 1: 'A' }` becomes keys 1 and 2 as numbers, in ascending
 * order however they were written. A missing label becomes an empty string.
 */
export function answersOf(labels: Labels): Answer[] {
  return Object.entries(labels).map(([key, value]) => ({ key: Number(key), value: value ?? '' }));
}

/** A bottom sheet with the few answers to one question. */
@Component({
  selector: 'answer-sheet',
  imports: [IonIcon, IonModal],
  styleUrl: './answer-sheet.component.scss',
  template: `
    <ion-modal class="bottom-sheet" [isOpen]="isOpen()" (didDismiss)="closed.emit()">
      <ng-template>
        <div class="answers" role="radiogroup">
          @for (answer of answers(); track answer.key) {
            <button type="button" class="plain-row" role="radio" [attr.aria-checked]="isCurrent(answer)" (click)="chosen.emit(answer)">
              {{ answer.value }}
              <ion-icon [name]="isCurrent(answer) ? 'radio-button-on' : 'radio-button-off'" aria-hidden="true" />
            </button>
          }
        </div>
      </ng-template>
    </ion-modal>
  `,
})
export class AnswerSheetComponent {
  readonly isOpen = input.required<boolean>();
  /**
   * While this is undefined, the sheet has no rows.
   */
  readonly answers = input<readonly Answer[]>();
  /** The key of the present answer. */
  readonly current = input<Code | null>();
  readonly chosen = output<Answer>();
  readonly closed = output();

  isCurrent({ key }: Answer): boolean {
    return sameId(key, this.current());
  }
}
