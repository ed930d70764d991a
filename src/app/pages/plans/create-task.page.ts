/*
 * Prepares a plan for the engineering it was handed, lets the user change its day and
 * participants, and sends both to the server. The draft in `plan` and the people in `users` are
 * filled once in ngOnInit from the fields the opening page sets. The choosers then replace the day
 * or the people, and ok() turns the current state into two requests, which the saver runs.
 */
import { Component, OnInit, inject, viewChild } from '@angular/core';
import { concat, defer, takeLast } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { type PlanRecord, type PlanType, projectOf } from '@api/records/plan.record';
import type { ProjectRecord } from '@api/records/project.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { dayText } from '@core/values/day-text';
import { toast } from '@core/messages';
import { FormRowComponent } from '@shared/forms/form-row.component';
import { OneAtATime } from '@shared/taps/one-at-a-time';
import { PAGE } from '@shared/page';
import { type MemberEntry, PeopleChooser, type TeamTreeNode, defaultParticipants, participantFields } from '@shared/people';
import { DayPickerComponent } from '@shared/pickers/days/day-picker.component';
import { StackedPage } from '@shared/stacked-page';
import { beginPlan, begunPlan } from '@shared/tasks/begun-plans';
import { TaskSaver } from '@shared/tasks/task-saver';

/** Creates a plan for an engineering, with its day and its people. */
@Component({
  selector: 'create-task',
  imports: [PAGE, DayPickerComponent, FormRowComponent],
  templateUrl: './create-task.page.html',
})
export class CreateTaskPage implements OnInit {
  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly people = inject(PeopleChooser);
  private readonly place = new StackedPage();
  private readonly dayPicker = viewChild.required(DayPickerComponent);
  private readonly taps = new OneAtATime();
  /** Back to the list of plans, past the choice of the engineering. */
  protected readonly saver = new TaskSaver(undefined, 2);

  selectData!: ProjectRecord;
  teams!: TeamTreeNode[];
  type!: PlanType;
  /** The name of the list that will show the plan. */
  list!: string;

  plan!: PlanRecord;
  users: MemberEntry[] = [];

  /**
   * Needs selectData, teams and type to be set already. The id is made on the device, so the
   * participants can be stored under it without reading it from the server's answer.
   */
  ngOnInit(): void {
    const { id: engineeringId, name: planName, parentId } = this.selectData;
    this.plan = {
      id: CoreService.uuid(),
      planType: this.type,
      projectId: projectOf({ projectId: parentId, engineeringId }),
      planName,
      planTime: dayText(new Date()),
      engineeringId,
    };
    this.users = defaultParticipants(this.teams, this.auth.current(), 'accountNumber');
    toast('如有领导带队，请勾选上相关领导为参与人员');
  }

  joinUser(): string {
    return this.users.map(({ name }) => name).join(',');
  }

  chooseDay(): void {
    this.dayPicker()
      .open(this.plan.planTime)
      .subscribe((day) => (this.plan.planTime = day));
  }

  /**
   * The chosen people replace the whole list; they are not added to it.
   */
  selSupply(): void {
    this.taps.run(this.people.choose('accountNumber', () => this.users)).subscribe((users) => (this.users = users));
  }

  canSure(): boolean {
    return this.users.length > 0 && !this.saver.busy;
  }

  cancel(): void {
    void this.place.close();
  }

  ok(): void {
    // Checked again here, so that a call without participants or during a running save does
    // nothing.
    if (!this.canSure()) return;
    const { businessPlan } = this.api;
    const { enterpriseId } = this.auth;
    const people = participantFields(this.users);
    const matter = { list: this.list, site: this.plan.engineeringId, day: this.plan.planTime, people: people.checkPersonId };
    // An id that begunPlan knows for the same list, engineering, day and people wins over the
    // fresh one, so a repeated attempt goes out under its earlier id. It is written into the plan
    // before postPlan receives it.
    const id = (this.plan.id = begunPlan(matter) ?? this.plan.id);
    // The order matters: defer holds back putRoutine until postPlan has completed, and if postPlan
    // fails, the participants are not sent.
    const create = concat(
      businessPlan.postPlan(enterpriseId, this.plan),
      defer(() => businessPlan.putRoutine(enterpriseId, id, people)),
    );
    // takeLast(1) holds the result back until both requests have completed, so the first answer
    // does not pass for success.
    this.saver.create(beginPlan(id, matter, create.pipe(takeLast(1))));
  }
}
