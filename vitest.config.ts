import { defineConfig } from 'vitest/config';

/**
 * The settings, the event bus and the local tables are kept by their classes: each spec file starts with its own.
 * Pages that a test opens are fetched first, which takes its time on a busy machine.
 */
export default defineConfig({ test: { isolate: true, testTimeout: 30_000 } });
