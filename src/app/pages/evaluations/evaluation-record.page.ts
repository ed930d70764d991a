/*
 * Shows an evaluation as two blocks of labelled rows, one from the record handed in as `data`, the
 * other from server reads. The rows of the evaluation need no request and are set at once. Those
 * of the engineering start without answers and are replaced when all reads have completed.
 * `requests` gathers the reads, and `siteRows` turns their answers into rows.
 */
import { Component, OnInit } from '@angular/core';
import { defer, forkJoin, map } from 'rxjs';
import { DictionaryType } from '@api/records/dictionary.record';
import type { StandardizationEvaluationRecord } from '@api/records/evaluation.record';
import { projectOf } from '@api/records/plan.record';
import { dayText } from '@core/values/day-text';
import { regionEnterpriseId } from '@core/values/region-enterprise';
import { dictionaryLabel } from '@offline/data-dictionary';
import { OnlinePage } from '@shared/online-page';
import { PAGE } from '@shared/page';
import { type EngineeringData, type SheetRow, SheetRowsComponent, unitRows } from '@shared/sheets';
import { levelLabel } from './evaluation.rules';

/** The record sheet of an evaluation, saved or not: the engineering with its units, then what was found. */
@Component({
  selector: 'evaluation-record',
  imports: [PAGE, SheetRowsComponent],
  styles: `
    sheet-rows {
      --label-width: 6em;
      margin-bottom: 10px;
    }
  `,
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" aria-label="返回" /></ion-buttons>
        <ion-title>标准化考评记录表预览</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <sheet-rows [rows]="engineering" />
      <sheet-rows [rows]="evaluation" />
    </ion-content>
  `,
})
export class EvaluationRecordPage extends OnlinePage implements OnInit {
  data!: StandardizationEvaluationRecord;

  /**
   * Built from empty lists, so that the labels stand there before the answers come.
   */
  engineering = siteRows({ dictionary: [], units: [] });
  evaluation: SheetRow[] = [];

  ngOnInit(): void {
    // Taken from the record handed in and not from the server, so changes that aren't saved yet
    // appear as well.
    this.evaluation = [
      { label: '标准化等级', value: levelLabel(this.data) },
      { label: '备注', value: this.data.remark },
      { label: '参评部门', value: this.data.deptName },
      { label: '参评日期', value: dayText(this.data.evaluationDate) },
    ];
    // A client throws at once where an id is missing.
    const site = defer(() => forkJoin(this.requests()));
    // `forkJoin` gives one result after all of its requests have completed. If one of them fails,
    // none of the answers are used and the first rows stay.
    this.read(site, (answers) => (this.engineering = siteRows(answers)));
  }

  private requests() {
    const { regions, enterprises } = this.api;
    const { projectId, engineeringId } = this.data;
    // `projectOf` is called only where there is an engineering id; otherwise the missing id itself
    // is passed on.
    const project = engineeringId && projectOf({ projectId, engineeringId });
    // The engineering, its project and its units are read under this derived id, the dictionary
    // under the user's own enterprise.
    const region = regionEnterpriseId(this.auth.enterpriseId);
    return {
      data: regions.projectsGet(region, engineeringId).pipe(map((engineering) => engineering?.extend)),
      project: regions.projectsGet(region, project),
      units: regions.projectCompanyQuery(region, engineeringId),
      dictionary: enterprises.dataDictionary(this.auth.enterpriseId, DictionaryType.ImageProgress).pipe(map((entries) => entries ?? [])),
    };
  }
}

/** Name and address are the engineering's own, whatever their labels say. */
function siteRows({ data, dictionary, units }: EngineeringData): SheetRow[] {
  // `data` is undefined before the answers come, and also where the engineering has no `extend`.
  // The rows then keep their labels without a name or address.
  return [
    { label: '项目名称', value: data?.name },
    { label: '项目地址', value: data?.address },
    { label: '形象进度', value: dictionaryLabel(dictionary, DictionaryType.ImageProgress, data?.progressType) },
    ...unitRows(units, false),
  ];
}
