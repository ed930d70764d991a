/*
 * Opens the message centre and the walkthrough by pushing them onto the app's ion-nav, which needs
 * a signed-in app. The message test compares the rows on the screen with those the station holds,
 * through reading, loading more and clearing, and ends offline. The walkthrough test follows the
 * mark in localStorage and the way to the desktop.
 */
import type { Page } from '@playwright/test';
import { expect, message, signIn, test, topPage } from '../support/journey';

/** No control leads to these pages. */
async function openPage(page: Page, name: 'messages' | 'walkthrough'): Promise<void> {
  await page.evaluate(async (wanted) => {
    const root = (window as any).ng.getComponent(document.querySelector('app-root'));
    await document.querySelector('ion-nav')!.push(await root.pages[wanted]());
  }, name);
}

test('a supervisor reads the messages by day and clears them', async ({ page, station, context }) => {
  await signIn(page);
  await openPage(page, 'messages');
  const centre = page.locator('app-biz-message-center');
  const rows = centre.locator('ion-item-sliding');
  const day = (name: string) => centre.locator('ion-list', { hasText: name });
  const unread = centre.locator('ion-icon[name=tk-circle]:not(.read)');
  await expect(rows).toHaveCount(10);
  await expect(unread).toHaveCount(3);
  // Opening the page is enough for the server to count the messages as read. The marks on the
  // screen are looked at again only after one message has been opened and left.
  await expect.poll(() => station.data.messages.rows.every(({ checked }) => checked)).toBe(true);

  await rows.first().click();
  await expect(topPage(page)).toContainText('中心小学教学楼的施工单位已提交整改结果');
  await topPage(page).locator('ion-back-button').click();
  await expect(unread).toHaveCount(0);

  // Scrolling to the end loads 10 more, then the last 4, and then the end is told.
  for (const count of [20, 24]) {
    await rows.last().scrollIntoViewIfNeeded();
    await expect(rows).toHaveCount(count);
  }
  await expect(message(page)).toContainText('已加载完毕');

  await day('今天').getByRole('button', { name: '清空' }).click();
  await expect(page.locator('ion-alert')).toContainText('确定清除今天的消息吗？');
  await page.getByRole('button', { name: '确定' }).click();
  await expect(day('今天')).toHaveCount(0);
  // The button that confirms is looked up in the whole page, so the first question must be gone
  // before the second one opens.
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await day('一周前').getByRole('button', { name: '清空' }).click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(day('一周前')).toHaveCount(0);
  // Clearing has to reach the server as well.
  expect(station.data.messages.rows).toHaveLength(await rows.count());

  // What has been read stays readable without a network.
  await topPage(page).locator('ion-back-button').click();
  await context.setOffline(true);
  await openPage(page, 'messages');
  await expect(day('昨天')).toBeVisible();
});

test('the walkthrough leads to the desktop', async ({ page }) => {
  await signIn(page);
  await openPage(page, 'walkthrough');
  const skip = page.getByRole('button', { name: '跳过' });
  await expect(skip).toBeVisible();
  await page.getByRole('button', { name: '开始使用' }).scrollIntoViewIfNeeded();
  await expect(skip).toBeHidden();
  // The mark is already set when the last slide is in sight, before its button is pressed.
  expect(await page.evaluate(() => localStorage.getItem('_init_'))).toBe('true');
  await page.getByRole('button', { name: '开始使用' }).click();
  await expect(page.getByRole('tab', { name: '工作', selected: true })).toBeVisible();
  await expect(page.locator('walkthrough-page')).toHaveCount(0);
});
