/*
 * Walks two routes through the app and runs axe at the stops, limited to the rules about missing
 * names. One route leads from the sign-in over the project filter and the map to a camera's
 * photos, the other through a check to its problems and their library.
 */
import type { Page } from '@playwright/test';
import { MISSING_STAFF, newProblem, openProblems, tapInLibrary } from './support/problems';
import { expect, submitSignIn, tab, test } from './support/journey';
import { atRest } from './support/phone';
import { goOnSite } from './support/site';

/** Without a name, a screen reader can't say what these are. */
const NAMED = ['button-name', 'aria-command-name', 'aria-toggle-field-name', 'image-alt', 'role-img-alt', 'label'];

async function expectNames(page: Page): Promise<void> {
  await atRest(page);
  // The callback runs in the browser and can't see `NAMED`, so the rules go in as its argument.
  // Each finding comes back as the rule's id and the element's HTML, which lets a failure show
  // what lacks a name.
  const nameless = await page.evaluate(async (rules) => {
    const { violations } = await (window as any).axe.run({ runOnly: rules });
    return violations.flatMap(({ id, nodes }: any) => nodes.map(({ html }: any) => `${id}: ${html}`));
  }, NAMED);
  expect(nameless).toEqual([]);
}

// An init script runs again at every navigation, so axe is there after each load; it has to be
// registered before the first `goto`.
test.beforeEach(({ page }) => page.addInitScript({ path: 'node_modules/axe-core/axe.min.js' }));

test('every button and picture on the way to a project and its photos has a name', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByRole('button', { name: '登录' })).toBeVisible();
  await expectNames(page);
  await submitSignIn(page);
  await expect(page.getByRole('button', { name: '日常监督' })).toBeVisible();
  await expectNames(page);

  await tab(page, '工程').click();
  await page.getByRole('button', { name: '筛选监督组' }).click();
  await expect(page.getByRole('checkbox', { name: '监督一组' })).toBeVisible();
  await expectNames(page);
  // The label has a space between its two characters; without it the name would not match.
  await page.locator('ion-popover').getByRole('button', { name: '确 定' }).click();

  await page.locator('ion-segment-button', { hasText: '地图模式' }).click();
  await page.getByRole('button', { name: '正常施工项目' }).click();
  await page.locator('projects-list').getByRole('button', { name: '中心小学' }).click();
  const camera = page.getByRole('button', { name: '大门摄像头' });
  await expect(camera).toBeVisible();
  await expectNames(page);
  await camera.click();
  await expect(page.getByRole('dialog', { name: '照片' }).getByRole('button', { name: '下一张' })).toBeVisible();
  await expectNames(page);
});

test('every button and picture of a check and its problems has a name', async ({ page, station }) => {
  await goOnSite(page, station);
  await expectNames(page);
  await openProblems(page);
  await newProblem(page);
  await expectNames(page);
  await tapInLibrary(page, MISSING_STAFF.path);
  await expectNames(page);
});
