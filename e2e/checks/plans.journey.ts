/*
 * Browser journeys through the plan lists: plans are created, deleted, downloaded, synced and
 * completed, and their people changed, often while a request is held back, refused or loses its
 * answer. The tests act on the page as a user would, then compare what the list shows with what
 * the station got, read either from its request log through `written` or from `station.data`.
 * Order carries the meaning here: a hold or a refusal has to stand before the tap that sends the
 * request, and the state in between is checked before the request is let go.
 */
import type { Locator, Page } from '@playwright/test';
import { PlanStatus, PlanType } from '@api/records/plan.record';
import type { RoutineRecord } from '@api/records/routine.record';
import { planId } from '../../server/data/plans';
import type { Station } from '../../server/station';
import { day } from '../../server/support/dates';
import { chooser, download, sure, sync, takeAlong, write } from '../support/check';
import { answer, pickDay, rowAction, stopRun, told } from '../support/dialogs';
import { back, expect, message, signIn, test, topPage } from '../support/journey';
import { loseNetwork, regainNetwork, untilNothingIsFetched, useWifi } from '../support/phone';
import { hold, keepRefusing, loseAnswer } from '../support/requests';

/**
 * Doubles as the start of the engineering's id: the creation of the gym's plan is expected to name
 * `${SCHOOL}00002`, that is QXBUR070000000100002.
 */
const SCHOOL = 'QXBUR0700000001';

/** What was written to the plans, in the order in which it came. */
function written(station: Station) {
  // GETs are dropped, so positions and counts speak of changes only. The path is cut behind
  // `/Business/Plan`: a creation leaves nothing there, its people leave `/<id>/routine`. That is
  // why `!path` picks the creations further down.
  return station.requests
    .filter(({ method, path }) => method !== 'GET' && path.includes('/Business/Plan'))
    .map(({ method, path, body }) => ({ method, path: path.split('/Business/Plan')[1], body }));
}

/**
 * Returns only when the list is the top page with 未完成 selected. Without that wait the next step
 * could look for its button on the page that is still being left.
 */
async function openList(page: Page, tile: string): Promise<void> {
  await page.getByRole('button', { name: tile }).click();
  await expect(topPage(page).getByRole('tab', { name: '未完成', selected: true })).toBeVisible();
}

// The promise is handed back, so the runner waits for the Wi-Fi before the test body signs in.
test.beforeEach(({ page }) => useWifi(page));

/**
 * `hasText` takes any row that contains the name, and the lists already hold a plan for the gym on
 * another day. Tests that mean the plan they created therefore narrow the row by `day()`. The
 * locator is looked up anew at each use, so it may be kept while lists are left and reopened.
 */
const row = (page: Page, name: string): Locator => topPage(page).locator('ion-item-sliding').filter({ hasText: name });

test('a supervisor creates a plan for an engineering, with a colleague of another team', async ({ page, station }) => {
  await signIn(page);
  await openList(page, '日常监督');
  // Held so that the search text is entered before any project has come. The names expected after
  // the release then show that the search also applies to projects that arrive later.
  const projectsCome = await hold(page, '**/projects?*');
  await page.getByRole('button', { name: '创建任务' }).click();
  const projects = topPage(page).locator('project-tree > button');
  // These are the pinyin initials of 滨江花园一期. The expected rows also hold 滨江花园 and 滨江花园二期, although
  // the initials of the latter would be bjhyeq.
  await topPage(page).getByPlaceholder('搜索').fill('bjhyyq');
  projectsCome.release();
  await expect(projects).toHaveText(['滨江花园', '滨江花园一期', '滨江花园二期']);
  await topPage(page).getByPlaceholder('搜索').fill('');
  // Without a search text the two phases are gone again and only the three top names remain, so a
  // search also reaches entries that the plain list does not show.
  await expect(projects).toHaveText(['中心小学', '滨江花园', '柳湾大桥']);

  await topPage(page).getByPlaceholder('搜索').fill('txjyq');
  await expect(projects).toHaveText([]);
  await topPage(page).getByPlaceholder('搜索').fill('zxxxtyg');
  await topPage(page).getByRole('button', { name: '中心小学体育馆' }).click();

  await expect(message(page)).toContainText('如有领导带队，请勾选上相关领导为参与人员');
  await expect(topPage(page).getByText('李工,王工')).toBeVisible();
  await topPage(page).getByText('参与人员').click();
  await page.getByText('监督二组').click();
  await page.getByText('赵工').click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(topPage(page).getByText('李工,王工,赵工')).toBeVisible();
  // A double tap on purpose: the comparison of all written requests below leaves room for one
  // creation only.
  await topPage(page).getByRole('button', { name: '创建', exact: true }).dblclick();

  // Waiting for the row comes before reading the log, which could still be incomplete right after
  // the tap.
  await expect(row(page, '中心小学体育馆').filter({ hasText: day() }).getByRole('button', { name: '下载' })).toBeVisible();
  // The id stands in the body of the creation, so the app chose it and not the station. The
  // expected path of the second request is built from it.
  const [{ id }] = [written(station)[0].body as { id: string }];
  // `toEqual` takes the whole list in its order: the plan first, then its people under the plan's
  // id. A second creation, or people sent ahead of their plan, would fail here. Three people but
  // two groups are expected, since 李工 and 王工 bring one group between them and 赵工 adds T0002.
  expect(written(station)).toEqual([
    {
      method: 'POST',
      path: '',
      body: {
        id,
        planType: 1,
        projectId: SCHOOL,
        planName: '中心小学体育馆',
        planTime: day(),
        engineeringId: `${SCHOOL}00002`,
      },
    },
    {
      method: 'POST',
      path: `/${id}/routine`,
      body: {
        checkPersonId: '1001,1002,1003',
        checkPersonName: '李工,王工,赵工',
        supervisionGroupId: 'T0001,T0002',
        supervisionGroupName: '监督一组,监督二组',
      },
    },
  ]);
  // One tap on back has to reach the 工作 tab, so neither the form nor the choice of project may be
  // left beneath the list.
  await topPage(page).locator('ion-back-button').click();
  await expect(page.getByRole('tab', { name: '工作' })).toBeVisible();
});

test('a form that is being sent takes nothing more, and its plan is listed also where the user has gone back', async ({ page }) => {
  await signIn(page);
  await openList(page, '日常监督');
  await page.getByRole('button', { name: '创建任务' }).click();
  await topPage(page).getByPlaceholder('搜索').fill('中心小学体育馆');
  await topPage(page).getByRole('button', { name: '中心小学体育馆' }).click();
  const people = chooser(page, '已选人员');
  // The chooser of people waits for the teams. With their answer held, the tap on 参与人员 is still
  // pending when the form is sent.
  const teams = await hold(page, '**/teams*');
  await topPage(page).getByText('参与人员').click();
  await teams.begun;
  const creation = await hold(page, '**/Business/Plan');
  await topPage(page).getByRole('button', { name: '创建', exact: true }).click();
  await creation.begun;
  await expect(topPage(page).locator('ion-content')).toHaveAttribute('inert');
  // The wait is set up before the release, because an answer that came in between would go
  // unnoticed and the test would hang.
  const answered = page.waitForResponse('**/teams*');
  teams.release();
  await answered;
  await expect(people).toHaveCount(0);

  // Two steps back lead from the form over the choice of project to the list, while the creation
  // is still held. The row is missing at first and has to appear after the release, with no
  // further action by the user.
  await back(page);
  await back(page);
  const plan = row(page, '中心小学体育馆').filter({ hasText: day() });
  await expect(plan).toHaveCount(0);
  creation.release();
  await expect(plan).toHaveCount(1);
});

test('a plan whose creation arrived comes once, also where it is begun anew after the lost answer', async ({ page, station }) => {
  await signIn(page);
  await openList(page, '日常监督');
  await loseAnswer(page, '**/Business/Plan');
  let allow: (() => void) | undefined;
  // The first pass loses its answer and is told so; the second begins the same plan anew and
  // leaves the loop after the tap, with nothing to wait for but the row.
  for (const outcome of ['创建失败', '']) {
    await topPage(page).getByRole('button', { name: '创建任务' }).click();
    await topPage(page).getByPlaceholder('搜索').fill('中心小学体育馆');
    // Lifts the refusal set up at the end of the first pass. It stays until the second form is
    // being filled in, so the list under it could not learn of the plan before. In the first pass
    // there is nothing to lift yet.
    allow?.();
    await topPage(page).getByRole('button', { name: '中心小学体育馆' }).click();
    await topPage(page).getByRole('button', { name: '创建', exact: true }).click();
    if (!outcome) continue;
    await told(page, outcome);
    await topPage(page).getByRole('button', { name: '取消' }).click();
    // The list can't tell that the plan is there.
    allow = await keepRefusing(page, 'GET', /Business\/Plan\?/);
    await back(page);
  }
  await expect(row(page, '中心小学体育馆').filter({ hasText: day() })).toHaveCount(1);
  // Two creations did reach the station. They have to be equal in full, id included, which is how
  // the station can take the second for the same plan and the list shows one row.
  const [first, again] = written(station).filter(({ path }) => !path);
  expect(again).toEqual(first);
});

test('a slow creation that is begun anew from a new list comes once, as it was entered last', async ({ page, station }) => {
  await signIn(page);
  const { begun, release } = await hold(page, '**/Business/Plan');
  await openList(page, '日常监督');
  await createForGym(page);
  await begun;
  // Three steps back: form, choice of project, list. The next list is thus a new one, with the
  // first creation still on hold.
  for (let pages = 3; pages; pages--) await back(page);
  await openList(page, '日常监督');
  // Listens before the second creation starts, as the first request is expected to fail in the
  // course of it.
  const ended = page.waitForEvent('requestfailed');
  await createForGym(page, '赵工');
  const plan = row(page, '中心小学体育馆').filter({ hasText: day() });
  await expect(plan).toHaveCount(1);
  // The first one would give the plan its own people, if it still came.
  await ended;
  release();
  await back(page);
  await openList(page, '日常监督');
  await expect(plan).toHaveCount(1);
  // The newest plan of the station must carry 赵工, who was chosen only in the second form. Had the
  // first creation won, the people would be 李工 and 王工.
  expect(station.data.routines.get(station.data.plans.rows.at(-1)!.id)).toMatchObject({ checkPersonName: '李工,王工,赵工' });
});

test('a plan for another day leaves the one alone that is still on its way', async ({ page }) => {
  await signIn(page);
  await openList(page, '日常监督');
  const { begun, release } = await hold(page, '**/Business/Plan');
  await createForGym(page);
  await begun;
  // 取消 leads back to the choice of project and not to the list, so the same project can be tapped
  // again at once.
  await topPage(page).getByRole('button', { name: '取消' }).click();
  await topPage(page).getByRole('button', { name: '中心小学体育馆' }).click();
  // Any day but today will do: on the 1st of a month it is the 2nd, on all other days the 1st.
  // With today's date the form would describe the plan that is still on hold.
  await pickDay(page, '计划日期', '确定', day().endsWith('01') ? 2 : 1);
  await topPage(page).getByRole('button', { name: '创建', exact: true }).click();
  // Not narrowed by day, so the plan that was there before counts too: with the one for the other
  // day that makes two, and three once the held one arrives.
  const plans = row(page, '中心小学体育馆');
  await expect(plans).toHaveCount(2);
  release();
  await expect(plans).toHaveCount(3);
  await expect(plans.filter({ hasText: day() })).toHaveCount(1);
});

test('a plan that arrives after its form was left is told, and comes once where it is begun anew', async ({ page, station }) => {
  const plans = station.data.plans.rows.length;
  await signIn(page);
  await openList(page, '日常监督');
  const { begun, release } = await hold(page, '**/Business/Plan');
  await createForGym(page);
  await begun;
  await topPage(page).getByRole('button', { name: '取消' }).click();
  // Leaving the form says nothing about the outcome, which is still open. The message may come
  // only after the release.
  await expect(message(page)).toHaveCount(0);
  release();
  await told(page, '计划已创建');
  await topPage(page).getByRole('button', { name: '中心小学体育馆' }).click();
  await topPage(page).getByRole('button', { name: '创建', exact: true }).click();
  await expect(row(page, '中心小学体育馆').filter({ hasText: day() })).toHaveCount(1);
  // Counted against the number taken at the start: the second tap on 创建 has to find the plan that
  // already arrived, not add another.
  expect(station.data.plans.rows).toHaveLength(plans + 1);
});

test('a list that fails to come after a creation says so; until it has shown the plan, that is not created twice', async ({ page }) => {
  await signIn(page);
  await openList(page, '日常监督');
  const created = row(page, '中心小学体育馆').filter({ hasText: day() });
  await expect(row(page, '中心小学体育馆')).toHaveCount(1);
  // Only reads of the list are refused. The creation is a POST and goes through, so the plan
  // exists at the station while the phone cannot show it.
  const allow = await keepRefusing(page, 'GET', /Business\/Plan\?/);
  await createForGym(page);
  await told(page, '加载失败');
  await expect(created).toHaveCount(0);
  allow();
  // Back among the finished plans, the user has not seen it yet.
  await topPage(page).getByRole('tab', { name: '已完成' }).click();
  // Two more creations while the open plans are out of sight. Together with the first they must
  // still make one plan, as the count after the change of tab shows.
  for (let times = 2; times; times--) {
    await createForGym(page);
    await expect(topPage(page).getByRole('tab', { name: '已完成', selected: true })).toBeVisible();
  }
  await topPage(page).getByRole('tab', { name: '未完成' }).click();
  await expect(created).toHaveCount(1);
  // By now the list has shown the plan, so the same entries mean a further one, and the count goes
  // from one to two.
  await createForGym(page);
  await expect(created).toHaveCount(2);
});

test('a further plan never takes the place of one that was finished since its answer was lost', async ({ page, station }) => {
  const { plans } = station.data;
  await signIn(page);
  await openList(page, '日常监督');
  await loseAnswer(page, '**/Business/Plan');
  await createForGym(page);
  await told(page, '创建失败');
  for (let pages = 2; pages; pages--) await back(page);
  const plan = row(page, '中心小学体育馆').filter({ hasText: day() });
  await expect(plan).toHaveCount(1);

  const { id } = plans.rows.at(-1)!;
  // Changed directly at the station, so the phone learns of it only from the lists it loads
  // afterwards.
  plans.save({ id, status: PlanStatus.Finished });
  await page.getByRole('tab', { name: '已完成' }).click();
  await topPage(page).getByRole('button', { name: '查看详情' }).first().click();
  await back(page);
  await page.getByRole('tab', { name: '未完成' }).click();
  await expect(plan).toHaveCount(0);
  await createForGym(page);
  await expect(plan).toHaveCount(1);
  // If the new creation reused the id of the one whose answer was lost, it would write over the
  // finished plan. Its unchanged status shows that it did not.
  expect(plans.get(id)!.status).toBe(PlanStatus.Finished);
});

test('plans whose long names differ only at the end can be told apart in their list and in the form', async ({ page, station }) => {
  const project = '滨江花园二期A区住宅、幼儿园及配套地下室施工总承包工程（第三标段）';
  const [first, second] = station.data.plans.filter(({ planType, status }) => planType === PlanType.Daily && status === PlanStatus.Open);
  // The assignment within `map` renames the station's plan and yields the name as well. It happens
  // before the sign-in, so the first list already brings the long names, which differ only in 1栋
  // and 2栋.
  const names = [first, second].map((plan, index) => (plan.planName = `${project}${index + 1}栋`));
  // Text that is cut off is higher than its box: 60 pixels of text in a box of 40 give false, 40
  // in 40 give true.
  const showsAll = (name: Locator) => name.evaluate(({ scrollHeight, clientHeight }) => scrollHeight <= clientHeight);
  await signIn(page);
  await openList(page, '日常监督');
  for (const name of names) expect(await showsAll(row(page, name).getByText(name))).toBe(true);
  await download(row(page, names[1]));
  await row(page, names[1]).getByRole('button', { name: names[1] }).click();
  const form = page.locator('daily-supervise');
  await expect(form.getByText(names[1])).toBeVisible();
  expect(await showsAll(form.getByText(names[1]))).toBe(true);
});

test('a plan that is deleted after its list was left goes from the next one', async ({ page }) => {
  await signIn(page);
  await openList(page, '日常监督');
  const plan = row(page, '中心小学体育馆');
  // Fits an address that ends with the id right after `Plan/`, as the deletion's does.
  // `Business/Plan?…` and `Business/Plan/7/routine` pass unhindered, so the new list can still
  // load.
  const { begun, release } = await hold(page, /Business\/Plan\/[^/?]+$/);
  await rowAction(plan, '删除');
  await answer(page, '是否删除计划', '删除');
  await begun;
  await back(page);
  await openList(page, '日常监督');
  // The new list was loaded while the deletion was on hold, so it still has the plan. After the
  // release the row has to go from this list, though the deletion was begun in the previous one.
  await expect(plan).toHaveCount(1);
  release();
  await expect(plan).toHaveCount(0);
});

test('the people of a plan are those that the server has, whatever this phone was told', async ({ page, station }) => {
  const { routines, plans } = station.data;
  const id = planId(PlanType.Daily, 'filled');
  const plan = await takeAlong(page, station, PlanType.Daily, 'filled');
  await openCheck(plan);
  await write(page, '备注信息', '已停工');
  await sure(topPage(page));

  const people = chooser(page, '已选人员');
  await rowAction(plan, '编辑人员');
  await people.getByText('监督二组').click();
  await people.getByText('赵工').click();
  // The station takes the change of people but the phone is told that it failed. The sync that
  // follows may send the remark, yet must not put the old people back.
  await loseAnswer(page, '**/routine');
  await sure(people);
  await told(page, '修改失败');
  await sync(plan);
  expect(routines.get(id)).toMatchObject({ checkPersonName: '李工,王工,赵工', remark: '已停工' });

  // The list still asks for its plans once the transfer has ended.
  await untilNothingIsFetched(page);
  plans.save({ id, status: PlanStatus.Finished });
  // A copy, so that a later change to the station's record would show in the comparison.
  const finished = { ...routines.get(id) };
  // The earlier 修改失败 has to be gone first, or the same text expected below could be the old
  // message.
  await expect(message(page)).toHaveCount(0);
  await rowAction(plan, '编辑人员');
  await sure(people);
  await told(page, '修改失败');
  expect(routines.get(id)).toEqual(finished);
  await expect(plan).toHaveCount(0);
});

test('people who were just changed are those that the next change begins with', async ({ page }) => {
  await signIn(page);
  await openList(page, '日常监督');
  const plan = row(page, '中心小学体育馆');
  const people = chooser(page, '已选人员');
  await rowAction(plan, '编辑人员');
  await people.getByText('监督二组').click();
  await people.getByText('赵工').click();
  // Holds the reload of the open plans that follows the change. The chooser is opened again before
  // that answer, so 赵工 can only come from what the phone itself kept.
  const list = await hold(page, /Plan\?PlanType=1&Status=1$/);
  await sure(people);
  await list.begun;
  await rowAction(plan, '编辑人员');
  await expect(people).toContainText('赵工');
  list.release();
});

test('finished plans that fail to come are told once they are looked for, and come with the next tap', async ({ page }) => {
  await signIn(page);
  await loseNetwork(page);
  for (const tile of ['日常监督', '检查评分', '监督交底']) {
    await openList(page, tile);
    const finished = topPage(page).getByRole('tab', { name: '已完成' });
    // Offline, the list of 监督交底 reports the failure as soon as it opens; for the other two tiles
    // the test expects a message only after the tap on 已完成.
    if (tile === '监督交底') await told(page, '加载失败');
    await finished.click();
    await told(page, '加载失败');
    await regainNetwork(page);
    // The tab is already selected, and the second tap has to load it again.
    await finished.click();
    await expect(topPage(page).locator('ion-item.finished').first()).toBeVisible();
    // Puts the network back to lost, as the next tile is opened under the same conditions.
    await loseNetwork(page);
    await topPage(page).locator('ion-back-button').click();
    await expect(page.getByRole('tab', { name: '工作' })).toBeVisible();
  }
});

test('finished plans that are on their way never pass for none', async ({ page }) => {
  await signIn(page);
  const { begun, release } = await hold(page, '**/Business/Plan?*');
  await openList(page, '日常监督');
  await begun;
  await topPage(page).getByRole('tab', { name: '已完成' }).click();
  // While the answer is held, the loading mark has to stand where an empty list would look like
  // the absence of finished plans.
  const mark = topPage(page).getByRole('status', { name: '加载中' });
  await expect(mark).toBeVisible();
  release();
  await expect(topPage(page).locator('ion-item.finished').first()).toBeVisible();
  await expect(mark).toHaveCount(0);
});

test('a download that breaks off is told and tried again; then the check opens without a network', async ({ page, station }) => {
  const { plans, files } = station.data;
  const id = planId(PlanType.Daily, 'filled');
  // Leaves one open plan, so that the count of one row offline is exact.
  plans.remove(planId(PlanType.Daily, 'new'));
  const [photo] = files.filter(({ group }) => !!group?.startsWith(`normal-problem${id}`));
  // `times: 1` breaks only the first fetch of this photo; the second download gets it.
  await page.route(`**/files/${photo.uniqueId}/content`, (route) => route.abort(), { times: 1 });
  await signIn(page);
  await openList(page, '日常监督');

  const plan = row(page, plans.get(id)!.planName);
  await plan.getByRole('button', { name: '下载' }).click();
  await expect(plan).toContainText(/\d+\/\d+/);
  await stopRun(page);
  await expect(message(page)).toContainText('发生错误');
  await download(plan);

  // From here on the api answers nothing, so the list, the check and its problem come from what
  // was downloaded.
  await page.route('**/api/**', (route) => route.abort());
  await topPage(page).locator('ion-back-button').click();
  await openList(page, '日常监督');
  await expect(topPage(page).locator('ion-item-sliding')).toHaveCount(1);
  await openCheck(plan);
  await expect(topPage(page)).toContainText('1个问题');
});

test('what was entered without a saved record reaches the station, and the plan stays open', async ({ page, station }) => {
  const { plans, projects, routines } = station.data;
  const id = planId(PlanType.Daily, 'new');
  const { planName, projectId } = plans.get(id)!;
  plans.remove(planId(PlanType.Daily, 'filled'));
  await signIn(page);
  await openList(page, '日常监督');
  const plan = row(page, planName);
  await download(plan);

  await openCheck(plan);
  await topPage(page).getByRole('button', { name: '定位' }).click();
  await expect(message(page)).toContainText('定位成功');
  await topPage(page).getByRole('button', { name: '返回' }).click();
  await page.getByRole('button', { name: '不保存' }).click();

  await sync(plan);
  await expect(message(page)).toHaveCount(0);
  // Kept although the form was left with 不保存. The longitude comes first, against the order in the
  // property's name: 116 could not be a latitude.
  expect(projects.get(projectId)!.extend!.latitudeAndLongitude).toMatch(/^116\.41024\d*,39\.91640\d*$/);
  expect(written(station).filter(({ path }) => path.endsWith('/routine'))).toEqual([]);

  await rowAction(plan, '完成');
  await page.locator('ion-modal').getByRole('button', { name: '完成计划' }).click();
  await page.locator('related-chooser').getByRole('button', { name: '完成计划' }).click();
  await expect(message(page)).toContainText('完成计划时请填写完整信息');
  // The refusal must come before anything is changed: the plan is still open and the station's
  // record has no `isFinish` at all.
  expect([plans.get(id)!.status, routines.get(id)!.isFinish]).toEqual([PlanStatus.Open, undefined]);
});

test('a completion that breaks off loses nothing, and the next transfer leaves the record unfinished', async ({ page, station }) => {
  const { plans, routines } = station.data;
  const id = planId(PlanType.Daily, 'copy');
  const other = planId(PlanType.Daily, 'filled');
  plans.remove(planId(PlanType.Daily, 'new'));
  await signIn(page);
  await openList(page, '日常监督');
  const plan = row(page, plans.get(id)!.planName);
  await download(plan);

  // The check is changed while another plan is being fetched.
  const fetching = await hold(page, `**/Business/Plan/${other}/routine`);
  await row(page, plans.get(other)!.planName).getByRole('button', { name: '下载' }).click();
  await fetching.begun;
  await openCheck(plan);
  await write(page, '备注信息', '已约谈项目经理');
  await topPage(page).getByRole('button', { name: '确定' }).click();
  await expect(page.locator('daily-supervise')).toHaveCount(0);
  fetching.release();

  // Fails the completing step once. The record has gone out with `isFinish` true before that, as
  // the log shows at the end.
  await page.route('**/Business/Plan/Document?isFinish=true', (route) => route.fulfill({ status: 500 }), { times: 1 });
  await rowAction(plan, '完成');
  await expect(page.locator('ion-modal').getByText('已约谈项目经理')).toBeVisible();
  await page.locator('ion-modal').getByRole('button', { name: '完成计划' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click();
  await stopRun(page);
  await expect(message(page)).toContainText('计划完成失败');

  // While it is being sent, the plan neither opens nor shows any action.
  const sending = await hold(page, '**/Business/RiskConstruction');
  await plan.getByRole('button', { name: '同步' }).click();
  await sending.begun;
  await expect(plan).toContainText(/\d+\/\d+/);
  await expect(plan.locator('ion-button')).toHaveCount(0);
  // The row's text button remains while the actions are gone, so the tap itself has to be without
  // effect.
  await plan.locator('button.text').click();
  await expect(page.locator('daily-supervise')).toHaveCount(0);
  sending.release();
  await expect(plan.getByRole('button', { name: '同步' })).toBeVisible();

  const records = written(station).filter(({ path }) => path === `/${id}/routine`);
  // The first record belongs to the broken completion, the second to the sync after it, which
  // takes the finish back. Without it the station would keep a finished record under an open plan.
  expect(records.map(({ body }) => (body as RoutineRecord).isFinish)).toEqual([true, false]);
  expect(routines.get(id)).toMatchObject({ remark: '已约谈项目经理', isFinish: false });
  expect(plans.get(id)!.status).toBe(PlanStatus.Open);
});

/**
 * Expects a list of plans on top and returns right after the tap on 创建, without waiting for an
 * outcome, so callers can hold the request or expect a failure.
 */
async function createForGym(page: Page, colleague?: string): Promise<void> {
  await topPage(page).getByRole('button', { name: '创建任务' }).click();
  await topPage(page).getByPlaceholder('搜索').fill('中心小学体育馆');
  await topPage(page).getByRole('button', { name: '中心小学体育馆' }).click();
  if (colleague) {
    await topPage(page).getByText('参与人员').click();
    await page.getByText('监督二组').click();
    await page.getByText(colleague).click();
    await sure(chooser(page, '已选人员'));
    // The form has to show the colleague before it is sent, or the plan could go out with the
    // former people.
    await expect(topPage(page).getByText(colleague)).toBeVisible();
  }
  await topPage(page).getByRole('button', { name: '创建', exact: true }).click();
}

/**
 * Waits for 检查人员 in the form, since the element alone may be there before its content.
 */
async function openCheck(plan: Locator): Promise<void> {
  await plan.locator('button.text').click();
  await expect(plan.page().locator('daily-supervise')).toContainText('检查人员');
}
