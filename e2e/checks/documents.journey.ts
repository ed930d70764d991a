/*
 * These tests issue, edit and delete the documents of a check and compare what the app posts with
 * what was entered. The usual path runs from `enterCheck` through `openDocuments` to a form, and
 * after saving, `send` goes back, confirms the check and syncs it. Documents are stored on the
 * device first and reach the server together with their check, all in one array. `posts` and
 * `lastPosted` read them from the station's requests, and some tests restart the app in between to
 * show that the device kept them.
 */
import type { Locator, Page } from '@playwright/test';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import { LibraryCategoryType } from '@api/records/library.record';
import { PlanType } from '@api/records/plan.record';
import { planId } from '../../server/data/plans';
import type { Station } from '../../server/station';
import { day } from '../../server/support/dates';
import { chooser, line, openCheck, openPlans, sure, sync, takeAlong } from '../support/check';
import {
  OPEN_EDGES,
  beginDocument,
  fillOrder,
  findItem,
  formInput,
  issueOrder,
  issueRectificationOrder,
  issued,
  openDocuments,
  saveButton,
  saveDocument,
} from '../support/documents';
import { formLine } from '../support/forms';
import { back, expect, message, test, topPage } from '../support/journey';
import { fillDisk, killAndRestart, loseNetwork, regainNetwork, useWifi } from '../support/phone';

const NEW = planId(PlanType.Daily, 'new');
const FILLED = planId(PlanType.Daily, 'filled');

test.beforeEach(({ page }) => useWifi(page));

const posts = ({ requests }: Station) => requests.filter(({ method, path }) => method === 'POST' && path.endsWith('/Plan/Document'));
/**
 * This throws if nothing has been posted yet, so it belongs after a sync. The body holds all
 * documents of that request, including unchanged ones.
 */
const lastPosted = (station: Station) => posts(station).at(-1)!.body as EnforcementDocumentRecord[];

/**
 * The app is left inside the check's form. The returned row is needed later, when the check is
 * synced from the list of plans.
 */
async function enterCheck(page: Page, station: Station, name: 'new' | 'filled'): Promise<Locator> {
  const plan = await takeAlong(page, station, PlanType.Daily, name);
  await openCheck(plan);
  return plan;
}

/** From the list of a check's documents: saves the check and sends it. */
async function send(plan: Locator): Promise<void> {
  // The order follows the pages: the list of documents lies above the form, and the form above the
  // row with the sync button.
  await back(plan.page());
  await sure(plan.page().locator('daily-supervise'));
  await sync(plan);
}

async function typeAnswer(page: Page, text: string): Promise<void> {
  const question = page.getByRole('alertdialog');
  await question.getByRole('textbox').fill(text);
  await sure(question);
  // Two questions can follow each other, so the first must be gone before the next is looked for.
  await expect(question).toHaveCount(0);
}

test('an order to a unit is issued without a network, and goes out with the check', async ({ page, station }) => {
  const plan = await enterCheck(page, station, 'new');
  await loseNetwork(page);
  // `day(1)` is yesterday, so the argument counts days back and a negative one lies ahead. The
  // date is set on the component through Angular's debugging access.
  await page.locator('daily-supervise').evaluate((form, yesterday) => (window as any).ng.getComponent(form).dateChange(yesterday), day(1));
  await openDocuments(page);
  await expect(page.locator('offical-add')).toContainText('当前无问题记录');

  await beginDocument(page, '责令整改通知书');
  await expect(formLine(page, '责任单位')).toContainText('Havrel第三建筑工程有限公司');
  // The code is filled in from the unit, without anything typed.
  await expect(formInput(page, '社会信用代码')).toHaveValue('91990101KS0000002X');
  const item = await findItem(page);
  await expect(item).toContainText('黄牌,省扣分：2,市扣分：3,区扣分：1');
  await item.click();
  await expect(formLine(page, '警示')).toContainText('黄色警示6个月');
  await formLine(page, '执法人员').click();
  // The list is confirmed without a tick, so the officers already selected are taken over; they
  // are sent as `m1,m2`.
  await sure(chooser(page, '已选人员'));
  await expect(page.locator('select-list')).toHaveCount(0);
  await expect(formLine(page, '执法人员')).toHaveText(/执法人员\s*李工,王工$/);
  await formLine(page, '检查类型').click();
  await page.getByRole('checkbox', { name: '日常检查' }).click();
  await sure(chooser(page, '检查类型'));
  await formLine(page, '送达方式').click();
  await chooser(page, '送达方式').getByRole('button', { name: '其他送达' }).click();

  await topPage(page).getByRole('button', { name: '预览' }).click();
  const preview = page.locator('offical-preview');
  // A document gets its number when it is uploaded, so the preview can only announce it.
  await expect(preview).toContainText('文件编号上传后自动生成文书类型责令整改通知书检查类型日常检查工程名称中心小学教学楼工程类型普通房建');
  await expect(preview).toContainText('违法条款《建设工程安全生产管理条例》第二十八条');
  // The term counts from the check's date, not from today: yesterday plus 7 days is six days
  // ahead, `day(-6)`.
  await expect(preview).toContainText(`整改时限${day(-6)} (7天)`);
  await back(page);

  await expect(saveButton(page)).toHaveAccessibleName('确定生成文书');
  await expect(saveButton(page)).toBeDisabled();
  await fillOrder(page);
  // Removing the last character leaves 17 of 18, which makes the code invalid and disables saving.
  // Typing the `X` again makes it valid.
  await formInput(page, '社会信用代码').press('End');
  await formInput(page, '社会信用代码').press('Backspace');
  await expect(page.getByText('请输入正确的社会信用代码')).toBeVisible();
  await expect(saveButton(page)).toBeDisabled();
  await formInput(page, '社会信用代码').press('X');
  await saveDocument(page);
  // Given as an array, the expectation also demands that there is exactly one row.
  await expect(issued(page)).toHaveText([/责令整改通知书\s*施工单位/]);
  await back(page);
  await expect(line(page, '文书发放')).toContainText('1条文书');

  // The check is confirmed while the network is still lost, so order and check both wait on the
  // device until the sync.
  await sure(page.locator('daily-supervise'));
  await regainNetwork(page);
  await sync(plan);
  const [order] = lastPosted(station);
  // `bid` names the owner: the plan for the order, but the order itself for its problems. Both
  // dates are those of the check, yesterday.
  expect(order).toMatchObject({
    bid: NEW,
    type: 1,
    signInTime: day(1),
    releaseTime: day(1),
    grade: 2,
    pushType: 2,
    creditCode: '91990101KS0000002X',
    problems: [{ bid: order.id, problemId: 'C03-01' }],
    supervisorTypes: [{ type: '1', extendValue: '日常检查', supervisionId: order.id }],
    lawEnforcementPerson: 'm1,m2',
    supervisionGroupId: 'T0001',
  });
});

test('an order whose form has closed survives the end of the app, in a check that was never saved', async ({ page, station }) => {
  await enterCheck(page, station, 'new');
  await openDocuments(page);
  await issueOrder(page, '责令停工通知书');
  // The restart gives a new page, and the steps after it have to use that one. The check's form
  // was never confirmed, so the saved order alone must make the plan worth syncing.
  await sync(await openPlans(await killAndRestart(page)));
  expect(posts(station)).toMatchObject([{ body: [{ type: 2, bid: NEW, rectificationTerm: 7 }] }]);
  // An empty query marks an ordinary sync; finishing the plan would add `isFinish`.
  expect(posts(station)[0].query).toEqual({});
});

test('a check to which only an order was added is finished with that order', async ({ page, station }) => {
  await enterCheck(page, station, 'filled');
  await issueRectificationOrder(page);
  const restarted = await killAndRestart(page);
  const plan = await openPlans(restarted);
  await plan.getByRole('button', { name: '更多操作' }).click();
  await plan.getByText('完成', { exact: true }).click();
  // The count of 2 takes in the order that exists just on this device along with the one already
  // there.
  await expect(restarted.locator('supervise-detail')).toContainText('责令整改通知书2份');
  await restarted.getByRole('button', { name: '完成计划' }).click();
  await restarted.locator('related-chooser').getByRole('button', { name: '完成计划' }).click();
  await expect(message(restarted)).toContainText('计划完成');
  // A single post carries the new order and finishes the check at the same time.
  expect(posts(station).map(({ query }) => query)).toEqual([{ isFinish: 'true' }]);
  // Documents without a `code` haven't been uploaded before, which singles out the new order.
  expect(lastPosted(station).filter(({ code }) => !code)).toMatchObject([{ type: 1, problemDescription: `${OPEN_EDGES.item}+` }]);
});

test('a form whose document the device doesn’t take stays open and says so', async ({ page, station }) => {
  await enterCheck(page, station, 'filled');
  await openDocuments(page);
  await issued(page).filter({ hasText: '预警' }).click();
  await formInput(page, '签收人').fill('冯建平');
  // The storage is filled after the form has opened, so that saving is what fails.
  await fillDisk(page);
  await saveButton(page).click();
  await expect(message(page)).toContainText('数据保存失败');
  // The form must keep the input, so the user can try again without typing it once more.
  await expect(formInput(page, '签收人')).toHaveValue('冯建平');
});

test('a finding goes to a person who is not in the list, is edited, and is deleted', async ({ page, station }) => {
  const plan = await enterCheck(page, station, 'new');
  await openDocuments(page);
  await beginDocument(page, '不良行为认定书', '项目经理', '个人');
  await formLine(page, '责任个人').click();
  await chooser(page, '责任个人').getByRole('button', { name: '新增' }).click();
  await typeAnswer(page, '何大勇');
  await expect(formLine(page, '工作单位')).toContainText('点击输入工作单位');
  await formLine(page, '工作单位').click();
  await typeAnswer(page, '临江劳务有限公司');
  await formInput(page, '资格证书名称').fill('建造师注册证');
  await formInput(page, '资格证书编号').fill('KS-77');
  await (await findItem(page)).click();
  await fillOrder(page);
  // This number differs from the one below only in the month, 13 instead of 12. The small `x` at
  // the end is accepted.
  await formInput(page, '责任人身份证').fill('99010119801301123x');
  await expect(page.getByText('请输入正确的身份证号')).toBeVisible();
  await expect(saveButton(page)).toBeDisabled();
  await formInput(page, '责任人身份证').fill('99010119801201123x');
  await saveDocument(page);

  await issued(page).click();
  await formLine(page, '责任个人').click();
  // A name that was typed by hand stands first when the document is opened again, ahead of the
  // people from the list.
  await expect(chooser(page, '责任个人').locator('ion-item')).toHaveText([/何大勇/, /郑国强/, /冯建平/, /陈海/, /褚亮/, /韩小林/]);
  await chooser(page, '责任个人').getByRole('button', { name: '返回' }).click();
  await expect(saveButton(page)).toHaveAccessibleName('确定修改文书');
  await saveDocument(page);
  // Saving again must replace the finding, not add a second one.
  await expect(issued(page)).toHaveCount(1);
  await send(plan);
  const [finding] = lastPosted(station);
  // A person who isn't in the list is sent with the id `qt`. The typed name goes into
  // `accountabilityUnitName` and the employer into `orgCode`.
  expect(finding).toMatchObject({
    type: 4,
    unitType: 2,
    accountabilityUnitId: 'qt',
    accountabilityUnitName: '何大勇',
    orgCode: '临江劳务有限公司',
  });
  // The finding is against a person, so no credit code of a unit may go with it.
  expect(finding).not.toHaveProperty('creditCode');

  await openCheck(plan);
  await openDocuments(page);
  // Ionic's own method opens the row's options, which spares the test a swipe.
  await issued(page).evaluate((row: HTMLIonItemSlidingElement) => row.open('end'));
  await issued(page).getByText('删除').click();
  await expect(page.locator('offical-add')).toContainText('当前无问题记录');
});

test('editing the server’s documents changes only what was edited', async ({ page, station }) => {
  const { documents, categories } = station.data;
  const id = `document-${FILLED}-2`;
  const type = LibraryCategoryType.DutySubject;
  // The additional category must exist before the app loads its data, because the document below
  // refers to its library `Z0301`.
  categories.push({
    id: 'Z03',
    name: '其他单位',
    type,
    flags: 1,
    libraries: [{ id: 'Z0301', name: '分包单位', type, flags: 1, tags: '2' }],
  });
  // The document gets values that the form might not offer, such as a problem called `gone` and a
  // check type that is no longer in use. They have to survive editing. The types come out as `1`
  // and `1000`.
  const before = documents.save({
    id,
    unitTypeId: 'Z0301',
    unitTypeName: '分包单位',
    recordObject: '分包单位',
    warning: 2,
    warningTime: '长期',
    grade: 99,
    singleGroup: 5,
    screStandard: '7',
    citySysdeduct: '3',
    termValidity: 12,
    problemId: 'gone',
    problems: ['gone', 'C01-02'].map((problemId) => ({ bid: id, problemId })),
    supervisorTypes: ['日常检查', '已停用的检查'].map((extendValue, index) => ({
      type: String(index * 999 + 1),
      extendValue,
      supervisionId: id,
    })),
  });
  const plan = await enterCheck(page, station, 'filled');
  await openDocuments(page);
  await issued(page).filter({ hasText: '责令停工通知书' }).click();
  await expect(formLine(page, '警示')).toContainText('红色警示长期');
  // This is the one field that is edited in the stop-work order.
  await formInput(page, '停工范围').fill('全部作业面');
  await saveDocument(page);

  await issued(page).filter({ hasText: '责令整改通知书(预警)' }).click();
  const sheet = chooser(page, '整改时限');
  await formLine(page, '整改时限').click();
  await sheet.getByPlaceholder('其他').click();
  await sheet.getByPlaceholder('其他').fill('10');
  // The 10 is typed but cancelled, so confirming the reopened sheet has to give the former 7 days.
  await sheet.getByRole('button', { name: '取消' }).click();
  await expect(sheet).toBeHidden();
  await formLine(page, '整改时限').click();
  await sure(sheet);
  await expect(sheet).toBeHidden();
  // The `\D` makes sure that no digit precedes the 7, so 17 days wouldn't pass.
  await expect(formLine(page, '整改时限')).toHaveText(/\D7天/);
  await formLine(page, '签发日期').click();
  // The date is confirmed unchanged. The class marks the picker as ready, and a click before that
  // could come too early.
  await sure(page.locator('ion-datetime.datetime-ready'));
  await expect(page.locator('ion-datetime')).toHaveCount(0);
  await saveButton(page).click();
  await expect(page.locator('order-rectification')).toHaveCount(0);
  await expect(issued(page)).toHaveCount(4);

  await send(plan);
  // `toEqual` compares the whole record with `before`, so a value the form dropped or rewrote
  // would fail here. Besides the edited field, only `isFinish` may differ.
  expect(documents.get(id)).toEqual({ ...before, stoppageScope: '全部作业面', isFinish: false });
  expect(documents.get(`document-${FILLED}-8`)).toMatchObject({ type: 8, warning: 1, rectificationTerm: 7, unitTypeName: '施工单位' });
});

test('an item that was cited lately is asked about, except in a stop-work order', async ({ page, station }) => {
  const cited = { clause: '第二十三条', item: '施工单位未配备足够的专职安全生产管理人员' };
  await enterCheck(page, station, 'new');
  await openDocuments(page);
  await beginDocument(page, '责令整改通知书');
  const item = await findItem(page, cited);
  // Filtering by text makes sure that this question is meant and not another dialog.
  const question = page.getByRole('alertdialog').filter({ hasText: '最近30天内已就该问题下发过质量或安全执法文书，是否继续下发？' });
  await item.click();
  await question.getByRole('button', { name: '否' }).click();
  await expect(question).toHaveCount(0);
  await expect(formLine(page, '存在问题')).not.toContainText('已选择');
  // Answering no leaves the item unchosen but still listed, so it can be clicked again and
  // confirmed.
  await item.click();
  await question.getByRole('button', { name: '是' }).click();
  await expect(formLine(page, '存在问题')).toContainText('已选择1项');
  // The first form is cancelled, so the next one starts without a saved order.
  await topPage(page).getByRole('button', { name: '取消' }).click();

  await beginDocument(page, '责令停工通知书');
  await (await findItem(page, cited)).click();
  // The question isn't answered here, so the item can only count as chosen if it was taken at
  // once.
  await expect(formLine(page, '存在问题')).toContainText('已选择1项');
});
