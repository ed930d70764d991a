/*
 * Shows the supervision contents of the package's dictionary as a numbered list that is only read.
 * The entries are fetched once, when the page is set up, so the opener has to hand over local
 * before that. Until they arrive the list is empty.
 */
import { Component, OnInit } from '@angular/core';
import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { PAGE } from '@shared/page';

/** What a first supervision looks at. */
@Component({
  selector: 'note-list',
  imports: [PAGE],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" aria-label="返回" /></ion-buttons>
        <ion-title>监督检查内容</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <ion-list lines="full">
        @for (entry of data; track $index) {
          <ion-item>
            <ion-label>{{ $index + 1 }}、{{ entry.value }}</ion-label>
          </ion-item>
        }
      </ion-list>
    </ion-content>
  `,
})
export class NoteListPage implements OnInit {
  local!: SupervisionPlanPackage;
  data: DataDictionaryRecord[] = [];

  ngOnInit(): void {
    // Keeps the order in which the table gives the entries; the numbers on screen come from the
    // position in data, beginning with 1, and not from the keys.
    this.local.dataDictionary
      .findAll(({ type }) => sameId(type, DictionaryType.SupervisionContent))
      .subscribe({ next: (entries) => (this.data = entries), error: CoreService.error() });
  }
}
