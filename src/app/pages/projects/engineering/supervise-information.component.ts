/*
 * Lists the supervision records handed in by the parent and opens the sheet of the one that is
 * tapped. The type of the record decides which page that is. It makes no request of its own: the
 * documents for the sheet are picked from those the parent has already read.
 */
import { Component, inject, input } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import { PlanType } from '@api/records/plan.record';
import type { SupervisionRecordRow } from '@api/records/routine.record';
import { sameId } from '@core/values/same-id';
import { DayPipe } from '@shared/day.pipe';
import { openPage } from '@shared/open-page';
import { SuperviseTypePipe } from '@shared/lists/supervision-records';

/** The supervision records of an engineering in one table; the type of each leads to its sheet. */
@Component({
  selector: 'supervise-information',
  imports: [DayPipe, SuperviseTypePipe],
  host: { class: 'record-table' },
  styles: `
    .names {
      max-width: 10em;
      overflow: hidden;
      text-overflow: ellipsis;
    }
  `,
  templateUrl: './supervise-information.component.html',
})
export class SuperviseInformationComponent {
  readonly data = input<readonly SupervisionRecordRow[]>([]);
  /** All documents of the engineering. */
  readonly document = input<readonly EnforcementDocumentRecord[]>([]);
  readonly engineeringId = input<string>();

  private readonly nav = inject(IonNav);

  goDetail(data: SupervisionRecordRow): void {
    const fields = { data, engineeringId: this.engineeringId() };
    // A review has a page of its own, which gets the record and the engineering's id but no
    // documents.
    if (data.type === PlanType.Review) {
      void openPage(this.nav, async () => (await import('@pages/review')).PlanDoneDetailPage, fields);
      return;
    }
    // A document belongs to the record whose id it carries in `bid`. With no match the sheet gets
    // an empty list, not undefined.
    const document = this.document().filter(({ bid }) => sameId(bid, data.id));
    void openPage(this.nav, async () => (await import('@pages/supervise/pages')).SuperviseDetailPage, { ...fields, document });
  }
}
