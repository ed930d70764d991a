/*
 * Drives the machine and hazardous-work forms of an on-site check and compares what the phone
 * shows with what the station receives. Most tests go on site with a plan, change records on
 * nested pages, step back to the check, sync, and then read the request bodies. The last two
 * differ: one fills the disk and looks at what stays on the screen, the other kills the app, has a
 * transfer refused and counts the records that arrived. Small helpers for rows, radios and pages
 * are shared, and they work on the locator they are given, so a test must have the right page open
 * first.
 */
import type { Locator, Page } from '@playwright/test';
import { day } from '../../server/support/dates';
import { openCheck, openPlans, sure, sync } from '../support/check';
import { answer, pickDay, stopRun, told } from '../support/dialogs';
import {
  machineNumber,
  newFiling,
  noteMachine,
  openHazard,
  openHazards,
  openMachine,
  openMachines,
  saveMachine,
  saveSupervision,
} from '../support/equipment';
import { backTo, formRow, reach } from '../support/forms';
import { expect, message, test } from '../support/journey';
import { fillDisk, killAndRestart, pressBack, regainNetwork } from '../support/phone';
import { MISSING_STAFF, registerProblem } from '../support/problems';
import { bodiesSent, refuse } from '../support/requests';
import { FRESH_PLAN, goOnSite, returnAndSync } from '../support/site';

/**
 * Written as rgb() because toHaveCSS compares computed styles. RED belongs to KS-3 while its
 * editor shows 超期, and BLUE is what it turns to once a demolition date is stored.
 */
const [BLUE, ORANGE, RED] = ['rgb(16, 142, 233)', 'rgb(255, 165, 0)', 'rgb(255, 0, 0)'];
const DAY = expect.stringMatching(/^\d{4}-\d\d-\d\d$/);

const rowsOf = (place: Locator) => place.locator('tbody tr');
const deleteIcons = (place: Locator) => place.getByRole('button', { name: '删除' });
/**
 * Exact, because 同意 is also part of 不同意 and would match both radios.
 */
const choose = (form: Locator, name: string) => form.getByRole('radio', { name, exact: true }).click();

/**
 * The form is the tag of the page that has to open, and it cannot be told from the name: 备案监督
 * leads to add-record for a filing just made here, but to check-record for the one of 报告厅高支模.
 */
const openRecord = (page: Page, name: string, form: string) =>
  reach(page, form, () => page.locator('library-detail').getByRole('button', { name }).click());

async function setStatus(work: Locator, status: string): Promise<void> {
  await formRow(work, '状态').click();
  await work.page().getByRole('radio', { name: status }).click();
  // The sheet has to be gone before the next step, or it could still cover the page.
  await expect(work.page().locator('answer-sheet ion-modal')).toBeHidden();
  await expect(formRow(work, '状态')).toContainText(status);
}

async function openJackings(editor: Locator): Promise<Locator> {
  await formRow(editor, '顶升加节').click();
  // The list of jackings is looked up on the page, since it is not part of the editor that opens
  // it.
  return editor.page().locator('device-add');
}

async function addJacking(jackings: Locator, unit: string): Promise<void> {
  await jackings.getByRole('button', { name: '添加' }).click();
  // The button that opens the dialog and the one that confirms it are both called 添加, so the
  // second is searched for inside the dialog.
  const dialog = jackings.getByRole('dialog', { name: '添加顶升加节记录' });
  await dialog.getByLabel('顶升加节单位').fill(unit);
  await pickDay(jackings.page(), formRow(dialog, '顶升加节时间'), '确定');
  await dialog.getByRole('button', { name: '添加' }).click();
}

async function backToCheck(page: Page): Promise<void> {
  await backTo(page, 'danger-library-list');
  await backTo(page, 'daily-supervise');
}

test('only what 确定 has stored of a machine is shown and sent', async ({ page, station }) => {
  const plan = await goOnSite(page, station);
  const list = await openMachines(page);
  for (const [index, colour] of [BLUE, RED, RED, ORANGE, BLUE].entries())
    await expect(machineNumber(page, `KS-${index + 1}`)).toHaveCSS('color', colour);

  // Runs twice. The first round is left without saving, so the second has to find 0条记录 and no date
  // again; anything left over from the first would fail these opening checks.
  const demolish = async () => {
    const editor = await openMachine(page, 'KS-3');
    await expect(editor.getByText('超期')).toBeVisible();
    await expect(formRow(editor, '顶升加节')).toContainText('0条记录');
    await pickDay(page, '拆除时间', '取消');
    // The whole text is compared, so the bare label means that 取消 has left no date behind.
    await expect(formRow(editor, '拆除时间')).toHaveText('拆除时间');
    await pickDay(page, '拆除时间', '确定');
    const jackings = await openJackings(editor);
    await expect(jackings).toContainText('当前无设备记录');
    await addJacking(jackings, '误填');
    await addJacking(jackings, '安装二队');
    // Deletes 误填, the first of two entries, so that a deletion of the wrong row would show in the
    // next check.
    await deleteIcons(jackings).first().click();
    await answer(page, '删除该数据？', '确定');
    await expect(rowsOf(jackings)).toHaveText([`${day()}安装二队`]);
    await jackings.getByRole('button', { name: '返回' }).click();
    await expect(jackings).toBeHidden();
    await expect(formRow(editor, '顶升加节')).toContainText('1条记录');
  };
  await demolish();
  // Goes back without saveMachine: KS-3 has to stay red although a date and a jacking were
  // entered.
  await backTo(page, 'device-use-list');
  await expect(machineNumber(page, 'KS-3')).toHaveCSS('color', RED);
  await demolish();
  await saveMachine(page);
  await expect(machineNumber(page, 'KS-3')).toHaveCSS('color', BLUE);
  await expect(rowsOf(list).nth(2)).toContainText(day());
  await backTo(page, 'daily-supervise');
  await returnAndSync(plan);

  const demolished = { demolitionTime: day(), unit: [{ dsjJ_Time: day(), dsjJ_Unit: '安装二队', new: true }] };
  // One request carries all five machines. An empty object matches any object, so the contents are
  // compared for KS-3 alone, the third, while the array still has to have five elements.
  expect(bodiesSent(station, '/equipment/')).toMatchObject([[{}, {}, demolished, {}, {}]]);
  await openCheck(plan);
  await openMachines(page);
  const jackings = await openJackings(await openMachine(page, 'KS-3'));
  await expect(rowsOf(jackings)).toHaveCount(1);
  // Before the sync the same entry could be deleted; once sent, it is shown without the icon.
  await expect(deleteIcons(jackings)).toHaveCount(0);
});

test('a filing is added to a hazardous work, refused and sent', async ({ page, station }) => {
  // Adds a time of day to the station's dates before the phone fetches them. DAY further down
  // accepts a bare date, so the app has to send the day without the time.
  for (const work of station.data.riskConstructions.rows) work.registrationTime += 'T09:30:00+08:00';
  const plan = await goOnSite(page, station);
  const list = await openHazards(page);
  await expect(rowsOf(list).getByRole('button')).toHaveText(['地下室基坑开挖与支护', '报告厅高支模', '1号塔式起重机安装']);
  const work = await openHazard(page, '1号塔式起重机安装');
  await formRow(work, '状态').click();
  await page.getByRole('radio', { name: '施工中' }).click();
  await saveSupervision(await newFiling(page));
  await expect(rowsOf(work).getByRole('cell')).toHaveText(['备案监督', day(), '', '']);

  const form = await openRecord(page, '备案监督', 'add-record');
  await choose(form, '不同意');
  // More than one row matches 监督日期; the last one ends up as superviseDate2 in the request.
  await pickDay(page, formRow(form, '监督日期').last(), '确定');
  await saveSupervision(form);
  // A second filing is added and deleted before the sync, so it must not show up among the bodies
  // sent. The row that remains has to be the refused one.
  await saveSupervision(await newFiling(page));
  await deleteIcons(work).nth(1).click();
  await expect(rowsOf(work)).toHaveText([/不同意备案/]);
  await backTo(page, 'danger-library-list');
  await expect(rowsOf(list).nth(2)).toContainText('施工中');
  await backTo(page, 'daily-supervise');
  await returnAndSync(plan);

  const patched = { name: '1号塔式起重机安装', status: 2, registrationTime: DAY, estimateConstructionTime: DAY };
  expect(bodiesSent(station, '/RiskConstruction')).toMatchObject([[patched]]);
  // A refusal goes out as conclusion2 2 with no completion time, whereas the consent in the next
  // test sets recordCompletionTime to the day.
  const refused = { type: 1, conclusion2: 2, superviseDate2: day(), recordCompletionTime: null, supervisorId1: '1001' };
  expect(bodiesSent(station, '/GreaterRiskSupervise')).toMatchObject([[refused]]);
});

test('a decision names each supervisor once, and is settled when it has been sent', async ({ page, station }) => {
  const plan = await goOnSite(page, station);
  const openFiling = async () => {
    await openHazards(page);
    await openHazard(page, '报告厅高支模');
    return openRecord(page, '备案监督', 'check-record');
  };
  const form = await openFiling();
  const supervisors = formRow(form, '监督人');
  await expect(supervisors).toHaveText('监督人李工');
  const people = page.locator('select-list');
  // The first round adds 王工 to 李工, the second confirms the list untouched. Both have to end with
  // 李工,王工, so reopening the list neither repeats nor drops a name.
  for (const taps of [['监督二组', '王工'], []]) {
    await supervisors.click();
    for (const text of taps) await people.locator('ion-item', { hasText: text }).click();
    await sure(people);
    await expect(people).toBeHidden();
    await expect(supervisors).toHaveText('监督人李工,王工');
  }
  await choose(form, '同意');
  await pickDay(page, '监督日期', '确定');
  await expect(rowsOf(await saveSupervision(form))).toHaveText([`备案监督${day()}同意备案`]);
  await openRecord(page, '备案监督', 'check-record');
  // Until it is sent, the decision can be reopened with its radios and still has 同意 chosen.
  await expect(form.getByRole('radio', { checked: true })).toHaveText('同意');
  await backTo(page, 'library-detail');
  await backToCheck(page);
  await returnAndSync(plan);

  await openCheck(plan);
  await openFiling();
  await expect(form).toContainText('是否同意备案同意监督人李工,王工');
  // After the sync the decision is plain text, with no radio left to change it.
  await expect(form.getByRole('radio')).toHaveCount(0);
  expect(bodiesSent(station, '/GreaterRiskSupervise')).toMatchObject([[{ supervisorId2: '1001,1002', recordCompletionTime: day() }]]);
});

test('an acceptance of the server is corrected, and a work goes out only when it was changed', async ({ page, station }) => {
  const plan = await goOnSite(page, station);
  await openHazards(page);
  const work = await openHazard(page, '地下室基坑开挖与支护');
  const form = await openRecord(page, '验收程序监督', 'add-record');
  await formRow(form, '监督意见').click();
  await page.getByText('现场与方案基本相符').click();
  await choose(form, '不合法');
  await saveSupervision(form);
  await expect(rowsOf(work)).toHaveText([/验收程序不合法/, /同意备案/]);
  // Leaves with the phone's own back key instead of the button on the page.
  await reach(page, 'danger-library-list', () => pressBack(page));
  const other = await openHazard(page, '报告厅高支模');
  // No confirmation follows: a status is stored on leaving the work, which is also where a full
  // disk is reported.
  await setStatus(other, '已完工');
  await reach(page, 'danger-library-list', () => pressBack(page));
  await expect(rowsOf(page.locator('danger-library-list')).filter({ hasText: '报告厅高支模' })).toContainText('已完工');
  await backTo(page, 'daily-supervise');
  await returnAndSync(plan);

  // No date is entered in this test, so the completion time has to be the one the record already
  // had, not today.
  const corrected = { supervisionOpinion: '现场与方案基本相符，责令整改，下发预警通知书', conclusion2: 2, recordCompletionTime: day(40) };
  expect(bodiesSent(station, '/GreaterRiskSupervise')).toMatchObject([[corrected]]);
  // 地下室基坑开挖与支护 was opened and one of its records corrected, yet the work itself stayed as it was
  // and must not be sent.
  expect(bodiesSent(station, '/RiskConstruction')).toMatchObject([[{ name: '报告厅高支模', status: 4 }]]);
});

test('a full disk keeps a form open, and is told on leaving a work', async ({ page, station }) => {
  await goOnSite(page, station);
  await openHazards(page);
  const work = await openHazard(page, '报告厅高支模');
  const form = await newFiling(page);
  await form.getByLabel('监督意见').fill('方案待补充');
  await fillDisk(page);
  // Presses the plain confirm button, because here the form is expected to stay open with its
  // text.
  await sure(form);
  await told(page, '数据保存失败');
  await expect(form.getByLabel('监督意见')).toHaveValue('方案待补充');
  await backTo(page, 'library-detail');
  await setStatus(work, '已完工');
  await backTo(page, 'danger-library-list');
  await expect(message(page)).toContainText('数据保存失败');
  // The list shows what is stored, not the status that could not be saved.
  await expect(rowsOf(page.locator('danger-library-list')).filter({ hasText: '报告厅高支模' })).not.toContainText('已完工');
});

test('entries outlive a kill and a failed transfer, and arrive once', async ({ page, station }) => {
  await goOnSite(page, station);
  await registerProblem(page, { ...MISSING_STAFF, photo: false });
  await noteMachine(page, 'KS-1', '附着螺栓已复紧');
  await openHazards(page);
  await openHazard(page, '1号塔式起重机安装');
  const form = await newFiling(page);
  await form.getByLabel('监督意见').fill('方案待补充');
  await saveSupervision(form);

  const restarted = await killAndRestart(page);
  const plan = await openPlans(restarted);
  await regainNetwork(restarted);
  // Refuses the machines alone, so other entries may have reached the station by the time the run
  // breaks off.
  await refuse(restarted, '**/routineSupervision/equipment/*');
  await plan.getByRole('button', { name: '同步' }).click();
  await stopRun(restarted);
  await expect(message(restarted)).toContainText('同步失败');
  await sync(plan);

  const { problems, equipment, riskSupervisions } = station.data;
  // A count of 0 would mean an entry lost in the kill, 2 one that the repeated sync has sent
  // again.
  expect(problems.filter(({ bid }) => bid === FRESH_PLAN)).toHaveLength(1);
  expect(equipment.filter(({ remark }) => remark === '附着螺栓已复紧')).toHaveLength(1);
  expect(riskSupervisions.filter(({ supervisionOpinion }) => supervisionOpinion === '方案待补充')).toHaveLength(1);
});
