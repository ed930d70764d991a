/*
 * Shows a downloaded plan with its sections and writes the plan-wide entries back through one
 * package object. That package is built once at the start, and every read and write here goes
 * through it, as it is also handed to the section page. Plan and sections are read again each time
 * the view is entered, so scores entered for a section show on the way back. The chosen day is
 * kept apart from the plan, because such a read replaces the plan object.
 */
import { Component, OnInit, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { filter, forkJoin, map, switchMap } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import type { InspectionPlanRecord } from '@api/records/inspection.record';
import type { LibraryCategoryRecord } from '@api/records/library.record';
import { AuthService } from '@auth/auth.service';
import { dayText } from '@core/values/day-text';
import { SAVE_FAILED, tellFailure } from '@core/messages';
import { FORM } from '@shared/forms';
import { saveForm } from '@shared/forms/save-form';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { PageReads } from '@shared/page-reads';
import { StackedPage } from '@shared/stacked-page';
import { Pickers, WriteRemarkPage } from '@shared/pickers';
import { inspectorNames, isScored } from '../inspection.rules';
import { InspectionPlanPackage } from '../package/inspection-plan-package';
import { requirePlan } from '../package/inspection-plan-table';
import { InspectCheckboxPage } from './inspect-checkbox.page';

/** The score sheet of a downloaded plan: the sections of its check table, and what is entered for the plan as a whole. */
@Component({
  selector: 'inspect-item',
  imports: [PAGE, FORM],
  templateUrl: './inspect-item.page.html',
  styleUrl: './inspect-item.page.scss',
})
export class InspectItemPage implements OnInit {
  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly nav = inject(IonNav);
  private readonly place = new StackedPage();
  private readonly reads = new PageReads();
  private readonly pickers = inject(Pickers);

  /** The plan's row in the list. */
  item!: InspectionPlanRecord;

  /**
   * Built in ngOnInit, since the field initialisers run before the page has its item.
   */
  private local!: InspectionPlanPackage;
  plan?: InspectionPlanRecord;
  categories: LibraryCategoryRecord[] = [];
  /** Outlasts the visit of a section; only 确定 stores it. */
  chosenDay?: string;

  /**
   * Only a missing choice falls back to the stored day. An emptied one, '', is not nullish and
   * shows as empty.
   */
  get checkDate(): string {
    return this.chosenDay ?? dayText(this.plan?.checkDate);
  }

  ngOnInit(): void {
    this.local = new InspectionPlanPackage(this.api, this.auth.enterpriseId, this.item.id, this.item.projectId);
  }

  ionViewWillEnter(): void {
    // forkJoin emits once both reads are done, so the plan and its sections change together.
    this.reads.read(forkJoin([this.local.Plan.stored().pipe(map(requirePlan)), this.local.sectionsOf(this.item)]), ([plan, sections]) => {
      this.plan = plan;
      this.categories = sections ?? [];
    });
  }

  isCheck(category: LibraryCategoryRecord): boolean {
    return isScored(this.plan, category);
  }

  joinUser(): string {
    return inspectorNames(this.plan?.planUsersDtos);
  }

  /**
   * The names shift on the way: what the section page calls item is the section, and this page's
   * item arrives there as data.
   */
  goto(category: LibraryCategoryRecord): void {
    void openPage(this.nav, async () => InspectCheckboxPage, { item: category, local: this.local, data: this.item });
  }

  /** The one entry that is stored without 确定. An emptied text changes nothing. */
  remarks(): void {
    // Held for the whole exchange, so the text goes to the plan it was opened for even if the view
    // has since read another copy. That copy's text changes only after enter has emitted, and a
    // failed write leaves the old one standing.
    const { plan } = this;
    if (!plan) return;
    this.pickers
      .open(WriteRemarkPage, { sel: plan.planServiceAddressText, title: '处理措施、整改要求' })
      .pipe(
        filter(Boolean),
        switchMap((text) => this.local.Plan.enter(plan, { planServiceAddressText: text }).pipe(map(() => text))),
      )
      .subscribe({ next: (text) => (plan.planServiceAddressText = text), error: tellFailure(SAVE_FAILED) });
  }

  save(): void {
    const { plan } = this;
    if (!plan) return;
    // An emptied day is falsy and gives way to the stored one: with '' chosen and 2026-03-07
    // stored, 2026-03-07 is written again.
    void saveForm(
      () => this.local.Plan.enter(plan, { checkDate: this.checkDate || plan.checkDate }),
      () => this.place.close(),
    );
  }
}
