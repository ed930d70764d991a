/*
 * Edits a copy of one machine record and writes it to the local package when the user confirms.
 * `ngOnInit` makes the copy, the handlers change it, and `sure` stores a further copy of it. Three
 * date fields share a single picker: `openf2` notes which field is meant before the picker opens,
 * and `surePut` writes the chosen day into that field.
 */
import { Component, OnInit, inject, viewChild } from '@angular/core';
import type { EquipmentRecord } from '@api/records/equipment.record';
import { CoreService } from '@core/core.service';
import { dayText } from '@core/values/day-text';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { DayPipe } from '@shared/day.pipe';
import { FORM, FormPage } from '@shared/forms';
import { PAGE } from '@shared/page';
import { ModalFrameComponent, Pickers, YES_OR_NO } from '@shared/pickers';
import { SheetSectionComponent } from '@shared/sheets';
import { reduceToDays } from '../reduce-to-days';
import { DeviceAddPage } from './device-add.page';
import { isPastLife } from './machine.rules';
import { MyDatetimeComponent } from './my-datetime.component';

/** The fields that share one picker. */
const LEVELS = { 1: 'fzQ1InspectionDeadline', 2: 'fzQ2InspectionDeadline', 3: 'demolitionTime' } as const;
type Level = keyof typeof LEVELS;

const YEARS_AHEAD = 10;

/** Corrects the registration of one machine. Nothing is required, and nothing is tested. */
@Component({
  selector: 'device-use-detail',
  imports: [PAGE, FORM, DayPipe, ModalFrameComponent, MyDatetimeComponent, SheetSectionComponent],
  templateUrl: './device-use-detail.page.html',
  styles: `
    .badge {
      margin-inline-start: 6px;
      padding: 2px 6px;
      border-radius: 4px;
      background: var(--ion-color-danger);
      color: #fff;
      font-size: 12px;
      white-space: nowrap;
    }
  `,
})
export class DeviceUseDetailPage extends FormPage implements OnInit {
  private readonly pickers = inject(Pickers);
  private readonly picker = viewChild.required(MyDatetimeComponent);

  /**
   * Both are handed in by the page that opens this one, and `item` must be set before `ngOnInit`
   * copies it.
   */
  item!: EquipmentRecord;
  local!: SupervisionPlanPackage;

  /**
   * Taken once when the page is created, so a page left open past midnight still judges by the
   * earlier day.
   */
  readonly releaseTime = dayText(new Date());
  readonly max = String(new Date().getFullYear() + YEARS_AHEAD);
  readonly yesOrNo = YES_OR_NO;
  /** A copy, jacking records included: what is left by the back arrow must not look stored. */
  data!: EquipmentRecord;
  private level: Level = 1;

  ngOnInit(): void {
    this.data = CoreService.copy(this.item);
    // `addLevel` hands this array to the add page, so it has to exist even where the record came
    // without one.
    this.data.unit ??= [];
    reduceToDays(this.data, ['productionDate', 'installationTime', 'inspectionReportIssueDate', 'inspectionReportEndDate']);
  }

  inYear(): boolean {
    return isPastLife(this.data, this.releaseTime);
  }

  setVal(isUsed: number): void {
    this.data.isUsed = isUsed;
  }

  open(value?: string | null): void {
    this.openf2(value, 1);
  }

  openf2(value: string | null | undefined, level: Level): void {
    this.level = level;
    this.picker().open(value);
  }

  surePut(day: string): void {
    // The field follows the latest call of `openf2`: after level 3, the day goes to
    // `demolitionTime`.
    this.data[LEVELS[this.level]] = day;
  }

  addLevel({ id, unit }: EquipmentRecord): void {
    this.pickers.open(DeviceAddPage, { item: unit!, id }).subscribe();
  }

  sure(): void {
    // A second copy keeps the object handed to the store apart from the one that the form still
    // edits.
    this.store(() => this.local.equipment.addOrUpdate(CoreService.copy(this.data)));
  }
}
