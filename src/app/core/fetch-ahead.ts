import { CoreService } from './core.service';

/** Not every phone tells when it has nothing to do. */
const whenIdle = globalThis.requestIdleCallback ?? ((work: () => void) => setTimeout(work, 300));

/**
 * Fetches in a quiet moment the code that work without a network needs. What doesn't come now is fetched when it is asked for,
 * and its failure is told then.
 */
export function fetchAhead(...loads: (() => Promise<unknown>)[]): void {
  whenIdle(() => {
    for (const load of loads) load().catch(CoreService.ok);
  });
}
