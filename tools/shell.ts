/*
 * Takes the platform from the command line, builds the app, has Capacitor make or update the
 * native project, and then adds the entries that its file lacks.
 */
import { execFileSync } from 'node:child_process';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { withPermissions, withUsageTexts } from './shell-permissions';

/** Builds the app, and makes the native project of a platform around it or brings that up to date. */
const PLATFORMS = {
  android: { file: 'android/app/src/main/AndroidManifest.xml', complete: withPermissions, editor: 'Android Studio' },
  ios: { file: 'ios/App/App/Info.plist', complete: withUsageTexts, editor: 'Xcode' },
};

const platform = process.argv[2] as keyof typeof PLATFORMS;
const { file, complete, editor } = PLATFORMS[platform];

if (!existsSync('public/startup.json')) console.warn('There is no public/startup.json: the app will not know its server. See the README.');
// Without a folder `android`, that platform gets `add`, otherwise `sync`. A step that fails
// throws, so the file below stays untouched.
for (const step of [['tools/build.ts'], ['tools/capacitor.ts', existsSync(platform) ? 'sync' : 'add', platform]]) {
  execFileSync('npx', ['--no-install', 'tsx', ...step], { stdio: 'inherit' });
}
// Comes after the steps because on a first run `add` creates this file.
writeFileSync(file, complete(readFileSync(file, 'utf8')));
console.log(`The folder ${platform} is ready for ${editor}.`);
