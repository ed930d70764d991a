import { Component, DestroyRef, OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { defer, forkJoin, map } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { DictionaryType } from '@api/records/dictionary.record';
import type { StandardizationEvaluationRecord } from '@api/records/evaluation.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { dayText } from '@core/day-text';
import { toast } from '@core/messages';
import { regionEnterpriseId } from '@core/region-enterprise';
import { dictionaryLabel } from '@offline/data-dictionary';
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
export class EvaluationRecordPage implements OnInit {
  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly destroyed = inject(DestroyRef);

  data!: StandardizationEvaluationRecord;

  engineering = siteRows({ dictionary: [], units: [] });
  evaluation: SheetRow[] = [];

  ngOnInit(): void {
    this.evaluation = [
      { label: '标准化等级', value: levelLabel(this.data) },
      { label: '备注', value: this.data.remark },
      { label: '参评部门', value: this.data.deptName },
      { label: '参评日期', value: dayText(this.data.evaluationDate) },
    ];
    // A client throws at once where an id is missing.
    defer(() => forkJoin(this.requests()))
      .pipe(map(siteRows), takeUntilDestroyed(this.destroyed))
      .subscribe({ next: (rows) => (this.engineering = rows), error: CoreService.error(() => toast('加载失败')) });
  }

  private requests() {
    const { regions, enterprises } = this.api;
    const { projectId, engineeringId } = this.data;
    const region = regionEnterpriseId(this.auth.enterpriseId);
    return {
      data: regions.projectsGet(region, engineeringId).pipe(map((engineering) => engineering?.extend)),
      project: regions.projectsGet(region, projectId),
      units: regions.projectCompanyQuery(region, engineeringId),
      dictionary: enterprises.dataDictionary(this.auth.enterpriseId, DictionaryType.ImageProgress).pipe(map((entries) => entries ?? [])),
    };
  }
}

/** Name and address are the engineering's own, whatever their labels say. */
function siteRows({ data, dictionary, units }: EngineeringData): SheetRow[] {
  return [
    { label: '项目名称', value: data?.name },
    { label: '项目地址', value: data?.address },
    { label: '形象进度', value: dictionaryLabel(dictionary, DictionaryType.ImageProgress, data?.progressType) },
    ...unitRows(units, false),
  ];
}
