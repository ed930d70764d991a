import { defineConfig } from 'vitest/config';

/** The settings, the event bus and the local tables are kept by their classes: each spec file starts with its own. */
export default defineConfig({ test: { isolate: true } });
