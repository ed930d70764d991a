import { Observable, Subject, switchMap } from 'rxjs';
import { tellFailure } from '@core/messages';
import { StackedPage } from '../stacked-page';
import { OneAtATime } from '../taps/one-at-a-time';

/** The server has confirmed a task whose page the user had left already: its list was read too early. */
export const savedLate = new Subject<void>();

/** What is under way for a task, by its id, whichever page began it: two things at a time would undo each other. */
export const taskActions = new OneAtATime();

/** How a page ends that writes a task to the server: send, wait for the answer, then close. A field of that page. */
export class TaskSaver {
  private readonly place = new StackedPage();

  /** @param task the id of the task that the page edits; a page that creates one has none */
  constructor(private readonly task: () => unknown = () => this) {}

  /** From the tap until the page has closed, or its request has failed. */
  get busy(): boolean {
    return taskActions.isBusy(this.task());
  }

  /** A request that fails leaves the page open with what was entered, and says so. A second tap meanwhile does nothing. */
  save(request: Observable<unknown>, failure = '保存失败'): void {
    taskActions.run(request.pipe(switchMap(() => this.close())), this.task()).subscribe({ error: tellFailure(failure) });
  }

  private async close(): Promise<void> {
    if (!(await this.place.closeDown(1))) savedLate.next();
  }
}
