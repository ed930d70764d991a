/*
 * Reads through projects and engineerings by list and by map, and checks what the pages show, what
 * they ask of the station and how they take failure. The open functions build on one another:
 * `openProjects` signs in, `openEngineering` goes on through the list, and `openLevel` through the
 * map to the projects that `openProject` picks from. Several tests block or delay single requests
 * with routes. Such a route works only on requests made after it is set, so its place among the
 * steps matters.
 */
import type { Page, Request } from '@playwright/test';
import { sitePhoto } from '../../server/data/pictures';
import { SCHOOL, SCHOOL_BUILDING } from '../../server/data/sites';
import { moment, day } from '../../server/support/dates';
import { back, expect, message, pageTitle, signIn, tab, test, topPage } from '../support/journey';
import { tapUntil } from '../support/maps';
import { loseNetwork, regainNetwork } from '../support/phone';

/**
 * Finds the row by its exact label and then takes the value in it, so 项目名称 cannot match a longer
 * label that contains it.
 */
const value = (page: Page, label: string) =>
  topPage(page)
    .locator('.row', { has: page.getByText(label, { exact: true }) })
    .locator('.value');
/**
 * The markers carry no text to search for, so they are told apart by the end of their image's
 * address, `camera.png` or `video.png`.
 */
const point = (page: Page, kind: 'camera' | 'video') => page.locator(`map-group-v2 img[src$="${kind}.png"]`);
const outline = (page: Page, name: string) => page.locator('map-group-v2 .marker-layer', { hasText: name });
const viewer = (page: Page) => page.locator('.viewer-container');

async function openProjects(page: Page): Promise<void> {
  await signIn(page);
  await page.getByRole('tab', { name: '工程' }).click();
}

async function openEngineering(page: Page, project: string, engineering: string): Promise<void> {
  await openProjects(page);
  await page.getByRole('button', { name: project, exact: true }).click();
  await page.getByRole('button', { name: engineering }).click();
  await expect(pageTitle(page)).toHaveText('工程信息');
}

async function openLevel(page: Page, level: string): Promise<void> {
  await openProjects(page);
  await page.locator('ion-segment-button', { hasText: '地图模式' }).click();
  await page.getByRole('button', { name: level }).click();
}

async function openProject(page: Page, name: string): Promise<void> {
  // Expects the list of projects to be on show already, as it is after `openLevel`. It can
  // therefore be called again after `back`, as long as that list is still there.
  await page.locator('projects-list').getByRole('button', { name }).click();
  await expect(pageTitle(page)).toHaveText(name);
}

async function closeViewer(page: Page): Promise<void> {
  await viewer(page).locator('.viewer-close').click();
  await expect(viewer(page)).toHaveCount(0);
}

test('an engineering shows its records of every kind, and each leads to its sheet', async ({ page, station }) => {
  await openEngineering(page, '中心小学', '中心小学体育馆');
  await expect(topPage(page).getByRole('tab')).toHaveText(['工程信息', '现场照片', '监督信息', '执法文书']);
  await expect(value(page, '工程状态')).toHaveText('在建');
  await expect(value(page, '分级')).toHaveText('B');
  await expect(value(page, '监理单位')).toHaveText('Kesmor工程监理有限公司');

  await tab(page, '监督信息').click();
  const table = page.locator('supervise-information');
  const types = table.getByRole('button');
  // A list given to `toContainText` may skip elements but keeps their order, so further kinds of
  // record in between do no harm. The count below adds that 监督交底 is there only once.
  await expect(types).toContainText(['监督交底', '状态设置', '复查监督', '日常监督']);
  await expect(types.filter({ hasText: '监督交底' })).toHaveCount(1);
  for (const [index, type, daysAgo] of [
    [1, '监督交底', 7],
    [2, '状态设置', 10],
  ] as const) {
    // `nth` counts from zero, so index 1 is the second row of the table.
    await expect(table.getByRole('row').nth(index).getByRole('cell')).toHaveText([
      type,
      '监督一组',
      /李工/,
      day(daysAgo),
      '0',
      '0',
      '0',
      '0',
    ]);
  }

  for (const [link, heading, content] of [
    ['监督交底', '监督详情', '危险性较大的分部分项工程管理要求'],
    ['复查监督', '复查监督记录表预览', '中心小学体育馆'],
    ['监督矩阵', '未验', '已验'],
  ]) {
    await topPage(page).getByRole('button', { name: link }).first().click();
    // The `s` flag lets the dot run across line breaks, since the heading and the content stand in
    // different parts of the sheet.
    await expect(topPage(page)).toContainText(new RegExp(`${heading}.*${content}`, 's'));
    await back(page);
    await expect(tab(page, '监督信息')).toHaveAttribute('aria-selected', 'true');
  }
  // After three sheets and three ways back the list has still been asked for only once: the page
  // is kept, not loaded anew.
  expect(station.requests.filter(({ path }) => path.endsWith('/Plan/list'))).toHaveLength(1);
});

test('an engineering shows its photos by day, and its documents', async ({ page, station }) => {
  // The name holds two characters with a meaning of their own in an address: `&` would begin
  // another parameter and `#` would cut off the rest. They have to arrive as `%26` and `%23`. The
  // time, twenty minutes past midnight, shows up a wrong time zone, which could move the photo to
  // the day before.
  const odd = { id: 'odd', group: `scene-${SCHOOL_BUILDING}-plan`, name: 'a&b#1.jpg', creationTime: moment(20, '00:20:00') };
  station.data.files.store(odd, () => sitePhoto(1));
  await openEngineering(page, '中心小学', '中心小学教学楼');
  // The double click opens the tab twice in a row; the count of requests further down shows that
  // the photos are still fetched once.
  await tab(page, '现场照片').dblclick();
  const days = topPage(page).locator('sheet-section');
  await expect(days.getByRole('heading')).toHaveText([day(), day(20), day(21)]);

  const tile = days.nth(1).getByRole('button').last();
  await expect(tile.locator('img')).toHaveAttribute('src', /\/odd\/thumb\?size=100&name=a%26b%231\.jpg$/);
  await tile.click();
  await expect(viewer(page).locator('.viewer-canvas img')).toHaveAttribute('src', /\/odd\/thumb\?size=600$/);
  await expect(viewer(page).getByText('删除')).toHaveCount(0);
  await closeViewer(page);

  // From here on the large picture cannot be had. The viewer is expected to put an embedded image
  // in its place rather than stay empty.
  await page.route('**/thumb?size=600', (route) => route.fulfill({ status: 404 }));
  await days.nth(1).getByRole('button').first().click();
  await expect(viewer(page).locator('.viewer-canvas img')).toHaveAttribute('src', /^data:image/);
  await closeViewer(page);

  await days.last().getByRole('button').last().click();
  await expect
    .poll(() =>
      viewer(page)
        .locator('video')
        .evaluate((player: HTMLVideoElement) => player.readyState),
    )
    .toBeGreaterThan(0);
  await closeViewer(page);

  await tab(page, '执法文书').click();
  await tab(page, '现场照片').click();
  // Compares the whole group name, so requests for other groups, such as the one ending in
  // `-plan`, are not counted. Coming back to the tab has not caused a second request either.
  expect(station.requests.filter(({ query }) => query['group'] === `scene-${SCHOOL_BUILDING}`)).toHaveLength(1);
  await tab(page, '执法文书').click();
  await page.getByRole('button', { name: '责令整改通知书', exact: true }).first().click();
  await expect(pageTitle(page)).toHaveText('文书详情');
});

test('the operation picture leads to photos, live video and engineerings', async ({ page }) => {
  await openLevel(page, '正常施工项目');
  await openProject(page, '中心小学');
  await expect(outline(page, '中心小学')).toHaveText(['中心小学教学楼', '中心小学体育馆', '中心小学地下车库']);

  await tapUntil(viewer(page), () => point(page, 'camera').click());
  // Turns a date such as 2024-03-10 into 2024年03月10日, the form used in the viewer's title.
  await expect(viewer(page).locator('.viewer-title')).toHaveText(day(3).replace(/-(\d+)-(\d+)/, '年$1月$2日'));
  await closeViewer(page);

  // `stream` is assigned as soon as the promise is made, and calling it lets the held video
  // request go on. Until then the loading text stays on show long enough to be checked.
  let stream!: () => void;
  const connected = new Promise<void>((resolve) => (stream = resolve));
  await page.route('**/site-video/**', (route) => connected.then(() => route.continue()));
  const monitor = page.locator('tk-progress-video');
  await tapUntil(monitor, () => point(page, 'video').click());
  await expect(monitor).toContainText(/现场监控.*正在加载视频……/);
  stream();
  await expect(monitor.locator('video')).toBeVisible();
  await expect(monitor).not.toContainText('正在加载视频……');
  // Keeps hold of the element itself, because a locator would no longer find it once the monitor
  // has closed.
  const player = (await monitor.locator('video').elementHandle())!;
  await monitor.getByRole('button', { name: '返回' }).click();
  await expect(monitor).toHaveCount(0);
  // Closing has to stop the player and also empty it: `readyState` 0 means that it holds no media,
  // so the stream does not run on unseen.
  expect(await player.evaluate(({ paused, readyState }: HTMLVideoElement) => [paused, readyState])).toEqual([true, 0]);

  await outline(page, '中心小学教学楼').click();
  const sheet = page.locator('ion-action-sheet');
  await expect(sheet).toContainText('中心小学教学楼');
  await expect(sheet.getByRole('button')).toHaveText(['工程信息', '监督信息', '执法文书', '取消']);
  await sheet.getByRole('button', { name: '执法文书' }).click();
  await expect(tab(page, '执法文书')).toHaveAttribute('aria-selected', 'true');
  await expect(page.locator('law-document')).toContainText('责令整改通知书');
  await back(page);

  // Remembers where the camera stands before the map is hidden. The window is resized while
  // another page covers it, and the marker must be back in the same place afterwards.
  const place = await point(page, 'camera').boundingBox();
  await tab(page, '项目信息').click();
  await expect(point(page, 'camera')).toBeHidden();
  await expect(value(page, '项目编号')).toHaveText('KS-1000');
  await expect(value(page, '规划许可证号')).toHaveText('规许字第2000号');
  await topPage(page).getByRole('button', { name: '中心小学体育馆' }).click();
  await expect(value(page, '工程名称')).toHaveText('中心小学体育馆');
  await page.evaluate(() => dispatchEvent(new Event('resize')));
  await back(page);
  await tab(page, '运营图').click();
  await expect.poll(() => point(page, 'camera').boundingBox()).toEqual(place);
  await expect(message(page)).toHaveCount(0);

  const width = async () => (await page.locator('map-group-v2 .leaflet-image-layer').boundingBox())!.width;
  const usual = await width();
  await page.locator('map-group-v2').dblclick({ position: { x: 10, y: 10 } });
  // Polled, because the picture need not have its new width right after the double click.
  await expect.poll(width).toBeGreaterThan(usual);
});

test('a project says what it has not got', async ({ page, station }) => {
  // Changed before `openLevel` signs in, so the app meets these entries from its first request on.
  for (const video of station.data.geometries.filter(({ id }) => id.startsWith('video-'))) video.extend = '';
  await openLevel(page, '黄色预警项目');
  await openProject(page, '金穗大厦');
  await expect(message(page)).toContainText('无项目运营图');
  // No tab was tapped: a project without an operation picture opens on its information straight
  // away.
  await expect(value(page, '项目名称')).toHaveText('金穗大厦');
  await tab(page, '运营图').click();
  await expect(page.getByText('当前无运营图')).toBeVisible();
  await back(page);

  await openProject(page, '滨江花园');
  await tapUntil(page.getByText('此摄像头暂无照片'), () => point(page, 'camera').click());
  // That a camera has no photos is said on the page itself, not as a message. The video below, by
  // contrast, is told in two messages, in this order.
  await expect(message(page)).toHaveCount(0);
  await point(page, 'video').click();
  await expect(message(page)).toHaveText(['没有配置视频url地址', '播放视频失败，请稍后重试！']);
  await expect(page.locator('tk-progress-video')).toHaveCount(0);
});

test('a video that the phone will not start by itself shows its controls, and a broken one closes', async ({ page }) => {
  // Has to come before the first navigation, since it replaces `play` ahead of the page's own
  // scripts. Browsers reject with this same error when they refuse to start a video unasked.
  await page.addInitScript(() => (HTMLMediaElement.prototype.play = () => Promise.reject(new DOMException('', 'NotAllowedError'))));
  await openLevel(page, '正常施工项目');
  await openProject(page, '中心小学');
  const monitor = page.locator('tk-progress-video');
  await tapUntil(monitor, () => point(page, 'video').click());
  await expect(monitor.locator('video[controls]')).toBeVisible();
  // Gives the player a source that it cannot read, which ends in a media error. Unlike the refused
  // start, this closes the monitor and is told once.
  await monitor.locator('video').evaluate((player: HTMLVideoElement) => (player.src = 'data:video/mp4,broken'));
  await expect(message(page)).toHaveText(['播放视频失败，请稍后重试！']);
  await expect(monitor).toHaveCount(0);
});

test('a failure is told, and never looks like an answer', async ({ page }) => {
  // Waits for exactly one message and then for its end. Without the second wait, the next call
  // could pass on the message of the failure before.
  const toldOnce = async () => {
    await expect(message(page)).toHaveText(['加载失败']);
    await expect(message(page)).toHaveCount(0);
  };
  await openLevel(page, '正常施工项目');
  // The map has to have its markers before the network goes, so that the failures below belong to
  // the project and not to the map.
  await expect(page.locator('.marker-cluster').first()).toBeAttached();
  await loseNetwork(page);
  await openProject(page, '中心小学');
  await toldOnce();
  await expect(page.getByText('当前无运营图')).toHaveCount(0);
  await tab(page, '项目信息').click();
  await toldOnce();
  await expect(value(page, '项目名称')).toHaveText('-');

  await regainNetwork(page);
  await tab(page, '项目信息').click();
  // The network is back and only this one request fails, so the failure reaches a page that could
  // otherwise load.
  await page.route('**/ProjectDocuments?*', (route) => route.fulfill({ status: 500, json: {} }));
  await topPage(page).getByRole('button', { name: '中心小学体育馆' }).click();
  await toldOnce();
  await expect(value(page, '工程名称')).toHaveText('');
  await expect(value(page, '建设单位')).toHaveText('-');
});

test('the photos of a camera open no viewer once the user has turned away', async ({ page }) => {
  const photos = `**/files?group=scene${SCHOOL}&*`;
  // A handler that does nothing leaves the request open, so it is still under way when the user
  // turns away.
  await page.route(photos, () => undefined);
  await openLevel(page, '正常施工项目');
  await openProject(page, '中心小学');
  for (const turnAway of [() => tab(page, '项目信息').click(), () => back(page)]) {
    await tab(page, '运营图').click();
    let request!: Request;
    // The markers are drawn anew when the picture has come, and a tap in that moment is lost.
    await expect(async () => {
      // The wait begins before the tap, and its limit of 5 seconds lets `toPass` tap again when no
      // request went out.
      [request] = await Promise.all([page.waitForRequest(photos, { timeout: 5000 }), point(page, 'camera').click()]);
    }).toPass();
    await turnAway();
    // `response()` gives null when a request ended without an answer, so this shows that turning
    // away cancelled it. Were it still open, this line would wait and the test would run out of
    // time.
    expect(await request.response()).toBeNull();
  }
  await expect(message(page)).toHaveCount(0);
});

test('the map and the list open their pages, and stay as they were', async ({ page }) => {
  await openEngineering(page, '滨江花园', '滨江花园一期');
  // Set only after the list has loaded once. Going back asks again and fails, and the entries from
  // the first time have to remain usable.
  await page.route('**/QXBUR07000/projects?*', (route) => route.fulfill({ status: 500, json: {} }));
  await back(page);
  await expect(message(page)).toContainText('加载失败');
  // Makes the list pass its filters again.
  await page.getByRole('textbox', { name: '搜索' }).fill('滨江');
  await page.getByRole('button', { name: '滨江花园一期' }).click();
  await expect(value(page, '工程名称')).toHaveText('滨江花园一期');
  await back(page);

  await page.locator('ion-segment-button', { hasText: '地图模式' }).click();
  await page.getByRole('button', { name: '柳湾大桥' }).click();
  await expect(pageTitle(page)).toHaveText('柳湾大桥');
});
