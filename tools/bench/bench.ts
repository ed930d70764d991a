import type { Browser, Locator, Page } from '@playwright/test';
import { execFileSync } from 'node:child_process';
import { startStation, type Station } from '../../server/station';

const SLOWDOWN = 4;
export const RUNS = 9;
const PHONE = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true, locale: 'zh-CN', timezoneId: 'Asia/Shanghai' };

/** Where the production builds of the projects lie, where that is not their name. */
const FOLDERS: Record<string, string> = { app: 'production' };

export const median = (values: number[]) => [...values].sort((a, b) => a - b)[values.length >> 1];
export const ms = (value: number) => `${value.toFixed(1)} ms`;

/** A page on a slow phone. */
interface Phone {
  page: Page;
  /** Does what only prepares a measurement at the machine's full speed. */
  atFullSpeed<T>(work: () => Promise<T>): Promise<T>;
}

/** What the figures are measured with. Stations and phones last until the end of the figure that asked for them. */
export class Bench {
  private readonly built = new Set<string>();
  private toClose: { close(): Promise<void> }[] = [];

  constructor(private readonly browser: Browser) {}

  /** A fresh station that serves the production build of a project of `angular.json`. */
  async station(project = 'app'): Promise<Station> {
    if (!this.built.has(project)) execFileSync('npx', ['tsx', 'tools/build.ts', project], { stdio: ['ignore', 'ignore', 'inherit'] });
    this.built.add(project);
    const station = await startStation({ app: `dist/${FOLDERS[project] ?? project}/browser` });
    this.toClose.push(station);
    return station;
  }

  async phone({ address }: Station): Promise<Phone> {
    const context = await this.browser.newContext({ ...PHONE, baseURL: address });
    this.toClose.push(context);
    const page = await context.newPage();
    const session = await context.newCDPSession(page);
    const slowDown = (rate: number) => session.send('Emulation.setCPUThrottlingRate', { rate });
    await slowDown(SLOWDOWN);
    return {
      page,
      atFullSpeed: (work) =>
        slowDown(1)
          .then(work)
          .finally(() => slowDown(SLOWDOWN)),
    };
  }

  /**
   * Prints a time as a ratio to the start of an empty page. The two take turns, so that both meet the same machine.
   * @param measure one run, in milliseconds
   */
  async ratio(name: string, limit: number, measure: () => Promise<number>): Promise<void> {
    const { page } = await this.phone(await this.station('bench'));
    const times = { own: [] as number[], empty: [] as number[] };
    for (let run = 0; run < RUNS; run++) {
      times.empty.push(await startUp(page, '监督'));
      times.own.push(await measure());
    }
    const [own, empty] = [median(times.own), median(times.empty)];
    console.log(`${name}: ${ms(own)}, an empty page ${ms(empty)}: ${(own / empty).toFixed(2)} times (at most ${limit})`);
  }

  async tidyUp(): Promise<void> {
    for (const open of this.toClose.reverse()) await open.close();
    this.toClose = [];
  }
}

export async function signIn(page: Page): Promise<void> {
  await page.goto('/');
  await page.locator('input[name=username]').fill('lg');
  await page.locator('input[name=password]').fill('station-2026');
  await page.getByRole('button', { name: '登录' }).click();
  await page.getByText('日常监督').first().waitFor();
}

/** Signs in and downloads the one daily check that the station has. */
export async function downloadCheck(page: Page): Promise<void> {
  await signIn(page);
  await page.getByRole('button', { name: '日常监督' }).click();
  await page.getByRole('button', { name: '下载' }).click();
  await page.getByRole('button', { name: '同步' }).waitFor({ timeout: 120_000 });
}

/** From the start of the navigation until the text stands on the screen. */
export async function startUp(page: Page, text: string): Promise<number> {
  await page.goto('about:blank');
  await page.goto('/', { waitUntil: 'commit' });
  const shown = await page.waitForFunction(
    (wanted) =>
      [...document.querySelectorAll('ion-label, button')].some(
        (element) => element.textContent?.trim() === wanted && element.getBoundingClientRect().height > 0,
      ) && performance.now(),
    text,
    { polling: 'raf' },
  );
  return (await shown.jsonValue()) as number;
}

/** From a tap on the first element of one selector until an element of another one stands on the screen, with this text. */
export function timeTap(page: Page, tapped: string, shown: string, text = ''): Promise<number> {
  return page.evaluate(
    async (wanted) => {
      const start = performance.now();
      document.querySelector<HTMLElement>(wanted.tapped)!.click();
      do await new Promise(requestAnimationFrame);
      while (
        ![...document.querySelectorAll(wanted.shown)].some((one) => one.textContent?.includes(wanted.text) && one.getClientRects().length)
      );
      return performance.now() - start;
    },
    { tapped, shown, text },
  );
}

/** From the tap on a key until the page has shown it, and is free for the next. */
export function timeKey(key: Locator): Promise<number> {
  return key.evaluate(async (button: HTMLElement) => {
    const start = performance.now();
    button.click();
    await new Promise(requestAnimationFrame);
    await new Promise((resolve) => setTimeout(resolve));
    return performance.now() - start;
  });
}
