/*
 * Edits one hazardous work and lists the supervision records about it. The page works on a copy of
 * the list's row and remembers its text; closing compares the two, stores a changed work through
 * takeUp and then copies it back into the list's row. The records are read again whenever the page
 * is entered, so that what a pushed form has stored appears.
 */
import { Component, OnInit } from '@angular/core';
import { finalize, forkJoin, lastValueFrom } from 'rxjs';
import {
  RISK_CONSTRUCTION_STATUS_LABELS,
  RISK_SUPERVISE_TYPE_LABELS,
  type RiskConstructionRecord,
  type RiskConstructionStatus,
  type RiskSuperviseRecord,
  RiskSuperviseType,
} from '@api/records/equipment.record';
import type { ProjectExtend } from '@api/records/project.record';
import { CoreService } from '@core/core.service';
import { SAVE_FAILED, tellFailure } from '@core/messages';
import { toText } from '@core/local/row-text';
import { sameId } from '@core/values/same-id';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { whileMoving } from '@platform/movement';
import { DayPipe } from '@shared/day.pipe';
import { FORM, FormPage } from '@shared/forms';
import { type LaterPage, openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { type Answer, AnswerSheetComponent, ModalFrameComponent, answersOf } from '@shared/pickers';
import { SHEET, type SheetRow } from '@shared/sheets';
import { reduceToDays } from '../reduce-to-days';
import { SiteTableComponent } from '../site-table.component';
import { AddRecordPage } from './add-record.page';
import { CheckRecordPage } from './check-record.page';
import { isFiling, isOpenToDecide, resultLabel } from './supervision.rules';
import { takeUp, upThenDown } from './taken-rows';

/** One hazardous work with its supervision records (分部分项详情). It has no 确定: leaving stores a changed work. */
@Component({
  selector: 'library-detail',
  imports: [PAGE, FORM, SHEET, AnswerSheetComponent, DayPipe, ModalFrameComponent, SiteTableComponent],
  templateUrl: './library-detail.page.html',
})
export class LibraryDetailPage extends FormPage implements OnInit {
  local!: SupervisionPlanPackage;
  /** At first the list's own row, then a copy of it. */
  item!: RiskConstructionRecord;

  readonly statusLabels = RISK_CONSTRUCTION_STATUS_LABELS;
  readonly typeLabels = RISK_SUPERVISE_TYPE_LABELS;
  readonly statuses = answersOf(this.statusLabels);
  readonly resultLabel = resultLabel;
  engineering?: ProjectExtend;
  informations: RiskSuperviseRecord[] = [];
  /** The statuses are offered. */
  show = false;
  /**
   * The list's own row. It is changed only after the write has succeeded, so the list does not
   * show a status that was not stored.
   */
  private listed!: RiskConstructionRecord;
  /** The work as the page began with it. */
  private begun = '';

  ngOnInit(): void {
    this.listed = this.item;
    this.item = { ...this.item };
    // Must come before begun is taken: otherwise shortening a time to its day would count as a
    // change, and closing an untouched page would store the work.
    reduceToDays(this.item, ['registrationTime', 'estimateConstructionTime']);
    this.begun = toText(this.item);
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.read();
  }

  get rows(): SheetRow[] {
    return [
      { label: '工程名称', value: this.engineering?.name },
      { label: '危险源类型', value: this.item.categoryName },
      { label: '二级分类', value: this.item.libraryName },
      { label: '危险源名称', value: this.item.name },
    ];
  }

  /**
   * Changes the copy alone; the status is stored when the page closes.
   */
  select({ key }: Answer): void {
    this.item.status = key as RiskConstructionStatus;
    this.show = false;
  }

  /**
   * Passes no item, which makes the form begin a new record.
   */
  addInformation(): void {
    this.push(async () => AddRecordPage, { type: RiskSuperviseType.Filing });
  }

  /** Once the server has a filing, only its decision is open. */
  goTo(record: RiskSuperviseRecord): void {
    // The form gets a copy, so an edit that is given up leaves the listed record alone.
    const item = { ...record };
    // A filing with new set opens the whole form again. Without new it opens the decision page,
    // editable while conclusion2 is null or 0, or while canEdit is set. Any other type opens the
    // whole form.
    if (isFiling(item) && !item.new) this.push(async () => CheckRecordPage, { item, isEdit: isOpenToDecide(item) });
    else this.push(async () => AddRecordPage, { item, type: item.type });
  }

  /**
   * Deletes from the check's own table only: if the server's table has a row with the same id,
   * that one is listed again. finalize reads the list after a failure too.
   */
  delete({ id }: RiskSuperviseRecord): void {
    this.local.riskSupervise_up
      .delete(id)
      .pipe(finalize(() => this.read()))
      .subscribe({ error: tellFailure(SAVE_FAILED) });
  }

  /** A device that takes nothing must not keep the user on this page. */
  override close(): void {
    const { local, item, listed } = this;
    void whileMoving(async () => {
      if (toText(item) !== this.begun) {
        const write = takeUp(local.riskConstruction_up, local.riskConstruction_down, item);
        // The failure handler is the second argument of then, so a failed write skips the copy
        // into listed, and leave still runs.
        await lastValueFrom(write).then(() => Object.assign(listed, item), tellFailure(SAVE_FAILED));
      }
      await this.leave();
    });
  }

  private read(): void {
    const { local, item } = this;
    // Both the category and the work's id must match for a record to be listed.
    const isAbout = ({ categoryId, riskRelationId }: RiskSuperviseRecord) =>
      sameId(categoryId, item.categoryId) && sameId(riskRelationId, item.id);
    // Object.assign writes the results to the fields of the same names, so these keys must stay
    // engineering and informations.
    forkJoin({
      engineering: local.project.find(({ id }) => sameId(id, item.engineeringId)),
      informations: upThenDown(local.riskSupervise_up, local.riskSupervise_down, isAbout),
    }).subscribe({ next: (found) => Object.assign(this, found), error: CoreService.error() });
  }

  /**
   * NoInfer lets load alone settle the type Page, so fields is checked against the page that
   * opens. engineering is undefined until read has finished.
   */
  private push<Page>(load: LaterPage<Page>, fields: Partial<NoInfer<Page>>): void {
    void openPage(this.nav, load, { engineering: this.engineering, library: this.item, local: this.local, ...fields });
  }
}
