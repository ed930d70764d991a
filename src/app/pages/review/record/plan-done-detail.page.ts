import { Component, OnInit, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { ApiRegistry } from '@api/api-registry';
import { PlanType } from '@api/records/plan.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { openPage } from '@shared/open-page';
import { withRenderer } from '@shared/pdf/with-renderer';
import { PAGE } from '@shared/page';
import { PickerPage } from '@shared/pickers';
import { SHEET } from '@shared/sheets';
import { LoadStateComponent } from '@shared/states/load-state.component';
import { StackedPage } from '@shared/stacked-page';
import type { ReviewPlanPackage } from '../package/review-plan-package';
import { reviewSheet, sheetOnDevice, sheetOnServer } from './review-sheet';

/** The record sheet of a review: a page of the stack, or a dialog that answers with the approval of the plan's end. */
@Component({
  selector: 'plan-done-detail',
  imports: [PAGE, SHEET, LoadStateComponent],
  templateUrl: './plan-done-detail.page.html',
  styleUrl: './plan-done-detail.page.scss',
})
export class PlanDoneDetailPage extends PickerPage<true> implements OnInit {
  /** The plan, or its row in a table of supervision records. */
  data!: { id: string; engineeringId?: string };
  /** With its package the review is shown as it will be sent, else as the server has it. */
  local?: ReviewPlanPackage;
  /** The plan is to be finished. */
  done = false;
  /** Of a row that does not name its engineering. */
  engineeringId?: string;

  sheet = reviewSheet();
  loaded = false;
  failed = false;

  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly nav = inject(IonNav, { optional: true });
  private readonly place = new StackedPage();

  ngOnInit(): void {
    this.load();
  }

  load(): void {
    const { data, local } = this;
    this.failed = false;
    const sheet = local
      ? sheetOnDevice(local)
      : sheetOnServer(this.api, this.auth.enterpriseId, data.id, data.engineeringId || this.engineeringId);
    sheet.subscribe({
      next: (filled) => {
        this.sheet = filled;
        this.loaded = true;
      },
      error: CoreService.error(() => (this.failed = true)),
    });
  }

  donePlan(): void {
    this.finish(true);
  }

  officalPreviewPDF(): void {
    const preview = withRenderer(async () => (await import('@pages/documents')).OfficalPreviewPdfPage);
    void openPage(this.nav!, preview, {
      id: this.data.id,
      type: PlanType.Review,
    });
  }

  override close(): void {
    if (this.done) super.close();
    else void this.place.close();
  }
}
