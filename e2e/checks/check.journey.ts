/*
 * These Playwright tests fill in checks in the app and compare what the server received with what
 * was entered. Each one prepares the data of `station` first, then brings a plan to the device
 * with `takeAlong` and opens its form. Three of them go on to `send`, which syncs the plan and
 * hands back the posted record, while the others end at what the page shows. Since `station` holds
 * both the data served and the requests received, a change to the data has to come before the app
 * reads it.
 */
import type { Locator, Page } from '@playwright/test';
import { PlanType } from '@api/records/plan.record';
import { CheckItemType, RESULT_REPLIES, type RoutineRecord } from '@api/records/routine.record';
import { planId } from '../../server/data/plans';
import type { Station } from '../../server/station';
import { chooser, line, openCheck, sure, takeAlong, write } from '../support/check';
import { expect, message, test, topPage } from '../support/journey';

/**
 * `unroute` removes the handlers that were registered under the same pattern, so blocking and
 * releasing share this constant.
 */
const SERVER = '**/api/**';

/** Sends the check, and gives its record as the server received it. */
async function send(page: Page, station: Station, plan: Locator): Promise<RoutineRecord> {
  await plan.getByRole('button', { name: '同步' }).click();
  // The browser can't tell that it has Wi-Fi.
  await page.getByRole('alertdialog').getByRole('button', { name: '同步' }).click();
  // Waiting for the success message ensures that the upload is over before the recorded requests
  // are read.
  await expect(message(page)).toContainText('同步完成', { timeout: 30_000 });
  // This searches the requests of the whole test, not just those since the click. A second call in
  // the same test would therefore find two posts and fail at the length check.
  const sent = station.requests.filter(({ method, path }) => method === 'POST' && path.endsWith('/routine'));
  expect(sent).toHaveLength(1);
  return sent[0].body as RoutineRecord;
}

test('a check that is entered without a network outlives the app and reaches the server whole', async ({ page, context, station }) => {
  const project = station.data.projects.get(station.data.plans.get(planId(PlanType.Daily, 'new'))!.projectId)!;
  // Without a place on the project the form shows the hint expected below, and the place the
  // server holds at the end must have come from this check.
  project.extend!.latitudeAndLongitude = null;
  let plan = await takeAlong(page, station, PlanType.Daily, 'new');
  // From here on each API request fails until `unroute`, so whatever the form shows after the
  // reload comes from the device.
  await page.route(SERVER, (route) => route.abort());

  await openCheck(plan);
  // A locator is looked up anew at each use, which is why this one still serves after the reload.
  const hint = page.getByText('该项目暂无地理位置信息，请使用定位功能采集。');
  await expect(hint).toBeVisible();
  // Without the permission the first attempt to locate must fail; granting it again lets the same
  // button succeed.
  await context.clearPermissions();
  await page.getByRole('button', { name: '定位' }).click();
  await expect(message(page)).toContainText('定位失败');
  // The failure message has to be gone first, or the next expectation could meet two messages at
  // once.
  await expect(message(page)).toHaveCount(0);
  await context.grantPermissions(['geolocation']);
  await page.getByRole('button', { name: '定位' }).click();
  await expect(message(page)).toContainText('定位成功');

  await line(page, '形象进度').click();
  await chooser(page, '形象进度').getByText('装修').click();
  await line(page, '行为监督检查内容').click();
  await chooser(page, '行为监督').getByRole('checkbox', { name: '施工许可办理情况' }).click();
  await sure(chooser(page, '行为监督'));

  await line(page, '人员抽查').click();
  // The spot check yields two records: the 12 trained people become type `256` with `person1`, and
  // the name typed for the added trade becomes type `4` with `person2`.
  await chooser(page, '人员抽查').getByLabel('已培训人员').fill('12');
  await page.getByRole('button', { name: '添加特种人员种类' }).click();
  // Names match as substrings by default, so `exact` keeps out trades whose longer names contain
  // this one.
  await page.getByRole('button', { name: '建筑电工', exact: true }).click();
  await chooser(page, '添加特种人员种类').getByLabel('无证人员').fill('张三');
  await sure(chooser(page, '添加特种人员种类'));

  await line(page, '整改结果回复要求').click();
  await chooser(page, '整改结果回复要求').getByText('3个工作日内').click();
  await write(page, '备注信息', '现场已停工');
  await write(page, '有关要求', '加强临边洞口防护');
  await expect(line(page, '有关要求')).toContainText('加强临边洞口防护');

  // The phone switches off before anything was saved.
  await page.reload();
  await page.getByRole('button', { name: '日常监督' }).click();
  // After the reload the row is found by its element alone, which works as long as the list holds
  // a single plan.
  plan = topPage(page).locator('ion-item-sliding');
  await openCheck(plan);
  // The form was never confirmed before the reload, so these values show that entries are kept
  // while they are being made. The server is still out of reach here.
  await expect(line(page, '形象进度')).toContainText('装修');
  await expect(line(page, '行为监督检查内容')).toContainText('已选1项');
  await expect(line(page, '有关要求')).toContainText('加强临边洞口防护');
  await expect(hint).toBeHidden();
  await sure(topPage(page));

  await page.unroute(SERVER);
  const supervisionId = planId(PlanType.Daily, 'new');
  // `toMatchObject` ignores further fields of an object but demands arrays of equal length, so an
  // additional item or spot check would fail the test.
  expect(await send(page, station, plan)).toMatchObject({
    planId: supervisionId,
    graphicProgress: '2048',
    checkItemInputs: [
      { type: CheckItemType.Behaviour, checkItemId: 'X0102', checkItemName: '施工许可办理情况', extend: null, supervisionId },
    ],
    personnalRandomChecks: [
      { type: '256', person1: '12', person2: '', supervisionId },
      { type: '4', person1: '', person2: '张三', supervisionId },
    ],
    checkPersonId: '1001,1002',
    requirement: '加强临边洞口防护',
    remark: '现场已停工',
    resultReplyMode: RESULT_REPLIES[1],
    isOpinion: 1,
    isFinish: false,
  });
  // The project is looked up again by its id, so the test doesn't depend on the server having
  // changed the object fetched at the start.
  const place = station.data.projects.get(project.id)!.extend!.latitudeAndLongitude!;
  // The place is one string with the longitude first, 116.41 before 39.92. Rounding to six
  // decimals keeps the comparison independent of further digits.
  expect(place.split(',').map((degrees) => Number(degrees).toFixed(6))).toEqual(['116.410244', '39.916404']);

  await openCheck(plan);
  await expect(line(page, '人员抽查')).toContainText('已选2项');
});

test('choosing what was checked of one kind keeps the other kind and what was typed', async ({ page, station }) => {
  const supervisionId = planId(PlanType.Daily, 'filled');
  const routine = station.data.routines.get(supervisionId)!;
  // This relies on the prepared routine holding one behaviour item followed by one entity item.
  const [behaviour, entity] = routine.checkItemInputs!;
  const typed = { extend: '围挡破损', supervisionId, type: CheckItemType.Behaviour, checkItemId: 'X01QT', checkItemName: null };
  // The typed entry stands between the two others, so the final order tells how the list was put
  // together. Removing `behaviour` from `[behaviour, typed, entity]` gives `[entity, typed]`: the
  // untouched kind comes first, then the kind that was chosen anew.
  routine.checkItemInputs = [behaviour, typed, entity];

  const plan = await takeAlong(page, station, PlanType.Daily, 'filled');
  await openCheck(plan);
  await expect(line(page, '行为监督检查内容')).toContainText('已选2项');
  await line(page, '行为监督检查内容').click();
  const items = chooser(page, '行为监督');
  await items.getByRole('button', { name: `移除${behaviour.checkItemName}` }).click();
  await sure(items);
  await expect(line(page, '行为监督检查内容')).toContainText('已选1项');

  // Ticked again, then left by the arrow.
  await line(page, '行为监督检查内容').click();
  await items.getByRole('tab', { name: '建设单位' }).click();
  await items.getByRole('checkbox', { name: behaviour.checkItemName! }).click();
  // Leaving by the arrow drops the new tick, so the line still counts 1 and the item is missing
  // from what is sent.
  await items.getByRole('button', { name: '返回' }).click();
  await expect(items).toBeHidden();
  await expect(line(page, '行为监督检查内容')).toContainText('已选1项');
  await sure(topPage(page));
  expect((await send(page, station, plan)).checkItemInputs).toEqual([entity, typed]);
});

test('every item of a long category can be chosen, and the next category is read from its beginning', async ({ page, station }) => {
  const [first, second] = station.data.categories.filter(({ id }) => ['X01', 'X02'].includes(id));
  for (const category of [first, second]) {
    const [item] = category.children!;
    // Both categories get items with the same names, 第1项 to 第100项, while the appended index keeps
    // the ids apart. No name contains another, because 第10项 doesn't include 第1项.
    category.children = Array.from({ length: 100 }, (_, index) => ({ ...item, id: `${item.id}${index}`, name: `第${index + 1}项` }));
  }
  await openCheck(await takeAlong(page, station, PlanType.Daily, 'new'));
  await line(page, '行为监督检查内容').click();
  const items = chooser(page, '行为监督');
  const last = items.getByRole('checkbox', { name: '第100项' });
  // The list grows while it is scrolled, so each round scrolls to the last checkbox present, until
  // the hundredth exists.
  await expect(async () => {
    await items.getByRole('checkbox').last().scrollIntoViewIfNeeded();
    expect(await last.count()).toBe(1);
  }).toPass({ timeout: 20_000 });
  await last.click();

  await items.getByRole('tab', { name: second.name }).click();
  // `toBeInViewport` doesn't scroll by itself. The first item is in sight only if the list went
  // back to its top after the long scroll before.
  await expect(items.getByRole('checkbox', { name: '第1项' })).toBeInViewport();
  await sure(items);
  await expect(line(page, '行为监督检查内容')).toContainText('已选1项');
});

test('a trade that is added to a long spot check comes into sight', async ({ page, station }) => {
  const routine = station.data.routines.get(planId(PlanType.Daily, 'filled'))!;
  // The callback still reads the old array, since the assignment happens after `Array.from` has
  // finished. Six entries make the list long enough to push a new one out of sight.
  routine.personnalRandomChecks = Array.from({ length: 6 }, () => routine.personnalRandomChecks![0]);
  await openCheck(await takeAlong(page, station, PlanType.Daily, 'filled'));
  await line(page, '人员抽查').click();
  await page.getByRole('button', { name: '添加特种人员种类' }).click();
  await page.getByRole('button', { name: '桩基工', exact: true }).click();
  await expect(page.getByText('特种人员种类选择')).toBeHidden();
  // Nothing here scrolls, so the app itself must bring the new section into view.
  await expect(page.locator('person-check section', { hasText: '桩基工' }).getByLabel('无证人员')).toBeInViewport();
});

test('a special check is saved on the way out when the user wants it so', async ({ page, station }) => {
  const plan = await takeAlong(page, station, PlanType.Special, 'new');
  await openCheck(plan);
  await line(page, '专项检查内容').click();
  const categories = chooser(page, '监督类型');
  await categories.getByRole('checkbox', { name: '深基坑专项检查' }).click();
  await categories.getByRole('checkbox', { name: '其他专项检查' }).click();
  await categories.getByRole('textbox', { name: '专项检查内容' }).fill('防汛物资');
  // What the search hides stays chosen.
  await categories.getByRole('textbox', { name: '搜索' }).fill('lsyd');
  // Waiting for the shortened list makes sure that the choice is confirmed while the search is in
  // effect.
  await expect(categories.getByRole('checkbox')).toHaveCount(2);
  await sure(categories);
  await expect(line(page, '专项检查内容')).toContainText('已选2项');

  for (const [question, answer] of [
    ['上报自查资料', '不适用'],
    ['专项检查文件要求', '基本符合'],
  ]) {
    await line(page, question).click();
    await page.getByRole('radio', { name: answer }).click();
    await expect(line(page, question)).toContainText(answer);
  }

  // Leaving with unsaved entries brings up the question, and saving from there must store the same
  // as confirming the form.
  await topPage(page).getByRole('button', { name: '返回' }).click();
  await expect(page.getByText('数据尚未保存')).toBeVisible();
  await page.getByRole('button', { name: '保存', exact: true }).click();
  const supervisionId = planId(PlanType.Special, 'new');
  const routine = await send(page, station, plan);
  expect(routine).toMatchObject({ materialSource: 4, checkItemStandard: 2 });
  // A key that wasn't filled in is expected to be absent, not sent as null.
  expect(routine).not.toHaveProperty('thisCorrection');
  // `toEqual` allows no further keys here. The listed kind has a string as its type, the free one
  // the number 0 together with the typed text.
  expect(routine.supervisorTypes).toEqual([
    { type: '2', supervisionId },
    { type: 0, supervisionId, extendContent: '防汛物资', extendValue: '' },
  ]);
});
