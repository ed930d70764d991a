import { spawnSync } from 'node:child_process';

/** Plays more of the simulation than the unit tests do, or one sequence again from the steps that it has printed. */
const [sequences = '1000', seed = String(Date.now() % 1e6)] = process.argv.slice(2);
const wanted = sequences.startsWith('[') ? { STEPS: sequences } : { SEQUENCES: sequences, SEED: seed };
const command = ['--no-install', 'ng', 'test', '--watch=false', '--include', 'src/simulation/*.spec.ts'];
process.exit(spawnSync('npx', command, { stdio: 'inherit', env: { ...process.env, ...wanted } }).status ?? 1);
