/*
 * Shows the problems of one check in classes and leads to the form that adds or edits one. The
 * list is read from the package's localIssues_up table on each entry and again after a deletion,
 * so the form has nothing to hand back. Whoever opens the page has to set local and plan first,
 * since both are used without a check.
 */
import { Component, inject } from '@angular/core';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonNav } from '@ionic/angular/ion-nav';
import { addIcons } from 'ionicons';
import { ellipsisVertical } from 'ionicons/icons';
import { finalize } from 'rxjs';
import type { PlanRecord } from '@api/records/plan.record';
import type { ProblemRecord } from '@api/records/problem.record';
import { CoreService } from '@core/core.service';
import { SAVE_FAILED, tellFailure } from '@core/messages';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { SheetSectionComponent } from '@shared/sheets';
import { EmptyStateComponent } from '@shared/states/empty-state.component';
import { type ProblemClass, problemClasses } from './problem-classes';
import { ProblemDetailPage } from './problem-detail.page';

addIcons({ ellipsisVertical });

/** The problems that a check has registered so far (问题登记). */
@Component({
  selector: 'problem-add',
  imports: [PAGE, EmptyStateComponent, IonItemOption, IonItemOptions, IonItemSliding, SheetSectionComponent],
  templateUrl: './problem-add.page.html',
  styleUrl: './problem-add.page.scss',
})
export class ProblemAddPage {
  private readonly nav = inject(IonNav);

  local!: SupervisionPlanPackage;
  plan!: PlanRecord;

  classes: ProblemClass[] = [];
  isEmpty = false;

  /**
   * Runs on the way back from the form too, where ngOnInit would not run again, so a problem just
   * stored appears in the list.
   */
  ionViewWillEnter(): void {
    this.read();
  }

  /** Without a problem the form registers a new one. */
  open(data?: ProblemRecord): void {
    void openPage(this.nav, async () => ProblemDetailPage, { data, local: this.local, plan: this.plan });
  }

  /** Its photos stay in the package. */
  delete({ id }: ProblemRecord): void {
    // The list is read again after a failure as well as a success, so it shows what the table
    // holds either way.
    this.local.localIssues_up
      .delete(id)
      .pipe(finalize(() => this.read()))
      .subscribe({ error: tellFailure(SAVE_FAILED) });
  }

  private read(): void {
    this.local.localIssues_up.findAll().subscribe({
      next: (problems) => {
        this.classes = problemClasses(problems);
        // Counted on the problems, not on the classes: a single problem without tags gives no
        // class, yet the check is not empty.
        this.isEmpty = !problems.length;
      },
      error: CoreService.error(),
    });
  }
}
