import { Component, OnInit, inject } from '@angular/core';
import {
  RISK_SUPERVISE_OPINIONS,
  type RiskSuperviseOpinion,
  type RiskSuperviseRecord,
  RiskSuperviseType,
} from '@api/records/equipment.record';
import { sameId } from '@core/values/same-id';
import { FORM } from '@shared/forms';
import { PAGE } from '@shared/page';
import { Pickers, SinglePickPage } from '@shared/pickers';
import { reduceToDays } from '../reduce-to-days';
import { HazardSummaryComponent } from './hazard-summary.component';
import { SupervisionForm } from './supervision-form';
import { isFiling, newSupervision } from './supervision.rules';

const QUESTIONS = {
  1: 'constructionApprovalStatus',
  2: 'supervisorApprovalStatus',
  3: 'expertReviewStatus',
  4: 'conclusion1',
  5: 'conclusion2',
} as const;

/** The whole form of a supervision record: a filing that has not been sent yet, or an acceptance. */
@Component({ selector: 'add-record', imports: [PAGE, FORM, HazardSummaryComponent], templateUrl: './add-record.page.html' })
export class AddRecordPage extends SupervisionForm implements OnInit {
  private readonly pickers = inject(Pickers);

  type: RiskSuperviseType = RiskSuperviseType.Filing;
  /** The caller's copy of the record to edit. */
  item?: RiskSuperviseRecord;

  saveData!: RiskSuperviseRecord;
  /** The key of the opinion that was chosen during this visit; the record keeps only the text. */
  private opinion?: number;

  ngOnInit(): void {
    this.saveData = this.item ?? newSupervision(this.type, this.library, this.auth.current());
    if (this.isFiling) reduceToDays(this.saveData, ['superviseDate1', 'projectSubmissionTime', 'superviseDate2']);
    if (this.isAcceptance) reduceToDays(this.saveData, ['recordCompletionTime', 'superviseDate2']);
  }

  get isFiling(): boolean {
    return isFiling(this);
  }

  get isAcceptance(): boolean {
    return sameId(this.type, RiskSuperviseType.Acceptance);
  }

  setStatus(question: keyof typeof QUESTIONS, code: number): void {
    this.saveData[QUESTIONS[question]] = code;
  }

  /** An acceptance has no first stage: its only supervisors are those who decide. */
  personSure(): void {
    this.chooseSupervisors(this.saveData, this.isFiling ? 1 : 2);
  }

  personSure1(): void {
    this.chooseSupervisors(this.saveData, 2);
  }

  selectOpinion(): void {
    this.pickers
      .open(SinglePickPage<RiskSuperviseOpinion>, { title: '监督意见', data: [...RISK_SUPERVISE_OPINIONS], sel: this.opinion })
      .subscribe((entry) => {
        if (!('key' in entry)) return;
        this.opinion = entry.key;
        this.saveData.supervisionOpinion = entry.value;
      });
  }

  sure(): void {
    this.storeRecord(this.saveData);
  }
}
