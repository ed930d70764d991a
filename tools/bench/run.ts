import { chromium } from '@playwright/test';
import { readdirSync } from 'node:fs';
import { findBrowser, provideBrowser } from '../browser';
import { Bench } from './bench';

/**
 * Prints how fast the app is where speed matters to its users. It judges nothing: the figures are for reading.
 * `npm run bench -- map` measures those of `figures/map.ts` alone.
 */
const FIGURES = new URL('figures/', import.meta.url);
const wanted = process.argv.slice(2);
const files = wanted.length ? wanted.map((name) => `${name}.ts`) : readdirSync(FIGURES).sort();

provideBrowser();
const browser = await chromium.launch({ executablePath: findBrowser() });
const bench = new Bench(browser);
try {
  for (const file of files) {
    const { measure } = (await import(new URL(file, FIGURES).href)) as { measure(bench: Bench): Promise<void> };
    await measure(bench).finally(() => bench.tidyUp());
  }
} finally {
  await browser.close();
}
