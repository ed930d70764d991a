/*
 * Shows a searchable list and hands the tapped entry to finish(). Text from the search bar reaches
 * outs(), and the changed search makes the template filter the list again through the pinyin pipe;
 * list itself is left as it was.
 */
import { Component } from '@angular/core';
import { PAGE } from '@shared/page';
import { PickerPage } from '@shared/pickers';
import { PinyinFilterPipe, SearchBarComponent } from '@shared/search';

/**
 * Either name may be null or missing: the template then prints nothing for it, though the brackets
 * around unitName stay.
 */
interface Entry {
  name?: string | null;
  unitName?: string | null;
}

/** Picks a responsible unit from a long list. Nothing leads here yet. */
@Component({
  selector: 'measure-batchs-unit-chooser',
  imports: [PAGE, PinyinFilterPipe, SearchBarComponent],
  styles: `
    small {
      color: var(--muted-color);
    }
  `,
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button aria-label="关闭" (click)="close()"><ion-icon slot="icon-only" name="tk-close" aria-hidden="true" /></ion-button>
        </ion-buttons>
        <ion-title>责任单位</ion-title>
      </ion-toolbar>
      <talvik-searchbar (outPut)="outs($event)" />
    </ion-header>
    <ion-content>
      @for (entry of list | pinyinFilter: search : searched; track entry) {
        <ion-item button lines="full" [detail]="false" (click)="choose(entry)">
          <ion-label
            >{{ entry.name }} <small>({{ entry.unitName }})</small></ion-label
          >
        </ion-item>
      }
    </ion-content>
  `,
})
export class MeasureBatchsUnitChooserPage extends PickerPage<Entry> {
  list: Entry[] = [];

  protected search = '';
  /**
   * The keys the pipe is told to match. unitName is shown in the row but isn't among them.
   */
  protected readonly searched = ['name'];

  outs(text: string): void {
    this.search = text;
  }

  choose(entry: Entry): void {
    this.finish(entry);
  }
}
