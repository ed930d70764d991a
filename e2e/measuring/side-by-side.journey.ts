/*
 * Plays two phones that measure the same site at once, and checks that neither upload spoils what
 * the other has found. `page` and `colleague` share one `station`, so the order of downloads,
 * uploads and refreshes decides what a phone knows of the other's work. Results go from the
 * drawing back to the site's row, and from there to the station. The tests then compare the
 * station's own rows, the colours on the drawings, or both.
 */
import type { Page } from '@playwright/test';
import type { Station } from '../../server/station';
import { sure } from '../support/check';
import { SUPERVISOR, expect, message, test, topPage } from '../support/journey';
import {
  FORMS,
  HOST,
  acceptanceForm,
  button,
  choosePoint,
  confirmForm,
  downloadSite,
  leaveSite,
  openDrawing,
  openForm,
  openHost,
  photographForm,
  points,
  siteRow,
  tapDrawing,
  typeKeys,
  uploadSite,
} from '../support/measure';
import { killAndRestart, pressShutter } from '../support/phone';

test.use({ app: HOST });

/**
 * Differs from SUPERVISOR in the user name alone, so what the two send can be told apart only by
 * who sent it.
 */
const COLLEAGUE = { ...SUPERVISOR, username: 'wg' };
const BUILDER = { ...SUPERVISOR, username: 'sg' };
const FLATNESS = ['1号楼', '1层', '墙面', '平整度'];

async function takeSiteAlong(page: Page, query = '', user = SUPERVISOR): Promise<void> {
  await openHost(page, query, user);
  await downloadSite(page);
}

async function type(page: Page, value: string): Promise<void> {
  await typeKeys(page, value, '确定');
  // Holds the next step back until the keyboard has gone, so that a following tap is not made
  // while it is still on the page.
  await expect(topPage(page).locator('keyboard')).toHaveCount(0);
}

/** Measures new places on the drawing, each at so much of its width. */
async function measure(page: Page, values: Record<number, string>): Promise<void> {
  await openDrawing(page, ...FLATNESS);
  await button(page, '标记点位').click();
  // The keys come back as strings, hence `Number(x)`. Fractions such as 0.2 keep the order in
  // which they are written, whereas a whole number like 1 would be moved to the front.
  for (const [x, value] of Object.entries(values)) {
    await tapDrawing(page, Number(x), 0.4);
    await type(page, value);
  }
  await leaveSite(page);
}

/** Measures the one place of this colour again. */
async function measureAgain(page: Page, colour: string, value: string): Promise<void> {
  // Unlike `measure`, this stays on the drawing, so that the new colour can be checked there. The
  // caller has to call `leaveSite` before it uploads.
  await openDrawing(page, ...FLATNESS);
  await choosePoint(points(page, colour));
  await type(page, value);
}

async function refresh(page: Page): Promise<void> {
  const button = siteRow(page).getByRole('button', { name: '刷新' });
  // While it runs, its progress stands in the place of the button.
  const values = page.waitForResponse(/targetValues/);
  // The listener above is set up before this click, so a quick answer is not lost. Awaiting the
  // answer first also keeps the check below from passing on a button that has not yet given way to
  // the progress.
  await button.click();
  await values;
  await expect(button).toBeVisible({ timeout: 30_000 });
}

async function photographFinding(page: Page, x: number): Promise<void> {
  const record = page.locator('measure-batchs-camera2');
  await button(page, '拍照记录').click();
  await tapDrawing(page, x, 0.4);
  await page.locator('ion-action-sheet').getByText('拍照', { exact: true }).click();
  await pressShutter(page);
  // The picture has to be loaded before the record is confirmed, and the record has to be gone
  // before the caller goes on with the drawing.
  await expect(record.locator('.img-loaded')).toHaveCount(1);
  await sure(record);
  await expect(record).toHaveCount(0);
}

/**
 * Flattens rows, libraries, targets and values into one list. Its order is that of the nesting and
 * need not be the order of upload.
 */
const valueRows = ({ data }: Station) =>
  data.matters.rows.flatMap(({ libraries }) => libraries.flatMap(({ targets }) => targets.flatMap(({ values }) => values)));

/** What the station has: each value with its verdict and its group. */
const valuesOn = (station: Station) => valueRows(station).map((row) => [...row.values, row.result, row.groupIndex]);

test('two supervisors who measure groups of points side by side leave each other’s alone', async ({ page, colleague, station }) => {
  const target = station.data.libraries.flatMap(({ targets }) => targets ?? []).find(({ name }) => name === '平整度')!;
  // Set before either phone downloads the site, so both work by the same rule for groups of two.
  // With a `warpValue` of 4, the pair 5 and 10, which lie 5 apart, is expected to get verdict 4,
  // and the pair 50 and 51, which lie 1 apart, verdict 1.
  Object.assign(target, { formula: 4, singleGroup: 2, warpValue: '4', qualifiedRate: 80 });
  await takeSiteAlong(page);
  // The colleague downloads before anything is uploaded, so both phones begin with group 1. The
  // station has to keep the two pairs apart although their group numbers are equal.
  await takeSiteAlong(colleague, '', COLLEAGUE);

  await measure(page, { 0.2: '5', 0.3: '10' });
  await uploadSite(page);
  await measure(colleague, { 0.6: '50', 0.7: '51' });
  await uploadSite(colleague);
  const sent = [
    ['5', 4, 1],
    ['10', 4, 1],
    ['50', 1, 1],
    ['51', 1, 1],
  ];
  expect(valuesOn(station)).toEqual(sent);

  await measure(colleague, { 0.8: '52' });
  await uploadSite(colleague);
  // Brings the colleague's group 2 to this phone before it measures again. The value 5 is
  // therefore expected in group 3, and not in a second group 2.
  await refresh(page);
  await measure(page, { 0.4: '5' });
  await uploadSite(page);
  expect(valuesOn(station)).toEqual([...sent, ['52', 1, 2], ['5', 1, 3]]);
});

test('a place that one has found bad becomes good only for himself, by measuring it again', async ({ page, colleague, station }) => {
  await takeSiteAlong(page);
  await measure(page, { 0.3: '13' });
  await uploadSite(page);

  await takeSiteAlong(colleague, '', BUILDER);
  await measureAgain(colleague, '.red', '5');
  await leaveSite(colleague);
  await uploadSite(colleague);
  await openDrawing(colleague, ...FLATNESS);
  // His own 5 does not turn the place green, even on his own phone: the 13 that the other user
  // found still counts.
  await expect(points(colleague, '.red')).toHaveCount(1);

  await refresh(page);
  await measureAgain(page, '.red', '6');
  // The same step does turn the place green here, because the 13 came from this user.
  await expect(points(page, '.green')).toHaveCount(1);
  await leaveSite(page);
  await uploadSite(page);
  await openDrawing(page, ...FLATNESS);
  await expect(points(page, '.green')).toHaveCount(1);
  // The 13 is kept and both new values stand beside it. The 6 comes before the 5 although it was
  // uploaded later, so this list must not be read as an order of arrival.
  expect(valuesOn(station).map(([value, verdict]) => [value, verdict])).toEqual([
    ['13', 4],
    ['6', 1],
    ['5', 1],
  ]);
});

test('a verdict that a colleague has changed stays so, although the upload of the first had broken off at a photo', async ({
  page: first,
  colleague,
  station,
}) => {
  const hollow = ['1号楼', '1层', '墙面', '空鼓'];
  const files = '**/api/v2/files';
  await takeSiteAlong(first, 'camera=true');
  await openDrawing(first, ...hollow);
  await button(first, '标记点位').click();
  await tapDrawing(first, 0.3, 0.4);
  await expect(points(first, '.green')).toHaveCount(1);
  await photographFinding(first, 0.7);
  await leaveSite(first);
  // Only the photos fail from here on. The values still reach the station, which is why the
  // colleague finds a green place to change further down.
  await first.route(files, (route) => route.abort());
  await siteRow(first).getByRole('button', { name: '上传' }).click();
  await first.getByRole('alertdialog', { name: '任务中断' }).getByRole('button', { name: '取消' }).click();
  await expect(message(first)).toContainText('上传失败');

  await takeSiteAlong(colleague, '', COLLEAGUE);
  await openDrawing(colleague, ...hollow);
  await choosePoint(points(colleague, '.green'));
  await topPage(colleague).getByRole('switch', { name: '空鼓' }).click();
  await expect(points(colleague, '.red')).toHaveCount(2);
  await leaveSite(colleague);
  await uploadSite(colleague);

  // The steps below use the page that the restart returns, while the blocked route was set on
  // `first`.
  const page = await killAndRestart(first);
  await openDrawing(page, ...hollow);
  // This phone has not refreshed, so it still shows the place in green. Opening it and leaving
  // without a change must not send the old verdict over the colleague's.
  await choosePoint(points(page, '.green'));
  await leaveSite(page);
  await uploadSite(page);
  // Index 1 is the second finding, the one with the photo. Exactly one file in its group shows
  // that the repeated upload delivered the photo, and did so once.
  expect(station.data.files.filter(({ group }) => group === valueRows(station)[1].groupId)).toHaveLength(1);
  await refresh(colleague);
  for (const phone of [page, colleague]) {
    await openDrawing(phone, ...hollow);
    await expect(points(phone, '.red')).toHaveCount(2);
  }
});

test('a form that a colleague has filled in stays as it is when the next step is accepted', async ({ page, colleague, station }) => {
  const waterproofing = ['1号楼', '3层', '防水验收'];
  // Goes through one acceptance step from the drawing to the confirmed form. The photos come
  // first, then the optional `work` on the fields, since both need the form open; with 0 photos
  // the loop does not run.
  const accept = async (phone: Page, target: string, photos: number, work?: () => Promise<void>) => {
    await openDrawing(phone, ...waterproofing, target);
    await openForm(phone);
    for (let count = 1; count <= photos; count++) await photographForm(phone, count);
    await work?.();
    await confirmForm(phone);
    await expect(acceptanceForm(phone)).toHaveCount(0);
    await leaveSite(phone);
  };
  await takeSiteAlong(page, FORMS);
  await takeSiteAlong(colleague, FORMS, COLLEAGUE);
  await accept(page, '基层处理', 2, async () => {
    await acceptanceForm(page).getByRole('button', { name: '材料' }).click();
    await page.locator('ion-action-sheet').getByText('聚合物水泥').click();
  });
  await uploadSite(page);

  // He has the package of the morning, and then that with the first step.
  await accept(colleague, '蓄水试验', 1);
  await uploadSite(colleague);
  await colleague.goto(`/?${FORMS}`);
  await accept(colleague, '基层处理', 0);
  // Confirming a form that is already filled in leaves nothing to upload, so the button is not
  // offered.
  await expect(siteRow(colleague).getByRole('button', { name: '上传' })).toHaveCount(0);
  const [{ targets, libraryExtends }] = station.data.matters.rows[0].libraries;
  expect(targets).toHaveLength(2);
  // The material that the first user chose is still the third value after the colleague has
  // confirmed the same step.
  expect(libraryExtends[0].fields!.map(({ value }) => value)).toEqual(['301室', '两道涂膜', '聚合物水泥']);
});
