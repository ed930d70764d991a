import { Observable, Subject, defer, filter, finalize, of, shareReplay, switchMap, takeUntil, tap } from 'rxjs';
import { SessionMap } from '@core/session';
import { IdSet, sameId } from '@core/values/same-id';
import type { PageReads } from '../page-reads';

/*
 * Whether a plan or task was created is certain only once its list shows it: an answer may be lost, or come when the user has long
 * gone back. So a creation is remembered until its list has shown what came of it; who begins the same before then means this one.
 */

interface ListedTask {
  id: string;
  engineeringId?: string | null;
}

/** What is created. */
interface Matter {
  /** The list that will show it, by a name of its own. */
  list: string;
  /** An engineering's id, or the name of a site without one. */
  site: string;
  /** The day of a plan. */
  day?: string | null;
  /** The ids of its people. */
  people?: string;
}

interface Creation extends Matter {
  /** Whether a task of the list is what came of it. */
  gave: (task: ListedTask) => boolean;
  /** The server has confirmed it. */
  arrived?: boolean;
  /** For a task, while it is on its way. */
  sending?: Observable<unknown>;
}

/** A plan's by its id. */
const creations = new SessionMap<string, Creation>();

/** The id of each plan whose creation is being sent. */
const sending = new Subject<string>();

/** Sends the creation of a plan. An earlier one that is still on its way ends, as it would undo this one by coming later. */
export function beginPlan<T>(id: string, matter: Matter, creation: Observable<T>): Observable<T> {
  return defer(() => {
    const plan: Creation = { ...matter, gave: (listed) => listed.id === id, arrived: creations.get(id)?.arrived };
    creations.set(id, plan);
    sending.next(id);
    return creation.pipe(tap({ complete: () => (plan.arrived = true) }), takeUntil(sending.pipe(filter((other) => other === id))));
  });
}

/**
 * Begun anew, from whichever page, a plan keeps its id, so that it never comes twice. Another day is for another plan, which must
 * never take its place; so are other people once it has arrived, and correct it until then.
 */
export function begunPlan({ list, site, day, people }: Matter): string | undefined {
  const isSame = (plan: Creation) =>
    plan.list === list && plan.site === site && plan.day === day && (!plan.arrived || plan.people === people);
  return [...creations].find(([, plan]) => isSame(plan))?.[0];
}

/** Whether the server may have a plan of this id already. */
export const isBegun = (id: string): boolean => creations.has(id);

/** Nothing that is begun from now on may take the place of these. */
export function forgetPlans(plans: readonly { id: string }[]): void {
  for (const { id } of plans) creations.delete(id);
}

/** Creates a task. The server gives it its id, so an earlier creation is known by a task that the engineering did not have before. */
export function beginTask(
  { list, site }: Matter,
  openTasks: () => Observable<ListedTask[]>,
  create: () => Observable<unknown>,
): Observable<unknown> {
  return defer(() => {
    const key = `${list}/${site}`;
    const task: Creation = creations.get(key) ?? { list, site, gave: () => false };
    creations.set(key, task);
    return (task.sending ??= openTasks().pipe(
      switchMap((tasks) => {
        const present = tasks.filter(({ engineeringId }) => sameId(engineeringId, site));
        if (present.some(task.gave)) return of(null);
        const known = new IdSet(present.map(({ id }) => id));
        task.arrived = false;
        task.gave = ({ id, engineeringId }) => sameId(engineeringId, site) && !known.has(id);
        return create();
      }),
      tap(() => (task.arrived = true)),
      finalize(() => (task.sending = undefined)),
      shareReplay(1),
    ));
  });
}

/** What a list tells its user of the creations. A field of that list. */
export class ListedCreations {
  private shown: readonly Creation[] = [];

  /** @param isOpen whether the open tasks are before the user, not the finished ones */
  constructor(
    private readonly reads: Pick<PageReads, 'whenInFront'>,
    private readonly isOpen: () => boolean,
  ) {}

  /** The list is about to ask the server. What this gives takes the answer. */
  ask(list: string): (answer: readonly ListedTask[]) => void {
    const ofList = () => [...creations.values()].filter((creation) => creation.list === list);
    const arrived = ofList().filter((creation) => creation.arrived);
    // What an earlier answer has shown may go from the list if this one fails to come.
    this.shown = [];
    return (answer) => {
      const isShown = ({ gave }: Creation) => answer.some(gave);
      // Finished or deleted since, or outside of what the server gives: a new one must never take its place.
      forget(arrived.filter((creation) => !isShown(creation)));
      this.shown = ofList().filter(isShown);
      this.confirm();
    };
  }

  /** Who has seen what came of a creation and begins the same wants one more. */
  confirm(): void {
    this.reads.whenInFront(() => this.isOpen() && forget(this.shown));
  }
}

function forget(ended: readonly Creation[]): void {
  for (const [key, creation] of creations) if (ended.includes(creation)) creations.delete(key);
}

/** Whether the user will look in this list for something that has arrived. */
export function isAwaited(list: string): boolean {
  return [...creations.values()].some((creation) => creation.list === list && creation.arrived);
}
