/** What a user, or a colleague in the office, can do, and how often. */
const ACTS = {
  download: 10,
  sync: 14,
  complete: 4,
  removePackage: 4,
  deletePlan: 1,
  people: 2,
  type: 8,
  save: 6,
  discard: 4,
  enter: 28,
  drop: 12,
  photo: 9,
  dropPhoto: 6,
  locate: 2,
  conclude: 5,
  decide: 15,
  colleague: 9,
  wait: 5,
  hide: 4,
} as const;
export type Act = keyof typeof ACTS;

const OF_CHECKS: readonly Act[] = ['type', 'save', 'discard', 'enter', 'drop', 'locate'];
const OF_REVIEWS: readonly Act[] = ['conclude', 'decide'];
/** These begin with opening the form of the plan. */
export const IN_FORMS: readonly Act[] = [...OF_CHECKS, ...OF_REVIEWS, 'photo', 'dropPhoto'];

/** What often follows, because there the mishaps of two acts meet. */
const NEXT: Partial<Record<Act, readonly Act[]>> = {
  type: ['hide', 'discard', 'save'],
  photo: ['sync', 'dropPhoto'],
  sync: ['dropPhoto', 'complete', 'sync'],
  complete: ['sync', 'removePackage'],
  removePackage: ['download'],
  decide: ['decide', 'sync'],
};

/** One act with its mishaps. These come after so many writes, and requests that change something. */
export interface Step {
  act: Act;
  plan: number;
  /** Chooses among what there is. */
  pick: number;
  /** Of how long each write and each request takes. */
  seed: number;
  /** The phone dies, at the latest with the end of the act. */
  dies?: number;
  /** The user looks at another application. */
  hides?: number;
  /** The device takes no write from here to there. */
  full?: [number, number];
  /** This request fails: before the server has done its work or after, and with "offline" all that follow. */
  fails?: [number, 'before' | 'after' | 'offline before' | 'offline after'];
  /** The mishap waits for the write or the transfer that the act is about. Of the requests only those that change something count. */
  aims?: true;
  slow?: true;
  /** The user goes on while the transfer runs. */
  runsOn?: true;
}

/** Numbers that look random, from a seed. */
export class Dice {
  constructor(private state: number) {}

  next(): number {
    this.state = (this.state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  }

  under(limit: number): number {
    return Math.floor(this.next() * limit);
  }

  chance(part: number): boolean {
    return this.next() < part;
  }

  one<T>(list: readonly T[]): T {
    return list[this.under(list.length)];
  }
}

/** Some thirty steps with two checks and a review, which are the plans 0 to 2. Some phones are full from one of them on. */
export function randomSteps(seed: number): Step[] {
  const dice = new Dice(seed * 7919);
  const acts = Object.entries(ACTS).flatMap(([act, weight]) => Array<Act>(weight).fill(act as Act));
  const steps: Step[] = [0, 1, 2].map((plan) => ({ act: 'download', plan, pick: 0, seed: dice.under(1e6) }));
  for (let left = 4 + dice.under(28); left; left--) {
    const last = steps.at(-1)!;
    const act = dice.one(dice.chance(0.3) ? (NEXT[last.act] ?? acts) : acts);
    const any = dice.chance(0.6) ? last.plan : dice.under(3);
    const plan = OF_REVIEWS.includes(act) ? 2 : OF_CHECKS.includes(act) ? any % 2 : any;
    steps.push({ act, plan, pick: dice.under(100), seed: dice.under(1e6) });
  }
  const isQuiet = dice.chance(0.15);
  const hindered: Step[] = steps.map((step) => ({ ...step, ...(!isQuiet && mishaps(dice)), ...(dice.chance(0.2) && { runsOn: true }) }));
  // Between two tries a colleague often changes what has arrived with the first.
  const between = (plan: number) => ({ act: 'colleague', plan, pick: dice.under(100), seed: dice.under(1e6) }) as const;
  const played = hindered.flatMap((step) => {
    const breaksOff = step.act === 'sync' && step.fails && dice.chance(0.7);
    return breaksOff ? [step, between(step.plan), between(step.plan), { ...between(step.plan), act: 'sync' as const }] : [step];
  });
  const fullFrom = dice.chance(0.2) ? 3 + dice.under(played.length - 3) : Infinity;
  return played.map((step, place) => (place < fullFrom ? step : { ...step, full: [0, 1e6] }));
}

function mishaps(dice: Dice): Partial<Step> {
  /** An entry makes few changes, a transfer many. */
  const change = () => dice.under(dice.one([8, 90]));
  const from = dice.one([0, change()]);
  return {
    ...(dice.chance(0.15) && { dies: change() }),
    ...(dice.chance(0.05) && { hides: change() }),
    ...(dice.chance(0.08) && { full: [from, from + 1 + change()] }),
    ...(dice.chance(0.15) && { fails: [dice.under(dice.one([8, 22])), dice.one(['before', 'after', 'offline before', 'offline after'])] }),
    ...(dice.chance(0.6) && { aims: true }),
    ...(dice.chance(0.15) && { slow: true }),
  };
}

/** The shortest sequence that still fails: without what can be left out of its steps and of their mishaps. */
export async function shortest(steps: Step[], fails: (steps: Step[]) => Promise<boolean>): Promise<Step[]> {
  for (let size = steps.length >> 1; size; size >>= 1) {
    for (let from = 0; from < steps.length;) {
      const shorter = steps.filter((_, place) => place < from || place >= from + size);
      if (await fails(shorter)) steps = shorter;
      else from += size;
    }
  }
  for (const place of steps.keys()) {
    for (const mishap of ['dies', 'hides', 'full', 'fails', 'aims', 'slow', 'runsOn'] as const) {
      const { [mishap]: needed, ...simpler } = steps[place];
      const shorter = steps.map((step, other) => (other === place ? simpler : step));
      if (needed !== undefined && (await fails(shorter))) steps = shorter;
    }
  }
  return steps;
}
