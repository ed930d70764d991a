/*
 * Syncs and finishes plans on a phone without free storage, and checks that entries reach the
 * station once and that a refused save leaves no trace. The main test runs for a daily check and
 * for a review, with a table supplying the steps that differ. takeSent empties the station's
 * request log as it reads it, so a test calls it once to drop earlier traffic and again to see
 * what followed. The remaining tests cover room won by deleting a photo, a completion that breaks
 * off, and an entry that was refused.
 */
import type { Locator, Page } from '@playwright/test';
import { PlanStatus, PlanType } from '@api/records/plan.record';
import { planId } from '../../server/data/plans';
import { UNDER_REVIEW } from '../../server/data/reviews';
import type { Station } from '../../server/station';
import { line, openCheck, openPlans, sure, sync, takeAlong, write } from '../support/check';
import { rowAction, told } from '../support/dialogs';
import { openMachine, openMachines } from '../support/equipment';
import { back, expect, test, topPage } from '../support/journey';
import { killAndRestart, leaveRoom, photosOnPhone, useCamera, useWifi } from '../support/phone';
import { registerProblem } from '../support/problems';
import { keepRefusing, writes } from '../support/requests';
import { approve, conclude, decide, openApproval, openProblem, openProblems, openReview, problemRows } from '../support/review';
import { takePhoto } from '../support/tasks';

const CHECK = planId(PlanType.Daily, 'new');
const REVIEW = planId(PlanType.Review, 'new');
const REFUSED = '数据保存失败，请检查手机存储空间';

test.beforeEach(({ page }) => useWifi(page));

/** What went out to the station since the last call. */
function takeSent(station: Station): string[] {
  const sent = writes(station, /Business|equipment|files|regions/i).map(({ path }) => path);
  // Empties the array in place, so the station goes on recording into the same one.
  station.requests.splice(0);
  return sent;
}

/** A 同步 that finds nothing to send fetches the plan afresh, and says nothing. */
async function fetchAgain(plan: Locator): Promise<void> {
  // Starts waiting before the click, since an answer that came sooner would be missed.
  const asked = plan.page().waitForResponse(/ProjectDocuments|checkItem/);
  await plan.getByRole('button', { name: '同步' }).click();
  await asked;
  await expect(plan.getByRole('button', { name: '同步' })).toBeVisible({ timeout: 30_000 });
}

async function saveCheck(page: Page): Promise<void> {
  await sure(topPage(page));
  await expect(page.locator('daily-supervise')).toHaveCount(0);
}

async function fillInCheck(plan: Locator): Promise<void> {
  const page = plan.page();
  await openCheck(plan);
  await registerProblem(page);
  await saveCheck(page);
}

async function fillInReview(plan: Locator): Promise<void> {
  const page = plan.page();
  await openReview(plan);
  await openProblems(page);
  // Relies on the rows standing in the order of the values of UNDER_REVIEW: the position of the
  // rectified problem there is its row number here.
  await openProblem(problemRows(page).nth(Object.values(UNDER_REVIEW).indexOf(UNDER_REVIEW.rectified)));
  await topPage(page).locator('feedback-area').getByRole('button', { name: '拍照' }).click();
  await useCamera(page);
  // Waits until the photo is displayed, so that the decision is not made while it is still being
  // taken in.
  await expect(topPage(page).locator('feedback-area .img-loaded')).toHaveCount(1);
  await decide(page, '确认整改完成');
  await back(page);
  await back(page);
  await conclude(page);
}

async function changeCheck(plan: Locator): Promise<void> {
  await openCheck(plan);
  await write(plan.page(), '备注信息', '已停工');
  await saveCheck(plan.page());
}

async function changeReview(plan: Locator): Promise<void> {
  await openReview(plan);
  await conclude(plan.page(), '不合格');
}

/** For the other engineerings of the project, too. */
async function finishCheck(plan: Locator, outcome?: string): Promise<void> {
  const page = plan.page();
  await rowAction(plan, '完成');
  await page.locator('daily-supervise-record').getByRole('button', { name: '完成计划' }).click();
  const chooser = page.locator('related-chooser');
  // Ticks one related engineering, which is why the table expects one copy for a check.
  await chooser.getByRole('checkbox').first().click();
  await approve(chooser, outcome);
}

const finishReview = async (plan: Locator) => approve(await openApproval(plan));

// The field copies is the number of plans that refer to the finished one afterwards: 1 for a
// check, whose chooser has one box ticked, and 0 for a review, which has no such chooser.
for (const { what, type, id, fillIn, change, finish, copies } of [
  { what: 'a check', type: PlanType.Daily, id: CHECK, fillIn: fillInCheck, change: changeCheck, finish: finishCheck, copies: 1 },
  { what: 'a review', type: PlanType.Review, id: REVIEW, fillIn: fillInReview, change: changeReview, finish: finishReview, copies: 0 },
]) {
  test(`${what} goes out from a full phone and is finished there, whoever inspects it by now, and nothing of it twice`, async ({
    page,
    station,
  }) => {
    // Triples the time limit, as the test goes through two restarts and a full sync.
    test.slow();
    const { files, plans, routines } = station.data;
    const plan = await takeAlong(page, station, type, 'new');
    await fillIn(plan);
    const [photo, ...others] = await photosOnPhone(page);
    expect(others).toEqual([]);
    // Adds 赵工 on the station after the phone has fetched its copy. The sync must not put the older
    // pair of names back.
    routines.save({ id, checkPersonId: '1001,1002,1003', checkPersonName: '李工,王工,赵工' });
    // The room goes once the entries and the photo are stored, so the sync itself has to manage
    // without any.
    await leaveRoom(page, 0);
    await sync(plan);
    expect(routines.get(id)).toMatchObject({ checkPersonName: '李工,王工,赵工', isFinish: false });
    // The path of the photo on the phone contains its uniqueId. One match means that it has
    // arrived, and not twice.
    expect(files.filter(({ uniqueId }) => photo.includes(uniqueId))).toHaveLength(1);
    // The record of a check that has gone may leave room for its photo.
    if (type === PlanType.Review) expect(await photosOnPhone(page)).toEqual([]);

    page = await killAndRestart(page);
    const again = await openPlans(page, type);
    // Drops what was sent up to here. The phone has to remember across the restart that its
    // entries have gone, so fetching again must write nothing.
    takeSent(station);
    await fetchAgain(again);
    expect(takeSent(station)).toEqual([]);

    await change(again);
    await leaveRoom(page, 0);
    await finish(again);
    await expect(again).toHaveCount(0);
    expect(plans.get(id)!.status).toBe(PlanStatus.Finished);
    expect(plans.filter(({ relationPlanId }) => relationPlanId === id)).toHaveLength(copies);

    page = await killAndRestart(page);
    takeSent(station);
    const left = await openPlans(page, type);
    // Without this wait the next check could pass on a list that is merely still loading.
    await expect(topPage(page).locator('busy-mark')).toHaveCount(0);
    await expect(left).toHaveCount(0);
    expect(takeSent(station)).toEqual([]);
  });
}

test('a photo that is deleted makes room for the check', async ({ page, station }) => {
  const plan = await takeAlong(page, station, PlanType.Daily, 'new');
  await openCheck(plan);
  const openPhotos = async () => {
    await line(page, '现场照片').click();
    await expect(topPage(page).locator('ion-title')).toHaveText('现场照片');
  };
  // A locator is resolved when it is used, so it can be made before the photo page is open.
  const photos = topPage(page).getByRole('button', { name: /^照片\d/ });
  await openPhotos();
  for (const count of [1, 2]) {
    await takePhoto(page);
    await expect(photos.locator('.img-loaded')).toHaveCount(count);
  }
  await leaveRoom(page, 0);
  await takePhoto(page);
  await told(page, '保存失败');
  // The third photo is refused and must leave nothing, neither a tile on the page nor a file on
  // the phone.
  await expect(photos).toHaveCount(2);
  expect(await photosOnPhone(page)).toHaveLength(2);
  await back(page);
  await sure(topPage(page));
  // The check cannot be saved either, until the deletion below frees some room; then the same
  // button closes the form.
  await told(page, REFUSED);

  await openPhotos();
  await photos.first().click();
  await expect(page.locator('.viewer-canvas img')).toBeVisible();
  await page.locator('.viewer-delete').click();
  await expect(photos).toHaveCount(1);
  expect(await photosOnPhone(page)).toHaveLength(1);
  await back(page);
  await sure(topPage(page));
  await expect(page.locator('daily-supervise')).toHaveCount(0);
  await finishCheck(plan);
  expect(station.data.plans.get(CHECK)!.status).toBe(PlanStatus.Finished);
  // Files without a group count as no match. Of the two photos stored, the remaining one alone may
  // arrive.
  expect(station.data.files.filter(({ group }) => !!group?.endsWith(CHECK))).toHaveLength(1);
});

test('a photo that the office deletes after a completion has broken off holds up nothing', async ({ page, station }) => {
  const { files, plans } = station.data;
  const plan = await takeAlong(page, station, PlanType.Daily, 'new');
  await fillInCheck(plan);
  await leaveRoom(page, 0);
  // Refuses the change of the plan itself, so the completion breaks off and the plan stays open on
  // the station.
  const allow = await keepRefusing(page, 'PATCH', /Business\/Plan/);
  await finishCheck(plan, '计划完成失败');
  allow();
  expect(plans.get(CHECK)!.status).toBe(PlanStatus.Open);
  files.remove(files.rows.at(-1)!.id);
  // Counted after the removal: the next sync must get through without bringing the deleted photo
  // back.
  const left = files.rows.length;

  page = await killAndRestart(page);
  await sync(await openPlans(page));
  expect(files.rows).toHaveLength(left);
});

test('an entry that a full phone has refused undoes nothing of what a colleague enters', async ({ page, station }) => {
  const plan = await takeAlong(page, station, PlanType.Daily, 'new');
  await openCheck(plan);
  await openMachines(page);
  const machine = await openMachine(page, 'KS-1');
  await machine.getByLabel('备注').fill('已拆除');
  // Enough for a mark, but not for the machines.
  await leaveRoom(page, 500);
  await sure(machine);
  await told(page, REFUSED);

  page = await killAndRestart(page);
  const { engineeringId } = station.data.plans.get(CHECK)!;
  const id = `equipment-${engineeringId}-1`;
  station.data.equipment.save({ id, remark: '已检修' });
  takeSent(station);
  await fetchAgain(await openPlans(page));
  // The refused 已拆除 must not go out after the restart, or it would overwrite 已检修.
  expect(takeSent(station)).toEqual([]);
  expect(station.data.equipment.get(id)).toMatchObject({ remark: '已检修' });
});
