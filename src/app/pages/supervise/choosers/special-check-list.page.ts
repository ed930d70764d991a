/*
 * Offers the special checks of the dictionary with a tick box each, and one entry in the
 * inspector's own words. When the entries arrive, show marks those that sel names and takes the
 * own entry from the row with type 0; only then does sure answer. The answer holds the ticked
 * entries in dictionary order together with the own entry, whether that is ticked or not.
 */
import { Component, OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonInput } from '@ionic/angular/ion-input';
import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import type { SupervisorTypeRecord } from '@api/records/routine.record';
import { CoreService } from '@core/core.service';
import { IdSet, sameId } from '@core/values/same-id';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import type { SpecialCheckChoice } from '@offline/check/routine.rules';
import { PAGE } from '@shared/page';
import { ModalFrameComponent, PickerPage } from '@shared/pickers';
import { PinyinFilterPipe, SearchBarComponent } from '@shared/search';

/** Chooses what a special check looks at: entries of the dictionary, and one of the inspector's own. */
@Component({
  selector: 'special-check-list',
  imports: [PAGE, FormsModule, IonCheckbox, IonInput, ModalFrameComponent, PinyinFilterPipe, SearchBarComponent],
  templateUrl: './special-check-list.page.html',
})
export class SpecialCheckListPage extends PickerPage<SpecialCheckChoice> implements OnInit {
  local!: SupervisionPlanPackage;
  sel?: SupervisorTypeRecord[];

  data: (DataDictionaryRecord & { checked: boolean })[] = [];
  other = { checked: false, type: 0, extendContent: '', extendValue: '' };
  search = '';
  /**
   * Set at the end of show, once the ticks and the own entry are in place.
   */
  private loaded = false;

  ngOnInit(): void {
    this.local.dataDictionary
      .findAll(({ type }) => sameId(type, DictionaryType.SpecialCheck))
      .subscribe({ next: (entries) => this.show(entries), error: CoreService.error() });
  }

  outs(text: string): void {
    // The search does not touch data, so a ticked entry that the search hides is still part of the
    // answer.
    this.search = text;
  }

  /** Before the entries are there, the answer would drop what was chosen earlier. */
  sure(): void {
    if (this.loaded) this.finish({ data: this.data.filter(({ checked }) => checked), other: this.other });
  }

  private show(entries: DataDictionaryRecord[]): void {
    const chosen = new IdSet(this.sel?.map(({ type }) => type));
    // Each entry is copied with its tick. A chosen type without an entry drops out: of the types
    // 0, 12, 99 and '1', the entries 1 and 12 are ticked when the dictionary has 1, 3 and 12.
    this.data = entries.map((entry) => ({ ...entry, checked: chosen.has(entry.key) }));
    const other = this.sel?.find(({ type }) => sameId(type, 0));
    if (other) this.other = { checked: true, type: 0, extendContent: other.extendContent ?? '', extendValue: other.extendValue ?? '' };
    this.loaded = true;
  }
}
