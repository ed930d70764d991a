/*
 * Plays an inspector who records failures and findings with photos on a drawing, then compares
 * what the page shows with what the station holds. The first three journeys start in
 * measureOffline, which downloads the site before it cuts the network; where leaveAndUpload
 * follows, it is the step that restores it. Value rows and photos are joined by groupId: uploaded
 * gives the rows, photosOf the files of one group. Journeys that kill the app must go on with the
 * page that killAndRestart returns.
 */
import type { Page } from '@playwright/test';
import type { Station } from '../../server/station';
import { sure } from '../support/check';
import { expect, message, test, topPage } from '../support/journey';
import { tapUntil } from '../support/maps';
import {
  HOST,
  SITE,
  button,
  choose,
  downloadSite,
  drawingStands,
  leaveSite,
  openHost,
  openSite,
  points,
  removeSite,
  siteRow,
  tapDrawing,
  uploadSite,
} from '../support/measure';
import { fillDisk, killAndRestart, leaveRoom, loseNetwork, photosOnPhone, pressShutter, regainNetwork } from '../support/phone';

test.use({ app: HOST });

const record = (page: Page) => page.locator('measure-batchs-camera2');
const sheet = (page: Page) => page.locator('ion-action-sheet');
const uploaded = ({ data }: Station) =>
  data.matters.rows.flatMap(({ libraries }) => libraries.flatMap(({ targets }) => targets.flatMap(({ values }) => values)));
const photosOf = ({ data }: Station, groupId: string) => data.files.filter(({ group }) => group === groupId);

/**
 * The download needs the network, so the cut comes after it and before the site is opened. Waiting
 * for the drawing keeps the caller's first tap from landing before there is anything to tap.
 */
async function measureOffline(page: Page, query: string, target: string): Promise<void> {
  await openHost(page, query);
  await downloadSite(page);
  await loseNetwork(page);
  await openSite(page);
  await choose(page, '1号楼', '1层', '墙面', target);
  await drawingStands(page);
}

/**
 * The exact match keeps an option that merely contains the text from being taken. The sheet has to
 * be gone before the caller goes on, or it would catch the next tap.
 */
async function answerSheet(page: Page, text: string): Promise<void> {
  await sheet(page).getByText(text, { exact: true }).click();
  await expect(sheet(page)).toHaveCount(0);
}

/**
 * Expects the sheet with the photo sources to be open already. The count of one loaded picture
 * fits a record that had no photo before.
 */
async function photograph(page: Page): Promise<void> {
  await answerSheet(page, '拍照');
  await pressShutter(page);
  await expect(record(page).locator('.img-loaded')).toHaveCount(1);
}

/**
 * The select shows its options in an action sheet, so the answer goes through answerSheet.
 */
async function pick(page: Page, label: string, choice: string): Promise<void> {
  await record(page).locator('ion-select', { hasText: label }).click();
  await answerSheet(page, choice);
}

async function leaveAndUpload(page: Page): Promise<void> {
  await leaveSite(page);
  await regainNetwork(page);
  await uploadSite(page);
}

test('a main-control item that fails gets its photo, its question and a remark', async ({ page, station }) => {
  await measureOffline(page, 'showNoteInTogger=true&formula1TakePhoto=true', '空鼓');
  await button(page, '标记点位').click();
  await tapDrawing(page, 0.5, 0.5);
  const passed = topPage(page).getByRole('switch', { name: '空鼓' });
  // The camera opens by itself only once the row is known to have no photo.
  await expect(topPage(page).locator('camera-note')).toHaveAttribute('aria-busy', 'false');
  // Switching the row off is the failure, and the camera follows without a further tap, so the
  // shutter comes next.
  await passed.click();
  await pressShutter(page);
  const editor = page.locator('camera-edit');
  // The order counts: the question is opened, answered and confirmed before the photo is saved.
  for (const name of ['请选择哪条标准出现的问题', '抹灰层开裂', '确认', '保存']) await editor.getByRole('button', { name }).click();
  await expect(button(page, '查看照片1')).toBeVisible();

  await button(page, '备注').click();
  await page.getByPlaceholder('请输入备注文字').fill('窗边约半平方米');
  await sure(page.locator('note-component'));
  await expect(page.locator('note-component')).toHaveCount(0);
  await expect(passed).not.toBeChecked();

  await leaveAndUpload(page);
  // The description of the row is JSON text that holds the chosen answer as sel and the typed note
  // as remark; the photo carries the answer alone.
  const [row] = uploaded(station);
  expect([row.result, JSON.parse(row.description!)]).toEqual([4, { sel: '抹灰层开裂', remark: '窗边约半平方米' }]);
  expect(photosOf(station, row.groupId)).toMatchObject([{ description: '抹灰层开裂' }]);
});

test('a finding counts from its 确定 on, and one that is cancelled leaves nothing', async ({ page, station }) => {
  await measureOffline(page, 'camera=true', '平整度');
  await button(page, '拍照记录').click();
  await tapDrawing(page, 0.3, 0.5);
  await expect(record(page)).toContainText('新增记录');
  await expect(sheet(page)).toContainText('请选择来源');
  // Refusing a source closes the sheet but not the record, so its own 拍照 button can bring the
  // offer back.
  await answerSheet(page, '取消');
  // Within a second of the offer that came by itself, the tap would count as a double tap.
  await tapUntil(sheet(page), () => record(page).getByRole('button', { name: '拍照' }).click());
  await photograph(page);
  // 选改项 has no time limit and 必改项 has one. Going from one to the other shows that the field leaves
  // and returns, and the next step needs it back.
  await pick(page, '整改类型', '选改项');
  await expect(record(page).getByText('整改时限')).toBeHidden();
  await pick(page, '整改类型', '必改项');
  await record(page).getByRole('button', { name: '整改时限' }).click();
  await page.getByRole('button', { name: '7天' }).click();
  // The time limit is confirmed in its own sheet first; the finding itself is confirmed after that
  // sheet has gone.
  await sure(page.locator('.bottom-sheet'));
  await expect(page.locator('.bottom-sheet')).toBeHidden();
  await sure(record(page));
  await expect(record(page)).toHaveCount(0);
  await expect(points(page, '.red')).toHaveCount(1);

  // This second finding gets a photo before it is cancelled, so there is something on the phone
  // that must not be sent.
  await tapDrawing(page, 0.7, 0.5);
  await photograph(page);
  await record(page).getByRole('button', { name: '取消' }).click();
  await expect(record(page)).toHaveCount(0);
  // Playwright clicks a locator that matches one element, so a marker left behind by the cancelled
  // finding would stop this step.
  await tapUntil(record(page), () => points(page).click());
  await expect(record(page)).toContainText(/查看记录.*1号楼1层.*7天/);
  await record(page).getByRole('button', { name: '取消' }).click();

  await leaveAndUpload(page);
  // toMatchObject also compares the length of an array, so a second row would fail here. The 7
  // comes from the choice 7天.
  expect(uploaded(station)).toMatchObject([{ dataType: 2, result: 4, timeLimit: 7, accountabilityUnitName: '恒安建设有限公司' }]);
  const [{ groupId, geomeryPointId }] = uploaded(station);
  expect(photosOf(station, groupId)).toHaveLength(1);
  // The row names its point by geomeryPointId. A single trial geometry with that id means that the
  // point of the cancelled tap was not sent.
  expect(station.data.geometries.filter(({ group }) => !!group?.startsWith('trial-'))).toMatchObject([{ id: geomeryPointId }]);
});

test('a finding closes only when it is on the device', async ({ page: first }) => {
  await measureOffline(first, 'camera=true', '平整度');
  await button(first, '拍照记录').click();
  await tapDrawing(first, 0.3, 0.5);
  await photograph(first);
  await pick(first, '记录类型', '优秀做法');
  await sure(record(first));
  await expect(record(first)).toHaveCount(0);

  // Nothing has been uploaded by now, so the green marker found after the restart can come from
  // nowhere but the storage of the phone.
  const page = await killAndRestart(first);
  await openSite(page);
  await choose(page, '1号楼', '1层', '墙面', '平整度');
  await drawingStands(page);
  await tapUntil(record(page), () => points(page, '.green').click());
  await page.getByPlaceholder('请输入详细描述').fill('阴角方正');
  // The disk is filled after the text is typed, so the save that fails is the one of the
  // confirmation. The record then has to stay open with its text, which would otherwise be lost.
  await fillDisk(page);
  await sure(record(page));
  await expect(message(page)).toContainText('数据保存失败');
  await expect(page.getByPlaceholder('请输入详细描述')).toHaveValue('阴角方正');
});

test('a finding leaves a full phone once, with its photo, and so does one of several sites', async ({ page, station }) => {
  // Two rounds and two restarts need more than the usual time; slow triples the limit.
  test.slow();
  // Reads page anew on each call. The test assigns the restarted page to that same variable, so
  // the second round works on the living app.
  const findAt = async (x: number) => {
    await openSite(page);
    await choose(page, '1号楼', '1层', '墙面', '平整度');
    await drawingStands(page);
    // The marker of an earlier one bears the same name.
    await button(page, '拍照记录').last().click();
    await tapDrawing(page, x, 0.5);
    await photograph(page);
    await pick(page, '记录类型', '优秀做法');
    await sure(record(page));
    await expect(record(page)).toHaveCount(0);
    await leaveSite(page);
    // One photo means that this round stored its own and that none of an earlier round remained.
    // The room is taken away last, so the upload or removal that follows has to manage on a full
    // phone.
    expect(await photosOnPhone(page)).toHaveLength(1);
    await leaveRoom(page, 0);
  };
  const others = topPage(page).locator('ion-item-sliding', { hasNotText: SITE });
  await openHost(page, 'camera=true&checkedTarget=已验');
  await downloadSite(page);
  await topPage(page).getByRole('button', { name: 'Kesmor区' }).last().click();
  await topPage(page).getByRole('button', { name: '下载' }).first().click();
  // A second site has to be on the device, or the removal at the end could not show that it spares
  // the others.
  await expect(others).toHaveCount(1);

  await findAt(0.3);
  await uploadSite(page);
  await expect(siteRow(page).getByRole('button', { name: '上传' })).toHaveCount(0);
  expect(await photosOnPhone(page)).toEqual([]);
  // The empty rest means one row in all, so nothing was sent twice; [{}] stands for exactly one
  // photo, whatever its fields are.
  const [{ groupId }, ...more] = uploaded(station);
  expect([more, photosOf(station, groupId)]).toMatchObject([[], [{}]]);

  // That the site no longer asks for an upload must have been stored although the phone was full,
  // or the button would be back after this restart.
  page = await killAndRestart(page);
  await expect(siteRow(page)).toBeVisible();
  await expect(siteRow(page).getByRole('button', { name: '上传' })).toHaveCount(0);
  await page.goto('/?camera=true');
  await findAt(0.7);
  // The finding of the second round was never uploaded, so its photo is still on the phone and has
  // to go with the site. The poll allows for files that vanish a little later than the row.
  await removeSite(page);
  await expect.poll(() => photosOnPhone(page)).toEqual([]);
  page = await killAndRestart(page);
  await expect(topPage(page).locator('ion-item-sliding')).toHaveCount(1);
  await expect(topPage(page).locator('ion-item-sliding')).not.toContainText(SITE);
});
