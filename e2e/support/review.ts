import type { Locator, Page } from '@playwright/test';
import { chooser, sure } from './check';
import { rowAction } from './dialogs';
import { back, expect, message, topPage } from './journey';

/** A row of the review's form. */
export const reviewLine = (page: Page, label: string): Locator => page.locator('problem-plan-detail form-row', { hasText: label });

/** The rows of 问题列表. */
export const problemRows = (page: Page): Locator => page.locator('problemproject-component ion-item');

export async function openReview(plan: Locator): Promise<void> {
  await plan.locator('button.text').click();
  await expect(reviewLine(plan.page(), '检查人员')).toContainText('工');
}

/** From the form to 问题列表. */
export async function openProblems(page: Page): Promise<void> {
  await reviewLine(page, '问题清单').click();
  await shown(page, '问题列表');
}

export async function openProblem(row: Locator): Promise<void> {
  await row.click();
  await shown(row.page(), /^(问题|文书)详情$/);
}

/** Decides on the open problem, and waits until that is on the device. */
export async function decide(page: Page, decision: '关闭问题' | '确认整改完成' | '退回整改', remark?: string): Promise<void> {
  if (remark) await topPage(page).getByPlaceholder('请输入备注文字').fill(remark);
  await topPage(page).getByRole('button', { name: decision }).click();
  await expect(topPage(page).locator('decision-bar')).toContainText(decision === '退回整改' ? '该问题点已退回整改' : '该问题点已关闭');
}

/** Opens a row of 问题列表, decides, and comes back. */
export async function decideOn(row: Locator, decision: Parameters<typeof decide>[1], remark?: string): Promise<void> {
  await openProblem(row);
  await decide(row.page(), decision, remark);
  await back(row.page());
}

/** Gives the form its conclusion and confirms it. */
export async function conclude(page: Page, conclusion: '合格' | '不合格' = '合格'): Promise<void> {
  const form = page.locator('problem-plan-detail');
  await form.getByRole('radio', { name: conclusion, exact: true }).click();
  await sure(form);
  await expect(form).toHaveCount(0);
}

/** Taps 完成 of a downloaded review; gives the sheet that is to be approved. */
export async function openApproval(plan: Locator): Promise<Locator> {
  await rowAction(plan, '完成');
  return chooser(plan.page(), '复查监督记录表预览');
}

/** Taps 完成计划 and waits for the outcome. */
export async function approve(sheet: Locator, outcome = '计划完成'): Promise<void> {
  // A message is dropped while another one shows.
  await expect(message(sheet.page())).toHaveCount(0);
  await sheet.getByRole('button', { name: '完成计划' }).click();
  await expect(message(sheet.page()).getByText(outcome, { exact: true })).toBeVisible({ timeout: 30_000 });
}

/** The page is on top, and the one before it out of the way. */
async function shown(page: Page, title: string | RegExp): Promise<void> {
  await expect(page.locator('ion-nav > .ion-page:not(.ion-page-hidden) > ion-header ion-title')).toHaveText([title]);
}
