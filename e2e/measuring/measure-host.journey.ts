/*
 * Checks two ways out of the host page: the button to the preset points, with the way back, and a
 * link whose choice the site shows once it is opened.
 */
import { expect, test, topPage } from '../support/journey';
import { HOST, SITE, downloadSite, openHost, siteRow } from '../support/measure';

test.use({ app: HOST });

test('the host leads to the preset points, and by its links straight to a choice', async ({ page }) => {
  await openHost(page);
  await topPage(page).getByRole('button', { name: '预设点位' }).click();
  await expect(page.locator('host-page')).toBeHidden();
  await topPage(page).getByRole('button', { name: '返回' }).click();
  await expect(page.locator('measure-batchs-point-list')).toHaveCount(0);

  await downloadSite(page);
  // The link leaves its choice in the URL; the site is then opened from its row.
  await topPage(page).getByRole('link', { name: '直接进入 3层 门窗' }).click();
  await expect(page).toHaveURL(/libraryId/);
  await siteRow(page).getByRole('button', { name: SITE }).click();
  await expect(topPage(page).locator('measure-batchs-select nav button')).toHaveText(['1号楼3层', '门窗', '门框安装']);
});
