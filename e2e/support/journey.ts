import { type BrowserContext, test as base, expect, type Locator, type Page } from '@playwright/test';
import { startStation, type Station } from '../../server/station';

export { expect };

interface Fixtures {
  station: Station;
  /** What must never happen, whatever the journey is about: an error that nobody caught, a request that no operation answers. */
  faults: string[];
  /** The phone of a colleague, who has the same station. */
  colleague: Page;
}

/** Every journey has a station server of its own, with fresh data, that also serves the app. */
export const test = base.extend<Fixtures & { app: string }>({
  app: [process.env['APP_DIR'] ?? 'dist/development/browser', { option: true }],
  faults: async ({}, use) => {
    const faults: string[] = [];
    await use(faults);
    expect(faults).toEqual([]);
  },
  station: async ({ app, faults }, use) => {
    const onUnknown = (request: string) => request.includes(' /api/') && faults.push(`Nothing answers ${request}`);
    const station = await startStation({ app, onUnknown });
    await use(station);
    await station.close();
  },
  baseURL: async ({ station }, use) => use(station.address),
  context: async ({ context, faults }, use) => {
    watch(context, faults);
    await use(context);
  },
  colleague: async ({ browser, baseURL, faults }, use) => {
    const context = await browser.newContext({ baseURL });
    watch(context, faults);
    await use(await context.newPage());
    await context.close();
  },
});

function watch(context: BrowserContext, faults: string[]): void {
  context.on('weberror', (thrown) => faults.push(String(thrown.error().stack)));
  // The app's error handler writes the error alone to the console; a failure that was dealt with comes with words of its own.
  context.on('console', (line) => line.type() === 'error' && line.args().length === 1 && faults.push(line.text()));
}

export const SUPERVISOR = { username: 'lg', password: 'station-2026' };

/** Starts the app as a user who has signed in before would find it: on the work desktop. */
export async function signIn(page: Page, user = SUPERVISOR): Promise<void> {
  await page.goto('/');
  await submitSignIn(page, user);
  await expect(page.getByRole('tab', { name: '工作' })).toBeVisible();
}

export async function submitSignIn(page: Page, { username, password } = SUPERVISOR): Promise<void> {
  await page.locator('input[name=username]').fill(username);
  await page.locator('input[name=password]').fill(password);
  await page.getByRole('button', { name: '登录' }).click();
}

/** The page on top of the stack; the ones below stay in the document. */
export function topPage(page: Page): Locator {
  return page.locator('ion-nav > .ion-page:not(.ion-page-hidden):not([aria-hidden=true])').last();
}

/** The title of that page; of the desktop, that of its first tab. */
export const pageTitle = (page: Page): Locator => topPage(page).locator('ion-title').first();

/** Leaves the page on top by its arrow, and waits until it is gone. */
export async function back(page: Page): Promise<void> {
  const pages = page.locator('ion-nav > .ion-page');
  // The arrow does nothing while its page is still coming in.
  await expect(pages.and(page.locator(':not(.ion-page-hidden)'))).toHaveCount(1);
  const count = await pages.count();
  await topPage(page).locator('ion-buttons[slot=start] > *').first().click();
  await expect(pages).toHaveCount(count - 1);
}

/** The one message at the foot or head of the screen. */
export function message(page: Page): Locator {
  return page.locator('ion-toast');
}

export const button = (page: Page, name: string): Locator => topPage(page).getByRole('button', { name });

export const tab = (page: Page, name: string): Locator => topPage(page).getByRole('tab', { name });
