/*
 * Edits the preset points of a site: places, values, moves and deletes them, uploads them, and
 * checks both the drawing and the station. takeSiteAlong signs in, opens the list and downloads
 * the site, which has to happen before a drawing is opened. Changes are kept on the device until
 * an upload, and the 上传 button tells whether some are waiting. uploads shows what was sent,
 * request by request, while onServer shows what the station holds as a result.
 */
import type { Page } from '@playwright/test';
import type { GeometryRecord } from '@api/records/geometry.record';
import { MEASURED_SITE } from '../../server/data/measuring';
import type { Station } from '../../server/station';
import { SUPERVISOR, expect, message, signIn, test, topPage } from '../support/journey';
import {
  SITE,
  button,
  choose,
  choosePoint,
  downloadSite,
  leaveSite,
  longPress,
  openDrawing,
  openTab,
  points,
  siteRow,
  tapDrawing,
  turnTo,
  typeKeys,
  uploadSite,
} from '../support/measure';
import { fillDisk, killAndRestart, leaveRoom, loseNetwork, pressBack, regainNetwork } from '../support/phone';

/**
 * The spelling belongs to the address. It is compared with the recorded requests and used as a
 * route pattern, so a corrected form would match nothing.
 */
const UPLOAD = '/api/v2/drawings/all/geomertries/batchs';
const STOREY_HEIGHT = ['1号楼', '1层', '净高', '层高'];

const point = (page: Page, room: string) => points(page).filter({ hasText: room });
const value = (page: Page) => topPage(page).getByLabel('预设值');
/**
 * One entry for each request, so comparing the outer list also checks how often something was
 * sent.
 */
const uploads = (station: Station) => station.requests.filter(({ path }) => path === UPLOAD).map(({ body }) => body as GeometryRecord[]);
const onServer = (station: Station) => station.data.geometries.filter(({ group }) => !!group?.startsWith(`measure-geo-${MEASURED_SITE}`));
/**
 * Gives each row as name and value, such as 客厅 2900.
 */
const told = (rows: GeometryRecord[]) => rows.map(({ aliasName, extend }) => `${aliasName} ${extend}`);

/** No control leads there. */
async function openList(page: Page): Promise<void> {
  // Calls the method of the Angular component itself, through the ng object that Angular offers in
  // development mode.
  await page.locator('desktop-appcenter-component-page').evaluate((centre) => (window as any).ng.getComponent(centre).measurePoint());
  await expect(page.locator('desktop-desktop')).toBeHidden();
}

async function takeSiteAlong(page: Page, user = SUPERVISOR): Promise<void> {
  await signIn(page, user);
  await openList(page);
  await downloadSite(page);
}

/**
 * The empty value shows that the new point is the selected one. Keys typed before that could go to
 * the point selected earlier.
 */
async function place(page: Page, x: number, y: number, ...keys: string[]): Promise<void> {
  await tapDrawing(page, x, y);
  await expect(value(page)).toHaveText('');
  await typeKeys(page, ...keys);
}

async function fromMenu(page: Page, room: string, command: string): Promise<void> {
  await longPress(point(page, room), button(page, command));
  await button(page, command).click();
  await expect(button(page, command)).toBeHidden();
}

test('a preset point that is placed without a network reaches the station', async ({ page, station }) => {
  await takeSiteAlong(page);
  await expect(button(page, '上传')).toBeHidden();
  await loseNetwork(page);
  await openDrawing(page, ...STOREY_HEIGHT);
  await button(page, '预设工具').click();
  // This point gets no value and is not kept: after the next one there is just 厨房 beside 客厅.
  await place(page, 0.75, 0.4);
  await place(page, 0.7, 0.6, '2950.');
  // The trailing point has to survive as typed, or the 5 that follows would make 29505 and not
  // 2950.5.
  await expect(value(page)).toHaveText('2950.');
  await typeKeys(page, '5', '确定');
  await expect(points(page)).toHaveText(['客厅', '厨房']);
  await leaveSite(page);

  await regainNetwork(page);
  await uploadSite(page);
  // The group goes out whole in one request: 客厅, which was not touched, along with the new 厨房.
  expect(uploads(station).map(told)).toEqual([['客厅 2900', '厨房 2950.5']]);
  await expect(button(page, '上传')).toBeHidden();

  await openDrawing(page, ...STOREY_HEIGHT);
  await expect(points(page)).toHaveText(['客厅', '厨房']);
  // Looking at the points is no change, so leaving must not bring the upload button back.
  await leaveSite(page);
  await expect(button(page, '刷新')).toBeVisible();
  await expect(button(page, '上传')).toBeHidden();
});

test('a project manager may look at the points of the server, and change only new ones', async ({ page }) => {
  await takeSiteAlong(page, { ...SUPERVISOR, username: 'xm' });
  await openDrawing(page, '1号楼', '1层', '净高', '开间');
  await longPress(point(page, '主卧'), message(page));
  await expect(message(page)).toContainText('仅集团用户可操作');
  // The same message is expected again below. It has to be gone first, or the old one would
  // satisfy that check.
  await expect(message(page)).toHaveCount(0);
  await expect(button(page, '删除')).toBeHidden();

  await choosePoint(point(page, '主卧'));
  await typeKeys(page, '1');
  await expect(message(page)).toContainText('仅集团用户可操作');
  await expect(value(page)).toHaveText('3600');

  await button(page, '预设工具').click();
  await place(page, 0.7, 0.6, '1');
  // The new point takes the name of the next room, 次卧, and is deleted under it. That is allowed to
  // this user because the point is not from the server.
  await button(page, '下一个房间').click();
  await fromMenu(page, '次卧', '删除');
  await expect(points(page)).toHaveText(['主卧']);
});

test('groups that were emptied stay empty, here and on the station', async ({ page, station }) => {
  await takeSiteAlong(page);
  await openDrawing(page, '1号楼', '1层', '净高', '开间');
  await fromMenu(page, '主卧', '删除');
  await turnTo(page, '开间', '开间', '层高');
  await fromMenu(page, '客厅', '删除');
  await leaveSite(page);

  // Coming back to the emptied group must not fetch 客厅 again from the station, which still has it
  // at this time.
  await openDrawing(page, ...STOREY_HEIGHT);
  await expect(points(page)).toHaveCount(0);
  await turnTo(page, '层高', '层高', '开间');
  await button(page, '预设工具').click();
  // Without a value the point is drawn while the editor is open, but it is not part of the upload
  // below.
  await place(page, 0.7, 0.6);
  await expect(points(page)).toHaveText(['厨房']);
  await leaveSite(page);

  await uploadSite(page);
  // One request with two rows: each emptied group is reported by a row whose id is null.
  expect(uploads(station)).toMatchObject([[{ id: null }, { id: null }]]);
  expect(onServer(station)).toEqual([]);
  await expect(button(page, '上传')).toBeHidden();
});

test('an upload that fails loses nothing, and a slow one is not disturbed', async ({ page, station }) => {
  await takeSiteAlong(page);
  await openDrawing(page, ...STOREY_HEIGHT);
  await choosePoint(point(page, '客厅'));
  await typeKeys(page, '3000');
  // 3000 is typed but not confirmed with 确定. Leaving by the back key keeps it all the same, as the
  // upload at the end shows.
  await pressBack(page);
  await expect(page.locator('measure-batchs-point')).toHaveCount(0);

  // Answers one request with an error and then steps aside, so the second attempt gets through.
  await page.route(`**${UPLOAD}`, (route) => route.fulfill({ status: 500, json: {} }), { times: 1 });
  await button(page, '上传').click();
  await page.getByRole('alertdialog', { name: '任务中断' }).getByRole('button', { name: '取消' }).click();
  await expect(message(page)).toContainText('上传失败');
  await expect(message(page)).toHaveCount(0);

  let answer!: () => void;
  // Holds the upload until answer is called, which leaves time to disturb it. The executor runs at
  // once, so answer is set before the route can be used.
  const answered = new Promise<void>((resolve) => (answer = resolve));
  await page.route(`**${UPLOAD}`, (route) => answered.then(() => route.fallback()));
  await button(page, '上传').click();
  await expect(siteRow(page)).toContainText('0/2');
  // While the upload runs, neither a second tap on 上传 nor one on the site may do anything: there
  // must be one request and no open editor.
  await button(page, '上传').click();
  await button(page, SITE).click();
  answer();
  await expect(message(page)).toContainText('上传完成');
  await expect(page.locator('measure-batchs-point')).toHaveCount(0);
  // The failed attempt was answered in the browser and did not reach the station, so one entry is
  // the right number.
  expect(uploads(station).map(told)).toEqual([['客厅 3000']]);
});

test('a moved point and a confirmed value outlive the app', async ({ page, station }) => {
  const [{ geometry: before }] = onServer(station).filter(({ aliasName }) => aliasName === '客厅');
  await takeSiteAlong(page);
  await openDrawing(page, ...STOREY_HEIGHT);
  await button(page, '预设工具').click();
  // The keys lead from 12 to -12, then to -12. with a point, which 退格 takes away again.
  await place(page, 0.7, 0.6, '12', '+/-', '.', '退格', '确定');
  await fromMenu(page, '客厅', '移动');
  // The pointer has to be on the marker before the button goes down, or the drag would not take
  // hold of it.
  await point(page, '客厅').hover();
  await page.mouse.down();
  await page.mouse.move(200, 250, { steps: 5 });
  await page.mouse.up();
  // The tap that ends the move places nothing.
  await tapDrawing(page, 0.8, 0.3);
  await choosePoint(point(page, '厨房'));
  await expect(value(page)).toHaveText('-12');
  await expect(points(page)).toHaveCount(2);

  // The app is killed with the editor still open, so the move and the value must have been stored
  // when they were made.
  const restarted = await killAndRestart(page);
  await openList(restarted);
  await uploadSite(restarted);
  expect(told(onServer(station))).toEqual(['主卧 3600', '客厅 2900', '厨房 -12']);
  // Index 1 is 客厅, by the order checked just above.
  expect(onServer(station)[1].geometry).not.toBe(before);
});

test('the editor stays usable without a drawing, and with one that does not load', async ({ page }) => {
  // Set before the download, so that no readable copy of this drawing gets onto the device.
  await page.route('**/files/floor-plan-2/content**', (route) => route.fulfill({ body: 'no picture' }));
  await takeSiteAlong(page);
  await openDrawing(page, ...STOREY_HEIGHT);
  await openTab(page, '1号楼1层');
  await topPage(page).getByText('2层', { exact: true }).click();
  await button(page, '确认选择').click();
  await expect(message(page)).toContainText('加载图纸失败，请联系管理员重新配置此图纸并刷新离线数据！');
  await expect(points(page)).toHaveText(['客厅']);
  await expect(message(page)).toHaveCount(0);

  await choose(page, '3层');
  // Compares the whole text, so the longer message of the drawing that is broken would not pass
  // for that of a storey without one.
  await expect(message(page)).toHaveText('加载图纸失败');
  await expect(points(page)).toHaveCount(0);
  await openTab(page, '1号楼3层');
  await choose(page, '1层');
  await expect(points(page)).toHaveText(['客厅']);
});

test('a full device is told, and keeps nobody in the editor', async ({ page }) => {
  await takeSiteAlong(page);
  await openDrawing(page, ...STOREY_HEIGHT);
  // The site is downloaded by now, so the lack of space hits the edits and not the download.
  await fillDisk(page);
  await button(page, '预设工具').click();
  await place(page, 0.7, 0.6, '7');
  await expect(message(page)).toBeVisible();
  await expect(message(page)).toHaveCount(0);

  await leaveSite(page);
  await expect(message(page)).toContainText('发生错误');
  // The app was not restarted, so 厨房 can still be shown although the full device refused to store
  // it.
  await openDrawing(page, ...STOREY_HEIGHT);
  await expect(points(page)).toHaveText(['客厅', '厨房']);
});

test('a project that is deleted takes its points along', async ({ page }) => {
  await takeSiteAlong(page);
  await openDrawing(page, ...STOREY_HEIGHT);
  await fromMenu(page, '客厅', '删除');
  await leaveSite(page);
  await expect(button(page, '上传')).toBeVisible();
  // Opens the row by its own method in place of a swipe; the 删除 behind it removes the site and not
  // a point.
  await topPage(page)
    .locator('ion-item-sliding')
    .evaluate((row: HTMLIonItemSlidingElement) => row.open('end'));
  await button(page, '删除').click();
  await expect(topPage(page).getByText('已下载')).toBeHidden();

  await downloadSite(page);
  await openDrawing(page, ...STOREY_HEIGHT);
  // The deletion of 客厅 was never uploaded, so the station still has the point. It would be missing
  // here if the waiting change had outlived the project.
  await expect(points(page)).toHaveText(['客厅']);
});

test('preset points leave a full phone, and count as sent from then on', async ({ page, station }) => {
  await takeSiteAlong(page);
  await openDrawing(page, ...STOREY_HEIGHT);
  await button(page, '预设工具').click();
  await place(page, 0.7, 0.6, '2950', '确定');
  await leaveSite(page);
  // No room is left before the upload, so noting that the points are sent has to work without any.
  await leaveRoom(page, 0);
  await uploadSite(page);
  await expect(button(page, '上传')).toHaveCount(0);
  expect(uploads(station).map(told)).toEqual([['客厅 2900', '厨房 2950']]);

  // Shows that this note was stored and not just held in memory, and that the points are still on
  // the device.
  page = await killAndRestart(page);
  await openList(page);
  await expect(siteRow(page)).toBeVisible();
  await expect(button(page, '上传')).toHaveCount(0);
  await openDrawing(page, ...STOREY_HEIGHT);
  await expect(points(page)).toHaveText(['客厅', '厨房']);
});
