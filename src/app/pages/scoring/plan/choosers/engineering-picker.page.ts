/*
 * Loads the supervised projects of the enterprise that `AuthService` names, shows them as a tree
 * and closes the page with the engineering that is tapped. The rows go from `supervisedProjects`
 * through `reads` and `projectTree` into `project`, which the template passes to the tree
 * component, while `loading` keeps the busy mark beside it.
 */
import { Component, OnInit, inject } from '@angular/core';
import { finalize } from 'rxjs';
import { RegionsApi } from '@api/clients/regions.api';
import { AuthService } from '@auth/auth.service';
import { type UsableProject, supervisedProjects } from '@offline/supervised-projects';
import { PAGE } from '@shared/page';
import { PageReads } from '@shared/page-reads';
import { ModalFrameComponent, PickerPage } from '@shared/pickers';
import { type ProjectNode, projectTree } from '@shared/projects/project-tree';
import { ProjectTreeComponent } from '@shared/projects/project-tree.component';
import { BusyMarkComponent } from '@shared/states/busy-mark.component';

/** Chooses an engineering among those of all teams. */
@Component({
  selector: 'create-plan',
  imports: [PAGE, BusyMarkComponent, ModalFrameComponent, ProjectTreeComponent],
  template: `
    <modal-frame heading="工程列表" [action]="null" (back)="close()" />
    <ion-content>
      <project-tree [projects]="project" (chosen)="createPlan($event)" />
      @if (loading) {
        <busy-mark />
      }
    </ion-content>
  `,
})
export class EngineeringPickerPage extends PickerPage<UsableProject> implements OnInit {
  private readonly regions = inject(RegionsApi);
  private readonly auth = inject(AuthService);
  private readonly reads = new PageReads();

  project: ProjectNode[] = [];
  /**
   * True from the start and set back once, as the load runs only in `ngOnInit`.
   */
  loading = true;

  ngOnInit(): void {
    // `finalize` runs on completion, on an error and on unsubscribing, so the busy mark also goes
    // when the load fails.
    const projects = supervisedProjects(this.regions, this.auth.enterpriseId).pipe(finalize(() => (this.loading = false)));
    // Each emission builds the whole tree anew and replaces the one on display.
    this.reads.read(projects, (rows) => (this.project = projectTree(rows)));
  }

  createPlan(engineering: UsableProject): void {
    this.finish(engineering);
  }
}
