import type { Page } from '@playwright/test';
import { planId } from '../server/data/plans';
import { PlanType } from '../src/app/api/records/plan.record';
import { expect, message, signIn, test, topPage } from './support/journey';

const PLAN = planId(PlanType.Daily, 'filled');

/** The rows of the downloaded plan on the work desktop's 日常监督 list. */
async function openPlans(page: Page, name: string) {
  await page.getByRole('button', { name: '日常监督' }).click();
  return topPage(page).locator('ion-item-sliding', { hasText: name });
}

/** Changes the texts of the tables on the device, as a fault of the disk would. */
function damageTables(page: Page, table: string): Promise<string[]> {
  return page.evaluate(
    (part) =>
      new Promise((resolve, reject) => {
        const opening = indexedDB.open('Disc');
        opening.onerror = () => reject(opening.error);
        opening.onsuccess = () => {
          const store = opening.result.transaction('FileStorage', 'readwrite').objectStore('FileStorage');
          const reading = store.getAll();
          reading.onsuccess = () => {
            const damaged = reading.result.filter(({ path, content }) => path.includes(part) && typeof content === 'string');
            for (const entry of damaged) store.put({ ...entry, content: entry.content.slice(0, entry.content.length / 2) });
            resolve(damaged.map(({ path }) => path));
          };
        };
      }),
    table,
  );
}

test('what was entered outlives a closed page, a full disk and a damaged file', async ({ page, station }) => {
  const { plans } = station.data;
  const { planName } = plans.get(PLAN)!;
  // A plan of the same engineering.
  plans.remove(planId(PlanType.Daily, 'new'));
  await signIn(page);
  let plan = await openPlans(page, planName);
  await plan.getByRole('button', { name: '下载' }).click();
  await expect(plan.getByRole('button', { name: '同步' })).toBeVisible();

  // Closed before the table is saved.
  await plan.locator('button.text').click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(plan).toContainText('有未上传的数据');
  console.log(Date.now() % 1e6); await page.reload();
  plan = await openPlans(page, planName);
  await expect(plan).toContainText('有未上传的数据');

  // No room on the device, until the next start.
  await page.evaluate(() => {
    IDBObjectStore.prototype.put = () => {
      throw new DOMException('full', 'QuotaExceededError');
    };
  });
  await plan.locator('button.text').click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(message(page)).toContainText('数据保存失败');
  console.log(Date.now() % 1e6); await page.reload();
  plan = await openPlans(page, planName);
  await expect(plan).toContainText('有未上传的数据');

  // A file that was cut in half costs its own table, and nothing else.
  await page.waitForFunction(() => !Object.keys(localStorage).some((key) => key.startsWith('unsaved:')));
  expect(await damageTables(page, 'putRoutine')).toHaveLength(1);
  console.log(Date.now() % 1e6); await page.reload();
  plan = await openPlans(page, planName);
  await expect(plan.getByRole('button', { name: '同步' })).toBeVisible();
});
