import { Component } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import type { PlanRecord, PlanType } from '@api/records/plan.record';
import type { RoutineRecord } from '@api/records/routine.record';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { DailySuperviseRecordPage } from './daily-supervise-record.page';
import { type DetailRow, SuperviseDetailPage } from '../record/supervise-detail.page';

// Each dialog has a stack of its own for the pages that the record opens.

/** The record as entered on this device. */
@Component({
  selector: 'approve-sheet',
  imports: [IonNav],
  template: `<ion-nav [root]="page" [rootParams]="{ local, data, type, done, plan }" />`,
})
export class ApproveSheetPage {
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
export class ApproveDetailPage {
  protected readonly page = SuperviseDetailPage;
  local!: SupervisionPlanPackage;
  data!: DetailRow;
  done = false;
}
