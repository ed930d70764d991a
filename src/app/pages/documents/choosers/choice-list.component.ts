/*
 * Draws a list of named choices, marks the one whose id equals current, and emits the tapped one
 * whole. It keeps no choice itself: the mark moves when the parent changes current.
 */
import { Component, input, output } from '@angular/core';
import { addIcons } from 'ionicons';
import { checkmark } from 'ionicons/icons';
import type { Code } from '@api/records/code-table';
import { sameId } from '@core/values/same-id';
import { PAGE } from '@shared/page';

// The template asks for the icon by name, so it must be registered before a list is drawn.
addIcons({ checkmark });

/** Names of which a tap chooses one; the present choice is marked. */
@Component({
  selector: 'choice-list',
  imports: [PAGE],
  template: `
    <ion-list lines="full">
      @for (choice of choices(); track $index) {
        @let isCurrent = sameId(choice.id, current());
        <ion-item button [detail]="false" [attr.aria-current]="isCurrent" (click)="chosen.emit(choice)">
          <ion-label>{{ choice.name }}</ion-label>
          @if (isCurrent) {
            <ion-icon slot="end" name="checkmark" aria-hidden="true" />
          }
        </ion-item>
      }
    </ion-list>
  `,
})
export class ChoiceListComponent<Choice extends { id: Code; name?: string | null }> {
  readonly choices = input.required<readonly Choice[]>();
  /** The id of the present choice. */
  readonly current = input<Code | null>();
  readonly chosen = output<Choice>();

  /**
   * A template reaches members of its class, not imports, so the function is exposed here.
   */
  protected readonly sameId = sameId;
}
