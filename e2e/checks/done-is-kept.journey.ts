/*
 * Checks that whatever the app shows as done is still so when its process is killed right then. A
 * table pairs an act, which resolves once the screen shows the result, with a find that looks for
 * it after the restart. The loop below the table takes a plan to the phone, runs the act, kills
 * and restarts, and gives find a locator on the page that killAndRestart returns. Two further
 * tests fill the disk and expect the failure to be told and the buttons to match what is stored.
 */
import type { Locator, Page } from '@playwright/test';
import { PlanType } from '@api/records/plan.record';
import { planId } from '../../server/data/plans';
import type { Station } from '../../server/station';
import { chooser, download, line, openCheck, openPlans, sure, sync, takeAlong, write } from '../support/check';
import { answer } from '../support/dialogs';
import { expect, message, signIn, test, topPage } from '../support/journey';
import { fillDisk, killAndRestart, loseNetwork, putOffSaves, useWifi } from '../support/phone';

const ID = planId(PlanType.Daily, 'new');

async function act(plan: Locator, action: string): Promise<void> {
  await plan.getByRole('button', { name: '更多操作' }).click();
  await plan.getByText(action).click();
}

/**
 * The menu entry merely asks; the alert dialog, looked up on the page because it lies outside the
 * plan, starts the removal. Nothing is awaited after the click, so callers wait for 下载 themselves.
 */
async function removePackage(plan: Locator): Promise<void> {
  await act(plan, '删除');
  await plan.page().getByRole('alertdialog').getByRole('button', { name: '删除离线包' }).click();
}

/**
 * Inside this function the parameter hides the imported answer helper; it is the label of the
 * button that settles the question asked on leaving.
 */
async function leave(page: Page, answer: string): Promise<void> {
  await topPage(page).getByRole('button', { name: '返回' }).click();
  await page.getByRole('button', { name: answer }).click();
}

/** Saves a check, which nothing but its removal from the device or a 同步 may undo. */
async function enter(plan: Locator, remark: string): Promise<void> {
  await openCheck(plan);
  await write(plan.page(), '备注信息', remark);
  await sure(topPage(plan.page()));
  // The form's disappearance is the moment at which the save shows as done, so a kill may follow
  // directly.
  await expect(plan.page().locator('daily-supervise')).toHaveCount(0);
}

const saved = ({ data }: Station) => data.routines.get(ID);

interface Deed {
  what: string;
  /** Ends when the user sees it done. */
  act: (plan: Locator, page: Page) => Promise<unknown>;
  /** Looks for it after the next start. */
  find: (plan: Locator, station: Station) => Promise<unknown>;
}

const deeds: Deed[] = [
  {
    what: 'a downloaded plan',
    // takeAlong has already downloaded the plan, so all that is left to do is to cut the network.
    act: (_, page) => loseNetwork(page),
    find: (plan) => expect(plan.getByRole('button', { name: '同步' })).toBeVisible(),
  },
  {
    what: 'the people of a plan',
    act: async (plan, page) => {
      await enter(plan, '已停工');
      await act(plan, '编辑人员');
      await chooser(page, '已选人员').getByText('监督二组').click();
      await chooser(page, '已选人员').getByText('赵工').click();
      await sure(chooser(page, '已选人员'));
      await expect(message(page)).toContainText('修改成功!');
    },
    // The remark is compared as well, because storing the new people must not cost the entry saved
    // before them. The check starts with 李工 and 王工, and the act adds 赵工.
    find: async (plan, station) => {
      await sync(plan);
      expect(saved(station)).toMatchObject({ remark: '已停工', checkPersonName: '李工,王工,赵工' });
    },
  },
  {
    what: 'a change that was given up',
    act: async (plan, page) => {
      await enter(plan, '已停工');
      await openCheck(plan);
      await write(page, '备注信息', '已复工');
      await leave(page, '不保存');
      await expect(page.locator('daily-supervise')).toHaveCount(0);
    },
    // 已复工 was typed last but given up with 不保存, so the sync has to send 已停工 from the first save.
    find: async (plan, station) => {
      await sync(plan);
      expect(saved(station)).toMatchObject({ remark: '已停工' });
    },
  },
  {
    what: 'the position of a project',
    act: async (plan, page) => {
      await openCheck(plan);
      await topPage(page).getByRole('button', { name: '定位' }).click();
      await expect(message(page)).toContainText('定位成功');
    },
    find: async (plan, { data }) => {
      await sync(plan);
      // The test clears this field on the station beforehand, so a match shows that the position
      // came from the phone.
      expect(data.projects.get(data.plans.get(ID)!.projectId)!.extend!.latitudeAndLongitude).toMatch(/^116\.41/);
    },
  },
  {
    what: 'the removal of a package',
    act: async (plan) => {
      await enter(plan, '已停工');
      await removePackage(plan);
      await expect(plan.getByRole('button', { name: '下载' })).toBeVisible();
    },
    // The remark was never synced and has to go with its package: after a new download the field
    // is empty, not 已停工.
    find: async (plan) => {
      await download(plan);
      await openCheck(plan);
      await line(plan.page(), '备注信息').click();
      await expect(chooser(plan.page(), '备注信息').locator('textarea')).toHaveValue('');
    },
  },
];

for (const { what, act: does, find } of deeds) {
  test(`${what} outlives a kill in the moment in which it shows as done`, async ({ page, station, context }) => {
    const { projectId } = station.data.plans.get(ID)!;
    // Cleared before the plan is taken along, so that the phone does not start with a position
    // either.
    station.data.projects.get(projectId)!.extend!.latitudeAndLongitude = null;
    await context.grantPermissions(['geolocation']);
    await useWifi(page);
    // Set before takeAlong, so that the saves of the download are covered too.
    await putOffSaves(page);
    await does(await takeAlong(page, station, PlanType.Daily, 'new'), page);
    await find(await openPlans(await killAndRestart(page)), station);
  });
}

test('a download that finds no room says so, and can be tried again', async ({ page }) => {
  await useWifi(page);
  await signIn(page);
  const plan = (await openPlans(page)).first();
  // The list is loaded before the disk fills up, so it is the download that runs out of room. The
  // disk has room again after the restart, where the same button has to work.
  await fillDisk(page);
  await plan.getByRole('button', { name: '下载' }).click();
  await answer(page, '数据保存失败，请检查手机存储空间', '取消');
  await expect(plan.getByRole('button', { name: '下载' })).toBeVisible();

  page = await killAndRestart(page);
  await download((await openPlans(page)).first());
});

test('a full device is told, and shows what is really so', async ({ page, station, context }) => {
  const { projectId } = station.data.plans.get(ID)!;
  station.data.projects.get(projectId)!.extend!.latitudeAndLongitude = null;
  await context.grantPermissions(['geolocation']);
  await useWifi(page);
  const plan = await takeAlong(page, station, PlanType.Daily, 'new');
  await enter(plan, '已停工');
  await fillDisk(page);

  await openCheck(plan);
  await topPage(page).getByRole('button', { name: '定位' }).click();
  await expect(message(page)).toContainText('定位失败', { timeout: 15_000 });
  await topPage(page).getByRole('button', { name: '返回' }).click();

  // Removing a package has to work on a full disk too. The look after the restart shows that 下载
  // was not just a state of the screen.
  await removePackage(plan);
  await expect(plan.getByRole('button', { name: '下载' })).toBeVisible();
  const restarted = await openPlans(await killAndRestart(page));
  await expect(restarted.getByRole('button', { name: '下载' })).toBeVisible();
});
