import { CoreService } from './core.service';

/** Not every phone tells when it has nothing to do. */
const whenIdle = globalThis.requestIdleCallback ?? ((work: () => void) => setTimeout(work, 300));

const LONGEST_WAIT = { timeout: 1000 };

/**
 * Fetches in quiet moments the code that work without a network needs: one piece each, so that a tap meanwhile hardly has to wait.
 * What doesn't come now is fetched when it is asked for, and its failure is told then.
 */
export async function fetchAhead(...loads: (() => Promise<unknown>)[]): Promise<void> {
  for (const load of loads) {
    await new Promise<unknown>((quiet) => whenIdle(quiet, LONGEST_WAIT));
    await load().catch(CoreService.ok);
  }
}
