import type { Locator, Page } from '@playwright/test';
import { PlanType } from '@api/records/plan.record';
import { planId } from '../../server/data/plans';
import type { Station } from '../../server/station';
import { openCheck, sync, takeAlong } from './check';
import { reach } from './forms';
import { topPage } from './journey';
import { loseNetwork, regainNetwork, useWifi } from './phone';

/** A daily check that has nothing in it yet. */
export const FRESH_PLAN = planId(PlanType.Daily, 'new');

/** Takes the fresh plan along and opens its check where there is no network. Gives the plan's row. */
export async function goOnSite(page: Page, station: Station): Promise<Locator> {
  await useWifi(page);
  const plan = await takeAlong(page, station, PlanType.Daily, 'new');
  await loseNetwork(page);
  await reach(page, 'daily-supervise', () => openCheck(plan));
  return plan;
}

/** Leaves the check's own form unsaved, and sends what its pages have stored. */
export async function returnAndSync(plan: Locator): Promise<void> {
  const page = plan.page();
  await topPage(page).getByRole('button', { name: '返回' }).click();
  await page.getByRole('button', { name: '不保存' }).click();
  await page.locator('daily-supervise').waitFor({ state: 'detached' });
  await regainNetwork(page);
  await sync(plan);
}
