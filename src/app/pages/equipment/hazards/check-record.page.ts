/*
 * Shows the first stage of a supervision record as fixed rows and, while it is open, lets the
 * decision of the second stage be entered. On init the record is copied into detailData, which the
 * setters change, while the rows are built from the untouched item. Confirming hands the copy to
 * the base form for storing, or just closes when editing is off.
 */
import { Component, OnInit } from '@angular/core';
import type { RiskSuperviseRecord } from '@api/records/equipment.record';
import { dayText } from '@core/values/day-text';
import { FORM } from '@shared/forms';
import { PAGE } from '@shared/page';
import { SHEET, type SheetRow } from '@shared/sheets';
import { reduceToDays } from '../reduce-to-days';
import { HazardSummaryComponent } from './hazard-summary.component';
import { SupervisionForm } from './supervision-form';
import { ANSWERS, answerLabel, deciderFields, isDecided } from './supervision.rules';

/** Decides on a filing that the server has, or shows its settled decision. */
@Component({
  selector: 'check-record',
  imports: [PAGE, FORM, SHEET, HazardSummaryComponent],
  templateUrl: './check-record.page.html',
  styles: `
    sheet-rows {
      --label-width: 8.5em;
    }
  `,
})
export class CheckRecordPage extends SupervisionForm implements OnInit {
  item!: RiskSuperviseRecord;
  isEdit = false;

  detailData!: RiskSuperviseRecord;
  firstStage: SheetRow[] = [];
  decision: SheetRow[] = [];

  ngOnInit(): void {
    const { item } = this;
    // A decision without a supervisor starts with the signed-in user, but only in edit mode: a
    // settled decision that names nobody must go on naming nobody. Both branches copy, so choices
    // that are not confirmed do not reach the caller's item.
    this.detailData = this.isEdit && !item.supervisorId2 ? { ...item, ...deciderFields(this.auth.current()) } : { ...item };
    reduceToDays(this.detailData, ['superviseDate2']);
    this.firstStage = firstStageRows(item);
    // Stays empty while conclusion2 is null or 0.
    this.decision = isDecided(item) ? decisionRows(item) : [];
  }

  setStatus(code: number): void {
    this.detailData.conclusion2 = code;
  }

  personSure(): void {
    this.chooseSupervisors(this.detailData, 2);
  }

  /** A settled decision is an official record: looking at it must not send it again. */
  sure(): void {
    // canEdit goes into the stored row, so that isOpenToDecide lets this decision be changed later
    // although isDecided is then true.
    if (this.isEdit) this.storeRecord({ ...this.detailData, canEdit: true });
    else this.close();
  }
}

/**
 * An answer that was not given reads as the second one: an expertReviewStatus of null gives 未完成, a
 * missing conclusion1 gives 不符合.
 */
function firstStageRows(record: RiskSuperviseRecord): SheetRow[] {
  return [
    { label: '方案提交时间', value: dayText(record.projectSubmissionTime) },
    { label: '施工企业审批情况', value: answerLabel(ANSWERS.approval, record.constructionApprovalStatus) },
    { label: '监理企业审批情况', value: answerLabel(ANSWERS.approval, record.supervisorApprovalStatus) },
    { label: '专家评审情况', value: answerLabel(ANSWERS.approval, record.expertReviewStatus) },
    { label: '结论', value: answerLabel(ANSWERS.procedure, record.conclusion1) },
    { label: '监督员', value: record.supervisorName1 },
    { label: '监督日期', value: dayText(record.superviseDate1) },
  ];
}

function decisionRows(record: RiskSuperviseRecord): SheetRow[] {
  return [
    { label: '监督意见', value: record.supervisionOpinion },
    { label: '是否同意备案', value: answerLabel(ANSWERS.filing, record.conclusion2) },
    { label: '监督人', value: record.supervisorName2 },
    { label: '监督日期', value: dayText(record.superviseDate2) },
  ];
}
