/*
 * Covers the settings page: signing out with its clearing of offline data, the notice of a new
 * version, and the change of password. The first test fills the cache, makes one file refuse its
 * removal, and signs out twice, since a failed clearing has to keep the user signed in. The other
 * two reach some functions through Angular's debugging access to the component.
 */
import { expect, message, signIn, test } from '../support/journey';
import { installPlugins, putFiles } from '../support/phone';

const DATA = { 'data/plans.bin': 1500, 'file/photo.jpg': 2000 };

test('whoever hands the phone on leaves nothing behind', async ({ page }) => {
  await signIn(page);
  const openSettings = () => page.getByRole('tab', { name: '设置' }).click();
  const cache = page.locator('auth-settings-page ion-item', { hasText: '离线缓存' });
  await openSettings();
  await expect(cache).toContainText('0 B');
  await putFiles(page, DATA);
  await page.reload();
  await openSettings();
  // The two files make 1500 + 2000 = 3500 bytes, and a KB is counted as 1000 bytes.
  await expect(cache).toContainText('3.5 KB');

  const signOut = async () => {
    await page.locator('auth-settings-page').getByRole('button', { name: '退出登录' }).click();
    const question = page.locator('ion-action-sheet');
    await expect(question).toContainText('退出后将清除离线数据，是否确认退出？');
    await question.getByRole('button', { name: '退出登录' }).click();
    await expect(question).toBeHidden();
  };

  // A file that can't be removed.
  await page.evaluate(() => {
    // The real method is kept here, both to remove the other entries as usual and to be put back
    // by unlock.
    const { delete: remove } = IDBObjectStore.prototype;
    IDBObjectStore.prototype.delete = function (key) {
      if (String(key).endsWith('photo.jpg')) throw new DOMException('locked', 'InvalidStateError');
      return remove.call(this, key);
    };
    Object.assign(window, { unlock: () => (IDBObjectStore.prototype.delete = remove) });
  });
  await signOut();
  await expect(message(page)).toContainText('离线缓存清空失败');
  // The plans are gone and the photo's 2000 bytes remain, so one stubborn file doesn't stop the
  // removal of the rest.
  await expect(cache).toContainText('2 KB');
  await expect(page.locator('login-page')).toBeHidden();

  await page.evaluate('unlock()');
  await signOut();
  await expect(page.locator('login-page')).toBeVisible();
  // Neither the token nor the profile may stay in the phone for the next user.
  expect(await page.evaluate(() => [localStorage.getItem('token'), localStorage.getItem('profile')])).toEqual([null, null]);

  await signIn(page, { username: 'wg', password: 'station-2026' });
  await openSettings();
  await expect(page.getByRole('heading', { name: '王工' })).toBeVisible();
  await expect(cache).toContainText('0 B');
});

test('off the Wi-Fi a new version is only told', async ({ page }) => {
  await signIn(page);
  await installPlugins(page, { HotUpdate: { init: { value: 'ok' }, check: { value: '1.90.0.0' } } });
  // An init script runs before the page's own scripts at the next load, so the app sees a mobile
  // connection from its start. It has to be in place before the reload.
  await page.addInitScript(() => Object.defineProperty(navigator, 'connection', { value: { type: '4g' } }));
  await page.route('**/startup.json', async (route) => {
    // The served file is fetched and only two entries are changed, so the app still starts with
    // its usual settings.
    const file = await (await route.fetch()).json();
    file.options.update = 'https://updates.example';
    file.configuration['update:pubKey'] = 'key';
    await route.fulfill({ json: file });
  });
  await page.reload();
  const question = page.locator('ion-alert', { hasText: '发现新版本：1.90.0.0，是否更新？' });
  await question.getByRole('button', { name: '取消' }).click();
  await page.getByRole('tab', { name: '设置' }).click();
  const version = page.locator('auth-settings-page ion-item', { hasText: '当前版本' });
  await expect(version).toContainText('1.90.0.0(手动更新)');
  // A tap on the version brings the same question back after it was declined.
  await version.click();
  await question.getByRole('button', { name: '取消' }).click();

  // No control leads there.
  await page.evaluate(() => void (window as any).ng.getComponent(document.querySelector('auth-settings-page')).manUpdate());
  await page.locator('ion-alert', { hasText: '更新将消耗手机流量' }).getByRole('button', { name: '确定' }).click();
  await expect(version).toContainText('发现新版本');
});

test('a supervisor changes the password and signs in with the new one', async ({ page }) => {
  await signIn(page);
  await page.getByRole('tab', { name: '设置' }).click();
  await expect(page.locator('auth-settings-page')).toBeVisible();
  // No control leads there.
  await page.evaluate(() => (window as any).ng.getComponent(document.querySelector('auth-settings-page')).goResetPassword());
  const form = page.locator('reset-password-page');
  const send = form.getByRole('button', { name: '提' });
  // Nothing can be sent while the fields are still empty.
  await expect(send).toBeDisabled();
  const fillIn = async (old: string) => {
    for (const [name, value] of Object.entries({ oldPassword: old, password: 'new-2026', confirm_password: 'new-2026' }))
      await form.locator(`input[name=${name}]`).fill(value);
    await send.click();
  };
  await fillIn('no idea');
  await expect(message(page)).toContainText('原密码错误');
  // fill replaces what a field holds, so the same helper serves for the second try. Once the
  // change is accepted, the session ends and the login page appears.
  await fillIn('station-2026');
  await expect(page.locator('login-page')).toBeVisible();
  // Only a sign-in with the new password shows that the server has stored it.
  await signIn(page, { username: 'lg', password: 'new-2026' });
});
