import { readFileSync } from 'node:fs';
import type { StartupFile } from '@core/start-up';

const SAMPLE = new URL('../../startup.sample.json', import.meta.url);

/** The sample with the one value that it can't know: the key of the server that answers. */
export function makeStartupFile(publicKey: string): StartupFile {
  const sample = JSON.parse(readFileSync(SAMPLE, 'utf8')) as StartupFile;
  return { ...sample, configuration: { ...sample.configuration, pubKey: publicKey } };
}
