import { chromium, type Browser, type CDPSession, type Page } from '@playwright/test';
import { execFileSync } from 'node:child_process';
import { LibraryCategoryType } from '@api/records/library.record';
import { PlanStatus, PlanType } from '@api/records/plan.record';
import { scenePhotoGroup } from '@offline/check/file-groups';
import { startStation, type Station } from '../../server/station';
import { findBrowser, provideBrowser } from '../browser';

/** Prints how fast the app is where speed matters to its users. It judges nothing: the figures are for reading. */

const SLOWDOWN = 4;
const RUNS = 7;
const PHONE = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true, locale: 'zh-CN', timezoneId: 'Asia/Shanghai' };

const median = (values: number[]) => [...values].sort((a, b) => a - b)[values.length >> 1];
const ms = (value: number) => `${value.toFixed(1)} ms`;

async function slowPage(browser: Browser, address: string): Promise<{ page: Page; cdp: CDPSession }> {
  const context = await browser.newContext({ ...PHONE, baseURL: address });
  const page = await context.newPage();
  const cdp = await context.newCDPSession(page);
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  return { page, cdp };
}

async function signIn(page: Page): Promise<void> {
  await page.goto('/');
  await page.locator('input[name=username]').fill('lg');
  await page.locator('input[name=password]').fill('station-2026');
  await page.getByRole('button', { name: '登录' }).click();
  await page.getByText('日常监督').first().waitFor();
}

/** From the start of the navigation until the text stands on the screen. */
async function startUp(page: Page, text: string): Promise<number> {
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

async function benchStart(browser: Browser, app: Station, bench: Station): Promise<void> {
  const desktop = await slowPage(browser, app.address);
  const empty = await slowPage(browser, bench.address);
  await signIn(desktop.page);
  const times = { desktop: [] as number[], empty: [] as number[] };
  for (let run = 0; run < RUNS; run++) {
    times.empty.push(await startUp(empty.page, '监督'));
    times.desktop.push(await startUp(desktop.page, '日常监督'));
  }
  const [full, least] = [median(times.desktop), median(times.empty)];
  console.log(`Start to the desktop: ${ms(full)}, an empty page ${ms(least)}: ${(full / least).toFixed(2)} times (at most 1.3)`);
}

async function measuresPage(browser: Browser, bench: Station): Promise<{ page: Page; cdp: CDPSession }> {
  const slow = await slowPage(browser, bench.address);
  await slow.page.goto('/#measures');
  await slow.page.waitForFunction(() => 'measures' in window);
  return slow;
}

/** Each run has a page of its own: the first letters that are typed in an app take longest. */
async function benchSearch(browser: Browser, bench: Station): Promise<void> {
  const times = new Map<string, number[]>();
  for (let run = 0; run < RUNS; run++) {
    const { page } = await measuresPage(browser, bench);
    for (const { query, found, keystroke } of await page.evaluate(() => (window as any).measures.search())) {
      const search = `Search "${query}" in 10,000 names, ${found} found`;
      times.set(search, [...(times.get(search) ?? []), keystroke]);
    }
    await page.context().close();
  }
  for (const [search, keystrokes] of times) console.log(`${search}: ${ms(median(keystrokes))} (less than 16 ms)`);
}

async function benchTable(browser: Browser, bench: Station): Promise<void> {
  const { page, cdp } = await measuresPage(browser, bench);
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  const table = await page.evaluate(() => (window as any).measures.table());
  console.log(
    `Table of ${table.rows} rows: opened in ${ms(table.opening)}, its file read and parsed in ${ms(table.reading)}: ` +
      `${(table.opening / table.reading).toFixed(2)} times (at most 2); one row changed in ${ms(table.changing)}, ` +
      `typing held up for ${ms(table.blocked)} at the longest`,
  );
}

/** From the tap on the map's button until the first cluster shows. */
async function benchMap(browser: Browser, app: Station): Promise<void> {
  addSites(app, 3000);
  const { page } = await slowPage(browser, app.address);
  await signIn(page);
  await page.getByRole('tab', { name: '工程' }).click();
  await page.locator('project-tree > button').first().waitFor();
  // Nobody leaves the list sooner, and meanwhile the map library loads.
  await page.waitForTimeout(1000);
  const times: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    const tapped = await page.evaluate(() => {
      document.querySelector<HTMLElement>('ion-segment-button[value=map]')?.click();
      return performance.now();
    });
    const shown = await page.waitForFunction(() => document.querySelector('.marker-cluster') && performance.now(), null, {
      polling: 'raf',
    });
    times.push(((await shown.jsonValue()) as number) - tapped);
    await page.locator('ion-segment-button[value=list]').click();
    await page.locator('.marker-cluster').first().waitFor({ state: 'detached' });
  }
  const [first, ...further] = times;
  console.log(`Map of 3,000 projects: clusters after ${ms(first)}, on later openings after ${ms(median(further))} (at most 1 s)`);
}

/**
 * From the tap on a downloaded plan until its form tells the number of photos: right after a start of the app, when all tables
 * have yet to be read, and once more.
 */
async function benchCheck(browser: Browser, app: Station): Promise<void> {
  await fillPackage(app, 5000, 300);
  const { page, cdp } = await slowPage(browser, app.address);
  await signIn(page);
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  await page.getByRole('button', { name: '日常监督' }).click();
  await page.getByRole('button', { name: '下载' }).click();
  await page.getByRole('button', { name: '同步' }).waitFor({ timeout: 120_000 });
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  const times = { first: [] as number[], again: [] as number[] };
  for (let run = 0; run < RUNS; run++) {
    await page.reload();
    await page.getByRole('button', { name: '日常监督' }).click();
    await page.getByRole('button', { name: '同步' }).waitFor();
    times.first.push(await openCheck(page));
    await page.getByRole('button', { name: '返回' }).click();
    await page.getByRole('button', { name: '不保存' }).click();
    await page.locator('daily-supervise').waitFor({ state: 'detached' });
    times.again.push(await openCheck(page));
  }
  console.log(
    `Check form of a package with 5,000 items and 300 photos: ${ms(median(times.first))} after a start of the app, ` +
      `${ms(median(times.again))} on later openings (at most 1 s)`,
  );
}

async function openCheck(page: Page): Promise<number> {
  // A tap counts once the list has come to rest over the desktop.
  await page.locator('ion-nav > .ion-page-hidden').waitFor({ state: 'attached' });
  const tapped = await page.evaluate(() => {
    document.querySelector<HTMLElement>('.downloaded button.text')!.click();
    return performance.now();
  });
  const shown = await page.waitForFunction(
    () => document.querySelector('daily-supervise')?.textContent?.includes('300张照片') && performance.now(),
    null,
    { polling: 'raf' },
  );
  return ((await shown.jsonValue()) as number) - tapped;
}

/** Leaves one plan to be checked, with as many check items in the library and photos of its site. */
async function fillPackage({ data }: Station, items: number, photos: number): Promise<void> {
  const [plan, ...others] = data.plans.filter(({ planType, status }) => planType === PlanType.Daily && status === PlanStatus.Open);
  for (const { id } of others) data.plans.remove(id);
  const [category] = data.categories.filter(({ type }) => type === LibraryCategoryType.CheckItem);
  const [item] = category.children!;
  category.children = Array.from({ length: items }, (_, number) => ({ ...item, id: category.id + number, name: `检查项目${number}` }));
  const [photo] = data.files.filter(({ name }) => !!name?.endsWith('.jpg'));
  const content = (await data.files.read(photo.uniqueId))!;
  const group = scenePhotoGroup(plan);
  for (let number = 0; number < photos; number++) data.files.store({ id: `check-${number}`, group, name: `${number}.jpg` }, content);
}

function addSites({ data }: Station, count: number): void {
  const [site] = data.projects.rows;
  const part = data.projects.rows.find((row) => row.parentId === site.id)!;
  for (let number = 0; number < count; number++) {
    const id = `${site.id.slice(0, 10)}${20000 + number}`;
    const name = `工地${number}`;
    data.projects.rows.push(
      { ...site, id, name, extend: { ...site.extend!, id } },
      { ...part, id: `${id}00001`, parentId: id, extend: { ...part.extend!, parentId: id } },
    );
    const latitudeAndLongitude = `${116 + (number % 61) / 60},${39.5 + (number % 47) / 47}`;
    data.projectStatus.rows.push({ id, name, status: 1, latitudeAndLongitude });
  }
}

provideBrowser();
for (const project of ['app', 'bench']) execFileSync('npx', ['tsx', 'tools/build.ts', project], { stdio: ['ignore', 'ignore', 'inherit'] });

const browser = await chromium.launch({ executablePath: findBrowser() });
const app = await startStation({ app: 'dist/production/browser' });
const bench = await startStation({ app: 'dist/bench/browser' });
try {
  await benchStart(browser, app, bench);
  await benchSearch(browser, bench);
  await benchTable(browser, bench);
  await benchCheck(browser, app);
  await benchMap(browser, app);
} finally {
  await browser.close();
  await Promise.all([app.close(), bench.close()]);
}
