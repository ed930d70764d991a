/*
 * These tests finish plans and check what the server stores and what remains on the device.
 * `download` brings the plans to the device, then `rowAction` opens a record and `approve`
 * confirms it, for most plans a second time in the chooser of related engineerings. Whether
 * `check` ran before decides the way: with entries on the device the record is
 * `daily-supervise-record`, without them it is `supervise-detail`, which is loaded from the
 * server.
 */
import type { Locator, Page } from '@playwright/test';
import { PlanStatus, PlanType } from '@api/records/plan.record';
import { planId } from '../../server/data/plans';
import type { Station } from '../../server/station';
import { rowAction } from '../support/dialogs';
import { expect, message, signIn, test } from '../support/journey';
import { atRest, fileNames } from '../support/phone';

const UNCHECKED = planId(PlanType.Daily, 'new');
const CHECKED = planId(PlanType.Daily, 'filled');
/** Came from a plan of another engineering. */
const COPY = planId(PlanType.Daily, 'copy');

/** Opens the list of plans and downloads some of them; gives their rows. */
async function download(page: Page, station: Station, ...ids: string[]): Promise<Locator[]> {
  const { plans } = station.data;
  // Two plans of one engineering would bear the same name.
  plans.save({ id: UNCHECKED, planName: '中心小学教学楼（未检查）' });
  // The names must be set before signing in, as the rows are found by them. `save` gets just the
  // id and the name, and the tests rely on the other fields, such as the status, staying as they
  // were.
  plans.save({ id: CHECKED, planName: '中心小学教学楼（已检查）' });
  await signIn(page);
  await page.getByRole('button', { name: '日常监督' }).click();
  const rows = ids.map((id) => page.locator('problem-plan-list ion-item-sliding', { hasText: plans.get(id)!.planName }));
  // All downloads are started before the first is waited for. The sync button marks a row as
  // downloaded.
  for (const row of rows) await row.getByRole('button', { name: '下载' }).click();
  for (const row of rows) await expect(row.getByRole('button', { name: '同步' })).toBeVisible({ timeout: 30_000 });
  // The rows come in the order of `ids`, which the callers rely on when they take them apart.
  return rows;
}

/** Saves the check as it was found, which makes it an entry of this device. */
async function check(page: Page, row: Locator): Promise<void> {
  await row.locator('button.text').click();
  await page.getByRole('button', { name: '确定' }).click();
  // The form must have closed before the caller can use the row's menu.
  await expect(page.locator('daily-supervise')).toHaveCount(0);
}

/**
 * The record and the chooser both have a button of this name, so callers pass the element to
 * search in, not the whole page.
 */
const approve = (page: Locator) => page.getByRole('button', { name: '完成计划' }).click();

/** The engineerings that have got one. */
const copies = (station: Station) =>
  station.data.plans.filter(({ relationPlanId }) => relationPlanId === CHECKED).map(({ engineeringId }) => engineeringId);

test('a checked plan is finished through its record sheet, and for two sister engineerings too', async ({ page, station, context }) => {
  const { plans, projects } = station.data;
  const plan = plans.get(CHECKED)!;
  // Sisters are the other engineerings under the same project; the plan's own one is left out.
  const sisters = projects.filter(({ id, parentId }) => parentId === plan.projectId && id !== plan.engineeringId);
  const [checked, other] = await download(page, station, CHECKED, COPY);
  await check(page, checked);

  // This runs twice, once into the failure and once to the end, and starts from the row each time.
  // A failed attempt must therefore leave the plan in the list and its menu usable.
  const finish = async () => {
    await rowAction(checked, '完成');
    const sheet = page.locator('daily-supervise-record');
    await expect(sheet).toContainText('加强临边洞口防护，及时清理作业面。');
    await approve(sheet);
    const chooser = page.locator('related-chooser');
    for (const { name } of sisters) await chooser.getByRole('checkbox', { name }).click();
    await approve(chooser);
  };

  // `times: 1` makes just the first request for this plan fail; the second attempt reaches the
  // server.
  await page.route(`**/Business/Plan/${CHECKED}`, (route) => route.fulfill({ status: 500 }), { times: 1 });
  await finish();
  await expect(message(page)).toContainText('计划完成失败');
  expect(plans.get(CHECKED)?.status).toBe(PlanStatus.Open);

  // Meanwhile a colleague has finished it for one of the two.
  plans.save({ ...plan, id: 'copy-of-a-colleague', engineeringId: sisters[0].id, relationPlanId: CHECKED });
  await finish();
  await expect(checked).toBeHidden();
  // The failed request was answered by the route and never reached the station, so a single PATCH
  // is expected although the plan was confirmed twice.
  const patches = station.requests.filter(({ path, method }) => method === 'PATCH' && path.includes('/Business/Plan'));
  expect(patches.map(({ body }) => body)).toEqual([
    { projectId: plan.projectId, engineeringId: plan.engineeringId, status: PlanStatus.Finished },
  ]);
  // The first sister has the colleague's copy and the second gets hers from the app. A repeated
  // copy would show up as a third entry.
  expect(copies(station)).toEqual(sisters.map(({ id }) => id));
  // The device's files for the plan may be deleted after its row disappears, hence the polling.
  await expect.poll(async () => (await fileNames(page)).filter((name) => name.includes(CHECKED))).toEqual([]);

  // Offline, the reopened list has to come from the device. It shows that the finished plan was
  // removed there and the other one kept.
  await context.setOffline(true);
  await page.getByRole('button', { name: '返回' }).click();
  await page.getByRole('button', { name: '日常监督' }).click();
  await expect(other).toBeVisible();
  await expect(checked).toBeHidden();
});

test('without entries here a plan is finished as the server has it, but not before it was checked', async ({ page, station }) => {
  const { plans, routines } = station.data;
  // The prepared data may already contain copies, so the end is compared with this list instead of
  // an empty one.
  const copiesBefore = copies(station);
  const [unchecked, checked] = await download(page, station, UNCHECKED, CHECKED);
  const record = page.locator('supervise-detail');
  const chooser = page.locator('related-chooser');

  await rowAction(unchecked, '完成');
  await expect(record).toContainText('李工,王工');
  await approve(record);
  // Going back from the chooser returns to the record, which can be approved again.
  await chooser.getByRole('button', { name: '返回' }).click();
  await approve(record);
  await approve(chooser);
  // The refusal comes after the chooser has been confirmed, and the plan has to remain open.
  await expect(message(page)).toContainText('完成计划时请填写完整信息');
  expect(plans.get(UNCHECKED)?.status).toBe(PlanStatus.Open);

  // A colleague goes on with the check after this device has fetched the plan.
  routines.save({ id: CHECKED, remark: '复工后再查' });
  await rowAction(checked, '完成');
  // The remark was changed after the download, so seeing it proves that the record was read from
  // the server and not from the device's copy.
  await expect(record).toContainText('复工后再查');
  await approve(record);
  await approve(chooser);
  await expect(checked).toBeHidden();
  expect(plans.get(CHECKED)?.status).toBe(PlanStatus.Finished);
  expect(routines.get(CHECKED)).toMatchObject({ remark: '复工后再查', isFinish: true });
  // Nothing was ticked in the chooser, so no sister may have received a copy.
  expect(copies(station)).toEqual(copiesBefore);
});

test('before a daily check goes out, its documents are counted; its file can be looked at and kept', async ({ page, station }) => {
  const { plans, documents } = station.data;
  // The two documents of type 1 give 责令整改通知书2份 and the one of type 4 gives 不良行为认定书1份. The document
  // of type 8 raises none of the counts in the question.
  for (const type of [1, 1, 4, 8] as const) {
    // The number of rows grows with each save, which gives every copy an id of its own.
    documents.save({ ...documents.rows[0], id: `own-${documents.rows.length}`, bid: COPY, type });
  }
  const [copy] = await download(page, station, COPY);
  await check(page, copy);
  await rowAction(copy, '完成');
  const sheet = page.locator('daily-supervise-record');
  await expect(sheet).toContainText('责令整改通知书2份');

  // No button of the sheet leads there yet.
  await atRest(page);
  // `ng.getComponent` is Angular's debugging access and exists only in development builds.
  await sheet.evaluate((element) => (window as any).ng.getComponent(element).DailySuperviseRecordDownload());
  const preview = page.locator('DailySuperviseRecordDownload');
  // A ratio of 0.95 demands that nearly the whole page fits on the screen, not just a part of it.
  await expect(preview.locator('canvas')).toBeInViewport({ ratio: 0.95 });
  // The wait starts before the click and is awaited after it, because a download that begins at
  // once could otherwise be missed.
  const kept = page.waitForEvent('download');
  await preview.getByRole('button', { name: '下载' }).click();
  expect((await kept).suggestedFilename()).toBe('监督记录表.pdf');
  await preview.getByRole('button', { name: '返回' }).click();

  const question = page.getByRole('alertdialog');
  await approve(sheet);
  await expect(question).toContainText(
    '此工程本次检查任务即将发放以下文书：责令整改通知书2份，责令停工通知书0份，不良行为认定书1份，是否完成检查计划？',
  );
  // Cancelling leaves the plan open and the sheet in place, so the same sheet can be approved
  // again.
  await question.getByRole('button', { name: '取消' }).click();
  await expect(question).toBeHidden();
  expect(plans.get(COPY)?.status).toBe(PlanStatus.Open);
  await approve(sheet);
  await question.getByRole('button', { name: '确定' }).click();
  await expect(copy).toBeHidden();
  expect(plans.get(COPY)?.status).toBe(PlanStatus.Finished);
});

test('a record that is asked for again after the network has failed shows its photos too', async ({ page, station }) => {
  const [checked] = await download(page, station, CHECKED);
  // The plan is already downloaded, but this record needs the server, so blocking the API now
  // makes just the record fail.
  await page.route('**/api/**', (route) => route.abort());
  await rowAction(checked, '完成');
  const record = page.locator('supervise-detail');
  await expect(record).toContainText('加载失败');
  // `toBeAttached` asks for the text to be in the page, whether or not it is visible.
  await expect(record.getByText('网络异常，请检查')).toBeAttached();

  await page.unroute('**/api/**');
  await record.getByRole('button', { name: '重试' }).click();
  await expect(record.getByRole('button', { name: '完成计划' })).toBeVisible();
  // The retry has to load the photos along with the record itself.
  await expect(record.getByRole('heading', { name: '现场照片' })).toBeVisible();
});
