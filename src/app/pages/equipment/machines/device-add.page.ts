/*
 * Lists the jacking records of one machine, adds to them and deletes from them after a question.
 * add opens a small form in the page; sure appends a record made from its date and unit, and
 * cancel drops it. Both work on the array in item, and close finishes the picker with that same
 * array.
 */
import { Component, DestroyRef, ElementRef, inject } from '@angular/core';
import type { JackingRecord } from '@api/records/equipment.record';
import { CoreService } from '@core/core.service';
import { dayText } from '@core/values/day-text';
import { AppState } from '@platform/app-state';
import { frontOfScreen } from '@platform/front';
import { DayPipe } from '@shared/day.pipe';
import { FORM } from '@shared/forms';
import { PAGE } from '@shared/page';
import { TapOnceDirective } from '@shared/taps/tap-once.directive';
import { ModalFrameComponent, PickerPage } from '@shared/pickers';
import { Questions } from '@shared/questions';
import { EmptyStateComponent } from '@shared/states/empty-state.component';
import { SiteTableComponent } from '../site-table.component';

/** Before that of dialogs. */
const BACK_PRIORITY = 101;

/** The jacking records (顶升加节) of a machine. Changes the editor's own list, which the editor stores. */
@Component({
  selector: 'device-add',
  imports: [PAGE, FORM, DayPipe, EmptyStateComponent, ModalFrameComponent, SiteTableComponent, TapOnceDirective],
  templateUrl: './device-add.page.html',
  styleUrl: './device-add.page.scss',
})
export class DeviceAddPage extends PickerPage<JackingRecord[]> {
  private readonly questions = inject(Questions);

  item: JackingRecord[] = [];
  /** The machine. */
  id = '';

  /** Stays from one addition to the next. */
  addDate = dayText(new Date());
  addUnit = '';
  show = false;

  /**
   * inject works here because a constructor runs in an injection context. The result of
   * onBackButton goes to onDestroy, so the handler ends with the page.
   */
  constructor() {
    super();
    const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // show alone is not enough: with another dialog in front, the back button would close the
    // question hidden beneath it.
    const isAsking = () => this.show && !!frontOfScreen()?.contains(page);
    // The question in the page closes before the page, which is a dialog itself.
    inject(DestroyRef).onDestroy(inject(AppState).onBackButton(() => this.cancel(), BACK_PRIORITY, isAsking));
  }

  add(): void {
    this.addUnit = '';
    this.show = true;
  }

  cancel(): void {
    this.show = false;
  }

  sure(): void {
    this.show = false;
    // Appends in place, since a new array would part this page from the caller's list. The id is
    // made here, so the row has one before it is stored.
    this.item.push({
      id: CoreService.uuid(),
      equipmentRegistrationId: this.id,
      dsjJ_Time: this.addDate,
      dsjJ_Unit: this.addUnit,
      new: true,
    });
  }

  async del(record: JackingRecord): Promise<void> {
    const confirmed = await this.questions.confirm({ header: '删除该数据？', yes: '确定', deletes: true });
    // indexOf compares by reference, so record must be an element of item and not a copy.
    if (confirmed) this.item.splice(this.item.indexOf(record), 1);
  }

  /**
   * Closing hands back the list with its additions and deletions; the page has no separate step
   * that confirms them.
   */
  override close(): void {
    this.finish(this.item);
  }
}
