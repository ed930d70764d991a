import { Component, DestroyRef, OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { forkJoin } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { ENG_STATE_SET_STATUS_LABELS, type EngStateRecord, EngStateSetStatus } from '@api/records/eng-state.record';
import type { ProjectCompanyRecord, ProjectExtend } from '@api/records/project.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { toast } from '@core/messages';
import { regionEnterpriseId } from '@core/region-enterprise';
import { sameId } from '@core/same-id';
import { PAGE } from '@shared/page';
import { SHEET, type SheetRow, type TaskSheet, TaskSheetComponent, engStateSheet, unitRows } from '@shared/sheets';

/** The record sheet of a finished state setting. */
@Component({
  selector: 'daily-supervise-record',
  imports: [PAGE, SHEET, TaskSheetComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" aria-label="返回" /></ion-buttons>
        <ion-title>状态设置预览</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <sheet-rows [rows]="rows" />
      <task-sheet [sheet]="sheet" />
    </ion-content>
  `,
})
export class StateSettingRecordPage implements OnInit {
  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly destroyed = inject(DestroyRef);

  data!: { data: Pick<EngStateRecord, 'projectId' | 'engineeringId'>; item: EngStateRecord };

  rows: SheetRow[] = [];
  sheet!: TaskSheet;

  ngOnInit(): void {
    const { data, item } = this.data;
    this.sheet = engStateSheet(item, ENG_STATE_SET_STATUS_LABELS[Number(item.setStatus)] ?? '其他');
    this.show(undefined, []);

    const { regions } = this.api;
    const region = regionEnterpriseId(this.auth.enterpriseId);
    forkJoin([regions.projectsGet(region, data.projectId), regions.projectCompanyQuery(region, data.engineeringId)])
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe({
        next: ([project, units]) => this.show(project?.extend, units ?? []),
        error: CoreService.error(() => toast('加载失败')),
      });
  }

  private show(project: ProjectExtend | null | undefined, units: ProjectCompanyRecord[]): void {
    const { setStatus, progressTypeDes } = this.data.item;
    this.rows = [
      { label: '项目名称', value: project?.name },
      { label: '项目地址', value: project?.address },
      ...(sameId(setStatus, EngStateSetStatus.Terminated) ? [] : [{ label: '形象进度', value: progressTypeDes }]),
      ...unitRows(units, false),
    ];
  }
}
