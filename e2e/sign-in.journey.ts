/*
 * Signs in, looks for eight tiles on the desktop, then reloads: the user must still be signed in,
 * with just one token request made by then.
 */
import { SUPERVISOR, expect, message, signIn, test } from './support/journey';

test('a supervisor signs in and stands at the work desktop', async ({ page, station }) => {
  await signIn(page);
  for (const tile of ['日常监督', '监督交底', '首次监督', '专项检查', '状态设置', '飞行监督', '复查监督', '检查评分']) {
    await expect(page.getByRole('button', { name: tile })).toBeVisible();
  }

  await page.reload();
  await expect(page.getByRole('tab', { name: '工作' })).toBeVisible();
  expect(station.requests.filter((request) => request.path === '/api/v2/token')).toHaveLength(1);
});
