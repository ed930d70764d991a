/*
 * Walks from sign-in to an open check and, at the stops on the way, measures whether the visible
 * buttons are large enough to tap. The measuring runs inside the page by hit testing around the
 * middle of a button, and it returns the labels of the failing ones, so a failed assertion names
 * them.
 */
import type { Page } from '@playwright/test';
import { download, openCheck, openPlans } from './support/check';
import { expect, signIn, tab, test, topPage } from './support/journey';
import { atRest, useWifi } from './support/phone';

/** From the middle of a button to the end of what a thumb meets surely, in CSS pixels. */
const REACH = 21;

/** No button on the screen ends before a thumb does. */
async function expectRoom(page: Page): Promise<void> {
  await atRest(page);
  const narrow = await page.evaluate((reach) => {
    const buttons = [...document.querySelectorAll('ion-button, ion-segment-button, button')];
    const meets = (button: Element, right: number, down: number) => {
      const { x, y, width, height } = button.getBoundingClientRect();
      // The topmost element at the point decides, so a covered button or a point off the screen
      // counts as a miss.
      return button.contains(document.elementFromPoint(x + width / 2 + right, y + height / 2 + down));
    };
    const inSight = buttons.filter((button) => meets(button, 0, 0));
    // Without this, a screen with no buttons would give an empty list and pass.
    if (!inSight.length) return ['no button at all'];
    const ends = [-reach, reach];
    // With a reach of 21, a centred button 40 pixels high ends 20 from its middle and is listed.
    return inSight
      .filter((button) => !ends.every((end) => meets(button, end, 0) && meets(button, 0, end)))
      .map((button) => button.getAttribute('aria-label') ?? button.textContent);
  }, REACH);
  expect(narrow).toEqual([]);
}

test('a thumb meets every button on the way to a check', async ({ page }) => {
  await useWifi(page);
  await signIn(page);
  await expectRoom(page);
  await tab(page, '工程').click();
  await expect(page.getByRole('button', { name: '中心小学' })).toBeVisible();
  await expectRoom(page);

  await tab(page, '工作').click();
  const plan = (await openPlans(page)).first();
  await tab(page, '已完成').click();
  await expect(topPage(page).getByRole('button', { name: '查看详情' }).first()).toBeVisible();
  await expectRoom(page);
  await tab(page, '未完成').click();
  await download(plan);
  await expectRoom(page);
  await openCheck(plan);
  await expectRoom(page);
});
