/*
 * Lists the hazardous works held locally for one engineering and opens the detail of a chosen one.
 * On init the check's own rows and the server's are merged by upThenDown and kept in list. The
 * opener must set local and plan before init, since the query needs both.
 */
import { Component, OnInit, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { RISK_CONSTRUCTION_STATUS_LABELS, type RiskConstructionRecord } from '@api/records/equipment.record';
import type { PlanRecord } from '@api/records/plan.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { DayPipe } from '@shared/day.pipe';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { StackedPage } from '@shared/stacked-page';
import { ModalFrameComponent } from '@shared/pickers';
import { SiteTableComponent } from '../site-table.component';
import { LibraryDetailPage } from './library-detail.page';
import { upThenDown } from './taken-rows';

/** The hazardous works (危险性较大的分部分项) of a check's engineering. */
@Component({
  selector: 'danger-library-list',
  imports: [PAGE, DayPipe, ModalFrameComponent, SiteTableComponent],
  templateUrl: './danger-library-list.page.html',
})
export class DangerLibraryListPage implements OnInit {
  private readonly nav = inject(IonNav);
  private readonly place = new StackedPage();

  local!: SupervisionPlanPackage;
  plan!: Pick<PlanRecord, 'engineeringId'>;

  readonly statusLabels = RISK_CONSTRUCTION_STATUS_LABELS;
  /** Read once, so that a work keeps its place when it has been opened. */
  list: RiskConstructionRecord[] = [];

  ngOnInit(): void {
    // The test below is applied to both tables. A work that this check has changed comes from up,
    // and its row in down is left out.
    const { riskConstruction_up: up, riskConstruction_down: down } = this.local;
    // The server's table holds the works of the whole enterprise.
    upThenDown(up, down, ({ engineeringId }) => sameId(engineeringId, this.plan.engineeringId)).subscribe({
      next: (works) => (this.list = works),
      error: CoreService.error(),
    });
  }

  /**
   * Passes the list's own row, not a copy: the detail page writes a stored change back into this
   * object, and that is how the list shows a new status without reading again.
   */
  goDetail(item: RiskConstructionRecord): void {
    void openPage(this.nav, async () => LibraryDetailPage, { local: this.local, item });
  }

  close(): void {
    void this.place.close();
  }
}
