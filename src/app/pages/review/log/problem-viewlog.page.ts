import { Component } from '@angular/core';
import { ValueDataType } from '@api/records/batch.record';
import type { Code, Labels } from '@api/records/code-table';
import { sameId } from '@core/values/same-id';
import { PAGE } from '@shared/page';
import { EmptyStateComponent } from '@shared/states/empty-state.component';
import { type LogStep, LogTimelineComponent } from './log-timeline.component';

type Values = (string | number)[] | null;

/** A step in the rectification of a problem that a measurement has found. */
export interface MeasureProblemLogRecord {
  /** A code of `MEASURE_PROBLEM_LOG_STATUS_LABELS`. */
  status: Code;
  creationTime?: string | Date | null;
  creatorUserName?: string | null;
  enterpriseName?: string | null;
  /** What was measured in this step. */
  values?: Values;
  groupId?: string | null;
  remark?: string | null;
}

const MEASURE_PROBLEM_LOG_STATUS_LABELS: Labels = {
  1: '提交整改',
  2: '退回整改',
  4: '关闭问题',
  8: '无法整改',
  16: '反馈错误',
  32: '分工配置',
  1024: '问题创建',
};
const CLOSED = 4;
/** The type of batch of 日常质量实测. */
const QUALITY = 1;
/** The formula of a target that passes or fails without a value. */
const MAIN_CONTROL = 1;

/** The history of a problem that a measurement has found. Loads nothing: it shows what it is given. Nothing leads here yet. */
@Component({
  selector: 'problem-viewlog',
  imports: [PAGE, EmptyStateComponent, LogTimelineComponent],
  styles: `
    log-timeline {
      --latest: #ff9500;
    }
  `,
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" aria-label="返回" /></ion-buttons>
        <ion-title>问题日志</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @if (recordList.length) {
        <log-timeline [steps]="steps" />
      } @else {
        <empty-state />
      }
    </ion-content>
  `,
})
export class ProblemViewlogPage {
  data: { batchType?: Code; tag_Formula?: Code; dataType?: Code } = { batchType: 2 };
  /** What was measured; each with its values in the order of the steps. */
  items?: { rectifyRecords?: { values?: Values }[] | null }[] | null;
  recordList: MeasureProblemLogRecord[] = [{ status: CLOSED, creationTime: new Date() }];

  get steps(): LogStep[] {
    return this.recordList.map((entry, index) => ({
      ...entry,
      actor: `${entry.creatorUserName ?? ''}-${entry.enterpriseName ?? ''}`,
      action: MEASURE_PROBLEM_LOG_STATUS_LABELS[entry.status],
      caption: this.valuesOf(entry, index),
      // A remark with braces is data that the server keeps there, and nothing to read.
      remark: entry.remark?.includes('{') ? null : entry.remark,
      ends: sameId(entry.status, CLOSED),
    }));
  }

  private valuesOf({ values }: MeasureProblemLogRecord, step: number): string | undefined {
    const { data, items } = this;
    const hasValues =
      sameId(data.batchType, QUALITY) && sameId(data.dataType, ValueDataType.Measured) && !sameId(data.tag_Formula, MAIN_CONTROL);
    if (!hasValues || !values?.length || !items?.length) return undefined;
    const lists = items.length === 1 ? [values] : items.map(({ rectifyRecords }) => rectifyRecords?.[step]?.values ?? []);
    return `录入测量值：${lists.map((list) => list.join(',')).join('/')}`;
  }
}
