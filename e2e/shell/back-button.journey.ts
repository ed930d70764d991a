/*
 * Checks which layer one step back removes: a page in the visible tab, a page under the login
 * page, a page under a dialog, or the app itself. The tests start signed in, and all but the last
 * press back through pressBack; the last one walks the browser's history. What they compare is
 * whether the desktop and the page over it are visible before and after the press.
 */
import { SUPERVISOR, expect, message, signIn, test, topPage } from '../support/journey';
import { pressBack } from '../support/phone';

test.beforeEach(({ page }) => signIn(page));

test('the back button closes the page that the user sees, not one in another tab', async ({ page }) => {
  await page.getByRole('tab', { name: '设置' }).click();
  const [user, profile] = [page.getByRole('heading', { name: '李工' }), page.locator('auth-profile-page')];
  await user.click();
  await expect(profile).toBeVisible();
  await pressBack(page);
  await expect(profile).toBeHidden();

  // This time the profile stays open in its own tab while a plan page covers the desktop in
  // another. The press has to close the plan page.
  await user.click();
  await page.getByRole('tab', { name: '工作' }).click();
  await page.getByRole('button', { name: '日常监督' }).click();
  await expect(page.locator('desktop-desktop')).toBeHidden();
  await pressBack(page);
  await expect(page.locator('desktop-desktop')).toBeVisible();
});

test('the back button leaves the work under the login page as it is', async ({ page }) => {
  // A phone puts the app aside; a browser would leave it.
  await page.evaluate(() => void (history.go = () => undefined));
  // With the token and the plans both refused, the session counts as ended, and the login page
  // comes up over the page opened next.
  await page.route(/\/api\/v2\/token|\/Business\/Plan/, (route) => route.fulfill({ status: 401, json: {} }));
  await page.getByRole('button', { name: '日常监督' }).click();
  await expect(page.locator('desktop-desktop')).toBeHidden();
  await page.locator('input[name=username]').fill(SUPERVISOR.username);
  await pressBack(page);

  // The refusals have to go first, or the sign-in below would get a 401 as well.
  await page.unrouteAll();
  await page.locator('input[name=password]').fill(SUPERVISOR.password);
  await page.getByRole('button', { name: '登录' }).click();
  await expect(page.locator('login-page')).toBeHidden();
  // The plan page is still there after the earlier press, and it takes one more press to reach the
  // desktop.
  await expect(topPage(page)).toContainText('已完成');
  await pressBack(page);
  await expect(page.locator('desktop-desktop')).toBeVisible();
});

test('the back button leaves a page open while a dialog waits over it', async ({ page }) => {
  await page.getByRole('tab', { name: '设置' }).click();
  await page.locator('auth-settings-page').evaluate((settings) => (window as any).ng.getComponent(settings).goResetPassword());
  await expect(page.locator('desktop-desktop')).toBeHidden();
  const form = page.locator('reset-password-page');
  for (const [name, value] of Object.entries({ oldPassword: 'no idea', password: 'new-2026', confirm_password: 'new-2026' }))
    await form.locator(`input[name=${name}]`).fill(value);
  // Back is pressed while the request is held, and the request goes on afterwards. The server's
  // answer therefore reaches a form that should still be open.
  await page.route('**/resetPassword', async (route) => {
    await pressBack(page);
    await route.continue();
  });
  await form.getByRole('button', { name: '提' }).click();
  await expect(message(page)).toContainText('原密码错误');
  // The message must be gone first, so that the final press meets the form alone.
  await expect(message(page)).toHaveCount(0);
  await expect(form).toBeVisible();

  await pressBack(page);
  await expect(form).toBeHidden();
});

test("the browser's Back closes a dialog, then a page, and leaves the app only from the desktop", async ({ page }) => {
  await page.getByRole('button', { name: '日常监督' }).click();
  await page.getByRole('button', { name: '更多操作' }).first().click();
  await topPage(page).getByText('删除', { exact: true }).first().click();
  const question = page.getByRole('alertdialog', { name: '是否删除计划' });
  await expect(question).toBeVisible();
  // The three steps back take away the question, then the plan list, then the app. The last one
  // ends at about:blank, where the browser tab stood before the app was loaded.
  await page.goBack();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await expect(topPage(page)).toContainText('未完成');
  await page.goBack();
  await expect(page.locator('problem-plan-list')).toHaveCount(0);
  await page.goBack();
  await expect(page).toHaveURL('about:blank');
});
