/*
 * Lists the locally stored documents of the plan's engineering and leads to the forms that add or
 * change them. A new document first needs an answer about its type, while a stored one brings its
 * own; both ways meet in `openForm`. The list is never edited in place: it is read from the store
 * again after a delete and whenever the page is entered.
 */
import { Component, Type, inject } from '@angular/core';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonNav } from '@ionic/angular/ion-nav';
import { finalize } from 'rxjs';
import { type EnforcementDocumentRecord, EnforcementDocumentType } from '@api/records/document.record';
import type { PlanRecord } from '@api/records/plan.record';
import { CoreService } from '@core/core.service';
import { SAVE_FAILED, tellFailure } from '@core/messages';
import { sameId } from '@core/values/same-id';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { Questions } from '@shared/questions';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { ModalFrameComponent } from '@shared/pickers';
import { documentName } from '@shared/sheets/document-rows';
import { EmptyStateComponent } from '@shared/states/empty-state.component';
import { StackedPage } from '@shared/stacked-page';
import { OrderRectificationWarningPage } from './form/order-rectification-warning.page';
import { OrderRectificationPage, OrderStopPage } from './form/order.pages';

const { Rectification, StopWork, BadBehaviour } = EnforcementDocumentType;

/** The documents that a supervisor can issue. Warning notices come only from the server. */
const FORMS: Readonly<Record<number, Type<unknown> | undefined>> = {
  [Rectification]: OrderRectificationPage,
  [StopWork]: OrderStopPage,
  [BadBehaviour]: OrderRectificationPage,
};

/** The documents of the check that is being carried out. */
@Component({
  selector: 'offical-add',
  imports: [PAGE, EmptyStateComponent, IonItemOption, IonItemOptions, IonItemSliding, ModalFrameComponent],
  templateUrl: './offical-add.page.html',
})
export class OfficalAddPage {
  /**
   * The opener must set this and `plan` before the page is entered, since `read` needs both at
   * once.
   */
  local!: SupervisionPlanPackage;
  plan!: PlanRecord;
  checkDate?: string;

  /** Missing until the package has been read. */
  data?: EnforcementDocumentRecord[];

  private readonly nav = inject(IonNav);
  private readonly place = new StackedPage();
  private readonly questions = inject(Questions);

  /**
   * Ionic calls this on every entry, including the return from a form, whereas `ngOnInit` would
   * run just once for a page that stays in the stack.
   */
  ionViewWillEnter(): void {
    this.read();
  }

  setName({ type }: EnforcementDocumentRecord): string {
    return documentName(type);
  }

  async newProblem(): Promise<void> {
    const type = await this.askForType();
    // Without a chosen type nothing opens. A new form gets `new` and the check date, where `goTo`
    // passes the stored record instead.
    if (type) this.openForm(type, { new: true, checkDate: this.checkDate });
  }

  goTo(data: EnforcementDocumentRecord): void {
    this.openForm(data.type, { data });
  }

  /**
   * `finalize` reads the list again after success and failure alike, so the page shows what the
   * store really holds.
   */
  delete({ id }: EnforcementDocumentRecord): void {
    this.local.localWenshu
      .delete(id)
      .pipe(finalize(() => this.read()))
      .subscribe({ error: tellFailure(SAVE_FAILED) });
  }

  close(): void {
    void this.place.close();
  }

  private read(): void {
    // Matches on the engineering and not on the plan, so documents from other plans of the same
    // engineering are listed too. After a failure the list is empty and no longer undefined, which
    // would mean that it is still being read.
    this.local.localWenshu
      .findAll(({ engineeringId }) => sameId(engineeringId, this.plan.engineeringId))
      .subscribe({ next: (rows) => (this.data = rows), error: CoreService.error(() => (this.data = [])) });
  }

  private askForType(): Promise<number | undefined> {
    // Object keys are text, hence the conversion. Integer-like keys come in ascending order, so
    // the offers follow the numbers of the types and not the order in which `FORMS` is written.
    const types = Object.keys(FORMS).map(Number);
    const offers = types.map((type) => ({ text: documentName(type), data: type }));
    return this.questions.offer(offers, '请选择文书类型');
  }

  private openForm(type: number, fields: object): void {
    const { local, plan } = this;
    // A type that `FORMS` lacks opens the warning page, which is how a notice from the server can
    // be viewed though it is not offered for issue. `fields` is spread last and would win over an
    // equal name before it.
    const form = FORMS[type] ?? OrderRectificationWarningPage;
    void openPage(this.nav, async () => form, { local, plan, type: Number(type), title: documentName(type), ...fields });
  }
}
