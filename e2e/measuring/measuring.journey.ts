/*
 * Measures numbers on a drawing, at points that are set freely with 标记点位 and at preset ones, and
 * checks colours, stored values and upload. For free points, enter does one whole round: tap,
 * type, confirm, and wait for the hint to return. The values stay on the device until uploadSite,
 * after which uploaded reads the targets from the station. A restart in between yields a new page,
 * on which the rest of the journey runs.
 */
import type { Locator, Page } from '@playwright/test';
import type { Station } from '../../server/station';
import { expect, message, test, topPage } from '../support/journey';
import {
  HOST,
  button,
  choose,
  choosePoint,
  downloadSite,
  drawingStands,
  leaveSite,
  longPress,
  openDrawing,
  openHost,
  openSite,
  points,
  siteRow,
  tapDrawing,
  turnTo,
  typeKeys,
  uploadSite,
} from '../support/measure';
import { atRest, killAndRestart, loseNetwork, regainNetwork, tableFile, tapHastily } from '../support/phone';

test.use({ app: HOST });

const FLATNESS = ['1号楼', '1层', '墙面', '平整度'];

const idle = (page: Page) => topPage(page).getByText('请选择实测工具，在图纸上进行标记录入！');
const uploaded = ({ data }: Station) => data.matters.rows.flatMap(({ libraries }) => libraries.flatMap(({ targets }) => targets));

/**
 * The hint is back once no point is being edited. Without that wait the next tap could come while
 * the keys still belong to this value.
 */
async function enter(page: Page, x: number, y: number, value: string): Promise<void> {
  await tapDrawing(page, x, y);
  await typeKeys(page, value, '确定');
  await expect(idle(page)).toBeVisible();
}

test('values that are measured without a network survive a kill, and come back as the station’s', async ({ page: first, station }) => {
  await openHost(first);
  await downloadSite(first);
  await loseNetwork(first);
  await openDrawing(first, ...FLATNESS);
  await button(first, '标记点位').click();
  await enter(first, 0.25, 0.4, '8');
  await enter(first, 0.5, 0.5, '10');
  await enter(first, 0.75, 0.6, '13');
  // The kill must not come before the last value is written. The table file may not be there yet,
  // hence the optional access, and the poll goes on until 13 is in it.
  await expect.poll(async () => (await tableFile(first, 'matters_'))?.content).toContain('["13"]');

  const page = await killAndRestart(first);
  await openDrawing(page, ...FLATNESS);
  // The markers are numbered in the order of entry: 8 is green with 1, 10 is yellow with 2, 13 is
  // red with 3.
  for (const [index, colour] of ['.green', '.yellow', '.red'].entries()) await expect(points(page, colour)).toHaveText(String(index + 1));
  // Both targets share the part of the building, but the points belong to 平整度 alone.
  await turnTo(page, '平整度', '平整度', '空鼓');
  await expect(points(page)).toHaveCount(0);
  await leaveSite(page);

  await regainNetwork(page);
  await uploadSite(page);
  // One value of three has result 1, which gives the rate of 1/3. The yellow 10 counts as little
  // as the red 13: both have result 4.
  expect(uploaded(station)).toMatchObject([{ rate: 1 / 3, values: [{ result: 1 }, { result: 4 }, { result: 4 }] }]);
  await openDrawing(page, ...FLATNESS);
  await expect(points(page)).toHaveCount(3);
  // Held for longer than the menu of a point of this device takes to open.
  await points(page).first().click({ delay: 1200 });
  await expect(button(page, '移动')).toBeHidden();

  // What was only looked at isn't sent, and a further value joins the others.
  await leaveSite(page);
  await expect(siteRow(page).getByRole('button', { name: '上传' })).toHaveCount(0);
  await openDrawing(page, ...FLATNESS);
  await button(page, '标记点位').click();
  await enter(page, 0.3, 0.6, '5');
  await leaveSite(page);
  await uploadSite(page);
  await openDrawing(page, ...FLATNESS);
  await expect(points(page)).toHaveCount(4);
});

test('a point takes its values along when it is moved or deleted', async ({ page, station }) => {
  await openHost(page);
  await downloadSite(page);
  await openDrawing(page, ...FLATNESS);
  await button(page, '标记点位').click();
  await enter(page, 0.3, 0.5, '8');
  await enter(page, 0.7, 0.5, '13');

  // The red marker is the 13, so the 8 is what remains to be moved.
  await longPress(points(page, '.red'), button(page, '删除'));
  await button(page, '删除').click();
  await expect(points(page)).toHaveCount(1);
  await expect(button(page, '删除')).toBeHidden();

  await longPress(points(page), button(page, '移动'));
  await button(page, '移动').click();
  await expect(button(page, '移动')).toBeHidden();
  await points(page).dragTo(topPage(page).locator('[map-markers]'), { targetPosition: { x: 300, y: 200 }, steps: 5 });
  await leaveSite(page);
  await uploadSite(page);

  const [{ values }] = uploaded(station);
  const placed = station.data.geometries.filter(({ group }) => !!group?.startsWith('trial-geo'));
  // A value holds a copy of its place as lat and lng, and its point holds the same as one text.
  // The move has to change both, or they would differ here.
  expect(values.map(({ lat, lng }) => `${lat},${lng}`)).toEqual(placed.map(({ geometry }) => geometry));
  // The drag ends at x 300, so a longitude above 150 shows that the new place was sent. The single
  // entry shows that the deleted 13 was not.
  expect(values.map(({ lng }) => Number(lng) > 150)).toEqual([true]);
});

test('the value of a preset point is the control value of all that is measured there', async ({ page }) => {
  await openHost(page);
  await downloadSite(page);
  await openDrawing(page, '1号楼', '1层', '净高', '层高');
  await expect(button(page, '标记点位')).toBeHidden();
  await choosePoint(points(page).filter({ hasText: '客厅' }));
  const popup = page.locator('value-popup');
  await expect(popup.getByRole('button', { name: '控制值 2900' })).toBeVisible();
  await typeKeys(page, '2905', '确定', '2908', '确定', '2910', '确定', '2912', '确定', '2918');
  // The cells come in document order, not in that of entry. Read as three rows of three, the
  // values go clockwise round the corners, 2905, 2908, 2910, 2912, and the fifth, 2918, takes the
  // centre.
  await expect(popup.locator('.cells > *')).toHaveText(['2905', '', '2908', '', '2918', '', '2912', '', '2910']);
  // Against the control value 2900 the first four are off by 5, 8, 10 and 12 and pass; 2918 is off
  // by 18 and gets the warning colour.
  await expect(popup.locator('.pass')).toHaveCount(4);
  await expect(popup.getByRole('button', { name: '2918' })).toHaveCSS('background-color', 'rgb(255, 127, 18)');
  await typeKeys(page, '确定');
  await expect(popup).toBeHidden();
  await expect(points(page, '.yellow')).toHaveText('客厅');

  await turnTo(page, '1号楼1层', '101室', '净高', '层高');
  await button(page, '客厅').click();
  await expect(button(page, '客厅')).toHaveAttribute('aria-current', 'true');
  await button(page, '搜索').click();
  await typeKeys(page, '1');
  await expect(button(page, '客厅')).toBeHidden();

  await turnTo(page, '1号楼1层101室', '2层', '墙面', '平整度');
  await expect(message(page)).toContainText('所选择部位与指标未配置图纸');
});

test('a double tap opens the chooser once, and chooses nothing of what it brings', async ({ page }) => {
  await openHost(page);
  await downloadSite(page);
  await openSite(page);
  const regions = page.locator('select-tree:visible');
  // Waits for the page to settle after both taps, so that the checks below see the final state and
  // not one between the taps.
  const doubleTap = (control: Locator) => tapHastily(control, 'tap', 250).then(() => atRest(page));
  await doubleTap(topPage(page).locator('nav').getByRole('button', { name: '部位' }));
  await expect(regions).toHaveCount(0);
  // The chooser is shut now and must end up open. If both taps counted, the second would shut it
  // again.
  await doubleTap(topPage(page).locator('nav').getByRole('button', { name: '部位' }));
  // The first tap brings the storeys, and the second may fall on one of them; 1号楼 has to stay the
  // only pressed choice.
  await doubleTap(regions.getByText('1号楼', { exact: true }));
  await expect(regions.getByText('1层', { exact: true })).toBeVisible();
  await expect(regions.getByRole('button', { pressed: true })).toHaveText(['1号楼']);

  await choose(page, '1层', '墙面', '平整度');
  await drawingStands(page);
  // The tool is a toggle, so a second tap that counted would switch it off again.
  await doubleTap(button(page, '标记点位'));
  await expect(button(page, '标记点位')).toHaveAttribute('aria-pressed', 'true');
});
