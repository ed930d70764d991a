import { execFileSync, spawnSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

/** The first is Chromium without its windows and toolbars, which makes a journey a third shorter. */
const NAMES = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome', 'chrome'];
const PACKAGES = { browser: 'chromium-headless-shell', font: 'fonts-noto-cjk' };

/** The browser of the setting CHROMIUM, or the first one on the PATH. */
export function findBrowser(): string | undefined {
  if (process.env['CHROMIUM']) return process.env['CHROMIUM'];
  const folders = (process.env['PATH'] ?? '').split(delimiter);
  return NAMES.flatMap((name) => folders.map((folder) => join(folder, name))).find(isProgram);
}

/** Makes sure that there is a browser and a font with Chinese characters; installs what is missing. */
export function provideBrowser(): void {
  const isRoot = process.getuid?.() === 0;
  const missing = [findBrowser() ? [] : [PACKAGES.browser], hasChineseFont() ? [] : [PACKAGES.font]].flat();
  if (!missing.length) return;
  if (isRoot && hasProgram('apt-get')) {
    run('apt-get', ['update', '-qq']);
    run('apt-get', ['install', '-y', '-qq', ...missing]);
    return;
  }
  if (missing.includes(PACKAGES.browser)) run('npx', ['playwright', 'install', 'chromium']);
  if (missing.includes(PACKAGES.font))
    console.warn('No font with Chinese characters was found: install one to see the texts in screenshots.');
}

function hasChineseFont(): boolean {
  const list = spawnSync('fc-list', [':lang=zh'], { encoding: 'utf8' });
  return !!list.stdout?.trim();
}

function hasProgram(name: string): boolean {
  return (process.env['PATH'] ?? '').split(delimiter).some((folder) => isProgram(join(folder, name)));
}

function isProgram(path: string): boolean {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

function run(program: string, args: string[]): void {
  execFileSync(program, args, { stdio: 'inherit', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } });
}
