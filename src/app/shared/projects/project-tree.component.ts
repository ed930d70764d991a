import { Component, effect, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { type UsableProject } from '@offline/supervised-projects';
import { GroupFilterPipe, PinyinFilterPipe, SearchBarComponent } from '../search';
import { type ProjectNode, unfoldForSearch } from './project-tree';

/** Projects that unfold into their engineerings, with a search over both. */
@Component({
  selector: 'project-tree',
  imports: [GroupFilterPipe, IonIcon, PinyinFilterPipe, SearchBarComponent],
  templateUrl: './project-tree.component.html',
  styleUrl: './project-tree.component.scss',
})
export class ProjectTreeComponent {
  readonly projects = input.required<ProjectNode[]>();
  /** Ids of supervision teams, joined by ","; empty or null for no filter. */
  readonly teamId = input<string | null>();
  /** How many projects show before anything is typed. */
  readonly limit = input(50);
  /** The engineering that was tapped. */
  readonly chosen = output<UsableProject>();
  search = '';

  constructor() {
    // The projects may come when the search has already begun. Read without one too, else the effect never runs again.
    effect(() => {
      const projects = this.projects();
      if (this.search) unfoldForSearch(projects, this.search);
    });
  }

  outs(search: string): void {
    this.search = search;
    unfoldForSearch(this.projects(), search);
  }
}
