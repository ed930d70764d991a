/*
 * Lists the problems of a review, opens one for its own decision, or closes or withdraws them all
 * together. ngOnInit builds the Decisions, and ionViewWillEnter reads the list on entering, so
 * what was decided on a detail page shows on the way back. The two bulk actions hand their write
 * and a new load() to storeDecision, which reads the list again even after a failed write. What
 * the bar offers follows from data alone.
 */
import { Component, OnInit, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { Observable, firstValueFrom, tap } from 'rxjs';
import { type ProblemRecord, ProblemStatus } from '@api/records/problem.record';
import { tellFailure } from '@core/messages';
import { sameId } from '@core/values/same-id';
import { whileMoving } from '@platform/movement';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { descriptionParts } from '@shared/sheets/document-rows';
import { Decisions } from '../decisions';
import type { ReviewPlanPackage } from '../package/review-plan-package';
import { isDocumentProblem } from '../problem.rules';
import { DecisionBarComponent, type Offer, WITHDRAW } from './decision-bar.component';
import { ProblemDocumentDetailPage } from './problem-document-detail.page';
import { storeDecision } from './store-decision';
import { SuperProblemViewDetailPage } from './super-problem-view-detail.page';

const CLOSE_ALL: Offer[] = [{ code: ProblemStatus.Closed, label: '一键关闭' }];
const WITHDRAW_ALL: Offer[] = [{ code: WITHDRAW, label: '一键撤销' }];

/** The problems of a downloaded review, to be decided one by one or all at once. */
@Component({
  selector: 'problemproject-component',
  imports: [PAGE, DecisionBarComponent],
  templateUrl: './problem-project.page.html',
  styleUrl: './problem-project.page.scss',
})
export class ProblemProjectPage implements OnInit {
  private readonly nav = inject(IonNav);

  local!: ReviewPlanPackage;
  planId!: string;

  /** Missing until the package has been read. */
  data?: ProblemRecord[];
  private decisions!: Decisions;

  ngOnInit(): void {
    // Can't be a field initialiser, since local and planId are only assigned after construction.
    // It has to come before the first load(), which uses it.
    this.decisions = new Decisions(this.local, this.planId);
  }

  ionViewWillEnter(): void {
    this.load().subscribe({ error: tellFailure('加载失败') });
  }

  load(): Observable<unknown> {
    // Filling data is a side effect of the stream, so a caller only has to subscribe or wait for
    // its end.
    return this.decisions.list().pipe(tap((rows) => (this.data = rows)));
  }

  /** All that is listed is closed, and so is an empty list. */
  get showButton(): boolean {
    // Before the first read data is undefined, which counts as not closed, so closing is offered.
    // Two rows of 4 and 4 give true, 4 and 2 give false.
    return !!this.data?.every((row) => this.isClosed(row));
  }

  get offers(): Offer[] {
    return this.showButton ? WITHDRAW_ALL : CLOSE_ALL;
  }

  isClosed({ compareValue }: ProblemRecord): boolean {
    return compareValue === ProblemStatus.Closed;
  }

  textOf({ problemDescription }: ProblemRecord): string | undefined {
    // A description of 临边+B1 reads 临边; the codes after the plus sign are left out.
    return descriptionParts(problemDescription).names;
  }

  godetails(row: ProblemRecord): void {
    const { local, planId } = this;
    // A document has to be read from the package before its page can open, so that path can fail
    // and needs the catch. Other problems open with the row at hand.
    if (isDocumentProblem(row)) whileMoving(() => this.openDocument(row)).catch(tellFailure('加载失败'));
    else void openPage(this.nav, async () => SuperProblemViewDetailPage, { data: row, local, planId });
  }

  closeProblem(): void {
    // Until the list has been read there is nothing to close, hence the empty list. The promise
    // can be dropped because storeDecision reports failures of both the write and the reading
    // itself.
    void storeDecision(this.decisions.closeAll(this.data ?? []), this.load());
  }

  revokeProblem(): void {
    void storeDecision(this.decisions.withdrawAll(this.data ?? []), this.load());
  }

  private async openDocument(problemData: ProblemRecord): Promise<void> {
    const { local, planId } = this;
    // The problem of a document bears the document's own id, which is how the two are matched.
    const data = await firstValueFrom(local.documets.find(({ id }) => sameId(id, problemData.id)));
    if (!data) return;
    // Needs the document's engineeringId, so it can't run beside the read above. No match is
    // allowed: the page takes its project as optional.
    const engineeringData = await firstValueFrom(local.project.find(({ id }) => sameId(id, data.engineeringId)));
    await openPage(this.nav, async () => ProblemDocumentDetailPage, { data, engineeringData, local, problemData, planId });
  }
}
