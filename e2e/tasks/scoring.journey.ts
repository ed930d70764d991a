/*
 * Takes inspection plans through their life in the browser: creating, downloading, scoring without
 * a network, finishing, syncing, deleting and viewing. The helpers build on each other:
 * `takeAlong` signs in and downloads the garden plan, `openSheet` and `score` fill in its results,
 * and `finish` sends them. Tests arm lost, held or refused requests just before the step
 * concerned, then compare the page with the requests and rows of the station. Since the station's
 * data can be changed directly, a test can also play a colleague's part.
 */
import type { Locator, Page } from '@playwright/test';
import { CHECK_TABLE, type InspectionPlanRecord } from '@api/records/inspection.record';
import { PlanStatus } from '@api/records/plan.record';
import { inspectionId } from '../../server/data/inspections';
import type { Station } from '../../server/station';
import { day } from '../../server/support/dates';
import { chooser, sure } from '../support/check';
import { answer, pickDay, rowAction, stopRun, told } from '../support/dialogs';
import { formLine } from '../support/forms';
import { SUPERVISOR, back, button, expect, message, signIn, test, topPage } from '../support/journey';
import { expectPdfDrawn } from '../support/pdf';
import { killAndRestart, loseNetwork, regainNetwork } from '../support/phone';
import { hold, loseAnswer, refuse } from '../support/requests';

/**
 * Also serves as the expected part of a sent plan, so its keys must stay those of the plan record.
 */
const GARDEN = { id: inspectionId(1), name: '滨江花园一期' };
/**
 * Kept in the order of the check table, because tests score the first section and later the rest
 * by slicing.
 */
const SECTIONS = ['现场围挡', '封闭管理', '施工场地'];
/**
 * Matches creation (`isFinish=false`) and finishing (`isFinish=true`). A sync sends no `isFinish`,
 * so it is not caught.
 */
const SEND = '**/DailySupervise/Plan?isFinish=*';

const rows = (page: Page): Locator => page.locator('inspection-score ion-item-sliding');
const garden = (page: Page): Locator => rows(page).filter({ hasText: GARDEN.name });
/**
 * Ionic keeps earlier pages in the document beneath the current one, so fields are looked up on
 * the top page only.
 */
const field = (page: Page, label: string): Locator => topPage(page).getByRole('textbox', { name: label });
const section = (page: Page, name: string): Locator => page.locator('inspect-item ion-item', { hasText: name });
const items = (page: Page): Locator => page.locator('inspect-checkbox section');
/**
 * The exact match matters because 符合 is also part of 不符合; a loose match would find both radios.
 */
const result = (item: Locator, name: string): Locator => item.getByRole('radio', { name, exact: true });

/**
 * The query is spread into each entry, so a strict comparison also proves that a parameter was
 * absent: a sync yields just `enterprise` and `plan`. The enterprise is read by its position in
 * the path.
 */
function sent(station: Station) {
  return station.requests
    .filter(({ method, path }) => method === 'POST' && path.endsWith('/DailySupervise/Plan'))
    .map(({ path, query, body }) => ({ enterprise: path.split('/')[4], ...query, plan: body as InspectionPlanRecord }));
}

async function openList(page: Page): Promise<void> {
  await page.getByRole('button', { name: '检查评分' }).click();
  await expect(page.getByRole('tab', { name: '未完成', selected: true })).toBeVisible();
}

/** Taps 确定 on a page, and waits until that has gone. */
async function confirm(page: Page, selector: string): Promise<void> {
  // This fails when the page refuses to close, so a test that expects a refusal calls `sure`
  // directly.
  await sure(page.locator(selector));
  await expect(page.locator(selector)).toHaveCount(0);
}

/**
 * Waits for the downloaded mark, because tests cut the network or kill the app next and need the
 * package complete.
 */
async function takeAlong(page: Page): Promise<void> {
  await signIn(page);
  await openList(page);
  await garden(page).getByRole('button', { name: '下载' }).click();
  await expect(garden(page).locator('.downloaded')).toBeVisible();
}

async function openSheet(page: Page): Promise<void> {
  await garden(page).locator('button.text').click();
  // The names of the inspectors show that the plan's data has arrived, not just the empty page.
  await expect(section(page, '检查人员')).toContainText('李工,王工');
}

/** Finds every item of the sections met. */
async function score(page: Page, sections: string[]): Promise<void> {
  for (const name of sections) {
    await section(page, name).click();
    // `all()` does not wait for elements, so the count must settle first; otherwise the loop could
    // run over too few items and leave some unanswered.
    await expect(items(page)).toHaveCount(3);
    for (const item of await items(page).all()) await result(item, '符合').click();
    await confirm(page, 'inspect-checkbox');
  }
}

/**
 * Starts on the list and ends there again. The last confirmation closes the whole sheet, after
 * each section was confirmed on its own.
 */
async function scoreAll(page: Page): Promise<void> {
  await openSheet(page);
  await score(page, SECTIONS);
  await confirm(page, 'inspect-item');
}

/**
 * Only answers the question. Whether the plan then leaves the list or an error appears is for the
 * caller to check.
 */
async function finish(page: Page): Promise<void> {
  await rowAction(garden(page), '完成');
  await answer(page, '是否完成计划', '确定');
}

async function write(page: Page, title: string, text: string): Promise<void> {
  const dialog = page.locator('write-remark', { hasText: title });
  await dialog.locator('textarea').fill(text);
  await sure(dialog);
  await expect(dialog).toHaveCount(0);
}

/**
 * Taps the entries in turn, which walks down nested lists, as in 东溪公寓 and then 东溪公寓1栋. Names match
 * exactly because the first is contained in the second. It returns once the modal is gone, so the
 * form can be used again.
 */
async function choose(page: Page, row: string, ...entries: string[]): Promise<void> {
  await button(page, row).click();
  for (const name of entries) await page.locator('ion-modal').getByRole('button', { name, exact: true }).click();
  await expect(page.locator('ion-modal.show-modal')).toHaveCount(0);
}

/**
 * Like `finish`, this stops after the confirmation, so it serves attempts that succeed as well as
 * ones that fail.
 */
async function create(page: Page): Promise<void> {
  await topPage(page).locator('ion-footer').getByRole('button', { name: '创建' }).click();
  await answer(page, '是否创建任务', '确定');
}

test('a supervisor creates a plan for a registered engineering and corrects its progress', async ({ page, station }) => {
  const garage = station.data.projects.rows.find(({ name }) => name === '中心小学地下车库')!;
  await signIn(page);
  await openList(page);
  await button(page, '创建任务').click();
  await page.locator('add-plans').getByRole('button', { name: '创建' }).click();
  await told(page, '请选择监管类别');

  await choose(page, '监管类别', '区住建局管项目');
  // The units of an earlier pick come after those of the last one.
  const earlier = await hold(page, '**/ProjectCompany');
  // Renames the units of every other engineering, so a late answer that overwrote the form would
  // show up as 别的单位.
  station.data.units.filter(({ engineeringId }) => engineeringId !== garage.id).forEach((unit) => (unit.orgName = '别的单位'));
  await choose(page, '工程名称', '东溪公寓', '东溪公寓1栋');
  await choose(page, '工程名称', '中心小学', garage.name);
  await expect(field(page, '施工单位')).toHaveValue('Havrel第三建筑工程有限公司');
  // Lets the first project's units arrive now that the second project's are shown; the fields and
  // the sent plan must keep the latter.
  earlier.release();
  await expect(field(page, '监理单位')).toHaveValue('Kesmor工程监理有限公司');
  await expect(formLine(page, '工程类型')).toContainText('普通房建');
  await expect(field(page, '形象进度')).toHaveValue('主体');
  await expect(field(page, '街道区域')).toHaveValue('和平街道');
  await expect(formLine(page, '参与人员')).toContainText('李工,王工');
  await field(page, '形象进度').fill('主体封顶');
  await create(page);

  await expect(message(page)).toContainText('保存成功');
  await expect(rows(page).first()).toContainText(garage.name);
  await expect(rows(page).first().getByRole('button', { name: '下载' })).toBeVisible();
  const team = { teamId: 'T0001', teamName: '监督一组' };
  // Compared strictly, so a field too many fails as well. The corrected progress 主体封顶 travels as
  // `securityOfficeName`, and the company types are 2 for the 施工单位 and 1 for the 监理单位.
  const plan = {
    id: expect.any(String),
    type: 1,
    time: day(),
    checkDate: day(),
    elecFlag: false,
    messageTracateId: CHECK_TABLE.id,
    planOtherInfo: '文明施工专项检查评分表',
    isTrdSupervise: 2,
    isTrdSuperviseName: '区住建局管项目',
    name: garage.name,
    projectId: garage.id,
    extendCode: '1',
    machNumber: '普通房建',
    planSuperviseDto: { securityOfficeName: '主体封顶', otherInfo: '4096', securityMemberName: '和平街道' },
    planCompanyDtos: [
      { companyName: 'Havrel第三建筑工程有限公司', companyID: 'ORG-2', type: 2 },
      { companyName: 'Kesmor工程监理有限公司', companyID: 'ORG-1', type: 1 },
    ],
    planUsersDtos: [
      { userId: '1001', name: '李工', ...team },
      { userId: '1002', name: '王工', ...team },
    ],
  };
  // A creation goes out under `QXBUR07000`, while finishing and syncing use `QXBUR07`.
  expect(sent(station)).toEqual([{ enterprise: 'QXBUR07000', isFinish: 'false', plan }]);
});

test('a plan of a category of its own is typed in, and comes once although its first answer is lost', async ({ page, station }) => {
  await signIn(page);
  await openList(page);
  // The teams are held back until somebody has been chosen by hand. When they arrive, they must
  // not replace that choice with the default 李工,王工.
  const teams = await hold(page, '**/teams');
  await button(page, '创建任务').click();
  await button(page, '参与人员').click();
  await page.getByText('监督一组').click();
  await page.getByText('李工').click();
  await sure(chooser(page, '监督一组'));
  await expect(formLine(page, '参与人员')).toContainText('李工');
  teams.release();

  // With no project list to pick from, the plan has to be completed by typing.
  await refuse(page, '**/projects?*');
  await button(page, '工程名称').click();
  await told(page, '加载失败');
  await chooser(page, '工程列表').getByRole('button', { name: '返回' }).click();
  await button(page, '监管类别').click();
  await page.getByRole('button', { name: '添加' }).click();
  await write(page, '自定义', '省管项目');
  await page.getByRole('button', { name: '省管项目' }).click();
  await choose(page, '工程类型', '普通房建');
  for (const label of ['工程名称', '形象进度', '街道区域', '施工单位', '监理单位']) await field(page, label).fill(`新${label}`);
  // The first plan is stored although the page reports a failure, so the second attempt must be
  // recognisable as the same plan.
  await loseAnswer(page, SEND);
  await create(page);
  await told(page, '创建失败');
  await create(page);

  await expect(rows(page).filter({ hasText: '新工程名称' })).toHaveCount(1);
  const [{ plan }, again] = sent(station);
  // The repeated attempt reuses the id, which is why the list shows the plan once although two
  // requests were recorded.
  expect(again.plan.id).toBe(plan.id);
  // A category typed in by hand is sent as its own name in both fields, unlike the built-in one,
  // which has the number 2. The single user shows that the late teams changed nothing.
  expect(plan).toMatchObject({ isTrdSupervise: '省管项目', isTrdSuperviseName: '省管项目', planUsersDtos: [{ name: '李工' }] });
});

test('a second choice takes the place of a plan whose answer was lost', async ({ page, station }) => {
  const { inspections } = station.data;
  const before = inspections.rows.length;
  await signIn(page);
  await openList(page);
  await button(page, '创建任务').click();
  await choose(page, '监管类别', '区住建局管项目');
  await choose(page, '工程名称', '中心小学', '中心小学地下车库');
  // Units and people are filled in after the project is picked, so both are awaited before the
  // plan is sent.
  await expect(field(page, '监理单位')).not.toHaveValue('');
  await expect(formLine(page, '参与人员')).toContainText('李工');
  await loseAnswer(page, SEND);
  await create(page);
  await told(page, '创建失败');

  await choose(page, '监管类别', '市管项目');
  await field(page, '工程名称').fill('北站');
  await create(page);
  await expect(rows(page).first()).toContainText('北站');
  // Two creations add one row: the second took the place of the one whose answer was lost.
  expect(inspections.rows).toHaveLength(before + 1);
  // The typed name must not keep the id of the project picked before, hence `projectId` is null.
  expect(inspections.rows.at(-1)).toMatchObject({ name: '北站', projectId: null });
});

test('a slow creation that is begun anew in another form comes once, beside that for a site of the same name', async ({
  page,
  station,
}) => {
  const { inspections, projects } = station.data;
  const before = inspections.rows.length;
  const [garage, other] = ['中心小学地下车库', '东溪公寓1栋'].map((name) => projects.rows.find((row) => row.name === name)!);
  // With equal names only `projectId` can tell the two sites apart, so a comparison by name would
  // merge them.
  other.name = garage.name;
  await signIn(page);
  await openList(page);
  const { begun, release } = await hold(page, SEND);
  const createFor = async (project: string) => {
    await button(page, '创建任务').click();
    await choose(page, '监管类别', '区住建局管项目');
    await choose(page, '工程名称', project, garage.name);
    await expect(field(page, '监理单位')).not.toHaveValue('');
    await expect(formLine(page, '参与人员')).toContainText('李工');
    await create(page);
  };
  await createFor('中心小学');
  // The first creation must be under way before its form is left; otherwise there would be nothing
  // slow to begin anew.
  await begun;
  await back(page);
  // Listening starts before the new forms are sent, as the held request may be cancelled during
  // either of them and the event would be missed.
  const ended = page.waitForEvent('requestfailed');
  for (const project of ['东溪公寓', '中心小学']) {
    await createFor(project);
    await expect(page.locator('add-plans')).toHaveCount(0);
  }
  // The held request must have been given up before it is released, or it could still reach the
  // station and add a plan.
  await ended;
  release();
  // Three creations were begun but two rows remain, in the order of the loop: the other site
  // first, then the garage.
  expect(inspections.rows.slice(before).map(({ projectId }) => projectId)).toEqual([other.id, garage.id]);
});

test('a plan whose answer was lost, and which only colleagues see, is never replaced by one for another day', async ({ page, station }) => {
  const { inspections } = station.data;
  const before = inspections.rows.length;
  await signIn(page);
  await openList(page);
  const enter = async () => {
    await button(page, '创建任务').click();
    await choose(page, '监管类别', '区住建局管项目');
    await choose(page, '工程名称', '中心小学', '中心小学地下车库');
    await expect(field(page, '监理单位')).not.toHaveValue('');
    await expect(formLine(page, '参与人员')).toContainText('李工,王工');
  };
  await enter();
  await button(page, '参与人员').click();
  const people = chooser(page, '已选人员');
  await people.getByText('监督一组').click();
  await people.getByText('李工').last().click();
  await sure(people);
  // Without 李工 among its people the stored plan does not appear in this supervisor's list, so the
  // list cannot reveal that it arrived.
  await expect(formLine(page, '参与人员')).not.toContainText('李工');
  await loseAnswer(page, SEND);
  await create(page);
  await told(page, '创建失败');
  await back(page);
  await expect(rows(page).filter({ hasText: '地下车库' })).toHaveCount(0);

  await enter();
  // Picks a day of this month that is never today: on the 1st it takes 2, on any other day 1.
  await pickDay(page, '检查时间', '确定', day().endsWith('01') ? 2 : 1);
  await create(page);
  // Only the second plan shows up, because it still has the default people.
  await expect(rows(page).filter({ hasText: '地下车库' })).toHaveCount(1);
  // Both plans are kept, the one for today and the one for the other day. A replacement would have
  // left a single row.
  expect(inspections.rows.slice(before).map(({ checkDate }) => checkDate === day())).toEqual([true, false]);
});

test('a plan is scored without a network and finished when every section has results', async ({ page, station }) => {
  const planned = station.data.inspections.get(GARDEN.id)!.checkDate!;
  // Chooses a neighbouring day within the same month: a plan for the 17th gives 16, one for the
  // 1st gives 2. The padding below turns 9 into 09 so that the result compares as text.
  const chosenDay = planned.endsWith('01') ? 2 : Number(planned.slice(8)) - 1;
  const checkDate = planned.slice(0, 8) + String(chosenDay).padStart(2, '0');
  await takeAlong(page);
  await loseNetwork(page);
  await openSheet(page);
  await pickDay(page, '检查时间', '确定', chosenDay);

  await section(page, '现场围挡').click();
  await expect(items(page)).toHaveCount(3);
  const [first, second, third] = await items(page).all();
  // Confirms too early on purpose. The page must stay open and name the first item without an
  // answer.
  await sure(page.locator('inspect-checkbox'));
  await told(page, '请选择围挡沿工地四周连续设置');
  // Ticking the box takes the item out of the check: its radios vanish, and it is later sent with
  // `isCheck` false and null scores.
  await first.getByRole('checkbox').click();
  await expect(first.getByRole('radio')).toHaveCount(0);
  await result(second, '符合').click();
  await result(third, '不符合').click();
  await third.getByRole('button', { name: '存在问题' }).click();
  await write(page, '存在问题', '北侧围挡破损');
  await expect(third.getByRole('img', { name: '已填写' })).toBeVisible();
  await confirm(page, 'inspect-checkbox');
  await expect(section(page, '已检查')).toHaveText([/现场围挡/]);
  await expect(section(page, '检查时间')).toContainText(checkDate);
  await section(page, '处理措施、整改要求').click();
  await write(page, '处理措施、整改要求', '三日内修复');
  // Confirming the sheet keeps the chosen day together with the results, all without a network.
  await confirm(page, 'inspect-item');
  // The list goes on showing the planned day, although the sheet now holds another one.
  await expect(rows(page)).toHaveText([new RegExp(`${GARDEN.name}\\s*计划时间：${planned}`)]);

  await regainNetwork(page);
  await finish(page);
  await told(page, '第2项未完成');
  // The missing section is noticed before anything is sent, so the station has no request yet.
  expect(sent(station)).toEqual([]);

  await openSheet(page);
  await score(page, SECTIONS.slice(1));
  // The back arrow drops a day that was chosen.
  await pickDay(page, '检查时间', '确定', Number(planned.slice(8)));
  // Section results were kept by their own confirmations, so leaving this way loses only the day
  // picked last.
  await back(page);
  await finish(page);
  await expect(rows(page)).toHaveText([/柳湾大桥主桥/]);
  // The day is the one confirmed without a network, not the one dropped by the back arrow.
  expect(sent(station)).toMatchObject([
    { enterprise: 'QXBUR07', isFinish: 'true', plan: { checkDate, planServiceAddressText: '三日内修复' } },
  ]);
  const results = sent(station)[0].plan.planContentDtos!;
  // Three sections of three items each. The skipped item is included, so nine results are sent and
  // not eight.
  expect(results).toHaveLength(9);
  // For checked items `realScore` holds the answer, 1 for 符合 and 2 for 不符合, while `shouldScore`
  // comes to 8 and 6.
  expect(results.slice(0, 3)).toMatchObject([
    { planId: GARDEN.id, rangeName: '现场围挡', isCheck: false, shouldScore: null, realScore: null, videoProblem: '' },
    { contentName: '围挡高度符合规定', isCheck: true, shouldScore: 8, realScore: 1 },
    { isCheck: true, shouldScore: 6, realScore: 2, videoProblem: '北侧围挡破损' },
  ]);
  await page.getByRole('tab', { name: '已完成' }).click();
  await expect(topPage(page).locator('ion-item').first()).toContainText(`检查时间：${checkDate}`);

  await loseNetwork(page);
  const restarted = await killAndRestart(page);
  await openList(restarted);
  // An empty list proves nothing while it is still loading, so the spinner has to go first.
  // Without a network, no rows means that the finished plan left no copy on the phone.
  await expect(topPage(restarted).locator('ion-spinner')).toHaveCount(0);
  await expect(rows(restarted)).toHaveCount(0);
});

test('results outlast a kill, a refused finish and a lost answer', async ({ page: killed, station }) => {
  await takeAlong(killed);
  await openSheet(killed);
  await score(killed, SECTIONS.slice(0, 1));
  // The restart returns a new page, and the killed one must not be used from here on.
  const page = await killAndRestart(killed);
  await openList(page);
  await openSheet(page);
  await expect(section(page, '已检查')).toHaveText([/现场围挡/]);
  await score(page, SECTIONS.slice(1));
  await confirm(page, 'inspect-item');

  await refuse(page, SEND);
  // Playwright asks the route added last first, so the request is held here and meets the refusal
  // only after its release.
  const sending = await hold(page, SEND);
  await finish(page);
  await expect(garden(page)).toContainText('0/3');
  await back(page);
  await openList(page);
  // Progress survives leaving the list and coming back, because the sending goes on behind it.
  await expect(garden(page)).toContainText('0/3');
  await expect(garden(page).getByRole('button', { name: '更多操作' })).toHaveCount(0);
  // Tapping the plan while it is being sent must not open its sheet, which the count of zero below
  // confirms.
  await garden(page).locator('button.text').click();
  sending.release();
  await stopRun(page);
  await told(page, '任务完成失败');
  await expect(page.locator('inspect-item')).toHaveCount(0);

  // This time the station does finish the plan, and only the answer is missing. Finishing again
  // must succeed and clear the row.
  await loseAnswer(page, SEND);
  await finish(page);
  await stopRun(page);
  await told(page, '任务完成失败');
  await finish(page);
  await expect(garden(page)).toHaveCount(0);
  // The refused attempt was not recorded. The other two carry the same plan with all nine results,
  // so the failure in between removed none.
  expect(sent(station).map(({ plan }) => [plan.id, plan.planContentDtos?.length])).toEqual(Array(2).fill([GARDEN.id, 9]));
  expect(station.data.inspections.get(GARDEN.id)?.status).toBe(PlanStatus.Finished);
});

test('a plan whose check table is missing, or has a section without items, is not finished', async ({ page, station }) => {
  const { categories, inspections } = station.data;
  const table = categories.find(({ id }) => id === CHECK_TABLE.id)!;
  // Placed first but numbered 7, so the message 第7项未完成 shows that sections are named by `orderNo`
  // and not by position. Both changes are made before the download, which takes the table along.
  table.children!.unshift({ id: 'empty', name: '材料管理', type: table.type, orderNo: 7 });
  inspections.get(inspectionId(2))!.messageTracateId = 'unknown';
  await takeAlong(page);
  await scoreAll(page);
  await finish(page);
  await told(page, '第7项未完成');

  const bridge = rows(page).filter({ hasText: '柳湾大桥主桥' });
  await bridge.getByRole('button', { name: '下载' }).click();
  await bridge.locator('.downloaded button.text').click();
  // With an unknown check table the sheet has no sections, just its three fixed lines.
  await expect(page.locator('inspect-item ion-item')).toHaveText([/处理措施/, /检查人员/, /检查时间/]);
  await back(page);
  await rowAction(bridge, '完成');
  await expect(message(page)).toContainText('任务完成失败');
  // Neither plan was sent: one has a section that can never be completed, the other has nothing to
  // score.
  expect(sent(station)).toEqual([]);
});

test('results go only when the server has deleted their plan', async ({ page, station }) => {
  const question = page.getByRole('alertdialog');
  await takeAlong(page);
  await rowAction(garden(page), '删除');
  await expect(question).toContainText('是否删除计划');
  await expect(question).not.toContainText('有未上传的数据');
  // Removes only the downloaded package. The plan stays in the list and can be downloaded again at
  // once.
  await answer(page, '是否删除计划', '删除离线包');
  await garden(page).getByRole('button', { name: '下载' }).click();
  await expect(garden(page).locator('.downloaded')).toBeVisible();
  await scoreAll(page);

  // The server's refusal must leave the scored results alone, which the three checked sections
  // below confirm.
  await refuse(page, '**/delete');
  await rowAction(garden(page), '删除');
  await answer(page, '有未上传的数据', '删除');
  await expect(message(page)).toContainText('删除失败');
  await openSheet(page);
  await expect(section(page, '已检查')).toHaveCount(3);
  await back(page);

  await rowAction(garden(page), '删除');
  await answer(page, '有未上传的数据', '删除');
  await expect(garden(page)).toHaveCount(0);
  expect(station.data.inspections.get(GARDEN.id)).toBeUndefined();
  // Without a network the list can show only what the phone holds, so an empty one proves that the
  // local copy went as well.
  await loseNetwork(page);
  await back(page);
  await openList(page);
  await expect(topPage(page).locator('ion-spinner')).toHaveCount(0);
  await expect(rows(page)).toHaveCount(0);
});

test('a sync sends the plan and leaves it open; once a colleague has finished it, it is hidden', async ({ page, station }) => {
  await takeAlong(page);
  // Calls `sync` through Angular's debugging hook. The promise is deliberately not awaited: it
  // waits for the question answered next, so awaiting it here would block the test.
  await page.locator('inspection-score').evaluate((element) => {
    const list = (window as any).ng.getComponent(element);
    void list.sync(list.plans.rows[0]);
  });
  await answer(page, '非WIFI网络，是否同步', '同步');
  await expect(message(page)).toContainText('同步完成');
  // No `isFinish` appears in the strict comparison, which is what sets a sync apart from a finish.
  expect(sent(station)).toEqual([{ enterprise: 'QXBUR07', plan: expect.objectContaining(GARDEN) }]);

  await openSheet(page);
  // Finished behind the phone's back while the sheet is open. On return the plan must vanish from
  // the list although it is still downloaded.
  station.data.inspections.get(GARDEN.id)!.status = PlanStatus.Finished;
  await back(page);
  await expect(rows(page)).toHaveText([/柳湾大桥主桥/]);
});

test("an administrator sees everybody's open plans", async ({ page }) => {
  // The same sign-in with another user name. 临江医院住院楼 is the plan that the supervisor's own list
  // lacks.
  await signIn(page, { ...SUPERVISOR, username: 'gl' });
  await openList(page);
  await expect(rows(page)).toHaveText([/滨江花园一期/, /柳湾大桥主桥/, /临江医院住院楼/]);
});

test('a finished plan shows its details and its sheet', async ({ page }) => {
  const values = page.locator('add-plans .value');
  const details = topPage(page).locator('ion-item', { hasText: '中心小学教学楼' }).getByRole('button', { name: '查看详情' });
  await signIn(page);
  await openList(page);
  await page.getByRole('tab', { name: '已完成' }).click();
  await expect(topPage(page)).toContainText('共1页');
  // Only the details of a single plan are refused, so the list stays usable and the form opens
  // with ten blank values.
  await refuse(page, '**/DailySupervise/Plan/*');
  await details.click();
  await told(page, '加载失败');
  await expect(values).toHaveText(Array(10).fill(''));
  await back(page);

  // Opening the plan again must load it afresh; the failed attempt may not leave blanks behind.
  await details.click();
  await expect(values).toHaveText([
    '文明施工专项检查评分表',
    '区住建局管项目',
    '中心小学教学楼',
    '普通房建',
    '主体',
    '桃源街道',
    'Havrel第三建筑工程有限公司',
    'Kesmor工程监理有限公司',
    day(12),
    '李工,王工',
  ]);
  await button(page, 'PDF').click();
  await expectPdfDrawn(page);
});
