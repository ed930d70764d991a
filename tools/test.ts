import { spawnSync } from 'node:child_process';
import { provideBrowser } from './browser';

/** Everything that must hold before a change lands, quickest first. */
const STEPS: readonly [string, string, ...string[]][] = [
  ['Layout', 'prettier', '--check', '--log-level', 'warn', '.'],
  ['Style', 'eslint', '.'],
  ['Types of the server, journeys and tools', 'tsc', '-p', 'tsconfig.node.json'],
  ['Types and templates of every page', 'ngc', '-p', 'tsconfig.all.json'],
  ['Unit tests', 'ng', 'test', '--watch=false'],
  ['Rules of the station server', 'vitest', 'run', '--dir', 'server'],
  ['Map library', 'tsx', 'tools/pack-maps.ts'],
  ['Build', 'ng', 'build', '--configuration', 'development', '--progress=false'],
  ['Build with the way to the measuring screens', 'ng', 'build', 'host', '--configuration', 'development', '--progress=false'],
  ['Journeys', 'playwright', 'test'],
];

provideBrowser();
for (const [name, program, ...args] of STEPS) {
  console.log(`\n== ${name}`);
  const started = Date.now();
  const { status } = spawnSync('npx', ['--no-install', program, ...args], { stdio: 'inherit' });
  if (status !== 0) {
    console.error(`${name}: failed`);
    process.exit(status ?? 1);
  }
  console.log(`== ${name}: ${((Date.now() - started) / 1000).toFixed(0)} s`);
}
