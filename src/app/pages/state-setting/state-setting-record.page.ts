/*
 * Fills the record sheet of one state setting in two steps. The sheet and the rows known from the
 * listed task are set at once; the project's name and address and the rows of the units follow
 * when both server answers are in. Both steps go through the same method, which builds the rows
 * anew from its arguments and the task.
 */
import { Component, OnInit } from '@angular/core';
import { forkJoin } from 'rxjs';
import { ENG_STATE_SET_STATUS_LABELS, type EngStateRecord, EngStateSetStatus } from '@api/records/eng-state.record';
import { projectOf } from '@api/records/plan.record';
import type { ProjectCompanyRecord, ProjectExtend } from '@api/records/project.record';
import { regionEnterpriseId } from '@core/values/region-enterprise';
import { sameId } from '@core/values/same-id';
import { engStateSheet, unitRows } from '@shared/sheets';
import { TASK_RECORD, TaskRecord } from '@shared/sheets/task-record';

/** The record sheet of a finished state setting. */
@Component({
  selector: 'daily-supervise-record',
  imports: [TASK_RECORD],
  templateUrl: '../../shared/sheets/task-record.html',
})
export class StateSettingRecordPage extends TaskRecord implements OnInit {
  /**
   * The inner `data` holds the ids for the server queries, `item` the listed task that the sheet
   * is made of. Both must be set before `ngOnInit` reads them.
   */
  data!: { data: Pick<EngStateRecord, 'projectId' | 'engineeringId'>; item: EngStateRecord };

  readonly title = '状态设置预览';

  ngOnInit(): void {
    const { data, item } = this.data;
    // A state without a label, such as a missing one, is shown as '其他'.
    this.sheet = engStateSheet(item, ENG_STATE_SET_STATUS_LABELS[Number(item.setStatus)] ?? '其他');
    // Gives the page its rows before any answer: the labels stand there with empty values, and a
    // failed read leaves them in place.
    this.show(undefined, []);

    const { regions } = this.api;
    const region = regionEnterpriseId(this.auth.enterpriseId);
    // `forkJoin` gives its pair only after both queries have answered, so the rows are replaced
    // once, not piece by piece.
    const answers = forkJoin([regions.projectsGet(region, projectOf(data)), regions.projectCompanyQuery(region, data.engineeringId)]);
    this.read(answers, ([project, units]) => this.show(project?.extend, units ?? []));
  }

  private show(project: ProjectExtend | null | undefined, units: ProjectCompanyRecord[]): void {
    const { setStatus, progressTypeDes } = this.data.item;
    // The list is replaced as a whole, so a second call can't double a row. A terminated
    // engineering gets no progress row.
    this.rows = [
      { label: '项目名称', value: project?.name },
      { label: '项目地址', value: project?.address },
      ...(sameId(setStatus, EngStateSetStatus.Terminated) ? [] : [{ label: '形象进度', value: progressTypeDes }]),
      ...unitRows(units, false),
    ];
  }
}
