/*
 * Runs the photos of a daily plan through the app in a browser and compares the grid on the screen
 * with the files that the station holds. In each test takePlanAlong first leaves one downloaded
 * plan in the list, so that the row lookup finds a single match. From there openPhotos and leave
 * go into the plan and out again, while routes set on the page refuse, drop or delay what the app
 * sends. The page shows what the user sees, and sent shows what arrived, so most steps are checked
 * from both sides.
 */
import type { Page } from '@playwright/test';
import { PlanType } from '@api/records/plan.record';
import { planId } from '../../server/data/plans';
import type { Station } from '../../server/station';
import { stopRun, told } from '../support/dialogs';
import { expect, message, signIn, test, topPage } from '../support/journey';
import { fillDisk, killAndRestart, useCamera, useWifi } from '../support/phone';
import { takePhoto } from '../support/tasks';

const PLAN = planId(PlanType.Daily, 'new');

const plan = (page: Page) => topPage(page).locator('ion-item-sliding', { hasText: '同步' });
/**
 * The anchor and the digit keep this to the tiles, such as 照片1: the entry 现场照片 and a button named
 * only 照片 don't match.
 */
const photos = (page: Page) => topPage(page).getByRole('button', { name: /^照片\d/ });

async function takePlanAlong(page: Page, station: Station): Promise<void> {
  const { plans } = station.data;
  // The loop walks a copy, so removing can't disturb it. With the other daily plans of status 1
  // gone, a single 下载 button is left for the click below, which would fail on several matches.
  for (const { id, planType, status } of [...plans.rows]) if (planType === PlanType.Daily && status === 1 && id !== PLAN) plans.remove(id);
  await useWifi(page);
  await signIn(page);
  await page.getByRole('button', { name: '日常监督' }).click();
  await topPage(page).getByRole('button', { name: '下载' }).click();
  await expect(plan(page)).toBeVisible({ timeout: 30_000 });
}

/**
 * Has to start from the list of plans. It ends only when the title has changed, because topPage
 * must mean the photos screen for whatever the caller looks up next.
 */
async function openPhotos(page: Page): Promise<void> {
  await plan(page).locator('button.text').click();
  await topPage(page).getByText('现场照片').click();
  await expect(topPage(page).locator('ion-title')).toHaveText('现场照片');
}

/** Goes back to the list; nothing but the photos was entered. */
async function leave(page: Page): Promise<void> {
  await topPage(page).locator('ion-back-button').click();
  // Fits a plan with one photo only. A test that has another number left goes back by its own
  // steps.
  await expect(topPage(page).getByText('1张照片')).toBeVisible();
  await topPage(page).getByRole('button', { name: '返回' }).click();
  await page.getByRole('button', { name: '不保存' }).click();
}

/** Lets the station fail the next uploads; gives the times and tokens of all that come. */
async function failUploads(page: Page, failures: number) {
  // The caller gets this array while it is still empty, and the handler goes on filling it. Its
  // length means something only after a sync has run.
  const uploads: { at: number; token: string | undefined }[] = [];
  await page.route('**/api/v2/files', (route, request) => {
    if (request.method() !== 'POST') return route.fallback();
    uploads.push({ at: Date.now(), token: request.headers()['authorization'] });
    // The upload is already in the array when it is counted. With 4 failures the first four get a
    // 500, and the fifth, at 5 > 4, goes on to the station.
    return uploads.length > failures ? route.fallback() : route.fulfill({ status: 500 });
  });
  return uploads;
}

/**
 * Reads the plan from the station at each call, so it throws once that plan has been removed.
 */
const group = (station: Station) => `scene-${station.data.plans.get(PLAN)!.engineeringId}-${PLAN}`;
const sent = (station: Station) => station.data.files.filter((file) => file.group === group(station));

test('a photo that was taken without a network reaches the station, however often that fails', async ({ page, station }) => {
  await takePlanAlong(page, station);

  // On site, where only the app's own files are at hand.
  await page.route('**/api/**', (route) => route.abort('internetdisconnected'));
  await openPhotos(page);
  await expect(topPage(page).getByText('暂无数据')).toBeVisible();
  await topPage(page).getByRole('button', { name: '拍照' }).click();
  await useCamera(page);
  await expect(photos(page).locator('.img-loaded')).toHaveCount(1);
  await expect(topPage(page).getByText('暂无数据')).toBeHidden();

  // The route outlives the reload and still aborts the API, so the photo that appears afterwards
  // can only come from what the phone has stored.
  await page.reload();
  await page.getByRole('button', { name: '日常监督' }).click();
  await openPhotos(page);
  await expect(photos(page).locator('.img-loaded')).toHaveCount(1);
  await leave(page);
  await page.unroute('**/api/**');

  // Five failures in a row end the upload.
  const refused = await failUploads(page, 5);
  await plan(page).getByRole('button', { name: '同步' }).click();
  const dialog = page.getByRole('alertdialog');
  await expect(dialog.getByText('任务中断')).toBeVisible();
  await expect(dialog.getByRole('textbox')).toHaveValue(/上传文件/);
  // A sixth upload would have passed the handler and reached the station, so this count and the
  // empty list below both show that the app stopped after five.
  expect(refused).toHaveLength(5);
  await dialog.getByRole('button', { name: '取消' }).click();
  await expect(message(page)).toContainText('同步失败');
  expect(sent(station)).toEqual([]);
  // Waits for the failure message to go, or the next run's check could read the old message
  // instead of the new one.
  await expect(message(page)).toHaveCount(0);
  await page.unroute('**/api/v2/files');

  // The fifth attempt gets through.
  const uploads = await failUploads(page, 4);
  await plan(page).getByRole('button', { name: '同步' }).click();
  await expect(message(page)).toContainText('同步完成');
  expect(uploads).toHaveLength(5);
  for (const [index, { at, token }] of uploads.entries()) {
    // The header holds the bare token: the pattern refuses an empty value as well as one that
    // starts with "Bearer ".
    expect(token).toMatch(/^(?!Bearer )./);
    // The first upload has none before it to compare with. After that, one that follows an upload
    // at 1000 ms may not come before 1050 ms.
    if (index) expect(at - uploads[index - 1].at).toBeGreaterThanOrEqual(50);
  }
  // Five attempts have to leave one file, not one for each attempt.
  const [photo, ...others] = sent(station);
  expect(others).toEqual([]);
  expect(photo.name).toMatch(/^\d{13}\.jpg$/);
  // JPEG data starts with the bytes ff d8 ff, so this shows that the picture itself arrived and
  // not just an entry with its name.
  expect((await station.data.files.read(photo.uniqueId))!.subarray(0, 3).toString('hex')).toBe('ffd8ff');
  await openPhotos(page);
  // The photo is now at the station and was taken on this phone, and it still has to appear once.
  await expect(photos(page)).toHaveCount(1);
});

/**
 * The name matches as a part of the label, so 照片1 would also find 照片10: it fits grids of fewer
 * than ten photos. The delete button is tapped only when the viewer shows its picture.
 */
async function deletePhoto(page: Page, name: string): Promise<void> {
  await topPage(page).getByRole('button', { name }).click();
  await expect(page.locator('.viewer-canvas img')).toBeVisible();
  await page.locator('.viewer-delete').click();
}

/**
 * The caller must have set up a route that breaks the sync before this is called, and the list of
 * plans must be on top.
 */
async function syncInVain(page: Page): Promise<void> {
  await plan(page).getByRole('button', { name: '同步' }).click();
  await stopRun(page);
  await told(page, '同步失败');
}

test('the grid shows what is so, whatever breaks off', async ({ page, station }) => {
  await takePlanAlong(page, station);
  await openPhotos(page);
  await takePhoto(page);
  await expect(photos(page)).toHaveCount(1);
  // Later steps have to use the page that comes back, hence the assignment to the parameter.
  page = await killAndRestart(page);
  await page.getByRole('button', { name: '日常监督' }).click();
  await openPhotos(page);
  await expect(photos(page).locator('.img-loaded')).toHaveCount(1);
  await leave(page);

  // It arrives, and only the answer is lost.
  await page.route('**/api/v2/files', (route) => route.fetch().then(() => route.abort()));
  await syncInVain(page);
  await page.unroute('**/api/v2/files');
  // The station stored this file before the answer was dropped, while the app counts the upload as
  // failed. Deleting the photo on the phone must therefore still delete it at the station.
  const [arrived] = sent(station);
  await openPhotos(page);
  await deletePhoto(page, '照片1');
  await expect(photos(page)).toHaveCount(0);
  await takePhoto(page);
  await expect(photos(page)).toHaveCount(1);
  await leave(page);

  // Everything is sent, but the station's list can't be read afterwards.
  await page.route('**/api/v2/files?*', (route) => route.abort());
  await syncInVain(page);
  // One file is right here: the first photo has been deleted and the second has taken its place,
  // although the sync is reported as failed.
  expect(sent(station)).toHaveLength(1);
  expect(sent(station)).not.toContainEqual(expect.objectContaining({ id: arrived.id }));
  await openPhotos(page);
  // The route for the list is still in force, so the photo has to load without the station's
  // answer.
  await expect(photos(page).locator('.img-loaded')).toHaveCount(1);

  await fillDisk(page);
  await takePhoto(page);
  await told(page, '保存失败');
  // A photo that couldn't be saved must leave no tile behind: the count stays at 1 instead of
  // going to 2.
  await expect(photos(page)).toHaveCount(1);
});

test('the photo that was tapped is shown and deleted, also behind one that has no address', async ({ page, station }) => {
  for (const id of ['../odd', 'first', 'second']) station.data.files.save({ id, uniqueId: id, name: 'a.jpg', group: group(station) });
  await takePlanAlong(page, station);
  await openPhotos(page);
  await expect(photos(page)).toHaveCount(3);
  // The file with the odd id must stop loading too, even if it has no picture to show.
  await expect(photos(page).getByLabel('加载中')).toHaveCount(0);
  // The tiles count in the order of the files: ../odd is 1, first is 2, second is 3. If the odd
  // one were skipped in the viewer, this would delete second instead of first.
  await deletePhoto(page, '照片2');
  await expect(photos(page)).toHaveCount(2);
  await topPage(page).locator('ion-back-button').click();
  await topPage(page).getByRole('button', { name: '返回' }).click();
  await page.getByRole('button', { name: '不保存' }).click();
  await plan(page).getByRole('button', { name: '同步' }).click();
  await told(page, '同步完成');
  expect(sent(station).map(({ id }) => id)).toEqual(['../odd', 'second']);
});

interface DevelopmentBuild {
  ng: { getComponent(element: Element): { take(source: number): void } };
}

/** No page offers videos unless the installation asks for them. */
async function startVideo(page: Page): Promise<void> {
  // Angular puts ng on the window in development builds only. Through it the component is called
  // directly, since there is no button to tap, and in a production build this step throws.
  await topPage(page)
    .locator('images-camera')
    .evaluate((grid) => (window as unknown as DevelopmentBuild).ng.getComponent(grid).take(4));
  await page.getByRole('button', { name: '录像' }).click();
  await expect(page.getByText('正在录像，最长5秒')).toBeVisible();
}

test('a video ends by itself after five seconds, and one that is cancelled is not kept', async ({ page, station }) => {
  await takePlanAlong(page, station);
  await openPhotos(page);
  await expect(topPage(page).getByText('暂无数据')).toBeVisible();
  const camera = page.locator('camera-screen');

  await startVideo(page);
  await camera.getByRole('button', { name: '取消' }).click();
  await expect(camera).toHaveCount(0);

  await startVideo(page);
  await expect(camera).toHaveCount(0);
  // Two recordings were started. A count of 2 would mean that the cancelled one was kept.
  await expect(photos(page)).toHaveCount(1);
  await photos(page).click();
  // The duration is NaN until the player has read the video's metadata, and NaN is not greater
  // than 1, so the poll keeps asking until there is a real length.
  const seconds = () => page.locator('.viewer-canvas video').evaluate((player: HTMLVideoElement) => player.duration);
  await expect.poll(seconds).toBeGreaterThan(1);
  // A busy machine ends it a little late.
  expect(await seconds()).toBeLessThan(7);
});
