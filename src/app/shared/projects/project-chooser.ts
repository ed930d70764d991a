import { Directive, OnInit, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { Observable, defer, finalize } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { AuthService } from '@auth/auth.service';
import { type UsableProject, supervisedProjects } from '@offline/supervised-projects';
import { PAGE } from '../page';
import { PageReads } from '../page-reads';
import { BusyMarkComponent } from '../states/busy-mark.component';
import { type ProjectNode, ownTeamFilter, projectTree } from './project-tree';
import { ProjectTreeComponent } from './project-tree.component';
import { TeamFilter } from './team-filter';

/** What the template `project-chooser.html` is made of. */
export const PROJECT_CHOOSER = [PAGE, BusyMarkComponent, ProjectTreeComponent] as const;
// The compiler looks for the members of the list where the list itself is imported from.
export { BusyMarkComponent, ProjectTreeComponent };

/** Begins a new task with the choice of its engineering. Its pages share the template `project-chooser.html`. */
@Directive()
export abstract class ProjectChooser implements OnInit {
  protected readonly api = inject(ApiRegistry);
  protected readonly auth = inject(AuthService);
  protected readonly nav = inject(IonNav);
  private readonly teamFilter = inject(TeamFilter);
  private readonly reads = new PageReads();

  /** Whether the tree can be narrowed to some teams. */
  readonly filtersTeams: boolean = true;
  project: ProjectNode[] = [];
  /** Begins with the user's own supervision team. */
  teamId: string | null = ownTeamFilter(this.auth.current()?.teams) ?? '';
  loading = false;

  abstract createPlan(engineering: UsableProject): void;

  ngOnInit(): void {
    const projects = supervisedProjects(this.api.regions, this.auth.enterpriseId);
    this.reads.read(this.withSpinner(projects), (rows) => (this.project = projectTree(rows)));
  }

  presentPopover(event: Event): void {
    this.teamFilter.choose(event, this.teamId).subscribe((teamId) => (this.teamId = teamId));
  }

  protected withSpinner<T>(work: Observable<T>): Observable<T> {
    return defer(() => {
      this.loading = true;
      return work.pipe(finalize(() => (this.loading = false)));
    });
  }
}
