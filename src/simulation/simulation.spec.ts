import { Directory, Filesystem } from '@capacitor/filesystem';
import { START } from './office';
import { Breach } from './phone';
import { type Step, randomSteps, shortest } from './steps';
import { Supervisor } from './supervisor';

/** `npm run simulate` names its shares by what they play: so many sequences from a seed, or one by its steps. */
const share = new URLSearchParams(expect.getState().testPath?.split('?')[1]);
const { sequences = '50', seed: firstSeed = '1', steps: given } = Object.fromEntries(share);

/** Plays a sequence on a phone and with a server of its own. */
async function breachIn(steps: readonly Step[]): Promise<Breach | undefined> {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'performance'], now: START });
  const supervisor = new Supervisor();
  try {
    await supervisor.play(steps);
    return undefined;
  } catch (error) {
    return error instanceof Breach ? error : new Breach(`an error: ${(error as Error).message}`, (error as Error).stack);
  } finally {
    await supervisor.stop().catch(() => undefined);
    vi.restoreAllMocks();
    // Else every call of every sequence is kept.
    vi.resetAllMocks();
    vi.useRealTimers();
  }
}

/**
 * Random field work with mishaps, each sequence from its seed. Whatever happens: what was reported as stored is there after any
 * death of the phone, and on the server after a sync that reports success; what was deleted doesn't come back; a finished plan
 * stays finished; and the app can always go on.
 */
it('keeps its promises through whatever happens', { timeout: 24 * 3600_000 }, async () => {
  // The code of the file system comes with the first call, which takes real time.
  await Filesystem.readdir({ path: '', directory: Directory.Data }).catch(() => undefined);
  for (let seed = Number(firstSeed); seed < Number(firstSeed) + Number(given ? 1 : sequences); seed++) {
    const steps: Step[] = given ? JSON.parse(given) : randomSteps(seed);
    const breach = await breachIn(steps);
    if (!breach) continue;
    const needed = await shortest(steps, async (shorter) => (await breachIn(shorter))?.kind === breach.kind);
    const { message } = (await breachIn(needed)) ?? breach;
    expect.fail(`${message}\nSeed ${seed}, shortest sequence:\n[${needed.map((step) => JSON.stringify(step)).join(',\n')}]`);
  }
});
