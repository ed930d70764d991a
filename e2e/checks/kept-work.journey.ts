/*
 * Interrupts a daily check by restarts, a full disk, a damaged file and a broken transfer, and
 * checks that what was entered still reaches the station. Tests enter something, interrupt,
 * restart, sync and then compare with the station's data. The first test uses one plan for four
 * remarks in a row, so its stages depend on their order. The last one also changes the station's
 * records between two syncs, to see that the second leaves a colleague's values alone.
 */
import type { Page } from '@playwright/test';
import { PlanType } from '@api/records/plan.record';
import { scenePhotoGroup } from '@offline/check/file-groups';
import { planId } from '../../server/data/plans';
import { line, openCheck, openPlans, sure, sync, takeAlong, write } from '../support/check';
import { stopRun } from '../support/dialogs';
import { issueRectificationOrder } from '../support/documents';
import { expect, message, test, topPage } from '../support/journey';
import { fileNames, fillDisk, killAndRestart, openDisk, useWifi } from '../support/phone';
import { registerProblem } from '../support/problems';
import { keepRefusing } from '../support/requests';

/** Leaves the first half of a table's text, as a fault of the disk would. Gives the names of the damaged files. */
async function damageTable(page: Page, table: string): Promise<string[]> {
  // The callback runs in the browser and cannot see the variables of this function, so the table's
  // name is handed over as an argument.
  return (await openDisk(page)).evaluate(
    (disk, part) =>
      new Promise((resolve) => {
        const files = disk.transaction('FileStorage', 'readwrite').objectStore('FileStorage');
        const reading = files.getAll();
        reading.onsuccess = () => {
          // Entries without content have nothing to cut and are passed over. Of a content of 100
          // characters the first 50 remain.
          const damaged = reading.result.filter(({ path, content }) => path.includes(part) && content);
          // Written from inside the callback, because a transaction closes by itself once no
          // request is pending.
          for (const file of damaged) files.put({ ...file, content: file.content.slice(0, file.content.length / 2) });
          resolve(damaged.map(({ path }) => path));
        };
      }),
    table,
  );
}

test('what was entered outlives a closed app, a full disk and a damaged file', async ({ page, station }) => {
  await useWifi(page);
  const plan = await takeAlong(page, station, PlanType.Daily, 'filled');
  const onServer = () => station.data.routines.get(planId(PlanType.Daily, 'filled'))!.remark;
  // Reloads the same page instead of replacing it, so the plan locator above stays usable.
  const restart = async () => {
    await page.reload();
    await openPlans(page);
  };

  // Closed before the table is saved.
  await openCheck(plan);
  await write(page, '备注信息', '第一次');
  await expect(page.locator('write-remark')).toHaveCount(0);
  // The editor of the remark has closed, but the check has not been confirmed; the text has to
  // survive from this point on.
  await restart();
  await sync(plan);
  expect(onServer()).toBe('第一次');

  // The disk has room again only after the next start.
  await openCheck(plan);
  await expect(message(page)).toHaveCount(0);
  await fillDisk(page);
  await write(page, '备注信息', '第二次');
  await sure(topPage(page));
  await expect(message(page)).toContainText('数据保存失败');
  // Waits for the message to go, so that it cannot be in the way of the next click.
  await expect(message(page)).toHaveCount(0);
  await line(page, '备注信息').click();
  await expect(page.locator('write-remark textarea')).toHaveValue('第二次');
  await restart();
  await sync(plan);
  expect(onServer()).toBe('第二次');
  // Drafts are kept in localStorage under this prefix. Once the remark is on the station, none may
  // remain.
  await page.waitForFunction(() => !Object.keys(localStorage).some((key) => key.startsWith('unsaved:')));

  // A file that was cut in half costs its own table, and nothing else.
  const enter = async (remark: string) => {
    await openCheck(plan);
    await write(page, '备注信息', remark);
    await sure(topPage(page));
    await expect(page.locator('daily-supervise')).toHaveCount(0);
  };
  await enter('第三次');
  const [damaged, ...others] = await damageTable(page, 'putRoutine');
  expect(others).toEqual([]);
  await restart();
  await enter('第四次');
  // The damaged file is kept under a second name, while a new one takes its place. 第三次 was in it
  // and is lost, but 第四次 can be entered and sent.
  expect(await fileNames(page)).toEqual(expect.arrayContaining([damaged, `${damaged}.damaged`]));
  await sync(plan);
  expect(onServer()).toBe('第四次');
});

test('a check whose form has closed outlives a kill in the next moment', async ({ page, station }) => {
  await useWifi(page);
  await openCheck(await takeAlong(page, station, PlanType.Daily, 'new'));
  await write(page, '备注信息', '基坑东侧有积水');
  await sure(topPage(page));
  // Resolves as soon as the form leaves the page, so the kill comes right after it.
  await page.locator('daily-supervise').waitFor({ state: 'detached' });
  await sync(await openPlans(await killAndRestart(page)));
  const sent = station.requests.filter(({ method, path }) => method === 'POST' && path.endsWith('/routine'));
  // The array has one element, so a second POST of the check would fail here as well.
  expect(sent.map(({ body }) => body)).toMatchObject([{ remark: '基坑东侧有积水', checkPersonName: '李工,王工' }]);
});

test('lost photos and an endless name keep nobody from a check', async ({ page, station }) => {
  // A name of 5000 letters without a space offers no place to break a line. The check below wants
  // 形象进度 entirely in view all the same.
  const plan = station.data.plans.save({ id: planId(PlanType.Daily, 'new'), planName: 'W'.repeat(5000) });
  for (const uniqueId of ['lost', '../odd'])
    station.data.files.save({ id: uniqueId, uniqueId, name: 'a.jpg', group: scenePhotoGroup(plan) });
  await useWifi(page);
  const row = await takeAlong(page, station, PlanType.Daily, 'new');
  await openCheck(row);
  await expect(line(page, '形象进度')).toBeInViewport({ ratio: 1 });
  // The number comes from the records, so both photos count although they are lost.
  await expect(line(page, '现场照片')).toContainText('2张照片');
  await sure(topPage(page));
  await sync(row);
});

test('what has arrived before a photo breaks off stays as a colleague has changed it since', async ({ page, station }) => {
  const id = planId(PlanType.Daily, 'new');
  const { problems, documents, routines, files } = station.data;
  // A function, so that the station is read anew at each comparison.
  const present = () => ({
    remark: routines.get(id)!.remark,
    problems: problems.filter(({ bid }) => bid === id).map(({ problemLocation }) => problemLocation),
    orders: documents.filter(({ bid }) => bid === id).map(({ reformContent }) => reformContent),
  });
  await useWifi(page);
  const plan = await takeAlong(page, station, PlanType.Daily, 'new');
  await openCheck(plan);
  await registerProblem(page);
  await issueRectificationOrder(page);
  await write(page, '备注信息', '已约谈项目经理');
  await sure(topPage(page));
  await expect(page.locator('daily-supervise')).toHaveCount(0);

  // Refuses the upload of files alone: remark, problem and order arrive, and the photo is what
  // breaks the run off.
  await keepRefusing(page, 'POST', /\/api\/v2\/files$/);
  await plan.getByRole('button', { name: '同步' }).click();
  await stopRun(page);
  expect(present()).toEqual({ remark: '已约谈项目经理', problems: ['3号楼东侧'], orders: ['立即补设防护栏杆'] });
  for (const { id: problem } of problems.filter(({ bid }) => bid === id)) problems.save({ id: problem, problemLocation: '3号楼西侧' });
  for (const order of documents.filter(({ bid }) => bid === id)) documents.save({ id: order.id, reformContent: '已更正' });
  routines.save({ id, remark: '已复工' });

  const restarted = await killAndRestart(page);
  await openCheck(await openPlans(restarted));
  await expect(line(restarted, '问题登记')).toContainText('1个问题');
  await expect(line(restarted, '文书发放')).toContainText('1条文书');
  await line(restarted, '备注信息').click();
  // The phone goes on showing its own remark, not the colleague's, as long as the transfer is
  // incomplete.
  await expect(restarted.locator('write-remark textarea')).toHaveValue('已约谈项目经理');
  await restarted.reload();
  await sync(await openPlans(restarted));
  // The second sync sends what was missing and must not repeat what had arrived, or 已约谈项目经理 would
  // replace 已复工.
  expect(present()).toEqual({ remark: '已复工', problems: ['3号楼西侧'], orders: ['已更正'] });
  const [{ groupId }] = problems.filter(({ bid }) => bid === id);
  // The photo that was held up now arrives, once, in the group of its problem.
  expect(files.filter(({ group }) => group === groupId)).toHaveLength(1);
});
