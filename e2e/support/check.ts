import type { Locator, Page } from '@playwright/test';
import { PLAN_TYPE_LABELS, PlanStatus, PlanType } from '@api/records/plan.record';
import { planId } from '../../server/data/plans';
import type { Station } from '../../server/station';
import { expect, message, signIn, topPage } from './journey';

/** A row of the check's form. */
export const line = (page: Page, label: string): Locator => page.locator('daily-supervise ion-item', { hasText: label });

/** The uppermost dialog page with this text. */
export const chooser = (page: Page, title: string): Locator => page.locator('ion-modal', { hasText: title }).last();

export const sure = (place: Locator): Promise<void> => place.getByRole('button', { name: '确定' }).click();

/** Goes from the desktop to the plans of a type; gives their rows. */
export async function openPlans(page: Page, type: PlanType = PlanType.Daily): Promise<Locator> {
  await page.getByRole('button', { name: PLAN_TYPE_LABELS[type] }).click();
  return topPage(page).locator('ion-item-sliding');
}

/** Leaves one plan in the list of its type, signs in and downloads it; gives its row. */
export async function takeAlong(page: Page, station: Station, type: PlanType, name: 'new' | 'filled'): Promise<Locator> {
  const { plans } = station.data;
  for (const { id } of plans.filter(({ planType, status }) => planType === type && status === PlanStatus.Open)) {
    if (id !== planId(type, name)) plans.remove(id);
  }
  await signIn(page);
  const plan = await openPlans(page, type);
  await download(plan);
  return plan;
}

export async function download(plan: Locator): Promise<void> {
  await plan.getByRole('button', { name: '下载' }).click();
  await expect(plan.getByRole('button', { name: '同步' })).toBeVisible({ timeout: 30_000 });
}

/** From a list of plans: makes one for an engineering and downloads it. Gives its row. */
export async function makePlan(page: Page, engineering: string): Promise<Locator> {
  await topPage(page).getByRole('button', { name: '创建任务' }).click();
  await page.locator('create-plan').getByPlaceholder('搜索').fill(engineering);
  await page.locator('create-plan').getByRole('button', { name: engineering }).click();
  await page.locator('create-task').getByRole('button', { name: '创建' }).click();
  await expect(page.locator('create-plan, create-task')).toHaveCount(0);
  const plan = topPage(page).locator('ion-item-sliding', { hasText: engineering });
  await download(plan);
  return plan;
}

export async function openCheck(plan: Locator): Promise<void> {
  await plan.locator('button.text').click();
  await expect(line(plan.page(), '检查人员')).toContainText('李工,王工');
}

/** Writes one of the form's free texts. */
export async function write(page: Page, label: string, text: string): Promise<void> {
  await line(page, label).click();
  await chooser(page, label).locator('textarea').fill(text);
  await sure(chooser(page, label));
}

/** Taps 同步 on a phone that has Wi-Fi, and waits for the outcome. */
export async function sync(plan: Locator, outcome = '同步完成'): Promise<void> {
  // A message is dropped while another one shows.
  await expect(message(plan.page())).toHaveCount(0);
  await plan.getByRole('button', { name: '同步' }).click();
  await expect(message(plan.page())).toContainText(outcome, { timeout: 30_000 });
}
