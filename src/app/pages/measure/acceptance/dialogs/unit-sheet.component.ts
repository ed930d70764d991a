/*
 * Lists named entries in a modal and reports the tapped one by its index. The owner supplies the
 * title, the entries and the choose callback together as one choice, and holds the open state. A
 * tap runs the callback and then emits closed, as the close button and the modal's dismissal also
 * do.
 */
import { Component, input, output } from '@angular/core';
import { IonModal } from '@ionic/angular/ion-modal';
import { TkIcon } from '@shared/icons/tk-icon';
import type { Named } from '../check/responsible';

export interface UnitChoice {
  title: string;
  entries: readonly Named[];
  /**
   * Compared with the entries by identity, so it must be one of those very objects: a copy with
   * the same id would leave no row marked.
   */
  chosen?: Named;
  choose(index: number): void;
}

/** A bottom sheet with the units, or the construction teams, to choose from. */
@Component({
  selector: 'unit-sheet',
  imports: [IonModal, TkIcon],
  styleUrl: './dialog.scss',
  template: `
    <ion-modal class="bottom-sheet" [isOpen]="isOpen()" (didDismiss)="closed.emit()">
      <ng-template>
        <div class="units">
          <header class="sheet-head">
            <h2>{{ choice()?.title }}</h2>
            <button type="button" aria-label="关闭" (click)="closed.emit()"><tk-icon name="tk-close" /></button>
          </header>
          <div role="radiogroup">
            @for (entry of choice()?.entries; track entry) {
              <button
                type="button"
                class="plain-row"
                role="radio"
                [attr.aria-checked]="entry === choice()?.chosen"
                (click)="chooseItem($index)"
              >
                {{ entry.name }}
              </button>
            }
          </div>
        </div>
      </ng-template>
    </ion-modal>
  `,
})
export class UnitSheetComponent {
  readonly isOpen = input.required<boolean>();
  readonly choice = input<UnitChoice>();
  readonly closed = output();

  /**
   * The index counts from 0 in entries, so the third row gives 2. The callback runs before closed
   * is emitted, while the choice is still in place.
   */
  chooseItem(index: number): void {
    this.choice()?.choose(index);
    this.closed.emit();
  }
}
