/*
 * Two Angular components put the same batch entry on the screen under two selectors, sharing one
 * template, one stylesheet and one list of template imports. Listing, opening, checking and saving
 * all come from `BatchEntry`; each subclass only fills in its three abstract members. A change to
 * the template or to that base class therefore reaches both entries.
 */
import { Component } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { FORM } from '@shared/forms';
import { PAGE } from '@shared/page';
import { ImagesCameraComponent, PhotoSource } from '@shared/photos';
import { MeasureBatchsCheckForms } from '../fields/measure-batchs-check-forms.component';
import { SubTitleComponent } from '../fields/sub-title.component';
import { CoversFormDirective } from '../keypad/covers-form.directive';
import { BatchEntry } from './batch-entry';
import { roleInSecondEntry, roleOf } from './check/parties';
import { TipsComponent } from './dialogs/tips.component';
import { UnitSheetComponent } from './dialogs/unit-sheet.component';
import { MeasureBatchsChecksToggleComponent } from './items/measure-batchs-checks-toggle.component';
import { MeasureBatchsChecksValuesComponent } from './items/measure-batchs-checks-values.component';
import { KeyboardTwoComponent, LogicKeyboardComponent } from './keys/keyboards';
import { MeasureBatchsChecksListComponent, MeasureBatchsChecksListV2Component } from './list/batch-lists';
import { RegionNamesPipe } from './list/batch-texts';

/** What the template `batch-entry.html` is made of. */
const BATCH_ENTRY = [
  PAGE,
  FORM,
  CoversFormDirective,
  ImagesCameraComponent,
  IonCheckbox,
  KeyboardTwoComponent,
  LogicKeyboardComponent,
  MeasureBatchsCheckForms,
  MeasureBatchsChecksListComponent,
  MeasureBatchsChecksListV2Component,
  MeasureBatchsChecksToggleComponent,
  MeasureBatchsChecksValuesComponent,
  RegionNamesPipe,
  SubTitleComponent,
  TipsComponent,
  UnitSheetComponent,
] as const;

/** The entry of the container: for the construction unit, the supervision, the owner and a third party. */
@Component({ selector: 'measure-batchs-checks', imports: [BATCH_ENTRY], templateUrl: './batch-entry.html', styleUrl: './batch-entry.scss' })
export class MeasureBatchsChecksComponent extends BatchEntry {
  /**
   * No method of `BatchEntry` branches on this, so what it switches has to be switched in the
   * template.
   */
  protected readonly isSecond = false;
  protected readonly sources = PhotoSource.Camera + PhotoSource.Album;
  /**
   * `roleType` is set by a field initializer of `BatchEntry`, which runs before this one. The base
   * class must not read `role` in its own initializers, where it is still undefined.
   */
  protected readonly role = roleOf(this.roleType);
}

/** For the supervision and the owner's two departments, with one batch at a place. */
@Component({
  selector: 'measure-batchs-checks-v2',
  imports: [BATCH_ENTRY],
  templateUrl: './batch-entry.html',
  styleUrl: './batch-entry.scss',
})
export class MeasureBatchsChecksV2Component extends BatchEntry {
  protected readonly isSecond = true;
  protected readonly sources = PhotoSource.Camera;
  /**
   * The role is handed to `openBatch`, and its `party` names the summary fields for result, rate,
   * date and times that a save fills; without a party none of the four is written.
   */
  protected readonly role = roleInSecondEntry(this.roleType);
}
