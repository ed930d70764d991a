import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { provideBrowser } from './browser';

const DEVELOPMENT = '--configuration development --progress=false';

/** Everything that must hold before a change lands, quickest first. The steps of one stage run side by side. */
const STAGES: readonly Record<string, string>[] = [
  {
    Layout: 'prettier --check --log-level warn .',
    Style: 'eslint .',
    'Types of the server, journeys and tools': 'tsc -p tsconfig.node.json',
    'Types and templates of every page': 'ngc -p tsconfig.all.json',
    'Rules of the station server': 'vitest run --dir server',
    'Map library': 'tsx tools/pack-maps.ts',
  },
  { Build: `ng build ${DEVELOPMENT}`, 'Build with the way to the measuring screens': `ng build host ${DEVELOPMENT}` },
  { 'Unit tests': 'ng test --watch=false' },
  { Journeys: 'playwright test' },
];

/** A step that has the machine to itself speaks as it goes; the others when they have ended. */
async function passes(name: string, command: string, alone: boolean): Promise<boolean> {
  const started = Date.now();
  const step = spawn('npx', ['--no-install', ...command.split(' ')], { stdio: alone ? 'inherit' : 'pipe' });
  const said: Buffer[] = [];
  for (const output of [step.stdout, step.stderr]) output?.on('data', (words: Buffer) => said.push(words));
  const [status] = await once(step, 'close');
  console.log(`${Buffer.concat(said)}== ${name}: ${status === 0 ? `${((Date.now() - started) / 1000).toFixed(0)} s` : 'failed'}\n`);
  return status === 0;
}

provideBrowser();
for (const stage of STAGES) {
  const steps = Object.entries(stage);
  const outcomes = await Promise.all(steps.map(([name, command]) => passes(name, command, steps.length === 1)));
  if (outcomes.includes(false)) process.exit(1);
}
