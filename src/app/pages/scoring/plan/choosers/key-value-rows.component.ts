/*
 * Renders a list of entries as tappable rows and emits the entry of the row that is tapped. It
 * keeps no choice of its own: the mark follows `current`, so it moves only when the parent passes
 * another key.
 */
import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { addIcons } from 'ionicons';
import { checkmark } from 'ionicons/icons';
import type { Code } from '@api/records/code-table';
import { sameId } from '@core/values/same-id';

// The template refers to the icon by name alone, so it has to be registered before a row is drawn.
addIcons({ checkmark });

export interface KeyValue {
  key: Code;
  value: string;
}

/** The entries of a list, with a mark at the present choice. */
@Component({
  selector: 'key-value-rows',
  imports: [IonIcon, IonItem, IonLabel],
  template: `
    @for (entry of entries(); track entry) {
      <ion-item button lines="full" [detail]="false" [attr.aria-current]="isCurrent(entry)" (click)="chosen.emit(entry)">
        <ion-label>{{ entry.value }}</ion-label>
        @if (isCurrent(entry)) {
          <ion-icon slot="end" name="checkmark" aria-hidden="true" />
        }
      </ion-item>
    }
  `,
})
export class KeyValueRowsComponent {
  readonly entries = input.required<readonly KeyValue[]>();
  /** The key of the present choice. */
  readonly current = input<Code | null>();
  /**
   * Gives the very object out of `entries`, not a copy.
   */
  readonly chosen = output<KeyValue>();

  isCurrent({ key }: KeyValue): boolean {
    // An entry with an empty key, such as '' or 0, is not marked, even if `current` is empty too.
    return !!key && sameId(key, this.current());
  }
}
