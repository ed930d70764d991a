/*
 * Drives the supervision disclosure tasks through the app's own pages, from creation over form and
 * photos to finishing, record and deletion, and checks the outcome on the screen as well as in the
 * data of the test station. A test starts signed in on the list of tasks. Most then disturb the
 * network with routes that are set before the tap they are meant for: a request is held, refused,
 * or loses its answer. What a route refuses doesn't reach the station, so the count of `writes`
 * tells what arrived there, not what the app tried. The recurring questions are whether a repeated
 * creation makes a second task, and whether a failure loses what was entered.
 */
import type { Page, Route } from '@playwright/test';
import { DISCLOSURE_DOCUMENTS } from '@api/records/disclosure.record';
import type { Station } from '../../server/station';
import { day } from '../../server/support/dates';
import { chooser, sure } from '../support/check';
import { answer, rowAction, told } from '../support/dialogs';
import { formLine } from '../support/forms';
import { back, expect, pageTitle, tab, test, topPage } from '../support/journey';
import { expectPdfDrawn } from '../support/pdf';
import { killAndRestart, leaveRoom, loseNetwork, photosOnPhone, regainNetwork } from '../support/phone';
import { hold, keepRefusing, loseAnswer, refuse, writes } from '../support/requests';
import { chooseEngineering, openTasks, sheetValue, slidingRow, takePhoto, tap, taskRow } from '../support/tasks';

/**
 * Matches any address that holds the word, so the list, a single task and a save alike. Tests that
 * refuse by this pattern therefore name a method.
 */
const DISCLOSURES = /supervisionDisclosure/;
/**
 * A glob has to match the whole address: requests with a task's id behind the word are not caught.
 */
const SAVE = '**/supervisionDisclosure';
const UPLOAD = /\/files$/;
const BRIDGE = '柳湾大桥主桥';
/** Its open disclosure is filled in. */
const GYM = '中心小学体育馆';
const ORANGE = 'rgb(255, 149, 0)';

/**
 * Looks the task up anew at each call, so it shows the present state. The `!` hides that the task
 * can be gone: after the deletion this gives undefined, and `photosOfGym` would throw.
 */
const ofGym = ({ data }: Station) => data.disclosures.get('disclosure-0002')!;

/**
 * Starts from the list. The wait for the inspectors' names makes sure that the form is filled
 * before a test goes on; a creation sends no names, yet the form of a new task must show them too.
 */
async function openForm(page: Page, name: string): Promise<void> {
  await tap(taskRow(page, name), '进入');
  await expect(formLine(page, '检查人员')).toContainText('李工,王工');
}

/**
 * Leaves the chooser open, so that the caller can tick more before confirming it. The field that
 * was just added is the last one, hence `last()`.
 */
async function addContent(page: Page, text: string): Promise<void> {
  await formLine(page, '监督交底内容').click();
  await tap(chooser(page, '监督检查内容'), '添加其他交底内容');
  await page.getByPlaceholder('请输入其它交底内容').last().fill(text);
}

/**
 * The group names both engineering and task, so photos of another task for the same gym don't
 * count.
 */
const photosOfGym = (station: Station) =>
  station.data.files.filter(({ group }) => group === `scene-${ofGym(station).engineeringId}-${ofGym(station).id}`);

/**
 * Ends two pages above the list: it takes two steps back to reach the rows again.
 */
async function openPhotos(page: Page): Promise<void> {
  await openForm(page, GYM);
  await formLine(page, '现场照片').click();
  await expect(pageTitle(page)).toHaveText('现场照片');
}

// Also waits for a first row, so the list has been read once before a test sets its routes.
test.beforeEach(({ page }) => openTasks(page, '监督交底'));

test('a supervisor creates a disclosure, fills it in, finishes it and reads its record', async ({ page, station }) => {
  const box = await chooseEngineering(page, BRIDGE);
  // Compares the raw text, because `toHaveText` would fold the two wide spaces at the start into
  // ordinary white space.
  expect(await box.locator('.alert-message').textContent()).toBe(`\u3000\u3000新建“${BRIDGE}”的监督交底任务？`);
  await answer(page, '新建任务', '新建');
  await expect(taskRow(page).first()).toContainText(BRIDGE);
  const { id: engineeringId, parentId: projectId } = station.data.projects.rows.find(({ name }) => name === BRIDGE)!;
  expect(writes(station, DISCLOSURES).map(({ body }) => body)).toEqual([{ projectId, engineeringId, status: 1 }]);
  // The station appends new tasks, so the last row is the one just created.
  const { id } = station.data.disclosures.rows.at(-1)!;

  // Counted before the form opens: form and chooser of inspectors together may ask for the teams
  // once, which the check for `asked + 1` below proves.
  const teamRequests = () => station.requests.filter(({ path }) => path.endsWith('/teams')).length;
  const asked = teamRequests();
  await openForm(page, BRIDGE);
  await expect(formLine(page, '形象进度')).toContainText('主体');
  await expect(formLine(page, '监督交底内容').locator('.label')).toHaveCSS('color', ORANGE);
  // Without contents the form must refuse to save. The one write that is counted afterwards is
  // still the creation.
  await sure(topPage(page));
  await told(page, '填写完整信息');
  expect(writes(station, DISCLOSURES)).toHaveLength(1);

  // Typed first and ticked in reverse order on purpose: the save below must bring the two
  // documents in their own order, with the typed text last.
  await addContent(page, '塔吊专项');
  for (const name of [DISCLOSURE_DOCUMENTS[2], DISCLOSURE_DOCUMENTS[1]]) await page.getByRole('checkbox', { name }).click();
  await sure(chooser(page, '监督检查内容'));
  await expect(formLine(page, '监督交底内容')).toContainText('已选3项');
  await expect(formLine(page, '监督交底内容').locator('.label')).not.toHaveCSS('color', ORANGE);

  await formLine(page, '现场照片').click();
  await takePhoto(page);
  // The upload may end after the camera has closed, so the station is polled.
  await expect.poll(() => station.data.files.filter(({ group }) => group === `scene-${engineeringId}-${id}`)).toHaveLength(1);
  await back(page);
  await expect(formLine(page, '现场照片')).toContainText('1张');

  // 王工 is in two teams.
  await formLine(page, '检查人员').click();
  await sure(chooser(page, '已选人员'));
  await expect(chooser(page, '已选人员')).toHaveCount(0);
  expect(teamRequests()).toBe(asked + 1);
  await sure(topPage(page));
  await expect(pageTitle(page)).toHaveText('监督交底');
  const contents = [DISCLOSURE_DOCUMENTS[1], DISCLOSURE_DOCUMENTS[2], '塔吊专项'];
  // Index 0 is the creation, index 1 this save.
  expect(writes(station, DISCLOSURES)[1].body).toEqual({
    id,
    projectId,
    engineeringId,
    imageProgress: 1024,
    supervisorId: 'm1,m2',
    supervisorName: '李工,王工',
    supervisionGroupId: 'T0001',
    supervisionGroupName: '监督一组',
    supervisionDate: day(),
    status: 1,
    disclosureContents: contents.map((content, index) => ({ supervisionDisclosureId: id, contentId: ['1', '2', ''][index], content })),
  });

  // Opened again to show that the values come back from what was saved.
  await openForm(page, BRIDGE);
  await expect(topPage(page).locator('form-row .note')).toHaveText(['主体', '已选3项', '1张', '李工,王工', day()]);
  await tap(topPage(page), '工程详情');
  await expect(sheetValue(page, '工程名称')).toHaveText(BRIDGE);
  await back(page);
  await back(page);

  await rowAction(slidingRow(page, BRIDGE), '完成');
  await told(page, '计划完成');
  await expect(taskRow(page, BRIDGE)).toHaveCount(0);
  await page.getByRole('tab', { name: '已完成' }).click();
  await tap(taskRow(page, BRIDGE), '查看详情');
  await expect(pageTitle(page)).toHaveText('监督交底预览');
  await expect(topPage(page).locator('sheet-list sheet-text')).toHaveText(contents);
  await expect(sheetValue(page, '工程名称')).toHaveText(BRIDGE);
  await expect(sheetValue(page, '形象进度')).toHaveText('主体');
  await tap(topPage(page), 'PDF');
  await expectPdfDrawn(page);
  expect(station.requests.map(({ path }) => path)).toContainEqual(expect.stringContaining(`${id}/fileType/pdf`));
});

// The held request keeps the time between the two taps and the answer open, in which a second
// request could slip out.
test('double taps on a slow server make one task and one save, and close one page', async ({ page, station }) => {
  let { release } = await hold(page, SAVE);
  const box = await chooseEngineering(page, BRIDGE);
  await box.getByRole('button', { name: '新建' }).dblclick();
  await expect(box).toHaveCount(0);
  await expect(topPage(page).locator('ion-content')).toHaveAttribute('inert');
  release();
  await expect(taskRow(page, BRIDGE)).toHaveCount(1);
  await expect(box).toHaveCount(0);

  await openForm(page, GYM);
  // A new hold is needed, as the first one has spent itself on the creation and lets later
  // requests pass.
  ({ release } = await hold(page, SAVE));
  await topPage(page).getByRole('button', { name: '确定' }).dblclick();
  release();
  await expect(pageTitle(page)).toHaveText('监督交底');

  await tap(slidingRow(page, GYM), '更多操作');
  await slidingRow(page, GYM).getByText('完成').dblclick();
  await told(page, '计划完成');
  await expect(pageTitle(page)).toHaveText('监督交底');
  // One creation, one save, one finish: a double tap that got through would add an entry.
  expect(writes(station, DISCLOSURES).map(({ method }) => method)).toEqual(['POST', 'POST', 'PATCH']);
});

// `hold` stops just the first request. A second creation would pass at once and be counted, so a
// single write proves that the app joined the new attempt to the one under way.
test('a slow creation that is begun anew comes once', async ({ page, station }) => {
  const { begun, release } = await hold(page, SAVE);
  await chooseEngineering(page, BRIDGE);
  await answer(page, '新建任务', '新建');
  await begun;
  await back(page);
  // Also from a list that was entered since.
  await back(page);
  await page.getByRole('button', { name: '监督交底' }).click();
  await chooseEngineering(page, BRIDGE);
  await answer(page, '新建任务', '新建');
  release();
  await expect(taskRow(page, BRIDGE)).toHaveCount(1);
  expect(writes(station, DISCLOSURES)).toHaveLength(1);
});

// Here the answer comes between the reopening of the choice and its confirmation, when the first
// request is no longer under way to be joined.
test('a creation that arrives while it is begun anew comes once', async ({ page, station }) => {
  const { begun, release } = await hold(page, SAVE);
  await chooseEngineering(page, BRIDGE);
  await answer(page, '新建任务', '新建');
  await begun;
  await expect(topPage(page).locator('busy-mark')).toBeVisible();
  await back(page);
  await tap(topPage(page), '创建任务');
  await topPage(page).getByPlaceholder('搜索').fill(BRIDGE);
  release();
  await told(page, '计划已创建');
  await tap(topPage(page), BRIDGE);
  await answer(page, '新建任务', '新建');
  await expect(taskRow(page, BRIDGE)).toHaveCount(1);
  expect(writes(station, DISCLOSURES)).toHaveLength(1);
});

test('a task whose list fails to come after its creation is not created twice until it has been shown', async ({ page }) => {
  let allow!: () => void;
  // Sets the refusal of reads while the creation is still waiting in its route, so the list read
  // after it is sure to fail. It also fills `allow`, which is why that can be called once the
  // failure has been told.
  const refuseList = async (route: Route) => {
    allow = await keepRefusing(page, 'GET', DISCLOSURES);
    await route.fallback();
  };
  await page.route(SAVE, refuseList, { times: 1 });
  await chooseEngineering(page, BRIDGE);
  await answer(page, '新建任务', '新建');
  await told(page, '加载失败');
  allow();
  const createAgain = async () => {
    await chooseEngineering(page, BRIDGE);
    await answer(page, '新建任务', '新建');
    await expect(pageTitle(page)).toHaveText('监督交底');
  };
  // Back among the finished tasks, the user has not seen it yet.
  await tab(page, '已完成').click();
  // Two repeats among the finished tasks must add nothing: the open list then shows one row. After
  // that row has been seen, the same steps count as a wish for another task, and there are two.
  for (let times = 2; times; times--) await createAgain();
  await tab(page, '未完成').click();
  await expect(taskRow(page, BRIDGE)).toHaveCount(1);
  await createAgain();
  await expect(taskRow(page, BRIDGE)).toHaveCount(2);
});

test('a task that is confirmed after its page was left shows in the list, and closes nothing', async ({ page }) => {
  const { release } = await hold(page, SAVE);
  await chooseEngineering(page, BRIDGE);
  await answer(page, '新建任务', '新建');
  await back(page);
  await openForm(page, GYM);
  release();
  // Looks through the whole page, not `topPage`, because the list now lies beneath the form.
  await expect(page.locator('plan-list')).toContainText(BRIDGE);
  await expect(pageTitle(page)).toHaveText('监督交底内容');
});

test('a task that is finished after its list was left goes from the next one', async ({ page }) => {
  const { begun, release } = await hold(page, '**/supervisionDisclosure/*');
  await rowAction(slidingRow(page, GYM), '完成');
  // Leaving before the request has begun would test something else.
  await begun;
  await back(page);
  await page.getByRole('button', { name: '监督交底' }).click();
  await expect(taskRow(page, GYM)).toBeVisible();
  release();
  await told(page, '计划完成');
  await expect(taskRow(page, GYM)).toHaveCount(0);
  await page.getByRole('tab', { name: '已完成' }).click();
  // One was finished here; the other was among the finished tasks before.
  await expect(taskRow(page, GYM)).toHaveCount(2);
});

// Goes through refused creation, refused save, and a save that arrives while the reads after it
// fail. The text entered in the form must survive the refused save, since the second attempt sends
// it without typing it again.
test('failures are told, keep what was entered, and never let an old row overwrite a save', async ({ page, station }) => {
  let allow = await keepRefusing(page, 'POST', DISCLOSURES);
  await chooseEngineering(page, BRIDGE);
  await answer(page, '新建任务', '新建');
  await told(page, '创建失败');
  await back(page);

  await openForm(page, GYM);
  await addContent(page, '深基坑');
  await sure(chooser(page, '监督检查内容'));
  await sure(topPage(page));
  await told(page, '保存失败');
  allow();

  // The list can't be read again after the save, and then neither can the task.
  await page.route(DISCLOSURES, async (route, request) => {
    // The refusal of reads begins with the save itself, so the row in the list stays as old as
    // before it.
    if (request.method() === 'POST') allow = await keepRefusing(page, 'GET', DISCLOSURES);
    await route.fallback();
  });
  await sure(topPage(page));
  await told(page, '加载失败');
  await taskRow(page, GYM).click();
  await told(page, '加载失败');
  // The form could not load its task, so it must not save its empty state over the stored one.
  await sure(topPage(page));
  await told(page, '填写完整信息');
  await back(page);
  await told(page, '加载失败');
  await rowAction(slidingRow(page, GYM), '完成');
  await told(page, '计划完成失败');
  // The one write is the save. Only reads are refused at this point, so a finish that was sent
  // would have been counted: the app gave up before sending it.
  expect(writes(station, DISCLOSURES)).toHaveLength(1);
  allow();

  await rowAction(slidingRow(page, GYM), '完成');
  await told(page, '计划完成');
  expect(ofGym(station).status).toBe(2);
  // The finish must carry the saved contents, not those of the old row.
  expect(ofGym(station).disclosureContents!.at(-1)!.content).toBe('深基坑');
});

test('a task whose creation arrived comes once, although its answer was lost', async ({ page, station }) => {
  await loseAnswer(page, SAVE);
  await chooseEngineering(page, BRIDGE);
  await answer(page, '新建任务', '新建');
  await told(page, '创建失败');
  // The choice of engineering is still open after the failure, so the name can be tapped again
  // directly.
  await tap(topPage(page), BRIDGE);
  await answer(page, '新建任务', '新建');
  await expect(taskRow(page, BRIDGE)).toHaveCount(1);
  expect(writes(station, DISCLOSURES)).toHaveLength(1);
});

test('without a list that could be read, no older task passes for a new one, and none comes twice', async ({ page, station }) => {
  // Refuses reads just while the list is entered, and allows them again once the failure has been
  // told. The app then knows no tasks, though later reads succeed.
  const enterUnread = async (enter: () => Promise<void>) => {
    const allow = await keepRefusing(page, 'GET', DISCLOSURES);
    await enter();
    await told(page, '加载失败');
    allow();
  };
  await back(page);
  await enterUnread(() => page.getByRole('button', { name: '监督交底' }).click());
  // The gym already has an open task. The first attempt doesn't arrive, the second does but loses
  // its answer; the app can't tell them apart, and must not take the old task for the new one.
  await refuse(page, SAVE);
  await chooseEngineering(page, GYM);
  await answer(page, '新建任务', '新建');
  await told(page, '创建失败');
  await loseAnswer(page, SAVE);
  await tap(topPage(page), GYM);
  await answer(page, '新建任务', '新建');
  await told(page, '创建失败');
  expect(writes(station, DISCLOSURES)).toHaveLength(1);

  await enterUnread(() => back(page));
  await chooseEngineering(page, GYM);
  await answer(page, '新建任务', '新建');
  // The old task and the one whose answer was lost. The count of writes stays at one, so this
  // third attempt found that task instead of creating another.
  await expect(taskRow(page, GYM)).toHaveCount(2);
  expect(writes(station, DISCLOSURES)).toHaveLength(1);

  // Now that the list has shown it, a further one is another.
  await chooseEngineering(page, GYM);
  await answer(page, '新建任务', '新建');
  await expect(taskRow(page, GYM)).toHaveCount(3);
});

test('a task is deleted only when that is confirmed and the server has it', async ({ page, station }) => {
  const remove = async (name: string, choice: string) => {
    await rowAction(slidingRow(page, name), '删除');
    await answer(page, '是否删除该任务', choice);
  };
  await remove(GYM, '取消');
  await loseNetwork(page);
  await remove(GYM, '删除');
  await told(page, '删除失败');
  await expect(taskRow(page, GYM)).toBeVisible();
  // Neither the cancelled deletion nor the one without a network reached the station.
  expect(writes(station, DISCLOSURES)).toEqual([]);

  await regainNetwork(page);
  // A colleague was faster.
  station.data.disclosures.remove('disclosure-0001');
  // The row still stands in the list although the station has dropped the task; deleting it must
  // clear the row rather than fail.
  await remove('中心小学教学楼', '删除');
  await expect(taskRow(page)).toHaveCount(1);
  await remove(GYM, '删除');
  await expect(taskRow(page)).toHaveCount(0);
  expect(ofGym(station)).toBeUndefined();
});

test('a photo that does not arrive waits over a kill, and the task is not finished without it', async ({ page, station }) => {
  await openPhotos(page);
  await keepRefusing(page, 'POST', UPLOAD);
  await takePhoto(page);
  await expect(topPage(page).getByText('1张照片尚未上传')).toBeVisible();
  await back(page);
  await expect(formLine(page, '现场照片')).toContainText('1张');

  page = await killAndRestart(page);
  // Routes of a page end with it, so the new page needs its own refusal, or the waiting photo
  // could go through.
  const allow = await keepRefusing(page, 'POST', UPLOAD);
  await page.getByRole('button', { name: '监督交底' }).click();
  await rowAction(slidingRow(page, GYM), '完成');
  await told(page, '计划完成失败');
  expect(ofGym(station).status).toBe(1);

  // Nobody opens the photos again: finishing by itself must send the waiting one first.
  allow();
  await rowAction(slidingRow(page, GYM), '完成');
  await told(page, '计划完成');
  expect(photosOfGym(station)).toHaveLength(1);
});

test('a deleted photo stays away, even if it had arrived without an answer', async ({ page, station }) => {
  await openPhotos(page);
  // Set without a limit, so a repeated upload loses its answer as well. The photo is at the
  // station while the app still counts it as waiting.
  await page.route(UPLOAD, (route) => route.fetch().then(() => route.abort()));
  await takePhoto(page);
  await expect(topPage(page).getByText('1张照片尚未上传')).toBeVisible();
  expect(photosOfGym(station)).toHaveLength(1);

  await tap(topPage(page), '照片1');
  await expect(page.locator('.viewer-canvas img')).toBeVisible();
  await page.locator('.viewer-delete').click();
  await expect(topPage(page).getByText('暂无数据')).toBeVisible();
  // Polled, since the page may show the photo gone before the station has dropped it.
  await expect.poll(() => photosOfGym(station)).toEqual([]);
});

test('a waiting photo is deleted on a full phone without a network, and then the task is finished there', async ({ page, station }) => {
  await openPhotos(page);
  await loseNetwork(page);
  await takePhoto(page);
  await told(page, '上传失败');
  await expect(topPage(page).getByText('1张照片尚未上传')).toBeVisible();
  // Comes after the photo is stored, which needs room itself. With 0 bytes left even replacing a
  // file by one of equal size fails, as the new one needs room beside the old; so the deletion
  // can't depend on writing first.
  await leaveRoom(page, 0);
  await tap(topPage(page), '照片1');
  await expect(page.locator('.viewer-canvas img')).toBeVisible();
  await page.locator('.viewer-delete').click();
  await expect(topPage(page).getByRole('button', { name: '照片1' })).toHaveCount(0);
  expect(await photosOnPhone(page)).toEqual([]);

  await regainNetwork(page);
  await back(page);
  await back(page);
  await rowAction(slidingRow(page, GYM), '完成');
  await told(page, '计划完成');
  // The finish must neither wait for the deleted photo nor send it.
  expect([ofGym(station).status, photosOfGym(station)]).toEqual([2, []]);
});
