import { Component, inject } from '@angular/core';
import { Observable, lastValueFrom, map, of, switchMap } from 'rxjs';
import type { EngStateRecord } from '@api/records/eng-state.record';
import type { FileRecord } from '@api/records/file.record';
import { type PagedResultRecord, itemsOf } from '@api/records/paged-result.record';
import { PLAN_LIST, TaskList } from '@shared/lists';
import { openPage } from '@shared/open-page';
import { whileInFront } from '@shared/taps/while-in-front';
import { Approvers, type HandOff } from '@shared/tasks';
import { Attachments } from './attachments/attachments';
import { CreateStateTaskPage } from './create-state-task.page';
import { StateSettingPage } from './form/state-setting.page';
import { engineeringUpdate, handedOver, isFinished, isOpen } from './hand-off';
import { StateSettingRecordPage } from './state-setting-record.page';
import { storedState } from './stored-state';

/** The state settings (状态设置) of the enterprise. The server gives open and finished ones together. */
@Component({
  selector: 'plan-list',
  imports: [PLAN_LIST],
  templateUrl: '../../shared/lists/task-list.html',
  styleUrl: '../../shared/lists/plan-list.scss',
})
export class StateSettingListPage extends TaskList<EngStateRecord> {
  private readonly approvers = inject(Approvers);
  private readonly server = this.api.routineSupervision;

  readonly title = '状态设置';

  creatPlan(): void {
    void openPage(this.nav, async () => CreateStateTaskPage, { type: this.type });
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
    return this.server.queryEngState(this.auth.enterpriseId).pipe(map((answer) => itemsOf(answer).filter(isOpen)));
  }

  protected finishedTasks(skip: number, limit: number): Observable<PagedResultRecord<EngStateRecord>> {
    return this.server
      .queryEngState(this.auth.enterpriseId, null, null, null, null, null, null, null, null, skip, limit)
      .pipe(map((answer) => ({ ...answer, items: itemsOf(answer).filter(isFinished) })));
  }

  protected remove({ id }: EngStateRecord): Observable<unknown> {
    return this.server.delEngState(this.auth.enterpriseId, id);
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
      if (update) await lastValueFrom(this.api.regions.projectsPut(this.auth.enterpriseId, task.engineeringId, update));
    } catch {
      if (await this.questions.confirm({ message: '计划已完成，但工程状态更新失败', yes: '重试' })) await this.conclude(task);
      return;
    }
    await super.conclude(task);
  }

  /** The whole record is sent, so it is read anew: the listed row may be older than the last save. */
  private handOver(id: string, attachments: FileRecord[], handOff: HandOff): Observable<EngStateRecord> {
    const { enterpriseId } = this.auth;
    return storedState(this.api, enterpriseId, id).pipe(
      switchMap((task) =>
        isFinished(task)
          ? of(task)
          : this.server.putEngState(enterpriseId, id, handedOver(task, attachments, handOff)).pipe(map(() => task)),
      ),
    );
  }
}
