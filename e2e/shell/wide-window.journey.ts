/*
 * Checks that in a window 1280 wide and 560 high the app's pages, dialogs, camera and photo viewer
 * stay within the middle column. The journey writes one remark and takes one photo on a new daily
 * check, and measures what opens along the way.
 */
import type { Locator } from '@playwright/test';
import { PlanType } from '@api/records/plan.record';
import { line, openCheck, sure, takeAlong } from '../support/check';
import { expect, test, topPage } from '../support/journey';

const WINDOW = { width: 1280, height: 560 };
/**
 * 480 wide and centred: (1280 - 480) / 2 = 400, and 400 + 480 = 880. Has to change with `WINDOW`.
 */
const COLUMN = { left: 400, right: 880 };

test.use({ viewport: WINDOW, isMobile: false, hasTouch: false });

async function expectInColumn(element: Locator): Promise<void> {
  await expect(element).toBeInViewport({ ratio: 0.99 });
  const inside = async () => {
    const { x, width } = (await element.boundingBox())!;
    // Less than a pixel of overhang passes: a left edge at 399.5 does, one at 399 doesn't.
    return x > COLUMN.left - 1 && x + width < COLUMN.right + 1;
  };
  await expect.poll(inside).toBe(true);
}

test('in a wide, low window the app is a column that holds its dialogs, camera and viewer', async ({ page, station }) => {
  await openCheck(await takeAlong(page, station, PlanType.Daily, 'new'));
  await expectInColumn(topPage(page));

  await line(page, '备注信息').click();
  const remark = page.locator('write-remark');
  await expect(remark.getByRole('textbox')).toBeFocused();
  await page.keyboard.type('1号楼');
  // Lands at x = 350, beside the column; the dialog and the typed text have to outlast it.
  await page.mouse.click(COLUMN.left - 50, 300);
  await expectInColumn(page.getByRole('dialog', { name: '备注信息' }));
  await expect(remark.getByRole('textbox')).toHaveValue('1号楼');
  await sure(remark);

  await line(page, '现场照片').click();
  await topPage(page).getByRole('button', { name: '拍照' }).click();
  await page.locator('ion-action-sheet').getByText('拍照').click();
  const shutter = page.locator('camera-screen').getByRole('button', { name: '拍照', exact: true });
  await expectInColumn(shutter);
  await shutter.click();
  await page.locator('images-camera .img-loaded').click();
  await expectInColumn(page.locator('.viewer-canvas img'));
  await expectInColumn(page.locator('.viewer-delete'));
});
