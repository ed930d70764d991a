import { Component, ElementRef, inject } from '@angular/core';
import { Observable, defer, firstValueFrom, lastValueFrom, map, of, switchMap, tap } from 'rxjs';
import type { EngStateRecord } from '@api/records/eng-state.record';
import type { FileRecord } from '@api/records/file.record';
import { type PagedResultRecord, itemsOf } from '@api/records/paged-result.record';
import { CoreService } from '@core/core.service';
import { LocalTable } from '@core/local/local-table';
import { regionEnterpriseId } from '@core/values/region-enterprise';
import { IdSet, sameId } from '@core/values/same-id';
import { frontOfScreen } from '@platform/front';
import { PLAN_LIST, TaskList } from '@shared/lists';
import { openPage } from '@shared/open-page';
import { whileInFront } from '@shared/taps/while-in-front';
import { Approvers, type HandOff, ifOpen } from '@shared/tasks';
import { taskActions } from '@shared/tasks/task-saver';
import { Attachments } from './attachments/attachments';
import { CreateStateTaskPage } from './create-state-task.page';
import { StateSettingPage } from './form/state-setting.page';
import { engineeringUpdate, handedOver, isFinished, isOpen } from './hand-off';
import { StateSettingRecordPage } from './state-setting-record.page';
import { storedState } from './stored-state';

/** A task that was handed over here. */
interface HandOffNote extends Pick<EngStateRecord, 'id'> {
  /** The settings of its engineering that were finished before. Older versions of the app did not note them. */
  earlier?: string[];
}

/** The state settings (状态设置) of the enterprise. The server gives open and finished ones together. */
@Component({
  selector: 'plan-list',
  imports: [PLAN_LIST],
  templateUrl: '../../shared/lists/task-list.html',
  styleUrl: '../../shared/lists/plan-list.scss',
})
export class StateSettingListPage extends TaskList<EngStateRecord> {
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly approvers = inject(Approvers);
  private readonly server = this.api.routineSupervision;
  /** Each stays until its engineering has the new state, or that is given up: an answer may be lost, and the app closed at any moment. */
  private readonly handOffs = new LocalTable<HandOffNote>('state-hand-offs');

  readonly title = '状态设置';

  constructor() {
    super();
    this.handOffs.local.settings.timeout = 0;
  }

  creatPlan(): void {
    void openPage(this.nav, async () => CreateStateTaskPage, { list: this });
  }

  watch(item: EngStateRecord): void {
    const { projectId, engineeringId } = item;
    void openPage(this.nav, async () => StateSettingRecordPage, { data: { data: { projectId, engineeringId }, item } });
  }

  finishedOn({ settingDate }: EngStateRecord): string | null | undefined {
    return settingDate;
  }

  protected openForm(item: EngStateRecord): void {
    void openPage(this.nav, async () => StateSettingPage, { item });
  }

  protected openTasks(): Observable<EngStateRecord[]> {
    return this.server.queryEngState(this.auth.enterpriseId).pipe(
      map(itemsOf),
      tap((tasks) => this.offerUpdates(tasks.filter(isFinished)).catch(CoreService.error())),
      map((tasks) => tasks.filter(isOpen)),
    );
  }

  protected override openTasksOf(engineeringId: string): Observable<EngStateRecord[]> {
    return this.settingsOf(engineeringId).pipe(map((tasks) => tasks.filter(isOpen)));
  }

  protected finishedTasks(skip: number, limit: number): Observable<PagedResultRecord<EngStateRecord>> {
    return this.server
      .queryEngState(this.auth.enterpriseId, null, null, null, null, null, null, null, null, skip, limit)
      .pipe(map((answer) => ({ ...answer, items: itemsOf(answer).filter(isFinished) })));
  }

  protected remove({ id }: EngStateRecord): Observable<unknown> {
    const { enterpriseId } = this.auth;
    return storedState(this.api, enterpriseId, id).pipe(ifOpen(isFinished, () => this.server.delEngState(enterpriseId, id)));
  }

  /** Nothing is asked of a user who has turned to something else meanwhile; what they have confirmed is carried through. */
  protected finish(task: EngStateRecord): Observable<EngStateRecord> {
    const offered = this.approvers.offered(this.auth.enterpriseId, 'state:approvers');
    return new Attachments(this.api, task).complete().pipe(
      whileInFront(),
      switchMap((files) => this.approvers.choose(offered).pipe(switchMap((handOff) => this.handOver(task.id, files, handOff)))),
    );
  }

  /** The task can't be finished a second time, so this is the only chance to give its state to the engineering. */
  protected override async conclude(task: EngStateRecord): Promise<void> {
    const update = engineeringUpdate(task);
    try {
      if (update && (await this.isLatest(task))) {
        await lastValueFrom(this.api.regions.projectsPut(this.auth.enterpriseId, task.engineeringId, update));
      }
    } catch {
      // Over another page the question would be answered by mistake: it waits for the next visit to the list.
      return frontOfScreen() === this.page ? this.offerUpdate(task) : undefined;
    }
    this.handOffs.deleteInvoke(task.id);
    await super.conclude(task);
  }

  private async offerUpdate(task: EngStateRecord): Promise<void> {
    if (await this.questions.confirm({ message: '计划已完成，但工程状态更新失败', yes: '重试' })) await this.conclude(task);
    else this.handOffs.deleteInvoke(task.id);
  }

  /** A hand-off may have arrived although its answer never came. Its task is finished then, while the engineering keeps the old state. */
  private async offerUpdates(finished: EngStateRecord[]): Promise<void> {
    const begun = await firstValueFrom(this.handOffs.findAll());
    const isBegun = ({ id }: EngStateRecord) => begun.some((handOff) => sameId(handOff.id, id)) && !taskActions.isBusy(id);
    for (const task of finished.filter(isBegun)) {
      if ((await this.isLatest(task)) && (await lastValueFrom(this.lacksState(task)))) this.reads.whenInFront(() => this.resume(task));
      else this.handOffs.deleteInvoke(task.id);
    }
  }

  private resume(task: EngStateRecord): void {
    const offer = async () => {
      if (await firstValueFrom(this.handOffs.get(task.id))) await this.offerUpdate(task);
    };
    taskActions.run(defer(offer), task.id).subscribe({ error: CoreService.error() });
  }

  /** An engineering keeps the state of the setting that was finished last, on whichever phone. */
  private async isLatest({ id, engineeringId }: EngStateRecord): Promise<boolean> {
    const handOff = await firstValueFrom(this.handOffs.get(id));
    if (!handOff?.earlier) return !!handOff;
    const known = new IdSet([id, ...handOff.earlier]);
    return !(await lastValueFrom(this.finishedStates(engineeringId))).some((other) => !known.has(other));
  }

  /** The ids of the finished settings that have given the engineering a state. */
  private finishedStates(engineeringId: string): Observable<string[]> {
    const hasState = (task: EngStateRecord) => isFinished(task) && !!engineeringUpdate(task);
    return this.settingsOf(engineeringId).pipe(map((tasks) => tasks.filter(hasState).map(({ id }) => id)));
  }

  private settingsOf(engineeringId: string): Observable<EngStateRecord[]> {
    return this.server
      .queryEngState(this.auth.enterpriseId, null, null, null, engineeringId)
      .pipe(map((answer) => itemsOf(answer).filter((task) => sameId(task.engineeringId, engineeringId))));
  }

  private lacksState(task: EngStateRecord): Observable<boolean> {
    return this.api.regions
      .projectsGet(regionEnterpriseId(this.auth.enterpriseId), task.engineeringId)
      .pipe(map((engineering) => !sameId(engineering?.extend?.status, task.setStatus)));
  }

  private note({ id, engineeringId }: EngStateRecord): Observable<HandOffNote> {
    return this.finishedStates(engineeringId).pipe(switchMap((earlier) => this.handOffs.enforced.addOrUpdate({ id, earlier })));
  }

  /** The whole record is sent, so it is read anew: the listed row may be older than the last save. */
  private handOver(id: string, attachments: FileRecord[], handOff: HandOff): Observable<EngStateRecord> {
    const { enterpriseId } = this.auth;
    return storedState(this.api, enterpriseId, id).pipe(
      switchMap((task) => {
        if (isFinished(task)) return of(task);
        const noted: Observable<unknown> = engineeringUpdate(task) ? this.note(task) : of(null);
        const send = () => this.server.putEngState(enterpriseId, id, handedOver(task, attachments, handOff));
        return noted.pipe(
          switchMap(send),
          map(() => task),
        );
      }),
    );
  }
}
