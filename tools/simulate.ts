import { spawnSync } from 'node:child_process';

/** More in one run would take more memory than it gets. */
const MOST = 500;

const COMMAND = ['--no-install', 'ng', 'test', '--watch=false', '--include', 'src/simulation/*.spec.ts'];

function play(wanted: Record<string, string>): void {
  const { status } = spawnSync('npx', COMMAND, { stdio: 'inherit', env: { ...process.env, ...wanted } });
  if (status !== 0) process.exit(status ?? 1);
}

/** Plays more of the simulation than the unit tests do, or one sequence again from the steps that it has printed. */
const [sequences = '1000', seed = String(Date.now() % 1e6)] = process.argv.slice(2);
if (sequences.startsWith('[')) play({ STEPS: sequences });
else {
  for (let played = 0; played < Number(sequences); played += MOST) {
    play({ SEQUENCES: String(Math.min(MOST, Number(sequences) - played)), SEED: String(Number(seed) + played) });
  }
}
