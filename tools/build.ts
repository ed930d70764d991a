import { spawnSync } from 'node:child_process';
import { readFileSync, readdirSync } from 'node:fs';

/**
 * The production build, of the app or of the project that is named. What a start needs is joined into one script: as many
 * small ones it would come in several rounds of requests.
 */
const [project = 'app'] = process.argv.slice(2);
const env = { ...process.env, NG_BUILD_OPTIMIZE_CHUNKS: '1' };
const STEPS = [
  ['tsx', 'tools/pack-maps.ts'],
  ['ng', 'build', project, '--progress=false'],
];
for (const step of STEPS) {
  const { status } = spawnSync('npx', ['--no-install', ...step], { stdio: 'inherit', env });
  if (status !== 0) process.exit(status ?? 1);
}

// Where the joining fails, it says nothing, and the budget of the first load no longer sees what is loaded.
if (project === 'app') {
  const folder = 'dist/production/browser';
  const main = readdirSync(folder).find((name) => name.startsWith('main-'));
  if (/(from|import)"\.\/chunk-/.test(readFileSync(`${folder}/${main}`, 'utf8'))) throw new Error('The scripts of a start were not joined');
}
