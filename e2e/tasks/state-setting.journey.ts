/*
 * Playwright journeys that drive the app's list of state-setting tasks as a user would, and then
 * compare the screen with the rows and requests held by the test station. A task travels from the
 * list to its form, its attachments and the hand-off to an approver, after which the state of its
 * engineering is updated in a second request. Between these steps the tests refuse, hold or lose
 * requests, or restart the app, to see what is repeated and what is not. A fault has to be set up
 * before the tap that sends the request, and lifted before the retry.
 */
import type { Locator, Page } from '@playwright/test';
import { sitePhoto } from '../../server/data/pictures';
import type { Station } from '../../server/station';
import { day } from '../../server/support/dates';
import { chooser, sure } from '../support/check';
import { answer, rowAction, told } from '../support/dialogs';
import { formLine } from '../support/forms';
import { back, expect, message, pageTitle, test, topPage } from '../support/journey';
import { atRest, killAndRestart, leaveRoom, pressBack } from '../support/phone';
import { hold, keepRefusing, loseAnswer, writes } from '../support/requests';
import { chooseEngineering, openTasks, sheetValue, slidingRow, takePhoto, tap, taskRow } from '../support/tasks';

/**
 * Anchored at the end, so that a hand-off, whose path goes on with /put, does not count as a save.
 */
const SAVE = /engState$/;
const HAND_OFF = /engState\/put/;
const ENGINEERING = /\/projects\/\w+$/;
const APPROVERS = '下一节点审批人';
/**
 * An upload posts to the collection itself. Renaming goes to a path below it, which this pattern
 * leaves out.
 */
const UPLOAD = /\/files$/;
const BRIDGE = '柳湾大桥引桥';
/** Its open task is filled in, and suspends it. */
const GARDEN = '滨江花园一期';

/**
 * Looks the row up again at each call, so an assertion sees what the station holds at that moment
 * and not what it held when the test began.
 */
const suspension = ({ data }: Station) => data.engStates.get('state-0005')!;
const gardenState = (station: Station) => station.data.projects.get(suspension(station).engineeringId)!.extend!.status;
/**
 * The pictures of a setting are tied to it by a group name made of the engineering's id followed
 * by the setting's own id. Without a second argument it is the garden's task; a test that creates
 * its own task passes that one.
 */
const attached = (station: Station, { engineeringId, id } = suspension(station)) =>
  station.data.files.filter(({ group }) => group === `setting-state${engineeringId}${id}`);

/**
 * Exact, because Playwright otherwise matches part of a name, and a short label could then find
 * several radios.
 */
const radio = (page: Page, name: string): Locator => page.getByRole('radio', { name, exact: true });
const attachments = (page: Page): Locator => topPage(page).locator('photo-list article');
const onList = (page: Page) => expect(topPage(page).getByRole('tab', { name: '未完成' })).toBeVisible();

/**
 * The row opens before its values are there. A digit in the date line shows that they have come,
 * so the steps that follow don't work on a form that is still loading.
 */
async function openForm(page: Page, name: string): Promise<void> {
  await tap(taskRow(page, name), '进入');
  await expect(formLine(page, '日期')).toContainText(/\d/);
}

async function openAttachments(page: Page): Promise<void> {
  await openForm(page, GARDEN);
  await formLine(page, '附件登记').click();
  await expect(pageTitle(page)).toHaveText('附件登记');
}

/**
 * A click toggles, so the names must not be ticked yet. The choice is taken over by the
 * confirmation at the end.
 */
async function tick(page: Page, label: string, names: string[]): Promise<void> {
  await formLine(page, label).click();
  for (const name of names) await chooser(page, label).getByRole('checkbox', { name }).click();
  await sure(chooser(page, label));
}

/**
 * Returns once the dialog is answered, not once the server has the name. A caller that relies on
 * the new name waits for it in the row.
 */
async function rename(page: Page, row: Locator, name: string): Promise<void> {
  await tap(row, '重命名');
  await page.getByPlaceholder('请重新输入文件名').fill(name);
  await answer(page, '重新命名该图片', '确定');
}

/** Answers the sheet of sources with pictures from the album. */
async function pickFromAlbum(page: Page, count: number): Promise<void> {
  // Listening starts before the tap, since the event may fire before the tap returns and would
  // then be missed.
  const album = page.waitForEvent('filechooser');
  await tap(page.locator('ion-action-sheet'), '从相册选择');
  const pictures = Array.from({ length: count }, (_, index) => ({ name: `${index}.png`, mimeType: 'image/png', buffer: sitePhoto(index) }));
  await (await album).setFiles(pictures);
  // The sheet slides away slowly enough to catch the next tap, so it has to be gone first.
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);
}

/**
 * Returns as soon as the approver dialog is confirmed; the caller waits for the message that tells
 * the outcome. Without an approver the dialog is confirmed as it stands, and the hand-off then
 * carries no node2AppUser.
 */
async function handOver(page: Page, name: string, approver?: string): Promise<void> {
  await rowAction(slidingRow(page, name), '完成');
  if (approver) await radio(page, approver).click();
  await answer(page, APPROVERS, '确定');
}

test.beforeEach(({ page }) => openTasks(page, '状态设置'));

test('a termination reaches the approver, and the engineering leaves the tree', async ({ page, station }) => {
  await expect(await chooseEngineering(page, BRIDGE)).toContainText(`新建“${BRIDGE}”的状态设置？`);
  await answer(page, '新建任务', '新建');
  await openForm(page, BRIDGE);
  // The new task is the last row. Its ids are needed later for the content of the save, the group
  // of its pictures and the path of the update.
  const task = station.data.engStates.rows.at(-1)!;
  await radio(page, '工程状态').click();
  await radio(page, '终止').click();
  // The scope is still empty, so this attempt has to end in the dialog and not in a save.
  await sure(topPage(page));
  await answer(page, '终止状态，范围必填', '确定');

  await page.getByPlaceholder('请输入备注文字').fill('引桥全段');
  await tick(page, '工程内容', ['主体结构']);
  await tick(page, '提交材料登记', ['竣工验收报告', '终止监督申请表']);
  await formLine(page, '部门').click();
  await radio(page, '综合科').click();
  await radio(page, '技术质量组').click();
  await sure(chooser(page, '部门'));
  await expect(formLine(page, '部门')).toContainText('综合科/技术质量组');

  await formLine(page, '附件登记').click();
  await takePhoto(page);
  // The angle brackets are there for the hand-off below, where the name becomes part of an HTML
  // link and must arrive escaped.
  await rename(page, attachments(page), '验收<1>');
  await expect(attachments(page)).toContainText('验收<1>');
  await sure(topPage(page));
  // The same button confirms both pages. Waiting for the form's title keeps the second tap from
  // landing on the attachments page.
  await expect(pageTitle(page)).toHaveText('状态设置');
  await sure(topPage(page));
  await onList(page);
  // The first write to this path came from creating the task, the second is that of the form. The
  // attempt with an empty scope left none between them, or this index would point elsewhere.
  const saved = writes(station, SAVE)[1].body;
  expect(saved).toMatchObject({ statusType: 2, setStatus: 1, subStatus: null, deptId: 'T0012', isAllDone: 1, status: 1 });
  expect(saved.content).toEqual([{ engStateSettingId: task.id, itemType: '1', itemDes: '主体结构' }]);
  expect(saved).not.toHaveProperty('progressType');

  await rowAction(slidingRow(page, BRIDGE), '完成');
  // Both approvers are listed unchecked, so nobody is proposed beforehand.
  await expect(page.getByRole('alertdialog').getByRole('radio', { checked: false })).toHaveText(['陈站长', '林副站长']);
  await answer(page, APPROVERS, '取消');
  await handOver(page, BRIDGE, '陈站长');
  await told(page, '计划完成');
  // Covers the whole test so far. An empty rest proves that the cancelled dialog sent nothing, and
  // the order proves that the engineering is updated after the hand-off.
  const [handOff, update, ...more] = writes(station, /engState\/put|\/projects\//);
  expect(more).toEqual([]);
  // The hand-off repeats the saved form, with status 4 in place of 1. The later key wins over the
  // one spread in from the save.
  expect(handOff.body).toMatchObject({ ...saved, status: 4, postWorkFlow: 1 });
  // Compared in full, so a field too many fails as well. The materials were ticked in the other
  // order, which shows that their order here does not follow the ticks.
  expect(handOff.body.flowModule).toEqual({
    flowTitle: `状态设置-${BRIDGE}-${day()}`,
    flName: BRIDGE,
    FlStatusName: '终止',
    flSubmitInfo: '终止监督申请表,竣工验收报告',
    flSGCompleteDate: day(),
    flIsComplete: '是',
    flRemarks: '引桥全段',
    flDepartment: '综合科/技术质量组',
    flDate: day(),
    node2AppUser: 'chen',
    starAppUser: 'lg',
    flStatus: 1,
    fileHtml: `<a download href='${station.address}/api/v2/files/${attached(station, task)[0].uniqueId}/content'>验收&lt;1&gt;</a>`,
  });
  const id = task.engineeringId;
  // The setStatus 1 of the form becomes the status of the engineering, sent both at the top and
  // inside extend.
  expect([update.path, update.body]).toEqual([`/api/v2/enterprise/QXBUR07/projects/${id}`, { id, status: 1, extend: { id, status: 1 } }]);

  await page.getByRole('tab', { name: '已完成' }).click();
  await expect(taskRow(page, '中心小学教学楼')).toHaveCount(1);
  await taskRow(page, BRIDGE).click();
  await expect(pageTitle(page)).toHaveText('状态设置预览');
  await expect(sheetValue(page, '项目名称')).toHaveText('柳湾大桥');
  await expect(sheetValue(page, '设置状态')).toHaveText('终止');
  await expect(sheetValue(page, '施工完成时间')).toHaveText(day());
  await expect(sheetValue(page, '形象进度')).toHaveCount(0);
  await back(page);
  await tap(topPage(page), '创建任务');
  await topPage(page).getByPlaceholder('搜索').fill('柳湾');
  // The search would also match the approach bridge by its name. It is missing because its
  // engineering has been terminated, while the project and the main bridge remain.
  await expect(topPage(page).locator('project-tree > button')).toHaveText(['柳湾大桥', '柳湾大桥主桥']);
});

test('a finish that fails says so, and a failed update of the engineering is sent again alone', async ({ page, station }) => {
  // The returned function lifts the refusal. A refused request does not show up among the
  // station's writes, which the counts below depend on.
  let allow = await keepRefusing(page, 'POST', HAND_OFF);
  await handOver(page, GARDEN, '林副站长');
  await told(page, '计划完成失败');
  // While the hand-off has not succeeded, the engineering must keep its state.
  expect(writes(station, ENGINEERING)).toEqual([]);
  allow();

  // A colleague has saved the task since it was listed.
  suspension(station).scope = '1-2栋';
  allow = await keepRefusing(page, 'POST', ENGINEERING);
  await handOver(page, GARDEN);
  await expect(page.getByRole('alertdialog')).toContainText('计划已完成，但工程状态更新失败');
  // The dialog stands in for the message of success, which appears after the retry.
  await expect(message(page)).toHaveCount(0);
  await expect(taskRow(page, GARDEN)).toHaveCount(0);
  allow();
  await answer(page, '工程状态更新失败', '重试');
  await told(page, '计划完成');

  // One hand-off reached the station: the first was refused, and the retry repeated the update of
  // the engineering alone. Its remarks hold the colleague's scope, so they were not taken from the
  // list as it was loaded.
  const [{ body }, ...more] = writes(station, HAND_OFF);
  expect(more).toEqual([]);
  expect(body.flowModule).toMatchObject({ flStatus: 1, FlStatusName: '中止', flRemarks: '1-2栋' });
  expect(body.flowModule).not.toHaveProperty('node2AppUser');
  expect(gardenState(station)).toBe(2);
});

test('a failed update of the engineering is told on the list alone, and waits until the user is there again', async ({ page, station }) => {
  const allow = await keepRefusing(page, 'POST', ENGINEERING);
  const update = await hold(page, '**/projects/*');
  // Waits from before the hand-off, so the request cannot slip past unnoticed. Its answer is
  // awaited further down, once the user has left the list.
  const asked = page.waitForRequest(ENGINEERING);
  await handOver(page, GARDEN);
  // The update has to be under way before the list is left, or the test would not cover a failure
  // that comes in on another page.
  await update.begun;
  await tap(topPage(page), '创建任务');
  await expect(topPage(page).getByPlaceholder('搜索')).toBeVisible();
  update.release();
  await (await asked).response();
  // The refusal has arrived and the page has settled, so a dialog would be showing by now. Typing
  // into the search also shows that nothing lies over the page.
  await atRest(page);
  await topPage(page).getByPlaceholder('搜索').fill('大桥');
  await expect(page.getByRole('alertdialog')).toHaveCount(0);

  // Lifted before going back, since the dialog comes up on the list and its retry must get
  // through.
  allow();
  await back(page);
  await answer(page, '工程状态更新失败', '重试');
  await told(page, '计划完成');
  expect(gardenState(station)).toBe(2);
});

test('a task goes to approval once, after a double tap and after a lost answer', async ({ page, station }) => {
  // Holding the query for the approvers keeps their dialog away, so both taps of the double tap
  // fall on the button.
  const { release } = await hold(page, '**/queryTeamUser*');
  await tap(slidingRow(page, GARDEN), '更多操作');
  await slidingRow(page, GARDEN).getByText('完成').dblclick();
  await expect(slidingRow(page, GARDEN).getByText('完成')).toBeHidden();
  // While the approvers are being fetched, the row offers no actions that could start a second
  // hand-off.
  await expect(slidingRow(page, GARDEN).getByRole('button', { name: '更多操作' })).toHaveCount(0);
  await loseAnswer(page, HAND_OFF);
  release();
  await answer(page, APPROVERS, '确定');
  await told(page, '计划完成失败');
  expect(station.requests.filter(({ path }) => path.endsWith('queryTeamUser'))).toHaveLength(1);

  await handOver(page, GARDEN);
  await told(page, '计划完成');
  // The first hand-off had arrived although the app reported a failure. Finishing again succeeds
  // without a second one, and makes up for the missing update of the engineering.
  expect(writes(station, HAND_OFF)).toHaveLength(1);
  expect(gardenState(station)).toBe(2);
});

test('a hand-off that arrived although its answer was lost still gives the engineering its state, after a restart too', async ({
  page,
  station,
}) => {
  await loseAnswer(page, HAND_OFF);
  await handOver(page, GARDEN);
  await told(page, '计划完成失败');
  await taskRow(page, GARDEN).click();
  await expect(formLine(page, '日期')).toContainText(/\d/);
  // The task is already with the approver, so saving the form must fail and leave its status at 4.
  await sure(topPage(page));
  await told(page, '保存失败');
  expect(suspension(station).status).toBe(4);

  // The restart returns a new page, and everything after it has to use that one.
  page = await killAndRestart(page);
  await page.getByRole('button', { name: '状态设置' }).click();
  // Nobody taps a task here: opening the list is enough to bring up the update that is still owed.
  await answer(page, '计划已完成，但工程状态更新失败', '重试');
  await told(page, '计划完成');
  await expect(taskRow(page, GARDEN)).toHaveCount(0);
  expect(gardenState(station)).toBe(2);
  await back(page);
  await page.getByRole('button', { name: '状态设置' }).click();
  // The rows come first, because a missing dialog proves nothing until the list has loaded.
  await expect(taskRow(page).first()).toBeVisible();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
});

test('an engineering keeps the state that a colleague has given it since the hand-off', async ({ page, station }) => {
  let newer = 0;
  // Plays the colleague: adds a newer setting for the same engineering and gives the engineering
  // state 4. The counter gives each call its own id, so the second call adds another setting.
  const resume = () => {
    const { engineeringId } = suspension(station);
    station.data.engStates.save({ ...suspension(station), id: `newer-${++newer}`, setStatus: 4, status: 2 });
    station.data.projects.save({ id: engineeringId, extend: { status: 4 } });
  };
  await loseAnswer(page, HAND_OFF);
  await handOver(page, GARDEN);
  await told(page, '计划完成失败');
  // Comes before the list is opened again. The preview below can then be reached without a dialog
  // asking for a retry.
  resume();
  await back(page);
  await page.getByRole('button', { name: '状态设置' }).click();
  await page.getByRole('tab', { name: '已完成' }).click();
  await taskRow(page, GARDEN).first().click();
  await expect(pageTitle(page)).toHaveText('状态设置预览');
  await back(page);

  // Returned by its approver, it is finished once more; the colleague is faster than 重试.
  suspension(station).status = 8;
  await page.getByRole('tab', { name: '未完成' }).click();
  // Leaving and entering again makes the list load the task with the status just given to it.
  await back(page);
  await page.getByRole('button', { name: '状态设置' }).click();
  const allow = await keepRefusing(page, 'POST', ENGINEERING);
  await handOver(page, GARDEN);
  await expect(page.getByRole('alertdialog')).toContainText('工程状态更新失败');
  resume();
  allow();
  await answer(page, '工程状态更新失败', '重试');
  await told(page, '计划完成');
  // The refused attempt is not counted, so this shows that the retry sent nothing. It found the
  // newer setting, and state 4 stays instead of being set back to 2.
  expect(writes(station, ENGINEERING)).toEqual([]);
  expect(gardenState(station)).toBe(4);
});

test('a task is not finished while its form is still being saved', async ({ page, station }) => {
  await openForm(page, GARDEN);
  await page.getByPlaceholder('请输入备注文字').fill('3栋');
  // The save stays open until it is released, which leaves time to go back to the list and try the
  // row.
  const saving = await hold(page, '**/engState');
  await sure(topPage(page));
  await saving.begun;
  await pressBack(page);
  await expect(taskRow(page, GARDEN).getByLabel('加载中')).toBeVisible();
  await expect(taskRow(page, GARDEN).getByRole('button')).toHaveCount(0);
  // A tap on the busy row must not open the form again, so the list is still on top afterwards.
  await taskRow(page, GARDEN).click();
  await onList(page);
  saving.release();
  // The save ends in the background with nothing on the screen to wait for, so the station is
  // polled.
  await expect.poll(() => suspension(station).scope).toBe('3栋');

  await handOver(page, GARDEN);
  await told(page, '计划完成');
  expect(suspension(station)).toMatchObject({ status: 4, flowModule: { flRemarks: '3栋' } });
});

test('a task that was never filled in is handed over, and leaves its engineering as it is', async ({ page, station }) => {
  await handOver(page, '中心小学教学楼');
  await told(page, '计划完成');
  // No state was chosen, so there is none to pass on to the engineering.
  expect(writes(station, ENGINEERING)).toEqual([]);
  await page.getByRole('tab', { name: '已完成' }).click();
  // It has no date, so it comes last.
  await taskRow(page).last().click();
  await expect(sheetValue(page, '设置状态')).toHaveText('其他');
});

test('a finished setting that lacks the id of its project shows that project all the same', async ({ page, station }) => {
  // Changed at the station after the list was opened, hence the way back and in again, which loads
  // the rows without the id.
  for (const setting of station.data.engStates.rows) setting.projectId = '';
  await back(page);
  await page.getByRole('button', { name: '状态设置' }).click();
  await page.getByRole('tab', { name: '已完成' }).click();
  await tap(taskRow(page).first(), '查看详情');
  await expect(sheetValue(page, '项目名称')).toHaveText(/./);
});

test('a change of the kind drops a state that it does not show', async ({ page, station }) => {
  await openForm(page, GARDEN);
  // A locator is evaluated at each use, so this one also serves after the form has been closed and
  // opened again.
  const highlighted = topPage(page).locator('section choice-buttons').getByRole('radio', { checked: true });
  await expect(highlighted).toHaveText(['工程状态', '中止']);
  await radio(page, '终止').click();
  await expect(formLine(page, '形象进度')).toHaveCount(0);
  // Going to the other kind and back leaves the kind checked but no state, so 中止 is not kept
  // unseen.
  await radio(page, '在建状态').click();
  await radio(page, '工程状态').click();
  await expect(highlighted).toHaveText(['工程状态']);
  await radio(page, '在建(正常在建)').click();
  await formLine(page, '形象进度').click();
  await chooser(page, '形象进度').getByText('主体', { exact: true }).click();

  // Only 确定 takes a department over, and a tap beside the sheet doesn't even close it.
  await formLine(page, '部门').click();
  await expect(radio(page, '监督一组')).toBeChecked();
  await radio(page, '监督二组').click();
  await page.mouse.click(200, 100);
  // That this radio can still be tapped shows that the sheet stayed open. Escape then closes it,
  // and the save below still has 监督一组.
  await radio(page, '监督三组').click();
  await page.keyboard.press('Escape');
  await expect(radio(page, '监督三组')).toHaveCount(0);

  await sure(topPage(page));
  await onList(page);
  expect(suspension(station)).toMatchObject({ statusType: 2, setStatus: 4, subStatus: 1, progressType: 1024, deptName: '监督一组' });
  await openForm(page, GARDEN);
  await expect(highlighted).toHaveText(['工程状态', '在建(正常在建)']);
});

test('a form that could not be loaded offers nothing to save', async ({ page, station }) => {
  await keepRefusing(page, 'GET', /\/teams$/);
  await taskRow(page, GARDEN).click();
  await told(page, '加载失败');
  await expect(formLine(page, '工程内容')).toContainText('已选0项');
  // The values are missing after the failed load. Confirming must complain about the form and not
  // overwrite the task with empty fields.
  await sure(topPage(page));
  await told(page, '填写完整信息');
  expect(writes(station, SAVE)).toEqual([]);
});

test('attachments are added, renamed, replaced and deleted on the server', async ({ page, station }) => {
  await openAttachments(page);
  await expect(topPage(page).getByText('暂无记录')).toBeVisible();
  await tap(topPage(page), '拍照');
  await pickFromAlbum(page, 3);
  await expect(attachments(page)).toHaveCount(3);
  const [{ body }] = writes(station, UPLOAD);
  expect(body).not.toHaveProperty('id');
  // The description is the day without leading zeros: 2025-03-07 becomes 2025-3-7.
  expect(body.des).toBe(day().replaceAll('-0', '-'));

  const allow = await keepRefusing(page, 'PATCH', /\/files\//);
  await rename(page, attachments(page).first(), '停工报告');
  await told(page, '修改失败');
  allow();
  await rename(page, attachments(page).first(), '停工报告');
  // The ids are noted before the replacement, which removes the first file and puts a new one at
  // the end.
  const [old, second, third] = attached(station).map(({ id }) => id);
  await tap(attachments(page).filter({ hasText: '停工报告' }), '替换');
  await pickFromAlbum(page, 1);
  // The replacement takes over the given name but moves to the last place.
  await expect(attachments(page).locator('h3')).toHaveText([/jpg/, /jpg/, '停工报告']);
  expect(station.data.files.get(old)).toBeUndefined();

  await attachments(page)
    .first()
    .getByRole('button', { name: /查看.*jpg/ })
    .click();
  await expect(page.locator('.viewer-canvas img')).toHaveAttribute('src', new RegExp(second));
  await page.locator('.viewer-toolbar .viewer-next').click();
  // The viewer deletes the picture it shows. Having moved on by one, that is the third, and the
  // second has to survive.
  await expect(page.locator('.viewer-canvas img')).toHaveAttribute('src', new RegExp(third));
  await page.locator('.viewer-delete').click();
  await expect(attachments(page)).toHaveCount(2);
  expect(attached(station)[0].id).toBe(second);
  await tap(attachments(page).first(), '删除');
  await expect(attachments(page).locator('h3')).toHaveText(['停工报告']);
});

test('a picture that does not arrive waits over a restart, and still takes the place that it was meant for', async ({ page, station }) => {
  await openAttachments(page);
  await takePhoto(page);
  await rename(page, attachments(page), '停工报告');
  await expect(attachments(page)).toContainText('停工报告');
  const [old] = attached(station);
  await keepRefusing(page, 'POST', UPLOAD);
  await tap(attachments(page), '替换');
  await pickFromAlbum(page, 1);
  await told(page, '上传失败');
  await expect(topPage(page).getByText('1张照片尚未上传')).toBeVisible();
  // The old picture stays on the server until its replacement has arrived.
  expect(attached(station)).toEqual([old]);

  page = await killAndRestart(page);
  await page.getByRole('button', { name: '状态设置' }).click();
  await openAttachments(page);
  // One file is left, with a new id and the old name. Uploading goes on in the background after
  // the restart, so the station is polled.
  await expect.poll(() => attached(station).map(({ id, name }) => [id === old.id, name])).toEqual([[false, '停工报告']]);
  await expect(attachments(page).locator('h3')).toHaveText(['停工报告']);
  expect(writes(station, UPLOAD)).toHaveLength(2);
});

test('a picture that arrived without an answer is not sent again', async ({ page, station }) => {
  await openAttachments(page);
  await loseAnswer(page, UPLOAD);
  await takePhoto(page);
  await told(page, '上传失败');
  // Opening the attachments again compares them with the server, where the picture turns out to
  // have arrived.
  await back(page);
  await formLine(page, '附件登记').click();
  await expect(attachments(page)).toHaveCount(1);
  await expect(topPage(page).getByText('1张照片尚未上传')).toHaveCount(0);
  expect(writes(station, UPLOAD)).toHaveLength(1);
});

test('a picture that is slow to arrive is sent once, whoever asks for it meanwhile', async ({ page, station }) => {
  await openAttachments(page);
  await takePhoto(page);
  await rename(page, attachments(page), '停工报告');
  await expect(attachments(page)).toContainText('停工报告');
  // Set after the first picture is through, so it is the replacement that is held.
  const { begun, release } = await hold(page, '**/files');
  await tap(attachments(page), '替换');
  await pickFromAlbum(page, 1);
  await begun;
  await back(page);
  await formLine(page, '附件登记').click();
  await expect(topPage(page).getByText('正在上传')).toBeVisible();
  await back(page);
  await back(page);
  await rowAction(slidingRow(page, GARDEN), '完成');
  // Released after 完成 was tapped, so the hand-off has to wait for the running upload. Its link
  // must name the new file, not the replaced one.
  release();
  await answer(page, APPROVERS, '确定');
  await told(page, '计划完成');
  expect(writes(station, UPLOAD)).toHaveLength(2);
  expect(attached(station).map(({ name }) => name)).toEqual(['停工报告']);
  expect(suspension(station).flowModule!.fileHtml).toContain(`${attached(station)[0].uniqueId}/content'>停工报告<`);
});

test('a task is not handed over without a picture that still waits on the device', async ({ page, station }) => {
  await openAttachments(page);
  const allow = await keepRefusing(page, 'POST', UPLOAD);
  await takePhoto(page);
  await told(page, '上传失败');
  await back(page);
  await back(page);
  await rowAction(slidingRow(page, GARDEN), '完成');
  await told(page, '上传失败');
  // The upload is tried again before the approver is asked for, and its failure ends the hand-off
  // there.
  await expect(page.getByRole('alertdialog')).toHaveCount(0);

  allow();
  await handOver(page, GARDEN);
  await told(page, '计划完成');
  expect(suspension(station).flowModule!.fileHtml).toContain(attached(station)[0].uniqueId);
});

test('a picture that the server never takes can be deleted, and then holds up the task no longer', async ({ page, station }) => {
  await openAttachments(page);
  // Stays in force to the end, so the hand-off can succeed only if the deleted picture is no
  // longer sent.
  await keepRefusing(page, 'POST', UPLOAD);
  await takePhoto(page);
  await tap(topPage(page), '照片1');
  await expect(page.locator('.viewer-canvas img')).toBeVisible();
  await page.locator('.viewer-delete').click();
  await expect(topPage(page).getByText('暂无记录')).toBeVisible();
  await expect(topPage(page).getByText('尚未上传')).toBeHidden();
  await back(page);
  await back(page);

  await handOver(page, GARDEN);
  await expect.poll(() => suspension(station).flowModule?.fileHtml).toBe('');
});

test('a task is handed over from a full phone, and its engineering gets its state', async ({ page, station }) => {
  // With no room left on the device, the hand-off and the update that follows it must still both
  // go through.
  await leaveRoom(page, 0);
  await handOver(page, GARDEN);
  await told(page, '计划完成');
  expect([suspension(station).status, gardenState(station)]).toEqual([4, 2]);
});
