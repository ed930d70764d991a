/*
 * Plays work that goes on over several days in one package, and compares what the station holds at
 * the end of a day with what was entered. Each day is entered offline and closed by endDay, which
 * kills the application, uploads and cuts the network again. It returns a new page, and later
 * steps must use that one. The helpers rowsOn, formsOn and valuesOn flatten the station's matters,
 * so that the expectations can be written as short lists.
 */
import type { Page } from '@playwright/test';
import { MEASURED_SITE } from '../../server/data/measuring';
import type { Station } from '../../server/station';
import { sure } from '../support/check';
import { expect, test, topPage } from '../support/journey';
import { tapUntil } from '../support/maps';
import {
  FORMS,
  HOST,
  SITE,
  acceptanceForm,
  button,
  choosePoint,
  confirmForm,
  downloadSite,
  drawingStands,
  leaveSite,
  openDrawing,
  openForm,
  openHost,
  photographForm,
  points,
  siteRow,
  tapDrawing,
  turnTo,
  typeKeys,
  uploadSite,
} from '../support/measure';
import { killAndRestart, loseNetwork, regainNetwork, useCamera } from '../support/phone';

test.use({ app: HOST });

const STOREY = ['1号楼', '3层'];
/**
 * The region of 301室, below the third storey of the first building. Values entered in the flat
 * carry this id as their point.
 */
const FLAT = `${MEASURED_SITE}000010000300001`;
const CHECKS = `checks=true&map=false&regionId=${MEASURED_SITE}0000100003&libraryId=M0104`;

const record = (page: Page) => page.locator('measure-batchs-camera2');
const hollow = (page: Page) => topPage(page).getByRole('switch', { name: '空鼓' });
/** Taps 301室 on the drawing. */
const tapFlat = (page: Page, effect: string) => tapUntil(topPage(page).locator(effect), () => tapDrawing(page, 0.3, 0.5));

/** Measures the flatness of 301室. */
async function measure(page: Page, value: string): Promise<void> {
  await tapFlat(page, 'keyboard');
  await typeKeys(page, value, '确定');
  // The closed keyboard shows that the value was taken; only then may the next step follow.
  await expect(topPage(page).locator('keyboard')).toHaveCount(0);
}

async function confirm(page: Page): Promise<void> {
  await confirmForm(page);
  await expect(acceptanceForm(page)).toHaveCount(0);
}

/** The phone dies on the way to the office, where everything is sent. */
async function endDay(page: Page): Promise<Page> {
  // Killed before the network returns, so the upload has to live on what the phone had stored.
  const restarted = await killAndRestart(page);
  await regainNetwork(restarted);
  await uploadSite(restarted);
  // The next day starts offline again, with what the phone has kept.
  await loseNetwork(restarted);
  return restarted;
}

const rowsOn = ({ data }: Station) =>
  data.matters.rows.flatMap(({ libraries }) => libraries.flatMap(({ targets }) => targets.flatMap(({ values }) => values)));

/** The values of the forms that the station holds. */
const formsOn = ({ data }: Station) =>
  data.matters.rows
    .flatMap(({ libraries }) => libraries.flatMap(({ libraryExtends }) => libraryExtends))
    .map(({ fields }) => fields!.map(({ value }) => value));

/** By target: what the station holds of it, each with its place and its verdict. */
function valuesOn({ data }: Station): Record<string, unknown[]> {
  // Flattened across all matters, as the work of several days may be spread over more than one.
  const targets = data.matters.rows.flatMap(({ libraries }) => libraries.flatMap((library) => library.targets));
  // Keyed by target: if two matters held the same target, the later would replace the earlier, and
  // the comparison would show the missing values.
  return Object.fromEntries(
    targets.map(({ targetId, values }) => [
      targetId,
      values.map(({ geomeryPointId, result, values: entries }) => [geomeryPointId === FLAT ? '301室' : '', result, ...entries]),
    ]),
  );
}

test('after three days at one flat the station holds what was entered', async ({ page: firstDay, station }) => {
  // Triples the test's time limit, as several restarts and uploads have to fit in.
  test.slow();
  let page = firstDay;
  // Loading another query changes the switches of the host, while the package on the phone stays
  // the same.
  const goTo = async (query: string, ...rows: string[]) => {
    await page.goto(`/?${query}`);
    await openDrawing(page, ...STOREY, ...rows);
  };

  await openHost(page, 'camera=true');
  await downloadSite(page);
  await loseNetwork(page);
  await openDrawing(page, ...STOREY, '墙面', '平整度');
  await measure(page, '8');
  await turnTo(page, '平整度', '平整度', '空鼓');
  await drawingStands(page);
  await tapFlat(page, 'cc-switch');
  await hollow(page).click();
  await button(page, '拍照记录').click();
  // Outside the flat, so the photo record gets a point of its own and shows up below without a
  // place.
  await tapDrawing(page, 0.5, 0.1);
  await useCamera(page);
  await sure(record(page));
  await expect(record(page)).toHaveCount(0);
  await leaveSite(page);

  await goTo(FORMS, '防水验收', '基层处理');
  await openForm(page);
  await acceptanceForm(page).getByRole('button', { name: '长' }).click();
  await typeKeys(page, '2', '确定', '3.5', '确定');
  await confirm(page);
  // Leaves the storey and returns, so that the form has to be read back from what was stored and
  // not from the open screen.
  await turnTo(page, '1号楼3层', '1层');
  await turnTo(page, '1号楼1层', '3层');
  await openForm(page);
  await expect(acceptanceForm(page).getByRole('button', { name: '长' })).toHaveText('2');
  // The photos come after the lengths, in a second confirmation of the same form.
  for (const count of [1, 2]) await photographForm(page, count);
  await confirm(page);
  page = await endDay(page);
  const firstValues = valuesOn(station);
  // The flatness of 8 passes with verdict 1. Both the switch for 空鼓 and the photo record count as
  // 4, and the form gives one passed value.
  expect(firstValues).toEqual({
    M010201: [['301室', 1, '8']],
    M010202: [
      ['301室', 4, '4'],
      ['', 4],
    ],
    M010501: [['301室', 1]],
  });

  // On the second day what was found is looked at, and one thing more is accepted.
  await goTo('', '墙面', '空鼓');
  await tapUntil(record(page), () => points(page, '.red').click());
  await expect(record(page)).toContainText(/查看记录.*必改项/);
  await record(page).getByRole('button', { name: '取消' }).click();
  await tapFlat(page, 'cc-switch');
  // The finding of the first day is not carried into the switch: a new visit starts without a
  // verdict.
  await expect(hollow(page)).not.toBeChecked();
  await leaveSite(page);
  // Looking at a record and at the flat changes nothing, so there must be nothing to upload.
  await expect(siteRow(page).getByRole('button', { name: '上传' })).toHaveCount(0);
  await openDrawing(page, ...STOREY, '墙面', '平整度');
  // A second value for the same flat; it has to join the 8 of the first day and not replace it.
  await measure(page, '5');
  await leaveSite(page);
  await goTo(FORMS, '防水验收', '蓄水试验');
  await openForm(page);
  // One photo is enough for 蓄水试验, where 基层处理 needs two.
  await photographForm(page, 1);
  await confirm(page);
  page = await endDay(page);

  await goTo(FORMS, '防水验收', '基层处理');
  await openForm(page);
  // The form was sent two days ago, and its acceptance still has to be known after the upload.
  await expect(acceptanceForm(page).getByText('已验')).toBeVisible();
  await acceptanceForm(page).getByRole('button', { name: '材料' }).click();
  await page.locator('ion-action-sheet').getByText('聚合物水泥').click();
  await confirm(page);
  await leaveSite(page);
  await page.goto(`/?${CHECKS}`);
  await siteRow(page).getByRole('button', { name: SITE }).click();
  await topPage(page).getByRole('checkbox', { name: '外观' }).click();
  await topPage(page).getByRole('button', { name: 'P1' }).click();
  for (const key of ['3', '收起键盘']) await topPage(page).getByRole('group', { name: '键盘' }).getByRole('button', { name: key }).click();
  await button(page, '保存').click();
  await expect(topPage(page).getByRole('button', { name: '第1批' })).toContainText('修改');
  // The station has closed the finding, and its drawing stays.
  const finding = () => rowsOn(station).find(({ dataType }) => dataType === 2)!;
  // Object.assign changes the station's own row and returns it, so the new status is in force
  // while the drawing's id is noted.
  const { drawingId } = Object.assign(finding(), { status: 1 });
  await page.goto('/');
  await openDrawing(page, ...STOREY, '墙面', '空鼓');
  await tapUntil(record(page), () => points(page, '.red').click());
  await page.getByPlaceholder('请输入详细描述').fill('已复查');
  await sure(record(page));
  await expect(record(page)).toHaveCount(0);
  await leaveSite(page);
  await endDay(page);
  // The phone doesn't know of the closing. Its upload must bring the description without undoing
  // the status or losing the drawing.
  expect(finding()).toMatchObject({ description: '已复查', status: 1, drawingId });

  // All values of the first day stay as they were, except that 平整度 has gained the 5.
  expect(valuesOn(station)).toEqual({
    ...firstValues,
    M010201: [
      ['301室', 1, '8'],
      ['301室', 1, '5'],
    ],
    M010502: [['301室', 1]],
    M010401: [['', 1, '1']],
    M010402: [['', 1, '3']],
  });
  // Still one form: the material is that of the third day, the lengths and the area are those of
  // the first.
  expect(formsOn(station)).toEqual([['301室', '两道涂膜', '聚合物水泥', '2', '3.5', 7]]);
});

test('a form is sent as it was confirmed, and goes on from there on later days', async ({ page: firstDay, station }) => {
  test.slow();
  let page = firstDay;
  // One day with one change to the form. The variable page is replaced by the restarted one, and
  // as the callbacks read it when they run, they work on the new page too.
  const fillIn = async (work: () => Promise<void>) => {
    await openDrawing(page, ...STOREY, '防水验收', '基层处理');
    await openForm(page);
    await work();
    await confirm(page);
    page = await endDay(page);
    await page.goto(`/?${FORMS}`);
    return formsOn(station);
  };
  await openHost(page, FORMS);
  await downloadSite(page);
  await loseNetwork(page);
  const proposed = async () => {
    for (const count of [1, 2]) await photographForm(page, count);
  };
  // Nothing was typed, so the proposed room, layers and material are sent, and the lengths and the
  // area stay undefined.
  expect(await fillIn(proposed)).toEqual([['301室', '两道涂膜', '聚氨酯', undefined, undefined, undefined]]);
  expect(valuesOn(station)).toEqual({ M010501: [['301室', 1]] });

  const choose = async () => {
    await acceptanceForm(page).getByRole('button', { name: '材料' }).click();
    await page.locator('ion-action-sheet').getByText('聚合物水泥').click();
  };
  // The result isn't compared here; the changed material shows in the comparison after the next
  // day.
  await fillIn(choose);
  const measureRoom = async () => {
    await acceptanceForm(page).getByRole('button', { name: '长' }).click();
    await typeKeys(page, '2', '确定', '3.5', '确定');
  };
  // The lengths are added to the material of the day before, and neither day's change is lost.
  expect(await fillIn(measureRoom)).toEqual([['301室', '两道涂膜', '聚合物水泥', '2', '3.5', 7]]);
});

test('a point that was placed by hand for its form alone is there for the photos of the next day', async ({ page: firstDay, station }) => {
  const place = ['1号楼', '1层', '防水验收', '基层处理'];
  await openHost(firstDay, FORMS);
  await downloadSite(firstDay);
  await loseNetwork(firstDay);
  await openDrawing(firstDay, ...place);
  await button(firstDay, '标记点位').click();
  await tapDrawing(firstDay, 0.5, 0.5);
  // Confirmed without a photo, so the form alone holds on to the new point.
  await confirm(firstDay);
  const page = await endDay(firstDay);

  await page.goto(`/?${FORMS}`);
  await openDrawing(page, ...place);
  const unfold = acceptanceForm(page).getByRole('button', { name: '展开' });
  await tapUntil(unfold, () => points(page).click());
  await unfold.click();
  // Counting from 1 shows that the form had no photos the day before.
  for (const count of [1, 2]) await photographForm(page, count);
  await confirm(page);
  await endDay(page);
  const [{ targets, libraryExtends }] = station.data.matters.rows[0].libraries;
  // The second day continues the same form and doesn't add another for this point.
  expect(libraryExtends).toHaveLength(1);
  // The value that the photos bring refers to the point that was placed on the first day.
  expect(targets[0].values).toMatchObject([{ geomeryPointId: libraryExtends[0].geomeryPointId }]);
});

test('what is measured on a later day is judged with all that the station has', async ({ page: firstDay, station }) => {
  const place = ['1号楼', '1层', '墙面', '平整度'];
  const type = async (page: Page, value: string) => {
    await typeKeys(page, value, '确定');
    await expect(topPage(page).locator('keyboard')).toHaveCount(0);
  };
  const measureAt = async (page: Page, x: number, y: number, value: string) => {
    await tapDrawing(page, x, y);
    await type(page, value);
  };
  await openHost(firstDay);
  await downloadSite(firstDay);
  await loseNetwork(firstDay);
  await openDrawing(firstDay, ...place);
  await button(firstDay, '标记点位').click();
  // Three good values and then a 13 that fails, each at a point of its own.
  for (const x of [0.2, 0.4, 0.6]) await measureAt(firstDay, x, 0.4, '5');
  await measureAt(firstDay, 0.8, 0.6, '13');
  const page = await endDay(firstDay);

  await openDrawing(page, ...place);
  // The red point is the 13 of the day before, now measured again.
  await choosePoint(points(page, '.red'));
  await type(page, '6');
  // The good second value takes the red from the point, although the 13 stays in the data.
  await expect(points(page, '.red')).toHaveCount(0);
  await button(page, '标记点位').click();
  await measureAt(page, 0.5, 0.6, '10');
  await leaveSite(page);
  const restarted = await endDay(page);
  const [{ rate, values }] = station.data.matters.rows[0].libraries[0].targets;
  // The 5, 5, 5 and 6 pass, while 13 and 10 don't: 4 of 6. The second day's values go on with
  // group indexes 5 and 6, so the phone must have counted those already sent.
  expect([rate, values.map(({ values: [entry], result, groupIndex }) => [entry, result, groupIndex])]).toEqual([
    4 / 6,
    [
      ['5', 1, 1],
      ['5', 1, 2],
      ['5', 1, 3],
      ['13', 4, 4],
      ['6', 1, 5],
      ['10', 2, 6],
    ],
  ]);
  await openDrawing(restarted, ...place);
  // The 10, with verdict 2, is the yellow point, and after the restart the 13 still doesn't turn
  // its point red.
  await expect(points(restarted, '.yellow')).toHaveCount(1);
  await expect(points(restarted, '.red')).toHaveCount(0);
});
