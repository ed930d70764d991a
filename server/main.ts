/*
 * Starts a station from the command line, with its keys and startup file kept in a folder beside
 * the server's own. The folder must exist before the keys are read or written, and the startup
 * file needs the public key, so the steps run in that order.
 */
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { PASSWORD, USERS } from './data/people';
import { startStation } from './station';
import { KeyPair } from './support/key-pair';
import { makeStartupFile } from './support/start-up-file';

/** What must outlive a restart stays here: with the same keys a signed-in user stays signed in. */
const HOME = new URL('../.station/', import.meta.url);
const KEY = new URL('key.pem', HOME);
const STARTUP = new URL('startup.json', HOME);
/** The build to serve may be named. */
const APP = fileURLToPath(new URL(`../${process.argv[2] ?? 'dist/development'}/browser`, import.meta.url));

function keptKeys(): KeyPair {
  // A kept key wins over a new one; deleting the file makes the next start generate another pair.
  if (existsSync(KEY)) return KeyPair.fromPem(readFileSync(KEY, 'utf8'));
  const keys = KeyPair.generate();
  // The PEM is written so that only the owner of the file may read or write it.
  writeFileSync(KEY, keys.toPem(), { mode: 0o600 });
  return keys;
}

// With the recursive option an existing folder is no error, so every start can run this.
mkdirSync(HOME, { recursive: true });
const keys = keptKeys();
const startup = makeStartupFile(keys.publicKey);
writeFileSync(STARTUP, JSON.stringify(startup, null, 2));

const station = await startStation({
  port: Number(process.env['PORT'] ?? 4300),
  app: existsSync(APP) ? APP : undefined,
  keys,
  startup,
  onUnknown: (request) => console.warn(`Nothing answers ${request}`),
});

console.log(`The station is open at ${station.address}`);
console.log(`Sign in as ${USERS[0].userName} with the password ${PASSWORD}`);
