/*
 * Journeys through the review of earlier problems: a plan is taken along, its problems are decided
 * on, often offline, and the result is synced or approved. Decisions are made on the page of a
 * problem, or for all at once in the list, and checked there as well as in the requests and data
 * of the station. `written` empties the station's log as it reads, so a call just before a sync
 * marks the point from which the next call counts. Most steps depend on the page being on top,
 * which is why the tests go back explicitly between plan list, review, problem list and problem.
 */
import type { Locator, Page } from '@playwright/test';
import { PlanStatus, PlanType } from '@api/records/plan.record';
import type { ProblemRecord } from '@api/records/problem.record';
import { planId } from '../../server/data/plans';
import { UNDER_REVIEW } from '../../server/data/reviews';
import type { Station } from '../../server/station';
import { chooser, makePlan, openPlans, sure, sync, takeAlong } from '../support/check';
import { back, expect, message, signIn, test, topPage } from '../support/journey';
import { fillDisk, killAndRestart, loseNetwork, useCamera, regainNetwork } from '../support/phone';
import {
  approve,
  conclude,
  decide,
  decideOn,
  openApproval,
  openProblem,
  openProblems,
  openReview,
  problemRows,
  reviewLine,
} from '../support/review';

const REVIEW = planId(PlanType.Review, 'new');
const { order, finding, rectified, overdue } = UNDER_REVIEW;

const download = (page: Page, station: Station) => takeAlong(page, station, PlanType.Review, 'new');
/**
 * The row is found by the position of the id among the values of `UNDER_REVIEW`, so their order
 * has to match the list. An id that is not among them gives -1, which `nth` takes as the last row.
 */
const row = (page: Page, id: string) => problemRows(page).nth(Object.values(UNDER_REVIEW).indexOf(id));
/**
 * Counts only pictures that have loaded, so a broken or pending one does not pass as a photo.
 */
const photos = (place: Locator) => place.getByRole('button', { name: /^照片\d/ }).locator('.img-loaded');
const feedback = (page: Page) => topPage(page).locator('feedback-area');
const offered = (page: Page) => topPage(page).locator('decision-bar').getByRole('button');

/**
 * Meant for a feedback area without photos, since it waits for exactly one.
 */
async function takePhoto(page: Page): Promise<void> {
  await feedback(page).getByRole('button', { name: '拍照' }).click();
  await useCamera(page);
  await expect(photos(feedback(page))).toHaveCount(1);
}

/**
 * From the list of problems over the review to the list of plans.
 */
async function backToList(page: Page): Promise<void> {
  await back(page);
  await back(page);
}

/** What the app has written to the station since the last call, by the last word of each address. */
function written(station: Station): { to: string; body: any }[] {
  return station.requests
    .splice(0)
    .filter(({ method, path }) => method !== 'GET' && !path.endsWith('/token'))
    .map(({ path, body }) => ({ to: path.split('/').at(-1)!, body }));
}

/** A sync without unsent work fetches the plan afresh, and says nothing. */
async function fetchAgain(plan: Locator): Promise<void> {
  // Set up before the tap so that a quick answer is not missed.
  const asked = plan.page().waitForResponse(/ProjectDocuments/);
  await plan.getByRole('button', { name: '同步' }).click();
  await asked;
  await expect(plan.getByRole('button', { name: '同步' })).toBeVisible({ timeout: 30_000 });
}

test('a review is carried out without a network, and sent once', async ({ page, station }) => {
  const plan = await download(page, station);
  await loseNetwork(page);
  await openReview(plan);
  await expect(reviewLine(page, '问题清单')).toContainText('4个问题');
  await topPage(page).getByRole('button', { name: '工程详情' }).click();
  await expect(topPage(page)).toContainText('Havrel第三建筑工程有限公司');
  await back(page);
  await reviewLine(page, '现场照片').click();
  await expect(topPage(page).getByText('暂无数据')).toBeVisible();
  await back(page);
  // The record is still incomplete, so confirming must bring the message and keep the review open.
  await sure(topPage(page));
  await expect(message(page)).toContainText('填写完整信息');

  await openProblems(page);
  await openProblem(row(page, rectified));
  await expect(photos(topPage(page).locator('problem-facts'))).toHaveCount(1);
  await topPage(page).getByRole('button', { name: '问题位置' }).click();
  await expect(topPage(page).locator('ion-title')).toHaveText('原位标注');
  await expect(topPage(page).locator('.leaflet-marker-icon')).toBeInViewport();
  await back(page);
  // What can be decided depends on the problem: this one offers two ways, the one with the 不良行为认定书
  // further down only to be closed.
  await expect(offered(page)).toHaveText(['退回整改', '确认整改完成']);
  await takePhoto(page);
  await decide(page, '退回整改', '仍未整改');
  await expect(photos(feedback(page))).toHaveCount(1);
  await back(page);

  await openProblem(row(page, finding));
  await expect(topPage(page)).toContainText('不良行为认定书');
  await expect(offered(page)).toHaveText(['关闭问题']);
  await decide(page, '关闭问题');
  await expect(feedback(page).getByRole('textbox')).toBeDisabled();
  await back(page);
  await expect(problemRows(page).filter({ hasText: '已关闭' })).toContainText([station.data.documents.get(finding)!.code!]);
  // One problem only: the other was sent back for rectification, which does not close it.
  await expect(topPage(page).getByText('已关闭')).toHaveCount(1);
  await back(page);
  await conclude(page);

  await regainNetwork(page);
  // Throws away what was logged so far, so that the comparison holds the sync alone.
  written(station);
  await sync(plan);
  const sent = written(station);
  // The order counts: documents, problems, the record, the links between problems and review, and
  // the photo last. Closing is sent as status 4, sending back as status 1. The photo's group is
  // read from the log entry in the second request, so a file that belongs to no entry would fail.
  expect(sent).toMatchObject([
    { to: 'PatchProblemDocumentRecoreds', body: [{ id: finding, status: 4 }] },
    {
      to: 'PatchProblemRecoreds',
      body: [{ id: rectified, status: 1, logs: [{ status: 1, remark: '仍未整改', problemRecoredId: rectified }] }],
    },
    { to: 'routine', body: { planId: REVIEW, status: 1, isFinish: false, checkTime: expect.stringMatching(/T[\d:]{8}\+08:00$/) } },
    {
      to: 'PatchProblemRecoredsShips',
      body: [rectified, finding].map((problemRecordId) => ({ problemRecordId, bid: REVIEW, bizType: 64 })),
    },
    { to: 'files', body: { group: (sent[1].body as ProblemRecord[])[0].logs![0].groupId } },
  ]);

  // Nothing may be left to send after the first sync, so the second only reads.
  await fetchAgain(plan);
  expect(written(station)).toEqual([]);
});

test('a decision can be taken back, and one that stands outlives the closing of all', async ({ page, station }) => {
  const plan = await download(page, station);
  await openReview(plan);
  await openProblems(page);
  await openProblem(row(page, rectified));
  // The last of the two offers is 确认整改完成. Taking it back must bring both offers again, also when
  // the problem is opened anew.
  await offered(page).last().click();
  await topPage(page).getByRole('button', { name: '撤销操作' }).click();
  await expect(offered(page)).toHaveCount(2);
  await back(page);
  await openProblem(row(page, rectified));
  await expect(offered(page)).toHaveText(['退回整改', '确认整改完成']);
  await takePhoto(page);
  await decide(page, '确认整改完成', '防护已到位');
  await back(page);

  await topPage(page).getByRole('button', { name: '一键关闭' }).click();
  await expect(topPage(page).getByText('已关闭')).toHaveCount(4);
  // Closing all came after this decision and must not replace its remark or its photo.
  await openProblem(row(page, rectified));
  await expect(feedback(page).getByRole('textbox')).toHaveValue('防护已到位');
  await expect(photos(feedback(page))).toHaveCount(1);
  await back(page);

  // Taking back the closing of all also takes back the decision made singly before it, so no
  // problem stays closed.
  await topPage(page).getByRole('button', { name: '一键撤销' }).click();
  await expect(topPage(page).getByText('已关闭')).toHaveCount(0);
  await backToList(page);
  written(station);
  await sync(plan);
  // Three requests for decisions still go out, all with empty lists, as nothing is decided any
  // more.
  expect(written(station).flatMap(({ to, body }) => (to.startsWith('Patch') ? [body] : []))).toEqual([[], [], []]);
});

test('a closed problem shows what its reviewer has given, and never the photos of the check as his', async ({ page, station }) => {
  // Finds the files whose group contains the problem's id, those of the check and of the reviewer
  // alike. The ids taken before the review are the ones that must remain at the end.
  const photosAtStation = () => station.data.files.filter(({ group }) => group.includes(rectified)).map(({ id }) => id);
  const ofCheck = photosAtStation();
  const plan = await download(page, station);
  await openReview(plan);
  await openProblems(page);
  await openProblem(row(page, rectified));
  await takePhoto(page);
  await decide(page, '确认整改完成', '防护已到位');
  await back(page);
  await topPage(page).getByRole('button', { name: '一键关闭' }).click();
  await expect(topPage(page).getByText('已关闭')).toHaveCount(4);

  // Starts and ends on the list of problems. It sets a problem decided by hand, with remark and
  // photo, against one closed along with all, whose feedback has to be empty and without buttons.
  const showsOwn = async () => {
    await openProblem(row(page, rectified));
    await expect(feedback(page).getByRole('textbox')).toHaveValue('防护已到位');
    await expect(photos(feedback(page))).toHaveCount(1);
    await expect(photos(topPage(page).locator('problem-facts'))).toHaveCount(1);
    await back(page);
    await openProblem(row(page, overdue));
    await expect(topPage(page).locator('decision-bar')).toContainText('该问题点已关闭');
    await expect(feedback(page).getByRole('textbox')).toHaveValue('');
    await expect(feedback(page).getByRole('button')).toHaveCount(0);
    await back(page);
  };
  await showsOwn();
  await backToList(page);
  await sync(plan);
  // The same view is checked twice after the sync: first from what the phone still has, then after
  // the plan was fetched afresh. The first refresh does nothing.
  for (const refresh of [async () => undefined, () => fetchAgain(plan)]) {
    await refresh();
    await openReview(plan);
    await openProblems(page);
    await showsOwn();
    await backToList(page);
  }

  // Who takes his own photo back takes none of the check.
  await openReview(plan);
  await openProblems(page);
  await openProblem(row(page, rectified));
  await photos(feedback(page)).click();
  await page.locator('.viewer-delete').click();
  await expect(photos(feedback(page))).toHaveCount(0);
  await back(page);
  await backToList(page);
  await sync(plan);
  // The reviewer's photo has gone from the station as well, while the check's files are the same
  // as before the review.
  expect(photosAtStation()).toEqual(ofCheck);
});

test('a decision without a record outlives the app and is sent; one that the device refuses is told', async ({ page, station }) => {
  await openReview(await download(page, station));
  await openProblems(page);
  await decideOn(row(page, order), '退回整改', '回复不完整');
  await backToList(page);

  // The restart gives a new page. Locators made from the former one belong to the page that is
  // gone, so the plan is looked up again.
  page = await killAndRestart(page);
  const plan = await openPlans(page, PlanType.Review);
  written(station);
  await sync(plan);
  // No `routine` among the three, since no record was ever entered; the decision and its link to
  // the review go out without one.
  expect(written(station)).toMatchObject([
    { body: [{ id: order, status: 1, description: '回复不完整' }] },
    { to: 'PatchProblemRecoreds', body: [] },
    { body: [{ problemRecordId: order }] },
  ]);

  await fetchAgain(plan);
  await openReview(plan);
  await expect(reviewLine(page, '问题清单')).toContainText('4个问题');

  await openProblems(page);
  await openProblem(row(page, order));
  await expect(message(page)).toHaveCount(0);
  // The disk is filled only now, with the problem already open, so that it is the saving of the
  // decision that fails.
  await fillDisk(page);
  await topPage(page).getByRole('button', { name: '关闭问题' }).click();
  await expect(message(page)).toContainText('数据保存失败');
});

test('a completion that fails keeps everything, and the finished review is read from the station', async ({ page, station }) => {
  const { plans, documents } = station.data;
  const plan = await download(page, station);
  await openReview(plan);
  await openProblems(page);
  await decideOn(row(page, finding), '关闭问题');
  await decideOn(row(page, rectified), '退回整改');
  await back(page);
  await conclude(page);

  // Only the part of the description before the first `+` is shown, with a number in front: `a+b`
  // becomes `1、a`. The one line expected is the closed problem; the one sent back does not count
  // as rectified.
  const line = `1、${documents.get(finding)!.problemDescription!.split('+')[0]}`;
  const rectifiedLines = (sheet: Locator) => sheet.locator('sheet-section', { hasText: '已整改内容' }).locator('sheet-text');
  const sheet = await openApproval(plan);
  await expect(rectifiedLines(sheet)).toHaveText([line]);
  await expect(sheet.getByRole('button', { name: 'PDF' })).toHaveCount(0);
  // Fails the request for the plan itself, once. The plan has to stay open and the sheet has to
  // show the same content when opened again.
  await page.route(`**/Business/Plan/${REVIEW}`, (route) => route.fulfill({ status: 500 }), { times: 1 });
  await approve(sheet, '计划完成失败');
  expect(plans.get(REVIEW)!.status).toBe(PlanStatus.Open);

  await expect(rectifiedLines(await openApproval(plan))).toHaveText([line]);
  // The locator from the first opening serves again, as it finds the sheet that is open now.
  await approve(sheet);
  await expect(plan).toHaveCount(0);
  await topPage(page).getByText('已完成').click();
  await topPage(page)
    .locator('ion-item', { hasText: plans.get(REVIEW)!.planName })
    .getByRole('button', { name: '查看详情' })
    .click();
  await expect(rectifiedLines(topPage(page))).toHaveText([line]);
  await expect(topPage(page)).toContainText(/复查结论\s*合格/);
  await topPage(page).getByRole('button', { name: 'PDF' }).click();
  await expect(topPage(page).locator('canvas').first()).toBeVisible({ timeout: 30_000 });

  await loseNetwork(page);
  await page.reload();
  await openPlans(page, PlanType.Review);
  await expect(topPage(page).locator('ion-title')).toHaveText('复查监督');
  // Waits until loading has ended, or the missing row could merely mean that the list has not come
  // yet. Offline after a reload, the finished plan must not return from what the phone keeps.
  await expect(topPage(page).locator('ion-spinner')).toHaveCount(0);
  await expect(plan).toHaveCount(0);
});

test("without a record here, the station's present one is approved and sent", async ({ page, station }) => {
  const { plans, problems, routines } = station.data;
  const plan = await download(page, station);
  // Neither the phone nor the station has a usable record yet, so the approval is turned down.
  await approve(await openApproval(plan), '完成计划时请填写完整信息');

  // Written straight into the station after the download, so the phone can learn of it only by
  // asking again.
  routines.save({ id: REVIEW, checkTime: new Date().toISOString(), status: 1, remark: '已复查' });
  await loseNetwork(page);
  const sheet = await openApproval(plan);
  await expect(sheet).toContainText('加载失败');
  // Without the station's record there is nothing to approve, so the button is missing until 重试
  // has brought it.
  await expect(sheet.getByRole('button', { name: '完成计划' })).toHaveCount(0);
  await regainNetwork(page);
  await sheet.getByRole('button', { name: '重试' }).click();
  await expect(sheet).toContainText('已复查');
  await sheet.getByRole('button', { name: '返回' }).click();

  // What was decided since goes out with it.
  await openReview(plan);
  await openProblems(page);
  await decideOn(row(page, rectified), '确认整改完成');
  await backToList(page);
  await openApproval(plan);
  await expect(sheet).toContainText(problems.get(rectified)!.problemDescription!);
  await expect(sheet).toContainText('已复查');
  await approve(sheet);
  expect(routines.get(REVIEW)).toMatchObject({ remark: '已复查', isFinish: true });
  expect(plans.get(REVIEW)!.status).toBe(PlanStatus.Finished);
});

test('a new review takes on the open problems of its engineering, and gets further people', async ({ page, station }) => {
  const { plans, problems, routines } = station.data;
  const { planName, engineeringId } = plans.get(REVIEW)!;
  // The review that came with the data makes way for a new one of the same name, which has to
  // gather the open problems by itself.
  plans.remove(REVIEW);
  await signIn(page);
  await openPlans(page, PlanType.Review);
  const plan = await makePlan(page, planName);
  const { id } = plans.rows.at(-1)!;

  await plan.getByRole('button', { name: '更多操作' }).click();
  await plan.getByText('编辑人员').click();
  const people = chooser(page, '已选人员');
  await people.getByText('监督二组').click();
  await people.getByText('赵工').click();
  // No message may be left from the creation, so that the next one belongs to the change of
  // people.
  await expect(message(page)).toHaveCount(0);
  written(station);
  await sure(people);
  await expect(message(page)).toContainText('修改成功!');
  expect(written(station).map(({ body }) => body)).toEqual([
    {
      checkPersonId: '1001,1002,1003',
      checkPersonName: '李工,王工,赵工',
      supervisionGroupId: 'T0001,T0002',
      supervisionGroupName: '监督一组,监督二组',
    },
  ]);

  await openReview(plan);
  await expect(reviewLine(page, '检查人员')).toContainText('李工,王工,赵工');
  // No control leads there.
  await topPage(page).evaluate((form) => (window as any).ng.getComponent(form).goPerson());
  await sure(people);
  await expect(people).toHaveCount(0);
  await reviewLine(page, '形象进度').click();
  await chooser(page, '形象进度').getByText('收尾').click();
  await reviewLine(page, '备注信息').click();
  await chooser(page, '备注信息').locator('textarea').fill('已全部整改');
  await sure(chooser(page, '备注信息'));
  await openProblems(page);
  await topPage(page).getByRole('button', { name: '一键关闭' }).click();
  await expect(topPage(page).getByRole('button', { name: '一键撤销' })).toBeVisible();
  await back(page);
  await conclude(page, '不合格');

  // This phone has no Wi-Fi.
  await sync(plan);
  // 不合格 arrives as status 2, whereas a conclusion given without an argument was sent as 1 above.
  expect(routines.get(id)).toMatchObject({ checkPersonName: '李工,王工,赵工', graphicProgress: '4096', remark: '已全部整改', status: 2 });
  // All problems of the engineering must be at status 4, so the new review has taken on and closed
  // each open one.
  expect(problems.filter((problem) => problem.engineeringId === engineeringId && problem.status !== 4)).toEqual([]);
});
