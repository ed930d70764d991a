import { Component } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import type { SupervisionPlanPackage } from '../plan-package';
import { type DetailRow, SuperviseDetailPage } from './supervise-detail.page';

/** The record of the server as a dialog, with a stack of its own for the pages that it opens. */
@Component({
  selector: 'approve-detail',
  imports: [IonNav],
  template: `<ion-nav [root]="page" [rootParams]="{ local, data, done }" />`,
})
export class ApproveDetailPage {
  readonly page = SuperviseDetailPage;
  local!: SupervisionPlanPackage;
  data!: DetailRow;
  done = false;
}
