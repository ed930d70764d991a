import { Component, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { EventBus } from '@core/event-bus';
import { PAGE } from '@shared/page';
import { PinyinFilterPipe, SearchBarComponent } from '@shared/search';

interface PartnerUnit {
  name: string;
}

/** Picks one of the given partner units, and announces it as "selectSupply". */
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
  supply_part?: PartnerUnit[] = [];
  search = '';
  readonly tittle = '合作单位';

  private readonly events = inject(EventBus);
  private readonly nav = inject(IonNav);
  private chosen = false;

  outs(text: string): void {
    this.search = text;
  }

  /** A second tap must not close the page underneath. */
  select(unit: PartnerUnit): void {
    if (this.chosen) return;
    this.chosen = true;
    this.events.emit('selectSupply', unit);
    void this.nav.pop();
  }
}
