/*
 * Shows an enforcement document row by row, with the feedback and the decision on the problem
 * behind it. The rows are built twice: at once from the fields passed in, and again when the
 * dictionary has given the wording of the engineering type. If that read fails, the first rows
 * stay. The decision itself runs through DecisionPage, which gets its record from the problem
 * getter.
 */
import { Component, OnInit } from '@angular/core';
import { DictionaryType } from '@api/records/dictionary.record';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import type { ProblemRecord } from '@api/records/problem.record';
import type { ProjectExtend } from '@api/records/project.record';
import { CoreService } from '@core/core.service';
import { dictionaryLabel } from '@offline/data-dictionary';
import { PAGE } from '@shared/page';
import { SHEET, type SheetRow } from '@shared/sheets';
import { DecisionBarComponent } from './decision-bar.component';
import { DecisionPage } from './decision-page';
import { FeedbackAreaComponent } from './feedback-area.component';
import { reviewedDocumentRows } from './reviewed-document';

/** Decides on the problem behind an enforcement document. */
@Component({
  selector: 'problem-document-detail',
  imports: [PAGE, SHEET, DecisionBarComponent, FeedbackAreaComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" aria-label="返回" /></ion-buttons>
        <ion-title>文书详情</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <sheet-rows [rows]="rows" />
      <feedback-area [local]="local" [group]="groupId" [locked]="isClosed" [(remark)]="remark" />
    </ion-content>
    @if (groupId) {
      <ion-footer><decision-bar [offers]="offers" [outcome]="outcome" (chosen)="rectifyStatus($event)" /></ion-footer>
    }
  `,
})
export class ProblemDocumentDetailPage extends DecisionPage implements OnInit {
  data!: EnforcementDocumentRecord;
  /**
   * Missing where the package has no project for the document. The rows are then built without it,
   * and no type is looked up by name.
   */
  engineeringData?: ProjectExtend;
  problemData!: ProblemRecord;

  rows: SheetRow[] = [];

  /**
   * The decision is about problemData; data only supplies the rows shown.
   */
  protected get problem(): ProblemRecord {
    return this.problemData;
  }

  override ngOnInit(): void {
    const { data, engineeringData } = this;
    this.rows = reviewedDocumentRows(data, engineeringData);
    this.local.dataDictionary.findAll().subscribe({
      next: (dictionary) => {
        // Of two entries with one key the later counts.
        const type = dictionaryLabel(dictionary.reverse(), DictionaryType.EngineeringType, engineeringData?.type);
        // Builds all the rows anew, because reviewedDocumentRows alone knows which of them the
        // type's label belongs to.
        this.rows = reviewedDocumentRows(data, engineeringData, type);
      },
      error: CoreService.error(),
    });
    // Stands outside the subscription, so the decision does not depend on the dictionary being
    // read.
    super.ngOnInit();
  }
}
