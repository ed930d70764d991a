/*
 * Drives standardization evaluations in the browser from creation through filling in, saving and
 * previewing to hand-off and deletion. Each journey checks both what the page shows and what the
 * station recorded or still holds. Records are seeded in `station.data` before the list is opened,
 * and a failure is armed just before the action it should hit. Refused requests leave no trace in
 * `sent`, while a request whose answer is lost has still changed the station.
 */
import type { Locator, Page } from '@playwright/test';
import type { Station } from '../../server/station';
import { day } from '../../server/support/dates';
import { answer, rowAction, told } from '../support/dialogs';
import { back, button, expect, message, signIn, test, topPage } from '../support/journey';
import { hold, loseAnswer, refuse } from '../support/requests';

/**
 * A single star stops at a slash, so this matches the collection (list and creation) and `ONE`
 * matches a record below it. Failing one leaves the other working.
 */
const ALL = '**/StandardizationEvaluation';
const ONE = '**/StandardizationEvaluation/*';

const rows = (page: Page): Locator => page.locator('evaluation-list ion-item-sliding');
/**
 * The preview has two blocks: 0 describes the engineering, 1 holds the result, remark, department
 * and date.
 */
const sheet = (page: Page, block: number): Locator => page.locator('evaluation-record sheet-rows').nth(block).locator('.value');

/**
 * Returns bodies in the order they were recorded. The path test covers both the collection and
 * single records, so the method alone tells a creation (POST) from a save or hand-off (PATCH).
 */
function sent(station: Station, wanted: string): unknown[] {
  return station.requests
    .filter(({ method, path }) => method === wanted && path.includes('/QXBUR07/routineSupervision/StandardizationEvaluation'))
    .map(({ body }) => body);
}

/** No tile leads to the evaluations. */
async function openList(page: Page): Promise<void> {
  await signIn(page);
  // `ng.getComponent` is Angular's debugging hook and exists only in development builds; against a
  // production build this line throws.
  await page.locator('desktop-appcenter-component-page').evaluate((centre) => (window as any).ng.getComponent(centre).standardKp());
  await expect(page.getByRole('tab', { name: '未完成', selected: true })).toBeVisible();
}

async function save(page: Page): Promise<void> {
  await button(page, '保存').click();
  // Only a successful save closes the detail page, so steps that expect a failure click 保存
  // themselves instead of calling this.
  await expect(page.locator('evaluation-detail-setting')).toHaveCount(0);
}

/**
 * Picks the last approver, 林副站长, who shows up in the request as `node2AppUser: 'lin'`. The choice
 * has to be made before the dialog is confirmed.
 */
async function handOver(page: Page, row: Locator): Promise<void> {
  await rowAction(row, '完成');
  const approvers = page.getByRole('alertdialog').getByRole('radio');
  await expect(approvers).toHaveText(['陈站长', '林副站长']);
  await approvers.last().click();
  await answer(page, '下一节点审批人', '确定');
}

test('a supervisor creates an evaluation, fills it in and sees its sheet before saving', async ({ page, station }) => {
  const garden = station.data.projects.rows.find(({ name }) => name === '滨江花园二期')!;
  await openList(page);
  await button(page, '创建任务').click();
  await page.locator('create-duty').getByPlaceholder('搜索').fill('滨江');
  await expect(button(page, '筛选监督组')).toHaveCount(0);
  // The refusal is used up by the first attempt, so the same steps succeed when repeated below.
  await refuse(page, ALL);
  await button(page, garden.name).click();
  await answer(page, '新建“滨江花园二期”的标准化参评任务？', '新建');
  await told(page, '创建失败');
  await button(page, garden.name).click();
  await answer(page, '新建任务', '新建');
  await expect(rows(page).first()).toContainText(garden.name + day());
  // One entry for two attempts, as the refused one was not recorded. The date is a full UTC time
  // here, whereas the later save sends a plain day.
  expect(sent(station, 'POST')).toEqual([
    { projectId: garden.parentId, engineeringId: garden.id, evaluationDate: expect.stringMatching(/T.*Z$/), status: 1 },
  ]);

  await rows(page).first().getByRole('button', { name: '进入' }).click();
  // An incomplete form is stopped in the page: the single PATCH expected at the end leaves no room
  // for a request from this click.
  await button(page, '保存').click();
  await told(page, '填写完整信息');
  await button(page, '工程详情').click();
  await expect(page.locator('project-datail')).toContainText(garden.extend!.code!);
  await back(page);
  await page.getByRole('radio', { name: '合格', exact: true }).click();
  await button(page, '部门').click();
  // The department is picked level by level, and both names end up joined by a slash in
  // `deptName`.
  for (const name of ['综合科', '技术质量组']) await page.getByRole('radio', { name }).click();
  await page.getByRole('button', { name: '确定' }).click();
  await page.getByPlaceholder('请输入备注信息').fill('资料齐全');
  await button(page, '标准化考评记录表预览').click();
  await expect(sheet(page, 0)).toHaveText([
    garden.name,
    'Kesmor区滨江花园工地',
    '主体',
    'Kesmor工程监理有限公司',
    '周明远',
    'Havrel第三建筑工程有限公司',
    '郑国强',
    '冯建平',
    '陈海',
  ]);
  // These values exist only in the open form so far, since nothing has been saved yet.
  await expect(sheet(page, 1)).toHaveText(['合格', '资料齐全', '综合科/技术质量组', day()]);
  await back(page);

  await refuse(page, ONE);
  await button(page, '保存').click();
  await expect(message(page)).toContainText('保存失败');
  await save(page);
  expect(sent(station, 'PATCH')).toMatchObject([
    {
      engineeringId: garden.id,
      status: 1,
      level: 2,
      deptId: 'T0012',
      deptName: '综合科/技术质量组',
      remark: '资料齐全',
      evaluationDate: day(),
    },
  ]);
});

test('a hand-off that fails leaves the evaluation open, and the next one carries what was saved since', async ({ page, station }) => {
  const { engineeringName } = station.data.evaluations.save({ id: 'evaluation-0002', deptId: 'T0012' });
  const row = rows(page).filter({ hasText: engineeringName! });
  await openList(page);
  // Approvers are loaded before the dialog can be shown, so this failure comes earlier than the
  // refused PATCH that follows.
  await refuse(page, '**/queryTeamUser?*');
  await rowAction(row, '完成');
  await told(page, '加载失败');
  await refuse(page, ONE);
  await handOver(page, row);
  await told(page, '任务完成失败');

  await row.getByRole('button', { name: '进入' }).click();
  await expect(topPage(page)).toContainText('综合科/技术质量组');
  await page.getByPlaceholder('请输入备注信息').fill('已复核');
  // The list keeps the row as it was before the save.
  await page.route(ONE, (route) => refuse(page, ALL).then(() => route.fallback()), { times: 1 });
  // The route above arms the list's refusal only once the PATCH is on its way, then lets the PATCH
  // through. Armed earlier, it could be spent on another list request.
  await save(page);
  await told(page, '加载失败');
  await handOver(page, row);
  await expect(row).toHaveCount(0);
  const [saved, handedOver] = sent(station, 'PATCH') as object[];
  expect(saved).toMatchObject({ status: 1, remark: '已复核' });
  // A plain save must carry no workflow fields, or it would look like a hand-off.
  expect(Object.keys(saved).filter((field) => /flow/i.test(field))).toEqual([]);
  // The hand-off starts from the stale row, yet must repeat the saved body in full, including the
  // new remark. The title carries today, while `flDate` carries the evaluation's own `day(6)`.
  expect(handedOver).toEqual({
    ...saved,
    status: 2,
    postWorkFlow: 1,
    flowModule: {
      flowTitle: `标准化考评-${engineeringName}-${day()}`,
      flStatus: 1,
      flSecurityLeve: '合格',
      flRemarks: '已复核',
      flDepartment: '综合科/技术质量组',
      flDate: day(6),
      node2AppUser: 'lin',
      starAppUser: 'lg',
      flEngineeringName: engineeringName,
    },
  });

  await page.getByRole('tab', { name: '已完成' }).click();
  await page.locator('ion-item.finished', { hasText: engineeringName! }).getByRole('button', { name: '查看详情' }).click();
  await expect(sheet(page, 1)).toHaveText(['合格', '已复核', '技术质量组', day(6)]);
});

test('an evaluation that is opened again before its list has come shows what was saved', async ({ page, station }) => {
  const { engineeringName } = station.data.evaluations.save({ id: 'evaluation-0002', deptId: 'T0012' });
  const row = rows(page).filter({ hasText: engineeringName! });
  const remark = page.getByPlaceholder('请输入备注信息');
  await openList(page);
  await row.getByRole('button', { name: '进入' }).click();
  await remark.fill('已复核');
  let list: Awaited<ReturnType<typeof hold>>;
  // Holding starts inside the PATCH handler, before the PATCH goes on, so the reload that follows
  // cannot slip past. `list` is therefore set only once a save was sent.
  await page.route(ONE, (route) => hold(page, ALL).then((held) => ((list = held), route.fallback())), { times: 1 });
  await save(page);
  // From here the reload is pending and the row still has its old content, so the remark found
  // below cannot come from the list.
  await list!.begun;
  await row.getByRole('button', { name: '进入' }).click();
  await expect(remark).toHaveValue('已复核');
  list!.release();
});

test('an evaluation whose hand-off arrived stays handed over, whatever is done with its old row', async ({ page, station }) => {
  const { engineeringName } = station.data.evaluations.get('evaluation-0002')!;
  const row = rows(page).filter({ hasText: engineeringName! });
  await openList(page);
  // The station carries out the hand-off, but the page never hears of it and reports a failure.
  await loseAnswer(page, ONE);
  await handOver(page, row);
  await told(page, '任务完成失败');

  await row.getByRole('button', { name: '进入' }).click();
  await button(page, '保存').click();
  await told(page, '保存失败');
  // Going back reloads the list. Refusing that keeps the outdated row on screen, so a deletion can
  // be tried on it.
  await refuse(page, ALL);
  await back(page);
  await told(page, '加载失败');
  await rowAction(row, '删除');
  await answer(page, '是否删除计划', '删除');
  await told(page, '删除失败');
  await expect(row).toHaveCount(0);
  expect(station.data.evaluations.get('evaluation-0002')).toMatchObject({ status: 2, postWorkFlow: 1 });
  // Only the hand-off was recorded, so the save tried from the old row sent no PATCH that reached
  // the station.
  expect(sent(station, 'PATCH')).toHaveLength(1);
});

test('a deletion that fails is told, and a sheet without its engineering shows what the record has', async ({ page, station }) => {
  station.data.evaluations.save({ id: 'evaluation-0002', engineeringId: null });
  await openList(page);
  await expect(rows(page)).toHaveCount(2);
  await refuse(page, ONE);
  await rowAction(rows(page).first(), '删除');
  await answer(page, '是否删除计划', '删除');
  await told(page, '删除失败');
  await rowAction(rows(page).first(), '删除');
  await answer(page, '是否删除计划', '删除');
  await expect(rows(page)).toHaveCount(1);
  expect(station.data.evaluations.get('evaluation-0001')).toBeUndefined();

  // Clicking `rows(page)` without picking one works only because a single row is left; Playwright
  // rejects a click that matches several.
  await rows(page).click();
  await button(page, '标准化考评记录表预览').click();
  await expect(message(page)).toContainText('加载失败');
  // Without an engineering all nine values of the first block stay blank, while the second block
  // is still filled from the record.
  await expect(sheet(page, 0)).toHaveText(Array(9).fill(''));
  await expect(sheet(page, 1)).toHaveText(['合格', '现场管理较规范', '监督一组', day(6)]);
});
