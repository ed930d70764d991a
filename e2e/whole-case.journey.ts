/*
 * Follows a single case through the app: a check is planned and carried out offline, completed
 * after a restart, looked up under its engineering, closed by a review and found in a report. The
 * steps build on one another and share the current page, the id of the check and the station's
 * rows, so they run in this order and none works alone. After the main steps the station's data is
 * compared with what was entered on the screen.
 */
import { PlanStatus, PlanType } from '@api/records/plan.record';
import { day } from '../server/support/dates';
import { chooser, line, makePlan, openCheck, openPlans, sure, write } from './support/check';
import { rowAction, told } from './support/dialogs';
import { OPEN_EDGES, issueRectificationOrder } from './support/documents';
import { noteMachine } from './support/equipment';
import { back, expect, message, pageTitle, signIn, test, topPage } from './support/journey';
import { expectPdfDrawn } from './support/pdf';
import { killAndRestart, loseNetwork, regainNetwork, untilNothingIsFetched, useWifi } from './support/phone';
import { MISSING_STAFF, registerProblem } from './support/problems';
import { bodiesSent } from './support/requests';
import { approve, conclude, decideOn, openApproval, openProblems, openReview, problemRows } from './support/review';

const ENGINEERING = '中心小学教学楼';
const REQUIREMENT = '项目经理三日内到岗';
const [FINDING] = MISSING_STAFF.items;

test('one case goes from its plan through the site and the review into the reports', async ({ page: firstStart, station }) => {
  // Triples the time limit, since this one test runs through what other journeys do singly.
  test.slow();
  // These are the station's own collections. Their rows are replaced below, so later assertions
  // read them through the collection and not from an array kept aside.
  const { plans, routines, problems, documents, files, equipment } = station.data;
  // Only what this case makes is there to be found.
  for (const rows of [plans, routines, problems, documents]) rows.rows = [];
  // The restart hands back another page. The steps share this variable so that the later ones work
  // with the new one.
  let page = firstStart;
  await useWifi(page);
  await signIn(page);

  await test.step('the check is planned, and carried out without a network', async () => {
    await openPlans(page);
    const plan = await makePlan(page, ENGINEERING);
    // Whatever the site needs of the app itself is fetched by now.
    await untilNothingIsFetched(page);
    // Cut off once the plan is made and loading has ended; from here to the end of the step
    // everything is kept on the device.
    await page.context().setOffline(true);
    await openCheck(plan);
    await line(page, '形象进度').click();
    await chooser(page, '形象进度').getByText('装修').click();
    await write(page, '有关要求', REQUIREMENT);
    await registerProblem(page);
    await noteMachine(page, 'KS-1', '附着螺栓已复紧');
    await issueRectificationOrder(page);
    await sure(topPage(page));
    // Waits until the check has left the document, so the kill does not come while it is still
    // closing.
    await page.locator('daily-supervise').waitFor({ state: 'detached' });
  });
  // The plans were emptied at the start, so the only row is the check.
  const [{ id: checkId }] = plans.rows;

  await test.step('after a kill, its completion sends all of it once', async () => {
    await page.context().setOffline(false);
    // The network is lost in another way before the restart, so the list below has to show the
    // plan from what the device kept.
    await loseNetwork(page);
    page = await killAndRestart(page);
    const plan = await openPlans(page);
    await expect(plan).toContainText(ENGINEERING);
    // The connection is back before the plan is finished, as the completion has to send what was
    // gathered offline.
    await regainNetwork(page);
    await rowAction(plan, '完成');
    const sheet = page.locator('daily-supervise-record');
    await expect(sheet).toContainText(REQUIREMENT);
    await expect(sheet).toContainText(FINDING);
    // Forgets the earlier requests, so the comparison below judges the completion alone.
    station.requests.length = 0;
    await sheet.getByRole('button', { name: '完成计划' }).click();
    await page.locator('related-chooser').getByRole('button', { name: '完成计划' }).click();
    await told(page, '计划完成');
    await back(page);

    expect(plans.get(checkId)!.status).toBe(PlanStatus.Finished);
    expect(bodiesSent(station, '/routine').filter(({ requirement }) => requirement)).toMatchObject([
      { requirement: REQUIREMENT, isFinish: true },
    ]);
    // The problem and the order were made offline, and both must arrive tied to the id of the
    // check.
    expect(problems.rows).toMatchObject([{ bid: checkId, problemLocation: MISSING_STAFF.place }]);
    expect(documents.rows).toMatchObject([{ bid: checkId, type: 1, signUp: '郑国强' }]);
    expect(files.filter(({ group }) => group === problems.rows[0].groupId)).toHaveLength(1);
    expect(equipment.filter(({ remark }) => remark === '附着螺栓已复紧')).toHaveLength(1);
    const sent = station.requests.filter(({ method }) => method !== 'GET').map(({ method, path }) => `${method} ${path}`);
    // A set drops repeats, so the two lists differ as soon as one method and path was sent twice.
    expect(sent).toEqual([...new Set(sent)]);
  });

  await test.step("the engineering's pages show the check, the problem and the order", async () => {
    await page.getByRole('tab', { name: '工程' }).click();
    await page.getByRole('button', { name: '中心小学', exact: true }).click();
    await page.getByRole('button', { name: ENGINEERING }).click();
    await topPage(page).getByRole('tab', { name: '监督信息' }).click();
    await page.locator('supervise-information').getByRole('button', { name: '日常监督' }).click();
    await expect(page.locator('supervise-detail')).toContainText(REQUIREMENT);
    await expect(page.locator('supervise-detail')).toContainText('装修');
    await expect(page.locator('supervise-detail')).toContainText(FINDING);
    await back(page);
    await topPage(page).getByRole('tab', { name: '执法文书' }).click();
    await topPage(page).getByRole('button', { name: '责令整改通知书', exact: true }).click();
    await expect(pageTitle(page)).toHaveText('文书详情');
    await expect(topPage(page)).toContainText(OPEN_EDGES.item);
    await topPage(page).getByRole('button', { name: 'PDF' }).click();
    await expectPdfDrawn(page);
    // Three pages still lie over the tabs, and the next step starts from the tabs.
    for (let open = 3; open > 0; open--) await back(page);
  });

  await test.step('a review closes the problem', async () => {
    await page.getByRole('tab', { name: '工作' }).click();
    await openPlans(page, PlanType.Review);
    const review = await makePlan(page, ENGINEERING);
    await openReview(review);
    await openProblems(page);
    // The review lists two rows although one problem was registered, so the decision below picks
    // its row by the finding.
    await expect(problemRows(page)).toHaveCount(2);
    await decideOn(problemRows(page).filter({ hasText: FINDING }), '关闭问题', '已到岗');
    await back(page);
    await conclude(page);
    await approve(await openApproval(review));
    // Waits for the message to go before leaving the page.
    await expect(message(page)).toHaveCount(0);
    await back(page);
    expect(problems.rows).toMatchObject([{ status: 4 }]);
    // The review is a plan of its own, so there are two by now, and both must be finished.
    expect(plans.rows.map(({ status }) => status)).toEqual([PlanStatus.Finished, PlanStatus.Finished]);
  });

  await test.step('the work record report lists the check', async () => {
    await page.getByRole('tab', { name: '报表' }).click();
    await page.getByRole('button', { name: '监督工作记录表' }).click();
    // The row is found by its header, because the text could also stand in an ordinary cell.
    const check = page.getByRole('row').filter({ has: page.getByRole('rowheader', { name: '日常监督' }) });
    await expect(check.getByRole('cell')).toContainText([ENGINEERING, '监督一组', '李工,王工', day(), '1', '1']);
  });
});
