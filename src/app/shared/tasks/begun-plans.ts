import { Observable, Subject, defer, filter, finalize, of, shareReplay, switchMap, takeUntil, tap } from 'rxjs';
import { SessionMap } from '@core/session';
import { IdSet, sameId } from '@core/values/same-id';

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
  /** What was entered for it. */
  entries?: string;
}

export interface Creation extends Matter {
  /** Whether a task of the list is what came of it. */
  gave: (task: ListedTask) => boolean;
  /** The server has confirmed it. */
  arrived?: boolean;
  /** No answer came, so it may have arrived all the same. */
  failed?: boolean;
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
    const outcome = { complete: () => (plan.arrived = true), error: () => (plan.failed = true) };
    return creation.pipe(tap(outcome), takeUntil(sending.pipe(filter((other) => other === id))));
  });
}

/**
 * Begun anew, from whichever page, a plan keeps its id, so that it never comes twice. While it is on its way, other entries correct
 * it. Once it may be there, they are for another plan, which must never take its place.
 */
export function begunPlan({ list, site, entries }: Matter): string | undefined {
  const isMeant = (plan: Creation) => plan.entries === entries || !(plan.arrived || plan.failed);
  return [...creations].find(([, plan]) => plan.list === list && plan.site === site && isMeant(plan))?.[0];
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

/**
 * For a list that is about to ask the server. The answer tells what came of the creations that it shows, and of all that had arrived
 * before: what it lacks of these was finished or deleted since, or stands outside of what the server gives.
 */
export function toldBy(list: string): (answer: readonly ListedTask[]) => Creation[] {
  const ofList = () => [...creations.values()].filter((creation) => creation.list === list);
  const arrived = ofList().filter((creation) => creation.arrived);
  return (answer) => ofList().filter((creation) => arrived.includes(creation) || answer.some(creation.gave));
}

/** The user has seen what came of these: who begins the same now wants one more. */
export function confirmPlans(told: readonly Creation[]): void {
  for (const [key, creation] of creations) if (told.includes(creation)) creations.delete(key);
}

/** Whether the user will look in this list for something that has arrived. */
export function isAwaited(list: string): boolean {
  return [...creations.values()].some((creation) => creation.list === list && creation.arrived);
}
