/*
 * Takes the engineering the user picks and opens the page that creates a plan for it, handing over
 * the tree of teams along with the plan type and list name this page received.
 */
import { Component, OnInit } from '@angular/core';
import { map, shareReplay } from 'rxjs';
import type { PlanType } from '@api/records/plan.record';
import { CoreService } from '@core/core.service';
import { toastFailure } from '@core/messages';
import type { UsableProject } from '@offline/supervised-projects';
import { openPage } from '@shared/open-page';
import { whileInFront } from '@shared/taps/while-in-front';
import { teamTree } from '@shared/people';
import { PROJECT_CHOOSER, ProjectChooser } from '@shared/projects/project-chooser';
import { CreateTaskPage } from './create-task.page';

/** Chooses the engineering of a new plan. */
@Component({
  selector: 'create-plan',
  imports: [PROJECT_CHOOSER],
  templateUrl: '../../shared/projects/project-chooser.html',
})
export class CreatePlanPage extends ProjectChooser implements OnInit {
  type!: PlanType;
  /** The name of the list that will show the plan. */
  list!: string;

  /** Asked once, and again only after a failure. */
  private readonly teams = this.api.enterprises.teams(this.auth.enterpriseId).pipe(
    map((teams) => teamTree(teams, 'accountNumber')),
    shareReplay(1),
  );

  override ngOnInit(): void {
    super.ngOnInit();
    // Starts the request as the page opens, so the teams are often there by the time of the
    // choice. A failure here is reported and not final, since the next subscriber asks again.
    this.teams.subscribe({ error: CoreService.error() });
  }

  /**
   * The keys of the object must match the fields of CreateTaskPage, which reads them in its
   * ngOnInit.
   */
  createPlan(selectData: UsableProject): void {
    const { type, list } = this;
    this.withSpinner(this.teams.pipe(whileInFront())).subscribe({
      next: (teams) => void openPage(this.nav, async () => CreateTaskPage, { selectData, teams, type, list }),
      error: () => toastFailure('加载失败'),
    });
  }
}
