import type { Locator, Page } from '@playwright/test';
import { SUPERVISOR, expect, message, submitSignIn, topPage } from './journey';
import { tapUntil } from './maps';
import { useCamera } from './phone';

/** For `test.use({ app: HOST })`: the build with the page that leads to the measuring screens. */
export const HOST = 'dist/host-development/browser';

export const SITE = '实测示范小区';

export const button = (page: Page, name: string) => topPage(page).getByRole('button', { name, exact: true });

/** The points on the drawing; `kind` is a selector, such as that of a colour. */
export const points = (page: Page, kind = ''): Locator => topPage(page).locator(`[map-markers] .marker${kind}`);

/** Signs in to the host; `query` sets the package's switches. */
export async function openHost(page: Page, query = '', user = SUPERVISOR): Promise<void> {
  await page.goto(`/?${query}`);
  await submitSignIn(page, user);
  await expect(page.locator('host-page')).toBeVisible();
}

/** The row of the sample site in the package list on top. */
export const siteRow = (page: Page): Locator => topPage(page).locator('offline-package ion-item', { hasText: SITE });

export async function downloadSite(page: Page): Promise<void> {
  await topPage(page).getByRole('button', { name: 'Kesmor区' }).click();
  await siteRow(page).getByRole('button', { name: '下载' }).click();
  await expect(siteRow(page).getByRole('button', { name: '刷新' })).toBeVisible({ timeout: 30_000 });
}

export async function openSite(page: Page): Promise<void> {
  await siteRow(page).getByRole('button', { name: SITE }).click();
  await expect(topPage(page).locator('select-item', { hasText: '1号楼' })).toBeVisible();
}

/** Taps 上传 and waits for the outcome. */
export async function uploadSite(page: Page, outcome = '上传完成'): Promise<void> {
  // A message is dropped while another one shows.
  await expect(message(page)).toHaveCount(0);
  await siteRow(page).getByRole('button', { name: '上传' }).click();
  await expect(message(page)).toContainText(outcome, { timeout: 30_000 });
}

/** Takes the sample site off the phone. */
export async function removeSite(page: Page): Promise<void> {
  const row = topPage(page).locator('ion-item-sliding', { hasText: SITE });
  await row.evaluate((element: HTMLIonItemSlidingElement) => element.open('end'));
  await row.getByRole('button', { name: '删除' }).click();
  await expect(row).toHaveCount(0);
}

/** Opens the tab of the chooser that reads so. */
export const openTab = (page: Page, label: string): Promise<void> =>
  topPage(page).locator('nav').getByRole('button', { name: label, exact: true }).click();

/** Taps these rows of the open chooser, one after the other, and confirms. */
export async function choose(page: Page, ...rows: string[]): Promise<void> {
  const confirm = topPage(page).getByRole('button', { name: '确认选择' });
  for (const [index, name] of rows.entries()) {
    // A storey opens its rooms: on to the libraries it takes a word of the user's.
    if (/^\d层$/.test(rows[index - 1]) && !name.endsWith('室')) await confirm.click();
    await topPage(page).locator('select-tree:visible').getByText(name, { exact: true }).click();
  }
  await confirm.click();
  await expect(confirm).toBeHidden();
}

/** Changes the selection, from this tab of the chooser on. */
export async function turnTo(page: Page, tab: string, ...rows: string[]): Promise<void> {
  await openTab(page, tab);
  await choose(page, ...rows);
}

/** Goes back from the drawing to the list of the sites. */
export async function leaveSite(page: Page): Promise<void> {
  await button(page, '返回').click();
  await expect(page.locator('measure-batchs, measure-batchs-point')).toHaveCount(0);
}

export async function drawingStands(page: Page, place = topPage(page)): Promise<void> {
  // The outline is drawn last.
  await expect(place.locator('[map-markers] canvas')).toBeAttached();
  await expect(page.locator('ion-loading')).toHaveCount(0);
  // The view flies to the outline, and a tap meanwhile would land elsewhere.
  const picture = await place.locator('[map-markers] .leaflet-image-layer').elementHandle();
  await picture!.waitForElementState('stable');
}

/** Opens the site, and in it the drawing of a selection. */
export async function openDrawing(page: Page, ...rows: string[]): Promise<void> {
  await openSite(page);
  await choose(page, ...rows);
  await drawingStands(page);
}

/** Taps keys of the keypad by their names; a text of digits and points is typed sign by sign. */
export async function typeKeys(page: Page, ...keys: string[]): Promise<void> {
  for (const name of keys.flatMap((key) => (/^[\d.]+$/.test(key) ? [...key] : key))) {
    await topPage(page).locator('keyboard').getByRole('button', { name, exact: true }).click();
  }
}

/** Taps the drawing at a place given in shares of the map's width and height. */
export async function tapDrawing(page: Page, x: number, y: number): Promise<void> {
  const map = topPage(page).locator('[map-markers]');
  const { width, height } = (await map.boundingBox())!;
  await map.click({ position: { x: x * width, y: y * height } });
}

/** For `openHost`: a tap on a flat of the drawing opens its acceptance form. */
export const FORMS = 'map=true&forms=false&onPoint=forms';

export const acceptanceForm = (page: Page): Locator => page.locator('measure-batchs-forms');

/** Opens the acceptance form of the third storey's first flat, and in it the first target. */
export async function openForm(page: Page): Promise<void> {
  await drawingStands(page);
  const unfold = acceptanceForm(page).getByRole('button', { name: '展开' }).first();
  await tapUntil(unfold, () => tapDrawing(page, 0.3, 0.5));
  await unfold.click();
}

/** Takes a photo for the open target, which then has so many. */
export async function photographForm(page: Page, count: number): Promise<void> {
  await acceptanceForm(page).getByRole('button', { name: '拍照' }).click();
  await useCamera(page);
  await expect(acceptanceForm(page).locator('.img-loaded')).toHaveCount(count);
}

export const confirmForm = (page: Page): Promise<void> => acceptanceForm(page).locator('ion-button', { hasText: '确定' }).click();

/** Makes this point of the drawing the current one. */
export const choosePoint = (point: Locator): Promise<void> => tapUntil(point.and(point.page().locator('.current')), () => point.click());

/** Rests a finger on a marker until the press has had its effect. */
export async function longPress(marker: Locator, effect: Locator): Promise<void> {
  const { mouse } = marker.page();
  // A marker that the map is still putting in its place slips from under the finger.
  await expect(async () => {
    // A second touch would put away what the first has brought late.
    if (await effect.isVisible()) return;
    await marker.hover();
    await mouse.down();
    await expect(effect)
      .toBeVisible({ timeout: 10_000 })
      .finally(() => mouse.up());
  }).toPass();
}
