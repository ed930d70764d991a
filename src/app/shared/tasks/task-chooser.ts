import { Directive, inject } from '@angular/core';
import { Observable, defer, filter, of, switchMap, tap } from 'rxjs';
import type { UsableProject } from '@offline/supervised-projects';
import { ProjectChooser } from '../projects/project-chooser';
import { Questions } from '../questions';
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
  private readonly saver = new TaskSaver();
  /** The engineerings for which a creation has failed. */
  private readonly failed = new Set<string>();

  /** The list from which the task is created. */
  list!: { hasNew(engineeringId: string): Observable<boolean> };

  /** What the question calls the task. */
  protected abstract readonly kind: string;
  protected abstract create(task: NewTask): Observable<unknown>;

  createPlan(selectData: UsableProject): void {
    const message = `\u3000\u3000新建“${selectData.name ?? ''}”的${this.kind}？`;
    const created = defer(() => this.questions.confirm({ header: '新建任务', message, yes: '新建', stresses: /(?<=“)(.*)(?=”)/ })).pipe(
      filter(Boolean),
      switchMap(() => this.createOnce({ projectId: selectData.parentId ?? '', engineeringId: selectData.id, status: 1 })),
    );
    this.saver.save(created, '创建失败');
  }

  /** The server gives the task its id. After a failure, which may have cost the answer alone, it is therefore looked for first. */
  private createOnce(task: NewTask): Observable<unknown> {
    const { engineeringId } = task;
    return (this.failed.has(engineeringId) ? this.list.hasNew(engineeringId) : of(false)).pipe(
      switchMap((created) => (created ? of(null) : this.create(task))),
      tap({ error: () => this.failed.add(engineeringId) }),
    );
  }
}
