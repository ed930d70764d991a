/*
 * Gives the shared task chooser its kind of task and the request that creates one. The page's look
 * comes from the common project chooser template.
 */
import { Component } from '@angular/core';
import { Observable } from 'rxjs';
import { PROJECT_CHOOSER } from '@shared/projects/project-chooser';
import { type NewTask, TaskChooser } from '@shared/tasks';

/** Chooses the engineering of a new state setting, and creates it. */
@Component({
  selector: 'create-duty',
  imports: [PROJECT_CHOOSER],
  templateUrl: '../../shared/projects/project-chooser.html',
})
export class CreateStateTaskPage extends TaskChooser {
  protected readonly kind = '状态设置';

  /**
   * Posts for the enterprise of the inherited auth service.
   */
  protected create(task: NewTask): Observable<unknown> {
    return this.api.routineSupervision.postEngStateSetting(this.auth.enterpriseId, task);
  }
}
