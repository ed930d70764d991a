/*
 * Renders label and value rows about a hazardous work from its inputs and the units of the
 * project. The rows are a computed signal, so they are built again when an input is replaced or
 * when the units, read from the local table on init, arrive.
 */
import { Component, OnInit, computed, input, signal } from '@angular/core';
import { RISK_CONSTRUCTION_STATUS_LABELS, type RiskConstructionRecord } from '@api/records/equipment.record';
import { OrgType, type ProjectCompanyRecord, type ProjectExtend } from '@api/records/project.record';
import { CoreService } from '@core/core.service';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { unitOf } from '@shared/projects/project-tree';
import { type SheetRow, SheetRowsComponent } from '@shared/sheets';

/** Heads every form about a hazardous work: what it is, and who answers for it. */
@Component({ selector: 'hazard-summary', imports: [SheetRowsComponent], template: '<sheet-rows [rows]="rows()" />' })
export class HazardSummaryComponent implements OnInit {
  readonly local = input.required<SupervisionPlanPackage>();
  readonly library = input.required<RiskConstructionRecord>();
  readonly engineering = input<ProjectExtend>();

  /**
   * Empty until the table has been read; the optional chaining in the rows covers the time in
   * which no unit is found.
   */
  private readonly units = signal<ProjectCompanyRecord[]>([]);
  /**
   * Follows a replaced library, not a field changed inside the same object.
   */
  readonly rows = computed((): SheetRow[] => [
    { label: '危险源名称', value: this.library().name },
    { label: '施工单位', value: unitOf(this.units(), OrgType.Constructor)?.orgName },
    { label: '监理单位', value: unitOf(this.units(), OrgType.Supervisor)?.orgName },
    { label: '工程名称', value: this.engineering()?.name },
    { label: '危险源类型', value: this.library().categoryName },
    { label: '当前状态', value: RISK_CONSTRUCTION_STATUS_LABELS[this.library().status ?? ''] },
  ]);

  ngOnInit(): void {
    this.local()
      .projectCompany.findAll()
      .subscribe({ next: (units) => this.units.set(units), error: CoreService.error() });
  }
}
