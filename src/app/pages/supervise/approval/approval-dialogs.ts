import { Component, DestroyRef, Directive, ElementRef, inject, viewChild } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import type { PlanRecord, PlanType } from '@api/records/plan.record';
import type { RoutineRecord } from '@api/records/routine.record';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { AppState } from '@platform/app-state';
import { frontOfScreen } from '@platform/front';
import { closeTopPage } from '@shared/stacked-page';
import { DailySuperviseRecordPage } from './daily-supervise-record.page';
import { type DetailRow, SuperviseDetailPage } from '../record/supervise-detail.page';

/** Before the dialog itself, which would close with all its pages. */
const BACK_PRIORITY = 101;

/** A dialog with a stack of its own, for the pages that the record opens. */
@Directive()
abstract class ApprovalDialog {
  private readonly nav = viewChild.required(IonNav);
  private readonly pages = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.getElementsByClassName('ion-page');

  constructor() {
    const coversRecord = () => this.pages.length > 1 && frontOfScreen() === this.pages.item(this.pages.length - 1);
    inject(DestroyRef).onDestroy(inject(AppState).onBackButton(() => void closeTopPage(this.nav()), BACK_PRIORITY, coversRecord));
  }
}

/** The record as entered on this device. */
@Component({
  selector: 'approve-sheet',
  imports: [IonNav],
  template: `<ion-nav [root]="page" [rootParams]="{ local, data, type, done, plan }" />`,
})
export class ApproveSheetPage extends ApprovalDialog {
  protected readonly page = DailySuperviseRecordPage;
  local!: SupervisionPlanPackage;
  data!: RoutineRecord;
  type!: PlanType;
  done = false;
  plan!: PlanRecord;
}

/** The record as the server has it. */
@Component({
  selector: 'approve-detail',
  imports: [IonNav],
  template: `<ion-nav [root]="page" [rootParams]="{ local, data, done }" />`,
})
export class ApproveDetailPage extends ApprovalDialog {
  protected readonly page = SuperviseDetailPage;
  local!: SupervisionPlanPackage;
  data!: DetailRow;
  done = false;
}
