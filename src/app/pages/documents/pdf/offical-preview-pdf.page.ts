/*
 * Decides from the plan's type and its letter flag whether to fetch one PDF or two, and keeps them
 * in numbered fields. `do` then selects which of the pair is downloaded or printed. `ngOnInit` has
 * to settle `hasLetter` before it calls `lookups`, which reads it. The fetched files arrive
 * together, so the page fills in one step.
 */
import { Component, OnInit, inject, viewChild } from '@angular/core';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { Observable, forkJoin } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { PlanType } from '@api/records/plan.record';
import { OpinionLetterFlag } from '@api/records/routine.record';
import { AuthService } from '@auth/auth.service';
import { toast } from '@core/messages';
import { sameId } from '@core/values/same-id';
import { PAGE } from '@shared/page';
import { FilePdfPrintComponent, type PdfFile, PdfFiles } from '@shared/pdf';
import { BusyMarkComponent } from '@shared/states/busy-mark.component';
import { PdfPage } from './pdf-page';

/** The PDFs of a check: its record table, with the opinion letter where one was issued, or the record of a disclosure. */
@Component({
  selector: 'offical-preview-PDF',
  imports: [PAGE, BusyMarkComponent, FilePdfPrintComponent, IonSegment, IonSegmentButton],
  templateUrl: './offical-preview-pdf.page.html',
  styles: `
    ion-segment {
      max-width: 180px;
    }

    /* Keeps its pages and the place to which they were scrolled. */
    .away {
      visibility: hidden;
    }
  `,
})
export class OfficalPreviewPdfPage extends PdfPage implements OnInit {
  /** The plan's. */
  id!: string;
  type?: number;
  isOpinion?: number | null;

  /** The opinion letter where there are two documents, else the only one. */
  uniqueId1?: string;
  name1?: string;
  uniqueId2?: string;
  name2?: string;
  /** The first document is shown. */
  do = true;
  /**
   * Stays false for disclosures and reviews whatever `isOpinion` says.
   */
  hasLetter = false;
  title = '';

  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly files = inject(PdfFiles);
  /**
   * Neither query is required, so `print` does nothing when the viewer it picks is absent.
   */
  private readonly pprint1 = viewChild<FilePdfPrintComponent>('pprint1');
  private readonly pprint2 = viewChild<FilePdfPrintComponent>('pprint2');

  ngOnInit(): void {
    // Everything that is neither a disclosure nor a review counts as a check.
    const isCheck = !sameId(this.type, PlanType.Disclosure) && !sameId(this.type, PlanType.Review);
    this.hasLetter = isCheck && sameId(this.isOpinion, OpinionLetterFlag.Issued);
    // The title is set for a disclosure, a review, or a check flagged as having no letter. In the
    // remaining cases it keeps its empty start value.
    if (!isCheck || sameId(this.isOpinion, OpinionLetterFlag.None)) this.title = '预览';
    // `forkJoin` emits once all lookups have completed, and fails as a whole if one of them fails.
    // Positions matter: with a letter, `first` is the letter and `second` the table; otherwise
    // `first` is the only file and the second pair of fields becomes undefined.
    this.lookUp(forkJoin(this.lookups()), ([first, second]) => {
      [this.uniqueId1, this.name1] = [first.uniqueId, first.name];
      [this.uniqueId2, this.name2] = [second?.uniqueId, second?.name];
    });
  }

  Download(): void {
    if (this.do) this.share(this.name1, this.uniqueId1);
    else this.share(this.name2, this.uniqueId2);
  }

  share(name?: string, uniqueId?: string): void {
    // One share at a time: a tap during a running one gets a message and starts nothing.
    if (this.sharer.busy) toast('正在分享...');
    else this.sharer.share({ name, uniqueId });
  }

  print(): void {
    (this.do ? this.pprint1() : this.pprint2())?.print();
  }

  private lookups(): Observable<PdfFile>[] {
    const { api, files, id } = this;
    const { enterpriseId } = this.auth;
    // A disclosure has its own endpoint and leaves before the calls for the other plan types.
    if (sameId(this.type, PlanType.Disclosure)) {
      return [files.find(() => api.routineSupervision.getSupervisionDisclosureFile(enterpriseId, id, 'pdf'))];
    }
    // The last argument of `getRoutineFile` picks the letter with true and the table with false.
    // The prefixes keep the two apart for one plan: id 7 gives `supervisionyjs_7_pdf` and
    // `supervisionjlb_7_pdf`.
    const letter = files.find(() => api.businessPlan.getRoutineFile(enterpriseId, id, 'pdf', true), `supervisionyjs_${id}_pdf`);
    const table = files.find(() => api.businessPlan.getRoutineFile(enterpriseId, id, 'pdf', false), `supervisionjlb_${id}_pdf`);
    // The order is what `ngOnInit` unpacks. A review also ends here and gets the table alone.
    return this.hasLetter ? [letter, table] : [table];
  }
}
