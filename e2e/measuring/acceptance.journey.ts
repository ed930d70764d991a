/*
 * Plays the acceptance of work in the trial host, by forms with photos and by inspection batches,
 * and checks both the screen and the data that the station ends up with. The batch tests start
 * with goOnSite, which downloads the package and cuts the network, so that entries are made
 * offline. Where the station's data matters, the network comes back and the package is uploaded
 * before it is read. After killAndRestart a test has to go on with the page that it returns.
 */
import type { Locator, Page } from '@playwright/test';
import { MEASURED_SITE } from '../../server/data/measuring';
import type { Station } from '../../server/station';
import { answer, told } from '../support/dialogs';
import { formLine } from '../support/forms';
import { SUPERVISOR, expect, message, test, topPage } from '../support/journey';
import { tapUntil } from '../support/maps';
import {
  FORMS,
  HOST,
  SITE,
  acceptanceForm,
  button,
  choose,
  confirmForm,
  downloadSite,
  drawingStands,
  leaveSite,
  openDrawing,
  openForm,
  openHost,
  openSite,
  openTab,
  photographForm,
  points,
  siteRow,
  tapDrawing,
  turnTo,
  typeKeys,
  uploadSite,
} from '../support/measure';
import { atRest, fillDisk, killAndRestart, loseNetwork, pressBack, pressShutter, regainNetwork, tapHastily } from '../support/phone';

test.use({ app: HOST });

/**
 * The part continues the region's id below the first building, five digits for a level: '00003' is
 * its third storey, and '0000200001' the first region within the second.
 */
const masonryOf = (part: string) => `map=false&regionId=${MEASURED_SITE}00001${part}&libraryId=M0104`;
const THIRD_STOREY = masonryOf('00003');
const CHECKS = `checks=true&${THIRD_STOREY}`;
/**
 * Another account with the supervisor's remaining sign-in data.
 */
const user = (username: string) => ({ ...SUPERVISOR, username });

const title = (page: Page): Locator => topPage(page).locator('h1');
const verdict = (page: Page): Locator => topPage(page).locator('.verdict');
/**
 * Narrowed to 垂直度, because other items have cells of their own that also start as P1.
 */
const cells = (page: Page): Locator =>
  topPage(page).locator('measure-batchs-checks-values', { hasText: '垂直度' }).locator('.cells button');
/**
 * The name matches in part, so the button is still found when it carries more text, such as the 修改
 * that save waits for.
 */
const batch = (page: Page, number: number): Locator => topPage(page).getByRole('button', { name: `第${number}批` });
const enter = (page: Page): Promise<void> => siteRow(page).getByRole('button', { name: SITE }).click();
/**
 * Matters without batchTimes, such as those of plain measurements, are left out.
 */
const checksOf = ({ data }: Station) => data.matters.filter(({ batchTimes }) => !!batchTimes);
/**
 * Reads the first library alone and joins the values of its targets in their order.
 */
const valuesOf = (matter: ReturnType<typeof checksOf>[number]) => matter.libraries[0].targets.flatMap(({ values }) => values);

async function goOnSite(page: Page, query: string, username = 'lg'): Promise<void> {
  await openHost(page, query, user(username));
  await downloadSite(page);
  // Comes after the download, which needs the station, and before the entry, so that the batch is
  // opened offline.
  await loseNetwork(page);
  await enter(page);
}

async function flip(page: Page, ...items: string[]): Promise<void> {
  // A click toggles, so a second flip of the same item brings it back into the check.
  for (const name of items) await topPage(page).getByRole('checkbox', { name }).click();
}

async function press(page: Page, ...keys: string[]): Promise<void> {
  // Exact, so that a short key isn't found within the longer name of another.
  for (const name of keys) await topPage(page).getByRole('group', { name: '键盘' }).getByRole('button', { name, exact: true }).click();
}

async function save(page: Page, number = 1): Promise<void> {
  await button(page, '保存').click();
  // The batch's own button shows when the save is through; without this wait the next step could
  // start too early.
  await expect(batch(page, number)).toContainText('修改');
}

async function leaveAndUpload(page: Page): Promise<void> {
  await topPage(page).locator('modal-frame').getByRole('button', { name: '返回' }).click();
  // The page saves before it closes, so the upload may start only when it has gone.
  await expect(page.locator('trial-page')).toHaveCount(0);
  await regainNetwork(page);
  await uploadSite(page);
}

test('a point is accepted by its form and its photos', async ({ page, station }) => {
  await openHost(page, FORMS);
  await downloadSite(page);
  await loseNetwork(page);
  await openSite(page);
  await choose(page, '1号楼', '3层', '防水验收', '基层处理');
  const form = acceptanceForm(page);

  await openForm(page);
  await expect(form.getByRole('button', { name: '房间' })).toHaveText('301室');
  await form.getByRole('button', { name: '长' }).click();
  await typeKeys(page, '2', '确定', '3.5', '确定');
  // The area is derived from the two lengths: 2 × 3.5 = 7.
  await expect(form.getByLabel('面积')).toHaveText('7');
  await photographForm(page, 1);
  await form.getByRole('button', { name: '材料' }).click();
  await page.locator('ion-action-sheet').getByText('聚氨酯').click();
  await confirmForm(page);
  // One photo is too few for 基层处理. The form closes on 取消 too, and has to be opened again for the
  // second photo.
  await answer(page, '"基层处理" 已录入照片但未达要求，上传后将丢失照片，确定保存吗？', '取消');
  await expect(form).toHaveCount(0);

  await openForm(page);
  // The count goes on from the photo taken before the warning.
  await photographForm(page, 2);
  await expect(form.getByText('已验')).toBeVisible();
  await confirmForm(page);
  await expect(form).toHaveCount(0);

  await turnTo(page, '基层处理', '基层处理', '蓄水试验');
  await openForm(page);
  await photographForm(page, 1);
  await expect(form.getByText('已验')).toBeVisible();
  await confirmForm(page);
  await expect(form).toHaveCount(0);

  // Killed without leaving the site, so the upload can send only what was already stored when the
  // forms were confirmed.
  const restarted = await killAndRestart(page);
  await regainNetwork(restarted);
  await uploadSite(restarted);
  const [{ targets, libraryExtends }] = station.data.matters.rows[0].libraries;
  // One value each for 基层处理 and 蓄水试验, though the first was confirmed twice.
  expect(targets.map(({ values }) => values.length)).toEqual([1, 1]);
  // What was typed arrives as text, the computed area as a number.
  expect(libraryExtends[0].fields!.map(({ value }) => value)).toEqual(['301室', '两道涂膜', '聚氨酯', '2', '3.5', 7]);
});

test('a point that was placed by hand keeps its photos until they suffice', async ({ page: firstStart, station }) => {
  const form = acceptanceForm(firstStart);
  await openHost(firstStart, FORMS);
  await downloadSite(firstStart);
  await loseNetwork(firstStart);
  await openDrawing(firstStart, '1号楼', '1层', '防水验收', '基层处理');
  await button(firstStart, '标记点位').click();
  await tapDrawing(firstStart, 0.5, 0.5);
  await form.getByRole('button', { name: '展开' }).click();
  await photographForm(firstStart, 1);
  await confirmForm(firstStart);
  // This time the warning is accepted, and the photo must still be on the phone after the restart:
  // the next one counts as the second.
  await answer(firstStart, '"基层处理" 已录入照片但未达要求，上传后将丢失照片，确定保存吗？', '确定');
  await expect(form).toHaveCount(0);

  const page = await killAndRestart(firstStart);
  // The address is loaded again, so that the host has the forms switches after the restart.
  await page.goto(`/?${FORMS}`);
  await openDrawing(page, '1号楼', '1层', '防水验收', '基层处理');
  const unfold = acceptanceForm(page).getByRole('button', { name: '展开' });
  await tapUntil(unfold, () => points(page).click());
  await unfold.click();
  await photographForm(page, 2);
  await confirmForm(page);
  await expect(acceptanceForm(page)).toHaveCount(0);
  await leaveSite(page);
  await regainNetwork(page);
  await uploadSite(page);
  const [{ geomeryPointId }] = station.data.matters.rows[0].libraries[0].targets[0].values;
  // The point was made on the phone, so its geometry has to be uploaded along with the value that
  // refers to it.
  expect(station.data.geometries.get(geomeryPointId)).toBeDefined();
});

test('a check is judged as it is typed, outlives a kill, and is judged without its empty cell', async ({ page: firstStart }) => {
  let page = firstStart;
  await goOnSite(page, CHECKS, 'xm');
  await expect(title(page)).toHaveText('验收批（第1批第1次验收）');
  // The keyboard comes under the finger, and its keys don't hear the second tap.
  await tapHastily(button(page, 'P1').last(), 'tap', 250);
  await press(page, '收起键盘');
  // A key that had heard the second tap would have put a value in place of one P1.
  await expect(button(page, 'P1')).toHaveCount(2);
  await flip(page, '外观');
  await cells(page).click();
  await press(page, '5', '下一检查点', '6', '下一检查点', '7', '下一检查点', '9');
  // 5, 6 and 7 pass and 9 fails: 3 of 4 are 75%, which isn't enough.
  await expect(verdict(page)).toContainText('一般：不合格(75.00%) 总体(75.00%)');
  // The step forward opens a fifth cell that stays empty. It must not count, and the reopened
  // batch shows four values.
  await press(page, '下一检查点', '收起键盘');
  await save(page);

  page = await killAndRestart(page);
  await page.goto(`/?${CHECKS}`);
  await enter(page);
  await expect(batch(page, 1)).toContainText(/抽查不合格\s*75%/);
  await batch(page, 1).click();
  await expect(cells(page)).toHaveText(['5', '6', '7', '9']);
  await topPage(page).getByRole('button', { name: '垂直度(75.00%)' }).click();
  await press(page, '8');
  // With the 8 there are 4 good values of 5, or 80%, so the limit lies above 75% and not above
  // 80%.
  await expect(verdict(page)).toContainText('一般：合格(80.00%) 总体(80.00%)');
});

test('an open batch is left neither unasked nor unsaved', async ({ page }) => {
  await goOnSite(page, CHECKS);
  await button(page, '保存').click();
  // An item that is still ticked needs a value before the batch can be saved.
  await told(page, '未去勾的必须录入指标值！');
  // With these items unticked nothing is left to check, and saving asks whether to discard instead
  // of storing an empty batch.
  await flip(page, '砂浆强度', '垂直度', '外观');
  await openTab(page, '砌体验收');
  await expect(message(page)).toContainText('当前录入未完成，请返回或完成后切换！');
  await button(page, '保存').click();
  await answer(page, '是否丢弃未保存数据', '取消');
  // The alert has to be gone first, so that the back press reaches the page beneath it.
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await pressBack(page);
  await answer(page, '是否丢弃未保存数据', '取消');

  await flip(page, '垂直度');
  await press(page, '3', '下一检查项');
  await save(page);
  await batch(page, 1).click();
  await expect(cells(page)).toHaveText(['3']);

  // Waits until earlier messages have gone, so that the next one can come only from the full disk.
  await expect(message(page)).toHaveCount(0);
  await fillDisk(page);
  await button(page, '保存').click();
  await told(page, '数据保存失败');
  // A failed save leaves the batch open with its entry, so nothing typed is lost.
  await expect(cells(page)).toHaveText(['3']);
});

test('two batches share the rooms of a storey, and each keeps its unit', async ({ page }) => {
  await goOnSite(page, `${CHECKS}&position=true`);
  const row = (label: string) => formLine(page, label);
  await flip(page, '垂直度', '外观');
  await row('责任单位').click();
  await page.getByRole('radio', { name: '明泰装饰工程有限公司' }).click();
  await row('批次范围').click();
  // Both rooms are ticked at first; this click takes 302室 out and leaves 301室 to the first batch.
  await page.locator('check-regions').getByRole('checkbox', { name: '302室' }).click();
  await page.locator('check-regions').getByRole('button', { name: '确认' }).click();
  await save(page);

  await button(page, '新建验收批').click();
  await expect(title(page)).toHaveText('验收批（第2批第1次验收）');
  // The new batch proposes the room that the first one left over.
  await expect(row('批次范围')).toHaveText('批次范围302室');
  await save(page, 2);
  await batch(page, 1).click();
  // The first batch still has the unit that was chosen for it, and its own room.
  await expect(topPage(page).locator('form-row .note')).toHaveText(['明泰装饰工程有限公司', '砌筑二班', '301室']);

  // Where the second batch was listed, the open one has its range.
  await save(page);
  await tapHastily(batch(page, 2), 'tap', 250);
  await expect(title(page)).toHaveText('验收批（第2批第1次验收）');
  // A sheet opened by the second tap would need a moment to appear, so its absence is checked only
  // once the page is at rest.
  await atRest(page);
  await expect(page.locator('check-regions')).toHaveCount(0);
});

test('a check that has been sent is followed by a new one', async ({ page, station }) => {
  await goOnSite(page, CHECKS);
  const describe = (text: string) => topPage(page).getByRole('textbox', { name: '描述' }).fill(text);
  const check = async (value: string) => {
    // Holds in the second round too: the new check starts with an empty cell and not with the
    // value that was sent.
    await expect(cells(page)).toHaveText(['P1']);
    await cells(page).click();
    await press(page, value, '下一检查项', '不合格', '收起键盘');
    await save(page);
    await leaveAndUpload(page);
  };
  await describe('东侧');
  await check('4');
  // Cloned, because the station's data lives in this process: a later change to the same object
  // would otherwise change the expectation with it.
  const first = structuredClone(checksOf(station)[0]);
  await enter(page);
  await batch(page, 1).click();
  await describe('西侧');
  await topPage(page).locator('footer').getByRole('button', { name: '返回' }).click();
  // Discarding drops the new description, and the batch is opened afresh afterwards.
  await answer(page, '是否丢弃未保存数据', '丢弃');
  await batch(page, 1).click();
  await expect(title(page)).toHaveText('验收批（第1批第2次验收）');
  await check('6');
  // Still one batch under its first description: the second check belongs to it, and the discarded
  // text was not sent.
  expect(station.data.batches.rows).toMatchObject([{ name: '东侧' }]);
  expect(checksOf(station)[0]).toEqual(first);
  // The middle value of each row is the one typed for 垂直度. The first check keeps its 4, and the
  // second stands beside it with 6.
  expect(checksOf(station).map((matter) => valuesOf(matter).map(({ values }) => values.join()))).toEqual([
    ['1', '4', '不合格'],
    ['1', '6', '不合格'],
  ]);
});

test('an item that fails is marked at its places, with a photo', async ({ page, station }) => {
  await goOnSite(page, `${CHECKS}&position=true`);
  await flip(page, '垂直度', '外观');
  // Switching the item to failed opens the page on which its places are marked.
  await topPage(page).getByRole('switch', { name: '砂浆强度' }).click();
  const marking = page.locator('measure-batchs-position');
  await expect(marking.locator('ion-title')).toHaveText('砂浆强度');
  await marking.getByRole('button', { name: '标记点位' }).click();
  // The taps below aim at fixed positions, so the drawing has to stand still first.
  await drawingStands(page, marking);
  for (const [index, x] of [150, 300].entries()) {
    await marking.locator('[map-markers]').click({ position: { x, y: 380 } });
    // Waits for each marker before the next tap: ['1'] after the first, ['1', '2'] after the
    // second.
    await expect(marking.locator('[map-markers] .marker')).toHaveText(['1', '2'].slice(0, index + 1));
  }
  await marking.getByRole('button', { name: '拍照' }).click();
  await pressShutter(page);
  await expect(marking.locator('.img-loaded')).toHaveCount(1);
  await marking.getByRole('button', { name: '确定' }).click();
  await expect(verdict(page)).toContainText('主控：不合格');
  await expect(button(page, '验收标准')).toHaveCount(0);
  await save(page);
  await leaveAndUpload(page);

  const [first, second] = valuesOf(checksOf(station)[0]);
  // Each place becomes a value with its own id and point. The taps differ in x alone, hence lng is
  // compared.
  for (const field of ['id', 'geomeryPointId', 'lng'] as const) expect(second[field]).not.toBe(first[field]);
  // The photo was taken after the second marker was placed, so it belongs to that value and the
  // first has none.
  expect(station.data.files.filter(({ group }) => group.startsWith('bizgx-')).map(({ group }) => group)).toEqual([second.groupId]);
});

test('the second entry shows the standard, and files the management under its own column', async ({ page }) => {
  await goOnSite(page, `entry=2&position=true&${THIRD_STOREY}`);
  await topPage(page).getByRole('button', { name: '验收标准' }).first().click();
  const tips = page.locator('ion-modal.tips');
  await expect(tips).toContainText('砂浆的强度等级必须符合设计要求。');
  await tips.getByRole('button', { name: '关闭' }).click();
  await flip(page, '垂直度', '外观');
  await save(page);
  // The result has to appear in this column of the batch, not just somewhere on its button.
  await expect(batch(page, 1).locator('.column', { hasText: '工程管理部抽验' })).toContainText(/初验合格\s*100%/);
  await expect(button(page, '新建验收批')).toHaveCount(0);
});

test('a construction unit that was found without its self-check gets into the batch by no way', async ({ page, station }) => {
  // The summary is looked up in the station's data, so that the address can name a batch that
  // already exists before the download.
  const { id } = station.data.batchSummaries.find(({ tags }) => tags === '0')!;
  const BARRED = '贵单位已被设置为未自检，因此此验收批无法添加自检。';
  await goOnSite(page, `checks=true&${masonryOf('0000200001')}&batchId=${id}`, 'sg');
  await told(page, BARRED);
  await expect(batch(page, 1)).toContainText('已被设置为未自检');
  // The first notice comes on entry by batchId; this tries the other way in, through the list.
  await batch(page, 1).click();
  await expect(message(page)).toContainText(BARRED);
  // No batch title means that no check was opened on either way.
  await expect(title(page)).toHaveCount(0);
});
