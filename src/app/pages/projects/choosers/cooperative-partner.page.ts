/*
 * Lists the partner units it is given and narrows them by the text from the search bar, which the
 * filter in the template reads from search. A tap sends the unit over the event bus and closes the
 * page.
 */
import { Component, inject } from '@angular/core';
import { EventBus } from '@core/event-bus';
import { PAGE } from '@shared/page';
import { PinyinFilterPipe, SearchBarComponent } from '@shared/search';
import { StackedPage } from '@shared/stacked-page';

interface PartnerUnit {
  name: string;
}

/** Picks one of the given partner units, and announces it as "selectSupply". Nothing leads here yet. */
@Component({
  selector: 'cooperative-partner',
  imports: [PAGE, PinyinFilterPipe, SearchBarComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" aria-label="返回" /></ion-buttons>
        <ion-title>{{ tittle }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <talvik-searchbar (outPut)="outs($event)" />
      <ion-list lines="full">
        @for (unit of supply_part | pinyinFilter: search; track unit) {
          <ion-item button [detail]="false" (click)="select(unit)">
            <ion-label>{{ unit.name }}</ion-label>
          </ion-item>
        }
      </ion-list>
    </ion-content>
  `,
})
export class CooperativePartnerPage {
  /**
   * May be undefined, in which case the list has no rows.
   */
  supply_part?: PartnerUnit[] = [];
  search = '';
  readonly tittle = '合作单位';

  private readonly events = inject(EventBus);
  private readonly place = new StackedPage();

  outs(text: string): void {
    this.search = text;
  }

  select(unit: PartnerUnit): void {
    // The event is the only result. Someone has to be listening before the tap, and leaving by the
    // back button announces nothing.
    this.events.emit('selectSupply', unit);
    void this.place.close();
  }
}
