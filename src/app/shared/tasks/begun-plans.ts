import { SessionMap } from '@core/session';

/** What each plan is for that may have been created although no answer came, by its id. */
const begun = new SessionMap<string, string>();

export function beginPlan(id: string, matter: string): void {
  begun.set(id, matter);
}

/** Begun anew, from whichever page, such a plan keeps its id, so that it never comes twice. */
export function begunPlan(matter: string): string | undefined {
  return [...begun].find(([, other]) => other === matter)?.[0];
}

/** Who begins a plan for the same matter after these have come wants one more. */
export function confirmPlans(plans: readonly { id: string }[]): void {
  for (const { id } of plans) begun.delete(id);
}
