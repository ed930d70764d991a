/*
 * Opens the statistics and record tables and checks figures, layout, time ranges and what happens
 * when a request fails or hangs. The helpers find cells by the name of their row, and `queries`
 * reads from the station's log what a report asked for. Where exact dates count, the clock is set
 * before signing in, so that the ranges come out the same on every run. Other tests answer a
 * report's request themselves, to control its pages, figures or failures.
 */
import type { Locator, Page } from '@playwright/test';
import { planId } from '../../server/data/plans';
import type { Station } from '../../server/station';
import { pickDay } from '../support/dialogs';
import { back, expect, message, pageTitle, signIn, tab, test, topPage } from '../support/journey';
import { loseNetwork, regainNetwork } from '../support/phone';

const RECORDS = '**/Business/Plan/list?*';
const BUSINESS = '**/reportAJ/SuperviseReport?*';

async function openReports(page: Page): Promise<void> {
  await signIn(page);
  await page.getByRole('tab', { name: '报表' }).click();
}

async function openReport(page: Page, title: string): Promise<void> {
  await page.getByRole('button', { name: title }).click();
  await expect(pageTitle(page)).toHaveText(title);
}

const heading = (page: Page, name: string) => page.getByRole('columnheader', { name });
const rowName = (page: Page, name: string) => page.getByRole('rowheader', { name, exact: true });
/**
 * The name of a row has the role `rowheader` and is thus not among these cells: index 0 is the
 * first column after it.
 */
const cells = (page: Page, name: string) =>
  page
    .getByRole('row')
    .filter({ has: rowName(page, name) })
    .getByRole('cell');
const queries = (station: Station, operation: string) =>
  station.requests.filter(({ path }) => path.endsWith(operation)).map(({ query }) => query);
const box = async (element: Locator) => (await element.boundingBox())!;
/**
 * The `report-table` element itself scrolls, not the window, so the position is set on the element
 * inside the page.
 */
const scroll = (page: Page, to: ScrollToOptions) => page.locator('report-table').evaluate((table, place) => table.scrollTo(place), to);

test('each report opens with figures, and a row leads to its record', async ({ page, station }) => {
  await openReports(page);
  for (const title of ['监督业务统计表', '安全检查报表', '监管执法工作统计表']) {
    await openReport(page, title);
    await expect(page.getByRole('cell').first()).toHaveText(/^\d+$/);
    await back(page);
  }

  for (const [title, type, content] of [
    ['监督交底记录表', '监督交底', '危险性较大的分部分项工程管理要求'],
    ['状态设置记录表', '状态设置', '主体结构'],
  ]) {
    await openReport(page, title);
    await expect(cells(page, type).first()).toHaveText('滨江花园一期');
    await expect(page.getByRole('columnheader')).toHaveText(['检查类型', '工程名称', '监督小组', '检查人员', '检查时间']);
    await rowName(page, type).first().click();
    await expect(page.locator('supervise-detail')).toContainText(content);
    // The first step back leaves the record, the second leaves the report.
    await back(page);
    await back(page);
  }

  await openReport(page, '监督工作记录表');
  await expect(tab(page, '本周')).toHaveAttribute('aria-selected', 'true');
  await expect(cells(page, '飞行监督')).toHaveText(['滨江花园一期', '监督一组', '李工,王工', /^\d{4}-\d\d-\d\d$/, '1', '0', '0', '1', '0']);
  // A tap that has to be tried again scrolls the table: first the page must have come to rest.
  await rowName(page, '飞行监督').click({ trial: true });
  await scroll(page, { left: 300 });
  await rowName(page, '飞行监督').click();
  await expect(page.locator('supervise-detail')).toContainText('加强临边洞口防护');
  await back(page);
  await expect(rowName(page, '飞行监督')).toBeVisible();
  // The table comes back as it was left, 300 pixels to the side, and the count below shows that it
  // was not fetched again.
  await expect(page.locator('report-table')).toHaveJSProperty('scrollLeft', 300);
  expect(queries(station, '/Plan/list')).toHaveLength(1);
});

test('a review opens its own record', async ({ page, station }) => {
  const { routines } = station.data;
  // Gives this record the check time of another plan's record, so that both fall into the same
  // time range.
  routines.save({ id: planId(64, 'done'), checkTime: routines.get(planId(16, 'today'))!.checkTime });
  await openReports(page);
  await openReport(page, '监督工作记录表');
  await rowName(page, '复查监督').click();
  await expect(pageTitle(page)).toHaveText('复查监督记录表预览');
  await expect(topPage(page)).toContainText('中心小学体育馆');
});

test('the records come in pages, and another range begins on the first', async ({ page }) => {
  const asked: string[] = [];
  // In UTC it is still 30 March at this moment, so a range that ends on the 31st shows that the
  // local day is used. The day is also a Sunday, the last of its week, and a month back from the
  // 31st has to end on 29 February.
  await page.clock.setSystemTime('2024-03-31T07:30:00+08:00');
  await page.route(RECORDS, (route) => {
    const { search, searchParams } = new URL(route.request().url());
    const skip = Number(searchParams.get('Skip'));
    asked.push(search.replace('?IsFliterFinishPlan=true&', ''));
    if (skip === 100) return route.fulfill({ status: 502, contentType: 'text/html', body: '<h1>Bad Gateway</h1>' });
    // Makes up 250 records in pages of 100: `Skip=0` gives numbers 0 to 99, and `Skip=200` gives
    // the last 50. The second page, `Skip=100`, fails above with an answer that is not JSON.
    const items = Array.from({ length: Math.min(250 - skip, 100) }, (_, index) => ({ type: 1, engineeringName: `工程${skip + index}` }));
    return route.fulfill({ json: { items, totalNum: 250 } });
  });
  const pager = page.locator('done-pager');
  const shownPage = pager.locator('.select-text');
  await openReports(page);
  await openReport(page, '监督工作记录表');
  await expect(pager).toContainText('共3页');

  await scroll(page, { top: 9999 });
  await expect(page.getByRole('cell', { name: '工程99' })).toBeInViewport({ ratio: 0.9 });
  await pager.locator('ion-select').click();
  await page.getByRole('radio', { name: '第3页' }).click();
  await page.getByRole('button', { name: '确定' }).click();
  // Number 200 is the first record of page 3. The table had been scrolled to its end, so seeing it
  // means that a new page starts at the top.
  await expect(page.getByRole('cell', { name: '工程200' })).toBeInViewport();

  await tab(page, '上一个月').click();
  await expect(page.getByRole('cell').first()).toHaveText('工程0');
  await expect(shownPage).toHaveText('第1页');

  await pager.getByRole('button', { name: '下一页' }).click();
  await expect(message(page)).toContainText('发生错误');
  // The pager goes by the page that was loaded, not by the one asked for, so after the failure it
  // still names page 1.
  await expect(shownPage).toHaveText('第1页');
  expect(asked).toEqual([
    'StTime=2024-03-25&EdTime=2024-03-31&Skip=0&Limit=100',
    'StTime=2024-03-25&EdTime=2024-03-31&Skip=200&Limit=100',
    'StTime=2024-02-01&EdTime=2024-02-29&Skip=0&Limit=100',
    'StTime=2024-02-01&EdTime=2024-02-29&Skip=100&Limit=100',
  ]);
});

test('a wide table keeps its headings and names in sight, for days of the user’s own', async ({ page, station }) => {
  // A name of 150 characters, which would stretch the column of names for all rows if its width
  // were not limited.
  station.data.securityReport[1].name = '很长的名称'.repeat(30);
  await page.setViewportSize({ width: 320, height: 568 });
  await page.clock.setSystemTime('2024-03-13T09:00:00+08:00');
  await openReports(page);
  await openReport(page, '安全检查报表');
  const figures = cells(page, '监督一组');
  await expect(figures).toHaveCount(13);
  const [sites, sum, frequency] = await Promise.all(['检查工地', '本周合计', '监督频率'].map((name) => box(heading(page, name))));
  // The upper heading spans the two below it. With 0 digits, `toBeCloseTo` allows a difference of
  // less than half a pixel.
  expect(sites.width).toBeCloseTo(sum.width + frequency.width, 0);
  expect((await box(rowName(page, '监督一组'))).width).toBeLessThan(120);

  await scroll(page, { left: 9999, top: 9999 });
  const last = [heading(page, '安全隐患未完成'), rowName(page, '监督十组'), cells(page, '监督十组').last()];
  for (const cell of last) await expect(cell).toBeInViewport({ ratio: 0.9 });
  // The three are measured one after the other: they are in line once the page has slid in.
  await expect(async () => {
    const [above, beside, cell] = await Promise.all(last.map(box));
    // The heading shares its left edge with the last cell, and the name its upper edge, so both
    // still stand at their own column and row after scrolling.
    expect([above.x, beside.y]).toEqual([cell.x, cell.y]);
  }).toPass();

  const before = await figures.first().innerText();
  await tab(page, '自定义').click();
  // The cancelled dialog must leave the end at 17 March, the Sunday of the week set above. Only
  // the start moves, to the 10th.
  await pickDay(page, '结束时间', '取消');
  await pickDay(page, '开始时间', '确定', 10);
  await expect(page.locator('custom-range')).toHaveText(/2024-03-10\s*—\s*2024-03-17/);
  // Choosing days asks for nothing yet; the second query goes out only with the button below.
  expect(queries(station, '/SecurityReport')).toHaveLength(1);
  await page.locator('custom-range').getByRole('button', { name: '确定' }).click();
  await expect(page.locator('custom-range')).toBeHidden();
  await expect(figures.first()).not.toHaveText(before);
  await expect(topPage(page).getByRole('tab', { selected: true })).toHaveCount(0);
  expect(queries(station, '/SecurityReport')[1]).toEqual({ DateTimeSt: '2024-03-10', DateTimeEd: '2024-03-17' });
});

test('the business statistics gather 飞行监督 under one team', async ({ page }) => {
  const teams = [
    ['A', [10, 2], [13, 4], [18, 3], [9, 80]],
    ['技术质量组', [12, 5]],
    ['B', [13, 3]],
  ] as const;
  const items = teams.flatMap(([name, ...figures]) => figures.map(([dataType, counts]) => ({ id: name, name, dataType, counts })));
  await page.route(BUSINESS, (route) => route.fulfill({ json: { items } }));
  await openReports(page);
  await openReport(page, '监督业务统计表');
  await expect(page.locator('report-table thead th')).toHaveText(['', 'A', '技术质量组', 'B']);
  // The 7 stands under 技术质量组 alone, yet the next row leaves each team its own sum: A has 2 + 4 + 3
  // = 9, without the 80, while 技术质量组 keeps its 5 and B its 3.
  await expect(cells(page, '飞行监督')).toHaveText(['-', '7', '-']);
  await expect(cells(page, '监督频次')).toHaveText(['9', '5', '3']);
  await expect(cells(page, '问题整改率')).toHaveText(['', '', '']);
  // `\P{Script=Han}*` allows anything but Chinese characters in between, so no other named row may
  // come between these three.
  await expect(page.locator('report-table tbody')).toHaveText(/日常监督\P{Script=Han}*专项检查\P{Script=Han}*飞行监督/u);
});

test('the law-enforcement statistics come through the relay', async ({ page, station }) => {
  // It is still 12 March in UTC at this time, so the 13 at the end of the expected address has to
  // come from the local day.
  await page.clock.setSystemTime('2024-03-13T07:00:00+08:00');
  await openReports(page);
  await openReport(page, '监管执法工作统计表');
  await expect(cells(page, '行政处罚数')).toHaveText(Array(17).fill('0'));
  const address = 'api/v2/sourceExtension/DataSync/Business/QueryJQXReport?enterpriseId=HVQXD01001&dateSt=2024-03-01&dateEd=2024-03-';
  // The whole inner address travels as one parameter. Its own `&` signs must not split it, or
  // `dateSt` and `dateEd` would turn up here as separate entries.
  expect(queries(station, '/api/v2/enterprise/QXBUR07/redirect')).toEqual([{ redirectUrl: `${address}13` }]);
  await expect(topPage(page).getByRole('tab')).toHaveCount(0);
  await expect(rowName(page, '责令停工数')).toHaveCSS('color', 'rgb(222, 32, 32)');
  await expect(cells(page, '责令停工数').first()).not.toHaveCSS('color', 'rgb(222, 32, 32)');
  const [district, ...teams] = (await cells(page, '责令停工数').allInnerTexts()).map(Number);
  // The first column is the district's total and has to equal the sum of the teams after it.
  expect(district).toBe(teams.reduce((sum, figure) => sum + figure));

  await scroll(page, { top: 9999 });
  await expect(rowName(page, '在监项目数')).not.toBeInViewport();
  for (const name of ['统计', '安全监督', '安全监督一室', '一组']) await expect(heading(page, name).first()).toBeInViewport();

  await pickDay(page, '结束时间', '确定', 12);
  await page.locator('custom-range').getByRole('button', { name: '确定' }).click();
  // Polled, because the request goes out some time after the tap. Index 1 is the second query, now
  // ending on the 12th.
  await expect.poll(() => queries(station, '/redirect')[1]).toEqual({ redirectUrl: `${address}12` });
  await expect(page.getByRole('button', { name: '结束时间' })).toHaveText('2024-03-12');
});

test('a failure is told, and leaves the table and the time filter', async ({ page }) => {
  await openReports(page);
  await loseNetwork(page);
  await openReport(page, '监督业务统计表');
  await expect(message(page)).toContainText('发生错误');
  await expect(topPage(page).getByText('暂无数据')).toBeVisible();
  await expect(topPage(page).getByRole('tab')).toHaveText(['本周', '上一周', '上一个月', '自定义']);

  await regainNetwork(page);
  // Tapping the range again is the way to repeat a load that failed.
  await tab(page, '本周').click();
  await expect(page.getByRole('rowheader')).toHaveCount(24);

  // Waits for the earlier message to go, so that the next check can only meet the new one.
  await expect(message(page)).toHaveCount(0);
  await page.route(BUSINESS, (route) => route.fulfill({ status: 500, json: { message: '统计服务暂不可用' } }));
  await tab(page, '上一周').click();
  await expect(message(page)).toContainText('统计服务暂不可用');
  // The rows of the last successful load stay on show when another range fails.
  await expect(page.getByRole('rowheader')).toHaveCount(24);
  await expect(topPage(page).getByRole('status')).toBeHidden();
});

test('a request that hangs gives way to the next one, and keeps nobody on the page', async ({ page }) => {
  const indicator = page.getByRole('status', { name: '加载中' });
  await openReports(page);
  await openReport(page, '监督业务统计表');
  await expect(page.getByRole('rowheader')).toHaveCount(24);
  for (const goOn of [() => tab(page, '上一个月').click(), () => back(page)]) {
    // With `times: 1` only the next request hangs. The one that `goOn` may cause passes on to the
    // station and can be answered.
    await page.route(BUSINESS, () => undefined, { times: 1 });
    const hanging = page.waitForRequest(BUSINESS);
    await tab(page, '上一周').click();
    await hanging;
    await expect(indicator).toBeVisible();
    // The wait is set up before `goOn` runs, so the cancelling of the hanging request is not
    // missed. Both another range and leaving the page have to cause it.
    await Promise.all([page.waitForEvent('requestfailed'), goOn()]);
    await expect(indicator).toBeHidden();
  }
  await expect(page.getByRole('button', { name: '安全检查报表' })).toBeVisible();
  // A request that was cancelled on purpose is not told as a failure.
  await expect(message(page)).toHaveCount(0);
});
