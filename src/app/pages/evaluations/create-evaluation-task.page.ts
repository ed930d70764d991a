/*
 * Supplies the shared task chooser with what an evaluation needs: its kind, no restriction to a
 * team, and the request that posts the new task.
 */
import { Component } from '@angular/core';
import { Observable } from 'rxjs';
import { CoreService } from '@core/core.service';
import { PROJECT_CHOOSER } from '@shared/projects/project-chooser';
import { type NewTask, TaskChooser } from '@shared/tasks';

/** Creates an evaluation for an engineering of any team. */
@Component({
  selector: 'create-duty',
  imports: [PROJECT_CHOOSER],
  templateUrl: '../../shared/projects/project-chooser.html',
})
export class CreateEvaluationTaskPage extends TaskChooser {
  override readonly filtersTeams = false;
  override teamId = null;
  protected readonly kind = '标准化参评任务';

  protected create(task: NewTask): Observable<unknown> {
    // The moment is written in UTC, so shortly after midnight in a zone ahead of it the text still
    // names the day before.
    const evaluationDate = new Date().toISOString();
    return this.api.routineSupervision.postStandardizationEvaluation(CoreService.enterpriseId, { ...task, evaluationDate });
  }
}
