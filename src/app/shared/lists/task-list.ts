import { DestroyRef, Directive, OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonNav } from '@ionic/angular/ion-nav';
import { Observable, Subject, Subscription, defer, filter, finalize, switchMap, tap } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import type { PagedResultRecord } from '@api/records/paged-result.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { EventBus } from '@core/event-bus';
import { goneAlready } from '@core/gone-already';
import { tellFailure, toast, toastFailure } from '@core/messages';
import { PageReads } from '../page-reads';
import { Questions } from '../questions';
import { ListedCreations, beginTask } from '../tasks/begun-plans';
import { savedLate, taskActions } from '../tasks/task-saver';
import { DonePages, newestFirst } from './done-pages';

interface ListedTask {
  id: string;
  engineeringId?: string | null;
  engineeringName?: string | null;
  creationTime?: string | null;
}

/** The server has a task as finished, or as deleted. The list that asked for it may have been left, and another one entered. */
const ended = new Subject<{ id: string; finished: boolean }>();

/**
 * The list of the tasks of one kind that are kept on the server alone. Its pages share the template `task-list.html`, which
 * is made of `PLAN_LIST`; each says how its tasks are read, which pages show them, and how they are finished.
 */
@Directive()
export abstract class TaskList<Task extends ListedTask> implements OnInit {
  protected readonly api = inject(ApiRegistry);
  protected readonly auth = inject(AuthService);
  protected readonly nav = inject(IonNav);
  protected readonly questions = inject(Questions);
  protected readonly reads = new PageReads();
  private readonly creations = new ListedCreations(this.reads, () => this.do);
  private refreshing?: Subscription;

  /** The code of the list's tile; it filters nothing. */
  type?: number;

  abstract readonly title: string;
  /** Whether the server hands out the finished tasks in pages. */
  readonly hasPages: boolean = true;
  protected readonly deleteQuestion: string = '是否删除该任务';
  protected readonly finishFailed: string = '计划完成失败';

  dPlan: Task[] = [];
  readonly donePlan = new DonePages<Task>(
    (skip, limit) => this.withSpinner(this.finishedTasks(skip, limit)),
    newestFirst((task) => this.finishedOn(task)),
  );
  /** The open tasks are shown, not the finished ones. */
  do = true;
  loading = false;

  abstract creatPlan(): void;
  abstract watch(task: Task): void;
  /** The day that a finished row shows, and is ordered by. */
  abstract finishedOn(task: Task): string | null | undefined;
  protected abstract openForm(task: Task): void;
  protected abstract openTasks(): Observable<Task[]>;
  /** May bring those of others, too. */
  protected openTasksOf(_engineeringId: string): Observable<Task[]> {
    return this.openTasks();
  }
  protected abstract finishedTasks(skip: number, limit: number): Observable<PagedResultRecord<Task>>;
  protected abstract remove(task: Task): Observable<unknown>;
  /** Gives the task once the server has it as finished, or nothing where the user thinks better of it. */
  protected abstract finish(task: Task): Observable<Task>;

  constructor() {
    const events = inject(EventBus);
    inject(DestroyRef).onDestroy(() => events.emit('offline:refresh', {}));
    savedLate.pipe(takeUntilDestroyed()).subscribe(() => this.doRefresh());
    ended.pipe(takeUntilDestroyed()).subscribe(({ id, finished }) => this.drop(id, finished));
  }

  ngOnInit(): void {
    this.doPlan();
  }

  ionViewWillEnter(): void {
    this.doRefresh();
  }

  /** The day that an open row shows, and is ordered by. */
  openedOn(task: Task): string | null | undefined {
    return task.creationTime;
  }

  /** @param open the tab of the open tasks was tapped, or that of the finished ones */
  choose(open: boolean): void {
    this.do = open;
    this.creations.confirm();
    if (!open) this.donePlan.retry();
  }

  doRefresh(): void {
    const tell = this.creations.ask(this.title);
    this.refreshing?.unsubscribe();
    this.refreshing = this.read(this.openTasks()).subscribe({
      next: (tasks) => {
        this.dPlan = [...tasks].sort(newestFirst((task) => this.openedOn(task)));
        tell(tasks);
      },
      error: CoreService.error(),
    });
  }

  /** Creates a task for an engineering, unless one that was begun before has come, or is still on its way. */
  createOnce(engineeringId: string, create: () => Observable<unknown>): Observable<unknown> {
    return beginTask({ list: this.title, site: engineeringId }, () => this.openTasksOf(engineeringId), create);
  }

  doPlan(): void {
    this.donePlan.load();
  }

  /** Not while the task is being finished, when its form would save it as open again, nor while an earlier save is on its way. */
  goTo(task: Task): void {
    if (!this.isBusy(task)) this.openForm(task);
  }

  isBusy(task: Task): boolean {
    return taskActions.isBusy(task.id);
  }

  /** A tap on a finished row, beside its button. */
  tapFinished(task: Task): void {
    this.watch(task);
  }

  finished(task: Task): void {
    const finish = defer(() => this.finish(task)).pipe(
      switchMap((done) => {
        ended.next({ id: task.id, finished: true });
        return this.conclude(done);
      }),
    );
    this.change(task, finish, this.finishFailed);
  }

  deletePlan(task: Task): void {
    const removal = defer(() => this.questions.confirm({ message: this.deleteQuestion, yes: '删除', deletes: true })).pipe(
      filter(Boolean),
      switchMap(() => this.remove(task).pipe(goneAlready())),
      tap({ next: () => ended.next({ id: task.id, finished: false }), error: () => this.doRefresh() }),
    );
    this.change(task, removal, '删除失败');
  }

  /** What is left to do for a task that the server has as finished. */
  protected async conclude(_task: Task): Promise<void> {
    toast('计划完成');
  }

  private change(task: Task, work: Observable<unknown>, failure: string): void {
    taskActions.run(work, task.id).subscribe({ error: tellFailure(failure) });
  }

  /** The row goes even if the open tasks can't be read again. */
  private drop(id: string, finished: boolean): void {
    this.dPlan = this.dPlan.filter((task) => task.id !== id);
    this.doRefresh();
    if (finished) this.doPlan();
  }

  protected withSpinner<T>(request: Observable<T>): Observable<T> {
    this.loading = true;
    return this.read(request.pipe(finalize(() => (this.loading = false))));
  }

  /** A list that could not be read must not pass for an empty one. */
  protected read<T>(request: Observable<T>): Observable<T> {
    return this.reads.follow(request).pipe(tap({ error: () => toastFailure('加载失败') }));
  }
}
