/*
 * Tries the app with taps and back presses that come too fast, and with answers that come too
 * late. Most tests are rows of tables: a Reach leads to a screen and hands over the control
 * without tapping it, and the loop below the table does the hasty part, waits for atRest and
 * counts what is on the screen. The waiting matters, since a count taken during an animation could
 * miss a page that is still to come. The last two tests hold back requests for the choice of
 * people and let them go in a chosen order.
 */
import type { Locator, Page } from '@playwright/test';
import { PlanStatus, PlanType } from '@api/records/plan.record';
import { sitePhoto } from '../server/data/pictures';
import type { Station } from '../server/station';
import { chooser, line, openCheck, openPlans, sure, takeAlong } from './support/check';
import { rowAction, told } from './support/dialogs';
import { beginDocument, fillOrder, findItem, openDocuments, saveButton } from './support/documents';
import { openMachine, openMachines } from './support/equipment';
import { formRow, reach } from './support/forms';
import { expect, signIn, test } from './support/journey';
import { atRest, pressBack, tapHastily } from './support/phone';
import { MISSING_STAFF, newProblem, openProblems, registerProblem, shoot, tapInLibrary } from './support/problems';
import { hold, writes } from './support/requests';
import { goOnSite } from './support/site';
import { openTasks, slidingRow } from './support/tasks';

/** Goes to a screen, and gives what is tapped there. */
type Reach = (page: Page, station: Station) => Promise<Locator>;

/** From the form of a fresh check. */
const onSite =
  (reach: Reach): Reach =>
  async (page, station) => {
    await goOnSite(page, station);
    return reach(page, station);
  };

const checkRow = (label: string) => onSite(async (page) => line(page, label));

/**
 * Stops before the save button is tapped, because the tables need both sides of that tap: one
 * tests the tap itself, another makes it and tests the question that follows.
 */
const filledOrder = onSite(async (page) => {
  await openDocuments(page);
  await beginDocument(page, '责令整改通知书');
  await (await findItem(page)).click();
  await fillOrder(page);
  return saveButton(page);
});

/**
 * Leaves the record sheet open. A caller that only needs the sheet can ignore the button that is
 * returned.
 */
const finishButton: Reach = async (page, station) => {
  const plan = await takeAlong(page, station, PlanType.Daily, 'filled');
  await rowAction(plan, '完成');
  return chooser(page, '监督详情').getByRole('button', { name: '完成计划' });
};

/**
 * Signs in by itself, so it has to be the first step on a page. The function it gives needs no
 * station, and still fits where a Reach is expected.
 */
const desktopButton = (tab: string, name: string) => async (page: Page) => {
  await signIn(page);
  await page.getByRole('tab', { name: tab }).click();
  return page.getByRole('button', { name });
};

const stateSetting = async (page: Page) => {
  await openTasks(page, '状态设置');
  return slidingRow(page, '滨江花园一期');
};

// What moves takes no taps, and the back button waits: what a tap opens stays, and nothing is chosen in it.
const openers: [what: string, reach: Reach, opened: string][] = [
  ['the choice of a progress', checkRow('形象进度'), 'visualize-progress'],
  ['the problems of a check', checkRow('问题登记'), 'problem-add'],
  ['the question about an order', filledOrder, 'ion-alert'],
  [
    'a photo',
    onSite(async (page) => {
      await openProblems(page);
      await (await newProblem(page)).getByRole('button', { name: '拍照' }).click();
      await shoot(page);
      return page.getByRole('button', { name: '照片1' });
    }),
    'photo-viewer',
  ],
  ['the choice of the sister engineerings', finishButton, 'related-chooser'],
  ['a report', desktopButton('报表', '监督业务统计表'), 'supervision-stats'],
  ['the code of the app', desktopButton('设置', '应用二维码'), 'qr-code-page'],
];
for (const [what, reach, opened] of openers) {
  test(`a hasty finger opens ${what}, and nothing more`, async ({ page, station }) => {
    // The control is found once and used for four rounds, so each round has to bring the page back
    // to where it began.
    const control = await reach(page, station);
    // Each pair says what follows the first tap and after what pause. Both a second tap and the
    // back button are tried at two speeds, because an early one and a late one can meet different
    // stages of the opening.
    for (const [then, pause] of [
      ['tap', 120],
      ['tap', 400],
      ['back', 0],
      ['back', 60],
    ] as const) {
      await tapHastily(control, then, pause);
      await atRest(page);
      // None would mean that the hasty back press closed it again, and two that the second tap
      // opened it once more.
      await expect(page.locator(opened)).toHaveCount(1);
      await pressBack(page);
      await expect(page.locator(opened)).toHaveCount(0);
    }
    // After four rounds the screen below must still be there: a back press too many would have
    // left it.
    await expect(control).toBeVisible();
  });
}

// The same from the tap that stores a form until that has gone.
const savers: [what: string, reach: Reach, below: string, rows: string][] = [
  [
    'an order',
    async (page, station) => {
      await (await filledOrder(page, station)).click();
      // The order's save button has been tapped already, so the hasty tap falls on the question's
      // confirm button, which is the one that stores.
      return page.getByRole('alertdialog').getByRole('button', { name: '确定' });
    },
    'offical-add',
    'offical-add ion-item-sliding',
  ],
  [
    'the score of a section',
    async (page) => {
      await (await desktopButton('工作', '检查评分')(page)).click();
      const plan = page.locator('inspection-score ion-item-sliding', { hasText: '滨江花园一期' });
      await plan.getByRole('button', { name: '下载' }).click();
      await expect(plan.locator('.downloaded')).toBeVisible();
      await plan.locator('button.text').click();
      await page.getByRole('button', { name: '现场围挡' }).click();
      const results = page.getByRole('radio', { name: '符合', exact: true });
      // all() doesn't wait and takes what is there at that moment. Without this count, a list that
      // is still being drawn would leave some items unanswered.
      await expect(results).toHaveCount(3);
      for (const met of await results.all()) await met.click();
      return page.locator('inspect-checkbox').getByRole('button', { name: '确定' });
    },
    'inspect-item',
    'inspect-item .scored',
  ],
];
for (const [what, reach, below, rows] of savers) {
  // Two forms with two follow-ups each make four tests.
  for (const then of ['tap', 'back'] as const) {
    test(`${what} is stored once, and its form closes alone: ${then}`, async ({ page, station }) => {
      await tapHastily(await reach(page, station), then, 120);
      // A form stored twice would give two rows here. The checks below then make sure that the
      // second tap or back press hasn't closed the page underneath or left a question open.
      await expect(page.locator(rows)).toHaveCount(1);
      await atRest(page);
      await expect(page.locator(below)).toBeVisible();
      await expect(page.locator('ion-modal:visible, ion-alert')).toHaveCount(0);
    });
  }
}

// A page closes itself, once, and never another: by its own button, and by the phone's.
const closers: [what: string, reach: Reach, below: string][] = [
  [
    'the preview of an order',
    onSite(async (page) => {
      await openDocuments(page);
      await beginDocument(page, '责令整改通知书');
      await page.getByRole('button', { name: '预览' }).click();
      return page.locator('offical-preview').getByRole('button', { name: '返回' });
    }),
    'order-rectification',
  ],
  [
    'the question for a jacking record',
    onSite(async (page) => {
      await openMachines(page);
      await formRow(await openMachine(page, 'KS-3'), '顶升加节').click();
      await page.locator('device-add').getByRole('button', { name: '添加' }).click();
      return page.getByRole('dialog', { name: '添加顶升加节记录' }).getByRole('button', { name: '取消' });
    }),
    'device-add',
  ],
  [
    'a document of a record that is to be approved',
    async (page, station) => {
      // Called only to get to the record sheet; its button is not tapped here.
      await finishButton(page, station);
      await chooser(page, '监督详情').locator('.documents button').first().click();
      await page.locator('document-page-list').getByRole('button', { name: '通知书' }).first().click();
      return page.locator('document-detail').getByRole('button', { name: '返回' });
    },
    'document-page-list',
  ],
];
for (const [what, reach, below] of closers) {
  for (const way of ['a double tap', "the phone's back button"]) {
    test(`${what} closes alone at ${way}`, async ({ page, station }) => {
      const control = await reach(page, station);
      await expect(control).toBeVisible();
      // The back press isn't aimed at the control, which is why the test first waits for the
      // control to be visible.
      await (way === 'a double tap' ? tapHastily(control, 'tap', 60) : pressBack(page));
      await atRest(page);
      await expect(control).toBeHidden();
      // If the second tap or the press had reached the page below, that one would be gone as well.
      await expect(page.locator(below)).toBeVisible();
    });
  }
}

// The second tap of a double tap does nothing to what has only just come under the finger.
const doubleTaps: [what: string, reach: Reach, rows: string, left: number][] = [
  [
    'deletes one chosen item',
    onSite(async (page) => {
      await line(page, '行为监督检查内容').click();
      const items = page.locator('behavior-supervise');
      // Three items are chosen and the first one's button is tapped twice. The next item moves up
      // under the finger, so 2 must be left; 1 would mean that the second tap deleted it too.
      for (const index of [0, 1, 2]) await items.getByRole('checkbox').nth(index).click();
      await items.getByRole('tab', { name: '已选择内容' }).click();
      return items.getByRole('button', { name: '移除' }).first();
    }),
    'behavior-supervise ion-item',
    2,
  ],
  [
    'deletes one kind of workers',
    onSite(async (page) => {
      await line(page, '人员抽查').click();
      // The chooser is opened anew for each kind. The 3 expected below counts all sections,
      // including one that isn't among the kinds added here: 3 + 1 - 1 = 3.
      for (const index of [1, 2, 3]) {
        await page.getByRole('button', { name: '添加特种人员种类' }).click();
        await page.locator('.kinds button').nth(index).click();
      }
      return page.locator('person-check').getByRole('button', { name: '删除' }).first();
    }),
    'person-check section',
    3,
  ],
  [
    'deletes one attachment',
    async (page, { data }) => {
      // This has to be the state behind the row that stateSetting finds, because the group name is
      // built from its ids and the attachments would otherwise not show up there.
      const { id, engineeringId } = data.engStates.get('state-0005')!;
      for (const name of ['1.jpg', '2.jpg', '3.jpg']) {
        data.files.store({ id: name, name, group: `setting-state${engineeringId}${id}` }, () => sitePhoto(1));
      }
      await (await stateSetting(page)).getByRole('button', { name: '进入' }).click();
      await formRow(page.locator('setting-page'), '附件登记').click();
      return page.locator('attachment-register').getByRole('button', { name: '删除' }).first();
    },
    'photo-list article',
    2,
  ],
  [
    'deletes no problem',
    onSite(async (page) => {
      await registerProblem(page, { ...MISSING_STAFF, photo: false });
      await openProblems(page);
      // The tap opens the row's actions, and one of them may come to lie under the finger. The
      // problem must still be there, hence 1.
      return page.locator('problem-add').getByRole('button', { name: '更多操作' });
    }),
    'problem-add ion-item-sliding',
    1,
  ],
  [
    'unfolds a project',
    async (page) => {
      await (await desktopButton('工作', '日常监督')(page)).click();
      await page.getByRole('button', { name: '创建任务' }).click();
      // A second tap that counted would fold the project up again and leave nothing expanded
      // instead of 1.
      return page.locator('project-tree').getByRole('button', { name: '中心小学' });
    },
    'project-tree [aria-expanded=true]',
    1,
  ],
  [
    'opens a cluster of the map, and none of its projects',
    async (page) => {
      // Waits for a button of the tab, so that the switch to the map isn't tapped before the tab
      // is there.
      await (await desktopButton('工程', '刷新')(page)).waitFor();
      await page.locator('ion-segment-button', { hasText: '地图模式' }).click();
      return page.locator('.marker-cluster').first();
    },
    'tk-progress-project-new',
    0,
  ],
  [
    'ticks nothing in the list that it opens',
    onSite(async (page) => {
      await openProblems(page);
      await newProblem(page);
      // Splits off the last step of the path. For [a, b, c] the reversed copy gives c as the
      // subject and [b, a] as the rest, which is turned back to [a, b] for the way down. The copy
      // is needed because reverse changes the array itself, and MISSING_STAFF is shared.
      const [subject, ...above] = [...MISSING_STAFF.path].reverse();
      return (await tapInLibrary(page, above.reverse())).getByRole('button', { name: subject });
    }),
    'problems-list [aria-pressed=true]',
    0,
  ],
];
for (const [what, reach, rows, left] of doubleTaps) {
  test(`a double tap ${what}`, async ({ page, station }) => {
    // Taps with a longer pause than the tables above mostly use, so that the first tap has already
    // changed the screen when the second one lands.
    await tapHastily(await reach(page, station), 'tap', 250);
    await atRest(page);
    await expect(page.locator(rows)).toHaveCount(left);
  });
}

// What comes late for a page comes over that page or not at all.
const latecomers: [what: string, reach: Reach, awaited: string, late: string][] = [
  [
    'the choice of people for a plan',
    async (page) => {
      await signIn(page);
      const plan = (await openPlans(page)).first();
      await plan.getByRole('button', { name: '更多操作' }).click();
      return plan.getByText('编辑人员');
    },
    '**/teams',
    'ion-modal',
  ],
  [
    'the choice of people for a new plan',
    async (page) => {
      await (await desktopButton('工作', '日常监督')(page)).click();
      await page.getByRole('button', { name: '创建任务' }).click();
      await page.getByPlaceholder('搜索').fill('柳湾大桥主桥');
      await page.locator('create-plan').getByRole('button', { name: '柳湾大桥主桥' }).click();
      return formRow(page.locator('create-task'), '参与人员');
    },
    '**/teams',
    'ion-modal',
  ],
  [
    'the question for the approver',
    async (page) => {
      const task = await stateSetting(page);
      await task.getByRole('button', { name: '更多操作' }).click();
      return task.getByText('完成');
    },
    '**/files?*',
    'ion-alert',
  ],
];
for (const [what, reach, awaited, late] of latecomers) {
  test(`${what} doesn't come once its page has gone`, async ({ page, station }) => {
    const control = await reach(page, station);
    const reading = await hold(page, awaited);
    // Has to be set up before the tap, since only requests that start afterwards are noticed.
    const asked = page.waitForRequest(awaited);
    await control.click();
    // Going back any earlier could leave the page before it has asked for anything, and the test
    // would pass without a late answer.
    await reading.begun;
    await pressBack(page);
    await expect(control).toHaveCount(0);
    reading.release();
    // None where the app has given the request up.
    await (await asked).response();
    await atRest(page);
    // A count of zero is met at once on an empty screen, so this proves something only after the
    // answer has come and the page is at rest.
    await expect(page.locator(late)).toHaveCount(0);
  });
}

test('the choice of people keeps nobody from a plan, and does not come over it', async ({ page, station }) => {
  const plan = await takeAlong(page, station, PlanType.Daily, 'new');
  const reading = await hold(page, '**/teams');
  const asked = page.waitForRequest('**/teams');
  await rowAction(plan, '编辑人员');
  await reading.begun;
  // This is the imported reach, not a table's entry: the loops above use the same name for their
  // own. The check is opened while the answer is still held back.
  await reach(page, 'daily-supervise', () => openCheck(plan));
  reading.release();
  await (await asked).response();
  await atRest(page);
  await expect(chooser(page, '已选人员')).toHaveCount(0);
});

test('people are chosen for the plan that was tapped last', async ({ page, station }) => {
  await signIn(page);
  const plans = await openPlans(page);
  // The hold set up last is named first: Playwright tries the latest route first, so the first
  // tap's request is caught there and the second tap's by the earlier one.
  const [second, first] = [await hold(page, '**/teams'), await hold(page, '**/teams')];
  const asked = page.waitForRequest('**/teams');
  await rowAction(plans.first(), '编辑人员');
  await first.begun;
  await rowAction(plans.last(), '编辑人员');
  await second.begun;
  // The answer for the first plan comes while the second is still held, so a choice that opened
  // for it would have its chance before the second answer is let go.
  first.release();
  await (await asked).response();
  await atRest(page);
  second.release();
  await sure(chooser(page, '已选人员'));
  await told(page, '修改成功!');
  const open = station.data.plans.filter(({ planType, status }) => planType === PlanType.Daily && status === PlanStatus.Open);
  // The row shows no id, so the plan is looked up by the name on the screen, trimmed of the blanks
  // around it.
  const name = await plans.last().locator('h2').textContent();
  const { id } = open.find(({ planName }) => planName === name?.trim())!;
  // Exactly one write may exist, and its path must hold the last plan's id. A write for the first
  // plan, alone or in addition, fails here.
  expect(writes(station, /routine$/).map(({ path }) => path)).toEqual([expect.stringContaining(id)]);
});
