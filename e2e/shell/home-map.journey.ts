/*
 * Drives the project tab as a list and as a map. openProjects signs in and waits for a known
 * project, and openMap then switches the open tab to the map, so it has to come second. The tests
 * shape the answers either by changing the station's data before a load or by routing requests in
 * the browser. Since the map's position can't be read from its elements, view takes it from the
 * directive that holds the map.
 */
import type { Page } from '@playwright/test';
import { back, expect, message, pageTitle, signIn, test, topPage } from '../support/journey';

const REGION = '/api/v2/enterprise/QXBUR07000/projects';

async function openProjects(page: Page): Promise<void> {
  await signIn(page);
  await page.getByRole('tab', { name: '工程' }).click();
  await expect(page.getByRole('button', { name: '中心小学' })).toBeVisible();
}

const openMap = (page: Page) => page.locator('ion-segment-button', { hasText: '地图模式' }).click();

/** What the map shows at this moment. */
function view(page: Page) {
  return page.evaluate(() => {
    // Angular's debugging functions hand out the directive instances on an element, and the first
    // one here carries the Leaflet map. Four decimals of a degree of latitude are about 11 metres.
    const [directive] = (window as any).ng.getDirectives(document.querySelector('[map-layout2]'));
    const { lat, lng } = directive.map.getCenter();
    return { lat: Number(lat.toFixed(4)), lng: Number(lng.toFixed(4)), zoom: directive.map.getZoom() as number };
  });
}

test('a supervisor finds the projects of the teams and opens them up', async ({ page, station }) => {
  const rows = page.locator('app-home project-tree > button');
  await openProjects(page);
  const asked = station.requests.find(({ path }) => path === REGION);
  expect(asked?.query).toEqual({ fields: 'extends', status: '14', ExportStatus: '4' });
  expect(station.requests.some(({ path }) => path === '/api/v2/enterprise/QXBUR07/Business/Project/ProjectStatus')).toBe(true);

  // Those of 监督一组 alone, the last one checked first.
  await expect(rows).toHaveText(['柳湾大桥', '中心小学', '滨江花园']);

  await page.getByRole('button', { name: '筛选监督组' }).click();
  const teams = page.locator('teamid-page');
  await teams.getByText('全部').click();
  for (const team of ['监督一组', '监督二组']) await teams.getByText(team).click();
  await teams.getByRole('button', { name: '确 定' }).click();
  await expect(page.getByRole('button', { name: '文化活动中心' })).toBeVisible();
  await expect(page.getByRole('button', { name: '柳湾大桥' })).toBeHidden();

  // Leaving the tab drops the choice of teams: on return the list holds the same three projects as
  // at the start.
  await page.getByRole('tab', { name: '工作' }).click();
  await page.getByRole('tab', { name: '工程' }).click();
  await expect(rows).toHaveText(['柳湾大桥', '中心小学', '滨江花园']);

  // The letters are the pinyin initials of 中心小学体育馆. This one match also brings its parent project
  // and the other parts of it.
  await page.getByRole('textbox', { name: '搜索' }).fill('zxxxtyg');
  await expect(rows).toHaveText(['中心小学', '中心小学教学楼', '中心小学地下车库', '中心小学体育馆']);
  await page.getByRole('button', { name: '清除' }).click();
  await expect(rows).toHaveCount(3);
  // The double click has to count as one opening. If both clicks toggled the row, it would close
  // again and three rows would remain instead of five.
  await page.getByRole('button', { name: '滨江花园' }).dblclick();
  await expect(rows).toHaveText(['柳湾大桥', '中心小学', '滨江花园', '滨江花园一期', '滨江花园二期']);
});

test('a failed load is told and takes nothing away', async ({ page, station }) => {
  await openProjects(page);
  await page.route(`**${REGION}?*`, (route) => route.fulfill({ status: 500, json: {} }));
  await page.getByRole('button', { name: '刷新' }).click();
  await expect(message(page)).toContainText('加载失败');
  await expect(page.getByRole('button', { name: '中心小学' })).toBeVisible();

  // A failed load must not pass for an empty answer. The text for no data may appear only further
  // down, where the server really returns no rows.
  await page.reload();
  await page.getByRole('tab', { name: '工程' }).click();
  await expect(message(page)).toContainText('加载失败');
  await expect(page.getByText('暂无数据')).toBeHidden();

  await page.unroute(`**${REGION}?*`);
  station.data.projects.rows = [];
  await page.getByRole('button', { name: '刷新' }).click();
  await expect(page.getByText('暂无数据')).toBeVisible();
});

test('a map that could not be loaded is told, and comes with the next try', async ({ page }) => {
  await page.route('**/res.pbf', (route) => route.abort());
  await openProjects(page);
  await openMap(page);
  await expect(message(page)).toContainText('加载失败');
  await page.unroute('**/res.pbf');
  // The refresh button alone has to fetch the missing file again, without a reload of the page.
  await page.getByRole('button', { name: '刷新' }).click();
  await expect(page.locator('.marker-cluster')).toHaveText('10');
});

test('the map gathers close sites and finds its way back out of them', async ({ page }) => {
  await openProjects(page);
  await openMap(page);
  await expect(page.getByRole('button', { name: '正常施工项目' })).toHaveText('13');
  await expect(page.getByRole('button', { name: '黄色预警项目' })).toHaveText('2');
  await expect(page.getByRole('button', { name: '红色预警项目' })).toHaveText('0');
  for (const [level, content] of [
    ['黄色预警项目', '金穗大厦'],
    ['红色预警项目', '暂无数据'],
  ]) {
    await page.getByRole('button', { name: level }).click();
    await expect(topPage(page)).toContainText(level);
    await expect(topPage(page)).toContainText(content);
    await topPage(page).locator('ion-back-button').click();
    // Waits until the list is gone, so that the next round can't read the page of the previous
    // level.
    await expect(page.locator('projects-list')).toHaveCount(0);
  }

  const cluster = page.locator('.marker-cluster-medium');
  await expect(cluster).toHaveText('10');
  const before = await view(page);
  await cluster.click();
  // Polled, because the map may still be zooming after the click has returned.
  await expect.poll(async () => (await view(page)).zoom).toBeGreaterThan(before.zoom);
  await expect(page.getByRole('button', { name: '临江医院扩建' })).toBeVisible();

  await page.getByRole('button', { name: '刷新' }).click();
  await expect.poll(async () => (await view(page)).zoom).toBe(before.zoom);
  // The map moves by whole pixels; at this zoom one is 0.0014 degrees.
  const after = await view(page);
  // One pixel off in both directions gives a distance of 0.00198 and passes; two pixels along one
  // axis give 0.0028 and fail.
  expect(Math.hypot(after.lat - before.lat, after.lng - before.lng)).toBeLessThan(0.002);
});

test('a group of projects shows alone, and the search still finds the others', async ({ page, station }) => {
  const { projects, projectStatus } = station.data;
  const school = projects.rows[0];
  for (const [id, name] of [
    ['QXBUR07100', '东区'],
    ['QXBUR0710000001', '东区学校'],
  ]) {
    // The second id begins with the first, so grouping by a bare prefix would count 东区学校 as part
    // of 东区. The single marker expected below rules that out.
    projects.save({ ...school, id, name });
    projects.save({ ...school, id: `${id}01`, name: `${name}一期`, extend: { ...school.extend!, parentId: id } });
    // Longitude comes first in the text. The id of 10 characters gets 116.6,40.1 and the one of 15
    // gets 116.2,39.7, which puts the two groups well apart.
    projectStatus.save({ id, name, status: 1, latitudeAndLongitude: id.length > 10 ? '116.2,39.7' : '116.6,40.1' });
  }
  await openProjects(page);
  await openMap(page);
  const markers = page.locator('.leaflet-marker-icon');
  await page.getByRole('button', { name: '东区', exact: true }).click();
  await expect(markers).toHaveCount(1);

  // Pinyin initials again, here with a space between them: 柳湾大桥 is found by lw and dq.
  await page.getByPlaceholder('工程搜索').fill('lw dq');
  await page.getByRole('listitem').filter({ hasText: '柳湾大桥' }).click();
  await expect(pageTitle(page)).toHaveText('柳湾大桥');
  // Until the reload on return is answered, the map stands as the search has left it.
  await page.route(`**${REGION}?*`, () => undefined);
  await back(page);
  const site = page.getByRole('button', { name: '柳湾大桥' });
  await expect(site).toBeVisible();
  expect((await view(page)).zoom).toBe(12);
  await expect(async () => {
    const [map, icon] = [await page.locator('[map-layout2]').boundingBox(), await site.boundingBox()];
    // The site stands about 100 pixels above the middle of the map. A precision of -1 accepts less
    // than 5 pixels of difference, and toPass measures again while the map still moves.
    expect(map!.y + map!.height / 2 - (icon!.y + icon!.height / 2)).toBeCloseTo(100, -1);
  }).toPass();
  await expect(page.getByPlaceholder('工程搜索')).toHaveValue('');

  await page.locator('[map-layout2]').dblclick({ position: { x: 200, y: 500 } });
  await expect(site).toBeHidden();
});
