/*
 * Lets the profile request hang twice and checks that the app reports the timeouts, tries again
 * and shows the changed name after the third request.
 */
import { expect, message, signIn, test } from '../support/journey';
import { installPlugins } from '../support/phone';

test('a bad connection is told, and the work goes on', async ({ page, station }) => {
  await signIn(page);
  station.data.users.rows[0].displayName = '李大工';

  await installPlugins(page, { Vpn: { connect: null } });
  let attempts = 0;
  // A handler that neither answers nor continues leaves its request pending.
  await page.route('**/users/profile', (route) => (++attempts > 2 ? route.continue() : undefined));
  // Installed before the reload, so the new page's timers obey it and two minutes pass at once.
  await page.clock.install();
  await page.reload();
  await expect(message(page)).toContainText('正在连接VPN');
  expect(attempts).toBe(0);
  await expect.poll(() => attempts).toBe(1);

  for (const attempt of [1, 2]) {
    // While one message shows, others are dropped.
    await expect(message(page)).toHaveCount(0);
    await page.clock.fastForward(120_000);
    await expect(message(page)).toContainText(`第${attempt}次请求超时，5秒后重试……`);
    await expect.poll(() => attempts).toBe(attempt + 1);
  }
  await page.getByRole('tab', { name: '设置' }).click();
  await expect(page.getByRole('heading', { name: '李大工' })).toBeVisible();
  expect(attempts).toBe(3);
});
