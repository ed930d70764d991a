import { Injectable, inject } from '@angular/core';
import { Observable, filter, map, switchMap } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import type { WorkflowFlowModule } from '@api/records/eng-state.record';
import type { TeamUserRecord } from '@api/records/user.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { dayText } from '@core/values/day-text';
import { Questions } from '../questions';
import { whileInFront } from '../taps/while-in-front';

/** Who hands a task to whom, by their login names. */
export type HandOff = Pick<WorkflowFlowModule, 'node2AppUser' | 'starAppUser'>;

/** Asks who is to approve a task. */
@Injectable({ providedIn: 'root' })
export class Approvers {
  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly questions = inject(Questions);

  /**
   * The members of the directors' team who are offered as approvers.
   * @param setting names the list of their login names, which also gives their order
   */
  offered(enterpriseId: string, setting: string): Observable<TeamUserRecord[]> {
    const { config } = CoreService;
    const logins = config.get<string[]>(setting, []);
    return this.api.enterprises
      .queryTeamUser(enterpriseId, config.get<string>('DIRECTOR-TEAM'))
      .pipe(map((members) => logins.flatMap((login) => members?.find(({ userName }) => userName === login) ?? [])));
  }

  /** Gives nothing after "取消". A task may be handed over with nobody ticked. */
  choose(offered: Observable<TeamUserRecord[]>): Observable<HandOff> {
    return offered.pipe(
      whileInFront(),
      switchMap((approvers) => this.ask(approvers)),
      filter(Boolean),
      map(({ value }) => ({ node2AppUser: value || undefined, starAppUser: this.auth.current()?.userName })),
    );
  }

  private ask(approvers: TeamUserRecord[]) {
    const choices = approvers.map(({ userName, name }) => ({ label: name ?? '', value: userName }));
    return this.questions.askForOne('下一节点审批人', choices);
  }
}

/** The title under which the approver finds a task that is handed over today. */
export function flowTitle(kind: string, engineeringName: string | null | undefined): string {
  return `${kind}-${engineeringName ?? ''}-${dayText(new Date())}`;
}
