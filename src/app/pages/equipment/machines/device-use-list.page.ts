/*
 * Lists the machines of a local package and opens the editor for a chosen one. The list is read
 * again each time the page comes into view, so a machine saved in the editor shows its new values
 * on the way back. The editor is given the row and the same package, into which it stores its
 * result.
 */
import { Component, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import type { EquipmentRecord } from '@api/records/equipment.record';
import { CoreService } from '@core/core.service';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { DayPipe } from '@shared/day.pipe';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { StackedPage } from '@shared/stacked-page';
import { ModalFrameComponent } from '@shared/pickers';
import { EmptyStateComponent } from '@shared/states/empty-state.component';
import { SiteTableComponent } from '../site-table.component';
import { DeviceUseDetailPage } from './device-use-detail.page';
import { type StateColour, stateColour } from './machine.rules';

/** The machines on the site of a check (设备使用登记), coloured by their service life and deadlines. */
@Component({
  selector: 'device-use-list',
  imports: [PAGE, DayPipe, EmptyStateComponent, ModalFrameComponent, SiteTableComponent],
  templateUrl: './device-use-list.page.html',
})
export class DeviceUseListPage {
  private readonly nav = inject(IonNav);
  private readonly place = new StackedPage();

  local!: SupervisionPlanPackage;
  /**
   * Undefined until the first read has answered, which is not the same as an empty list.
   */
  data?: EquipmentRecord[];

  /** The list shows what is stored, and nothing else that was typed in the editor. */
  ionViewWillEnter(): void {
    this.local.equipment.findAll().subscribe({ next: (machines) => (this.data = machines), error: CoreService.error() });
  }

  setState(machine: EquipmentRecord): StateColour {
    // The clock is read at each call, so a colour can change although the machine has not.
    return stateColour(machine, new Date());
  }

  goDetail(item: EquipmentRecord): void {
    void openPage(this.nav, async () => DeviceUseDetailPage, { item, local: this.local });
  }

  close(): void {
    void this.place.close();
  }
}
