import { availableParallelism } from 'node:os';
import { fileURLToPath } from 'node:url';
import { type TestModule, createVitest } from 'vitest/node';

/**
 * Plays more of the simulation than the unit tests do, on all cores, or one sequence again from the steps that it has printed.
 * Each share of the sequences has a process of its own, whose memory is free again afterwards. A breach is told as soon as its
 * shortest sequence is found, and the other shares play on: they may find others.
 */
const [wanted = '1000', seed = String(Date.now() % 1e6)] = process.argv.slice(2);
const steps = wanted.startsWith('[') ? wanted : undefined;
const total = steps ? 1 : Number(wanted);
if (!(total > 0 && Number(seed) >= 0)) throw new Error('Say how many sequences, and from which seed, or give the steps of one');

const cores = availableParallelism();
const size = Math.min(200, Math.ceil(total / cores));
const shares = Array.from({ length: Math.ceil(total / size) }, (_, index): Record<string, string> => {
  const first = index * size;
  return steps ? { steps } : { seed: `${Number(seed) + first}`, sequences: `${Math.min(size, total - first)}` };
});

const fromRoot = (path: string) => fileURLToPath(new URL(`../${path}`, import.meta.url));

let ended = 0;
const reporter = {
  onTestModuleEnd(share: TestModule) {
    const tests = [...share.children.allTests()];
    const errors = [...share.errors(), ...tests.flatMap((test) => test.result().errors ?? [])];
    for (const { message } of errors) console.log(`\n${message}\n`);
    console.log(`${++ended} of ${shares.length} shares played`);
  },
};

const settings = {
  root: fromRoot(''),
  watch: false,
  maxWorkers: cores,
  environment: 'jsdom',
  globals: true,
  setupFiles: ['@angular/compiler'],
  reporters: [reporter],
};
// The packages come in the form that the app's own build takes: only there do the simulated parts take their place.
const resolve = { alias: { '@testing': fromRoot('src/testing') }, mainFields: ['es2020', 'module', 'main'] };
const vitest = await createVitest('test', settings, { resolve });
const played = shares.map((share) => {
  return vitest.projects[0].createSpecification(`${fromRoot('src/simulation/simulation.spec.ts')}?${new URLSearchParams(share)}`);
});

console.log(steps ? 'One sequence' : `${total} sequences from seed ${seed} on ${cores} cores`);
const { testModules, unhandledErrors } = await vitest.runTestSpecifications(played);
await vitest.close();

for (const error of unhandledErrors) console.error(error);
const kept = testModules.filter((share) => share.ok()).length;
const isWhole = kept === shares.length && !unhandledErrors.length;
console.log(isWhole ? 'All promises were kept' : `Promises were broken in ${shares.length - kept} of ${shares.length} shares`);
process.exit(isWhole ? 0 : 1);
