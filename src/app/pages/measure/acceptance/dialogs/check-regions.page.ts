/*
 * Lets the user tick parts of a region and hands the ticked ones to finish(). A tick is written
 * onto the region object in data as soon as its checkbox changes, so leaving by 取消 doesn't take it
 * back. Opening the page adds ticks for the regions named in selected.
 */
import { Component, OnInit } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import type { RegionRecord } from '@api/records/region.record';
import { sameId } from '@core/values/same-id';
import { PAGE } from '@shared/page';
import { PickerPage } from '@shared/pickers';
import { TextFrameComponent } from './text-frame.component';

/** The tick lies on the region itself, and so outlasts the page. */
type Candidate = RegionRecord & { selected?: boolean };

/** Ticks the parts of a region that a batch covers. */
@Component({
  selector: 'check-regions',
  imports: [PAGE, IonCheckbox, TextFrameComponent],
  template: `
    <text-frame heading="批次范围" action="确认" (cancelled)="close()" (done)="sure()" />
    <ion-content>
      @for (region of data; track region) {
        <ion-item lines="full">
          <ion-checkbox [checked]="!!region.selected" (ionChange)="region.selected = $event.detail.checked">{{ region.name }}</ion-checkbox>
        </ion-item>
      }
    </ion-content>
  `,
})
export class CheckRegionsPage extends PickerPage<RegionRecord[]> implements OnInit {
  data: Candidate[] = [];
  selected?: readonly { regionId: string }[];

  ngOnInit(): void {
    // Ticks are only added here: a region ticked earlier stays ticked even when selected doesn't
    // name it.
    for (const region of this.data) if (this.selected?.some(({ regionId }) => sameId(regionId, region.id))) region.selected = true;
  }

  sure(): void {
    // Keeps the order of data, and gives an empty array when nothing is ticked.
    this.finish(this.data.filter(({ selected }) => selected));
  }
}
