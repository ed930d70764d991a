/*
 * Lists the names of the projects it is given and opens the page of the one tapped. It reads
 * nothing from the server; `data` and `title` are set from outside.
 */
import { Component, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import type { ProjectMarkerRecord } from '@shared/maps';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { EmptyStateComponent } from '@shared/states/empty-state.component';
import { ProgressProjectNewPage } from './site/progress-project-new.page';

/** The projects of one warning level, as the map of the projects hands them over. */
@Component({
  selector: 'projects-list',
  imports: [PAGE, EmptyStateComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button text="" aria-label="返回" /></ion-buttons>
        <ion-title>{{ title }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @for (project of data; track project) {
        <button type="button" class="plain-row" (click)="gocompanydetail(project)">{{ project.name }}</button>
      } @empty {
        @if (data) {
          <empty-state />
        }
      }
    </ion-content>
  `,
})
export class ProjectsListPage {
  /**
   * While this is undefined the page stays blank. The empty state appears only for a list that is
   * there and has no projects.
   */
  data?: ProjectMarkerRecord[];
  title = '';

  private readonly nav = inject(IonNav);

  gocompanydetail(project: ProjectMarkerRecord): void {
    // `openPage` takes a function that promises the page, hence the `async` around a class that is
    // already imported.
    void openPage(this.nav, async () => ProgressProjectNewPage, { project });
  }
}
