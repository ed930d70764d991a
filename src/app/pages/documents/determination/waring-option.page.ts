/*
 * Shows the warnings of the dictionary as radio rows, with a field for months on cards. The caller
 * sets local and data before ngOnInit, which fills the options and marks the present warning once
 * the dictionary has been read. Taps move the mark and clear the months elsewhere; sure closes
 * with the marked option, months included.
 */
import { Component, OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { addIcons } from 'ionicons';
import { checkmarkCircle, ellipseOutline } from 'ionicons/icons';
import type { Code } from '@api/records/code-table';
import { DictionaryType } from '@api/records/dictionary.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { PAGE } from '@shared/page';
import { ModalFrameComponent, PickerPage } from '@shared/pickers';
import { type Months, isCard } from '../document-texts';
import { rankedEntries } from '../draft/form-tables';

// Both names appear in the template, one for the marked row and one for the others.
addIcons({ checkmarkCircle, ellipseOutline });

interface WarningOption {
  id: Code;
  name: string;
  /** The months, as they were typed. */
  desc?: Months;
}

/** Chooses a warning of the dictionary, and for a card the months that it lasts. */
@Component({
  selector: 'waring-option',
  imports: [PAGE, FormsModule, ModalFrameComponent],
  styles: `
    input {
      flex: none;
      width: 64px;
      margin-inline-end: 6px;
    }

    button {
      height: 48px;
      padding: 0 0 0 16px;
      background: none;
    }

    ion-icon {
      display: block;
      font-size: 26px;
    }

    [aria-checked='true'] {
      color: var(--ion-color-primary);
    }
  `,
  template: `
    <modal-frame heading="警示" (back)="close()" (done)="sure()" />
    <ion-content>
      <ion-list lines="full" role="radiogroup">
        @for (option of options; track option) {
          <ion-item (click)="input_click(option)">
            <ion-label>{{ option.name }}</ion-label>
            @if (isCard(option.id)) {
              <input
                class="row-input"
                placeholder=" "
                [attr.aria-label]="option.name + '月数'"
                [(ngModel)]="option.desc"
                (click)="text_click(option, $event)"
              />个月
            }
            <button type="button" role="radio" [attr.aria-label]="option.name" [attr.aria-checked]="option === selected">
              <ion-icon [name]="option === selected ? 'checkmark-circle' : 'ellipse-outline'" aria-hidden="true" />
            </button>
          </ion-item>
        }
      </ion-list>
    </ion-content>
  `,
})
export class WaringOptionPage extends PickerPage<WarningOption> implements OnInit {
  local!: Pick<SupervisionPlanPackage, 'dataDictionary'>;
  data: { warning?: number | null; warningTime?: Months } = {};

  /**
   * Objects made for this page, so months typed into them do not touch the dictionary entries.
   */
  options: WarningOption[] = [];
  selected?: WarningOption;

  /**
   * Exposed because the template decides with it which rows get a field for months.
   */
  protected readonly isCard = isCard;

  ngOnInit(): void {
    this.local.dataDictionary.findAll(null, false).subscribe({
      next: (dictionary) => {
        // The spec gives the keys as 4, 1, 2 and finds them listed as 1, 2, 4.
        this.options = rankedEntries(dictionary, DictionaryType.WarningLevel).map(({ key, value }) => ({ id: key, name: value }));
        // sameId lets the key '2' match the number 2. A warning that the dictionary lacks, such as
        // 8, leaves nothing marked.
        this.selected = this.options.find(({ id }) => sameId(id, this.data.warning));
        // The stored months belong to the present warning, so no other row receives them.
        if (this.selected) this.selected.desc = this.data.warningTime;
      },
      error: CoreService.error(),
    });
  }

  /** Only the marked option keeps its months. */
  input_click(option: WarningOption): void {
    // The mark goes by identity, as the template compares option === selected.
    this.selected = option;
    for (const other of this.options) if (other !== option) other.desc = undefined;
  }

  text_click(option: WarningOption, tap: Event): void {
    // Without this the tap would reach the row as well, and its handler would run a second time.
    tap.stopPropagation();
    // A field that is still empty marks its row; one with months is left as it stands.
    if (!option.desc) this.input_click(option);
  }

  sure(): void {
    // With nothing marked the tap does nothing and the picker stays open.
    if (this.selected) this.finish(this.selected);
  }
}
