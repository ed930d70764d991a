import { Observable, Subject, firstValueFrom, race, switchMap, timer } from 'rxjs';
import { tellFailure, toast } from '@core/messages';
import { topDialog } from '@platform/front';
import { rests } from '@platform/movement';
import { StackedPage } from '../stacked-page';
import { OneAtATime } from '../taps/one-at-a-time';

/** The server has confirmed a task whose page the user had left already: its list was read too early. */
export const savedLate = new Subject<void>();

/** What is under way for a task, by its id, whichever page began it: two things at a time would undo each other. */
export const taskActions = new OneAtATime();

/**
 * How a page ends that writes to the server: send, wait for the answer, then close. What would be entered meanwhile could not be
 * sent any more, so the page takes nothing until then. A field of that page.
 */
export class TaskSaver {
  private readonly place = new StackedPage();

  /**
   * @param task the id of the task that the page edits; a page that creates one has none
   * @param pages how many pages it takes along as it closes, itself included
   */
  constructor(
    private readonly task: () => unknown = () => this,
    private readonly pages = 1,
  ) {}

  /** From the tap until the page has closed, or its request has failed. */
  get busy(): boolean {
    return taskActions.isBusy(this.task());
  }

  /**
   * A request that fails leaves the page open with what was entered, and says so. A second tap meanwhile does nothing.
   * @param late what a user is told who has left the page before the answer came
   */
  save(request: Observable<unknown>, failure = '保存失败', late?: string): void {
    const saved = this.place.locked(request.pipe(switchMap(() => this.close(late))));
    taskActions.run(saved, this.task()).subscribe({ error: tellFailure(failure) });
  }

  /** Whoever did not hear of it would create the same again. */
  create(request: Observable<unknown>): void {
    this.save(request, '创建失败', '计划已创建');
  }

  private async close(late?: string): Promise<void> {
    // A form never closes beneath what the user is answering.
    while (topDialog()) await firstValueFrom(race(rests, timer(1000)));
    if (await this.place.closeDown(this.pages)) return;
    savedLate.next();
    if (late) toast(late);
  }
}
