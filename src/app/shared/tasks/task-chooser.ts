import { Directive, inject } from '@angular/core';
import { Observable, defer, filter } from 'rxjs';
import { projectOf } from '@api/records/plan.record';
import type { UsableProject } from '@offline/supervised-projects';
import { ProjectChooser } from '../projects/project-chooser';
import { Questions } from '../questions';
import { OneAtATime } from '../taps/one-at-a-time';
import { TaskSaver } from './task-saver';

/** All that the server needs to know of a new task. */
export interface NewTask {
  projectId: string;
  engineeringId: string;
  /** Open, for every kind of task. */
  status: 1;
}

/** Creates a task for the tapped engineering, once the user has confirmed it. Its pages share the template `project-chooser.html`. */
@Directive()
export abstract class TaskChooser extends ProjectChooser {
  private readonly questions = inject(Questions);
  private readonly taps = new OneAtATime();
  private readonly saver = new TaskSaver();

  /** The list from which the task is created. */
  list!: { createOnce(engineeringId: string, create: () => Observable<unknown>): Observable<unknown> };

  /** What the question calls the task. */
  protected abstract readonly kind: string;
  protected abstract create(task: NewTask): Observable<unknown>;

  createPlan({ id, parentId, name }: UsableProject): void {
    const message = `\u3000\u3000新建“${name ?? ''}”的${this.kind}？`;
    const question = defer(() => this.questions.confirm({ header: '新建任务', message, yes: '新建', stresses: /(?<=“)(.*)(?=”)/ }));
    const task: NewTask = { projectId: projectOf({ projectId: parentId, engineeringId: id }), engineeringId: id, status: 1 };
    const creation = this.list.createOnce(id, () => this.create(task));
    this.taps
      .run(question)
      .pipe(filter(Boolean))
      .subscribe(() => this.saver.create(this.withSpinner(creation)));
  }
}
