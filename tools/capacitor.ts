import { createRequire } from 'node:module';

// Capacitor's command line. Its own starter insists on a newer Node.js than `add` and `sync` need.
createRequire(import.meta.url)('@capacitor/cli').run();
