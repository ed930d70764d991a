/*
 * Finishes a checked daily plan through the app and compares the result with the station's data.
 * Two plans are downloaded and one of them is checked, then approve goes through the record sheet
 * and the chooser twice: the first time the station seems to fail, the second time it accepts.
 * Afterwards the station must hold the finished plan's copies for the sister engineerings, and the
 * phone, now offline, must list only the other plan of the two.
 */
import type { Locator, Page } from '@playwright/test';
import { planId } from '../server/data/plans';
import { PlanStatus, PlanType } from '../src/app/api/records/plan.record';
import { expect, message, signIn, test, topPage } from './support/journey';

const CHECKED = planId(PlanType.Daily, 'filled');
const OTHER = planId(PlanType.Daily, 'copy');

const SHOTS = process.env['SHOTS'];
/**
 * Takes pictures only when SHOTS names a folder; otherwise it returns without waiting, so ordinary
 * runs lose no time.
 */
const shot = async (page: Page, name: string) => {
  if (SHOTS) await page.waitForTimeout(700);
  if (SHOTS) await page.screenshot({ path: `${SHOTS}/${name}.png` });
};

test('a checked plan is finished through its record sheet, and for two sister engineerings too', async ({ page, station, context }) => {
  const { plans, projects } = station.data;
  plans.remove(planId(PlanType.Daily, 'new'));
  const plan = plans.get(CHECKED)!;
  // Sisters share the plan's project as their parent: for a plan of project P and engineering A,
  // these are the B and C below P, without A itself.
  const sisters = projects.filter(({ id, parentId }) => parentId === plan.projectId && id !== plan.engineeringId);
  const sent = (method: string) => station.requests.filter(({ path, method: used }) => used === method && path.includes('/Business/Plan'));

  await signIn(page);
  await page.getByRole('button', { name: '日常监督' }).click();
  const row = (name: string) => topPage(page).locator('ion-item-sliding', { hasText: name });
  const checked = row(plan.planName);
  const other = row(plans.get(OTHER)!.planName);
  for (const one of [checked, other]) {
    await one.getByRole('button', { name: '下载' }).click();
    await expect(one.getByRole('button', { name: '同步' })).toBeVisible();
  }

  // The check itself.
  await checked.locator('button.text').click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(checked).toContainText('有未上传的数据');

  // Returns right after the last tap, so the caller has to wait for the outcome. It must work
  // again after a failure: the clicks toggle the boxes, so the chooser has to open with the
  // sisters unticked.
  const approve = async () => {
    await checked.getByRole('button', { name: '更多操作' }).click();
    // Without exact, the text would also match longer ones that contain it, such as 完成计划.
    await checked.getByText('完成', { exact: true }).click();
    const sheet = page.locator('daily-supervise-record');
    await expect(sheet).toContainText('加强临边洞口防护，及时清理作业面。');
    await shot(page, 'sheet');
    await sheet.getByRole('button', { name: '完成计划' }).click();
    const chooser = page.locator('related-chooser');
    for (const { name } of sisters) await chooser.getByRole('checkbox', { name }).click();
    await shot(page, 'chooser');
    await chooser.getByRole('button', { name: '完成计划' }).click();
  };

  const patch = `**/Business/Plan/${CHECKED}`;
  // Answers a single request and then steps aside, so the second approval reaches the station
  // without an unroute.
  await page.route(patch, (route) => route.fulfill({ status: 500 }), { times: 1 });
  await approve();
  await expect(message(page)).toContainText('计划完成失败');
  await expect(checked).toContainText('有未上传的数据');
  expect(plans.get(CHECKED)?.status).toBe(PlanStatus.Open);

  await approve();
  await expect(checked).toBeHidden();
  // There were two approvals but one PATCH: the failed one was answered in the browser and never
  // got to the station's own record of requests.
  expect(sent('PATCH').map(({ body }) => body)).toEqual([
    { projectId: plan.projectId, engineeringId: plan.engineeringId, status: PlanStatus.Finished },
  ]);
  // The copies point back to the checked plan. Their order doesn't matter, and further copies
  // would be accepted.
  const copies = plans.filter(({ relationPlanId }) => relationPlanId === CHECKED).map(({ engineeringId }) => engineeringId);
  expect(copies).toEqual(expect.arrayContaining(sisters.map(({ id }) => id)));

  // Without a network the list has to come from the phone, which shows that the finished plan was
  // removed there too and the other one was kept.
  await context.setOffline(true);
  await page.getByRole('button', { name: 'back' }).click();
  await page.getByRole('button', { name: '日常监督' }).click();
  await expect(other).toBeVisible();
  await expect(checked).toBeHidden();
});
