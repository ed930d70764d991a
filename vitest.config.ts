import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';

/** The server's tests run without the app's compiler, which reads these names from `tsconfig.json`. */
const FLOORS = {
  find: /^@(platform|core|api|auth|offline|shared|pages|shell)\//,
  replacement: fileURLToPath(new URL('src/app/$1/', import.meta.url)),
};

/**
 * The settings, the event bus and the local tables are kept by their classes: each spec file starts with its own.
 * Pages that a test opens are fetched first, which takes its time on a busy machine.
 */
export default defineConfig({ resolve: { alias: [FLOORS] }, test: { isolate: true, testTimeout: 30_000 } });
