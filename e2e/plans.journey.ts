/*
 * Creates a plan through the app and compares the requests that reached the station with the exact
 * list expected. `written` reduces the station's log to the writes on plans, which makes a surplus
 * or repeated request fail the test just as a wrong body does. The plan's id is read from the
 * first request, because it differs from run to run.
 */
import type { Locator, Page } from '@playwright/test';
import type { Station } from '../server/station';
import { expect, message, signIn, test, topPage } from './support/journey';

const SCHOOL = 'QXBUR0700000001';

/** What was written to the plans, in the order in which it came. */
function written(station: Station) {
  // Keeps only what follows `/Business/Plan`: creating a plan gives an empty path, and saving its
  // details gives `/<id>/routine`.
  return station.requests
    .filter(({ method, path }) => method !== 'GET' && path.includes('/Business/Plan'))
    .map(({ method, path, body }) => ({ method, path: path.split('/Business/Plan')[1], body }));
}

async function openList(page: Page, tile: string): Promise<void> {
  await page.getByRole('button', { name: tile }).click();
  await expect(topPage(page).getByRole('tab', { name: '未完成', selected: true })).toBeVisible();
}

const row = (page: Page, name: string): Locator => topPage(page).locator('ion-item-sliding').filter({ hasText: name });

/** Pulls the row aside, as a finger does. */
async function slide(page: Page, plan: Locator): Promise<void> {
  const box = (await plan.boundingBox())!;
  const y = box.y + box.height / 2;
  const finger = await page.context().newCDPSession(page);
  const touch = (type: string, x?: number) =>
    finger.send('Input.dispatchTouchEvent', { type: type as 'touchStart', touchPoints: x === undefined ? [] : [{ x, y }] });
  await touch('touchStart', 200);
  for (let x = 190; x >= 20; x -= 10) await touch('touchMove', x);
  await touch('touchEnd');
}

test('a supervisor creates a plan for an engineering, with a colleague of another team', async ({ page, station }) => {
  await signIn(page);
  await openList(page, '日常监督');
  await page.getByRole('button', { name: '创建任务' }).click();
  const projects = topPage(page).locator('project-tree > button');
  await expect(projects).toHaveText(['中心小学', '滨江花园', '柳湾大桥']);

  await topPage(page).getByPlaceholder('搜索').fill('txjyq');
  // An empty list means that no project may be left. The next search, `zxxxtyg`, consists of the
  // pinyin initials of 中心小学体育馆 and has to find it.
  await expect(projects).toHaveText([]);
  await topPage(page).getByPlaceholder('搜索').fill('zxxxtyg');
  await topPage(page).getByRole('button', { name: '中心小学体育馆' }).click();

  await expect(message(page)).toContainText('如有领导带队，请勾选上相关领导为参与人员');
  await expect(topPage(page).getByText('李工,王工')).toBeVisible();
  await topPage(page).getByText('参与人员').click();
  await page.getByText('监督二组').click();
  // Taking 赵工 from the second team also adds that team to the supervision groups in the second
  // request below.
  await page.getByText('赵工').click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(topPage(page).getByText('李工,王工,赵工')).toBeVisible();
  // The double click stands for an impatient finger: the list of requests below still allows only
  // one plan. `exact` keeps longer names that contain 创建 from matching.
  await topPage(page).getByRole('button', { name: '创建', exact: true }).dblclick();

  // Once the row is on show the plan has been created, so the station's log can be read after
  // this.
  await expect(row(page, '中心小学体育馆').filter({ hasText: today() }).getByRole('button', { name: '下载' })).toBeVisible();
  const [{ id }] = [written(station)[0].body as { id: string }];
  expect(written(station)).toEqual([
    {
      method: 'POST',
      path: '',
      body: {
        id,
        planType: 1,
        projectId: SCHOOL,
        planName: '中心小学体育馆',
        planTime: today(),
        engineeringId: `${SCHOOL}00002`,
      },
    },
    {
      method: 'POST',
      path: `/${id}/routine`,
      body: {
        checkPersonId: '1001,1002,1003',
        checkPersonName: '李工,王工,赵工',
        supervisionGroupId: 'T0001,T0002',
        supervisionGroupName: '监督一组,监督二组',
      },
    },
  ]);
  await topPage(page).locator('ion-back-button').click();
  await expect(page.getByRole('tab', { name: '工作' })).toBeVisible();
});

function today(): string {
  // The Swedish locale writes dates as 2024-03-31. The fixed time zone makes the day that of
  // Shanghai wherever the test runs: at 16:30 UTC on 31 March it is already 1 April there.
  return new Date().toLocaleDateString('sv', { timeZone: 'Asia/Shanghai' });
}
