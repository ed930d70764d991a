/*
 * These tests open the PDFs of a plan's documents and follow them through showing, sharing and
 * printing, including late and failing answers. `openRecord` leads to the record of the one
 * finished plan, and `openOrder` goes on from a record to its rectification order. The requests in
 * `station` tell whether a PDF was rendered anew or taken from the store, and `hearShares`, called
 * before signing in, collects what the app shares. `holdBack` keeps a request waiting so that a
 * test can act in the meantime.
 */
import type { Locator, Page } from '@playwright/test';
import { PlanStatus, PlanType } from '@api/records/plan.record';
import { planId } from '../../server/data/plans';
import { type Station, startStation } from '../../server/station';
import { openPlans, takeAlong } from '../support/check';
import { button, expect, message, signIn, test, topPage } from '../support/journey';
import { expectPdfDrawn, firstPdfPage, hearShares } from '../support/pdf';

/** Has documents and an opinion letter; of its PDFs only the record table is stored. */
const FINISHED = planId(PlanType.Daily, 'done');
const ORDER = `document-${FINISHED}-1`;

/**
 * Such requests make the server produce a PDF. Fetching a stored one uses other paths and isn't
 * counted.
 */
const renderings = ({ requests }: Station) => requests.filter(({ path }) => path.includes('/fileType/'));

async function openRecord(page: Page, { data: { plans } }: Station): Promise<void> {
  // The other finished plans are removed before signing in, so that the list offers exactly one
  // 查看详情 button.
  for (const { id } of plans.filter(({ id, status }) => status === PlanStatus.Finished && id !== FINISHED)) plans.remove(id);
  await signIn(page);
  await openPlans(page);
  await page.getByRole('tab', { name: '已完成' }).click();
  await button(page, '查看详情').click();
  await expect(page.locator('supervise-detail')).toContainText('中心小学教学楼');
}

/** Goes from a record to the details of its rectification order. */
async function openOrder(page: Page): Promise<Locator> {
  // Two buttons of the same name follow each other: this one leads from the record to the list of
  // documents, the one in `law-document` to the details.
  await page.locator('supervise-detail').getByRole('button', { name: '责令整改通知书' }).click();
  await expect(page.locator('document-page-list')).toContainText('文书列表');
  await page.locator('law-document').getByRole('button', { name: '责令整改通知书' }).click();
  const detail = page.locator('document-detail');
  await expect(detail).toContainText('文书详情');
  return detail;
}

/** Keeps the answers to such requests back until they are let go. */
async function holdBack(page: Page, address: string): Promise<() => void> {
  // The `!` is sound because a promise runs its executor at once, so `letGo` is set before the
  // function returns.
  let letGo!: () => void;
  const gate = new Promise<void>((resolve) => (letGo = resolve));
  // All matching requests wait at the same gate. Once it is open, later ones pass without delay,
  // and `fallback` leaves them to other routes or the network.
  await page.route(address, (route) => gate.then(() => route.fallback()));
  return letGo;
}

test('a record leads to its documents and their PDFs, which are made once, shown and shared', async ({ page, station }) => {
  const shares = await hearShares(page);
  const foreign: string[] = [];
  // Requests to any other address are noted and aborted. `push` returns the new length, which is
  // at least 1, so the part after `&&` always runs.
  await page.context().route(
    ({ origin }) => origin !== station.address,
    (route) => foreign.push(route.request().url()) && route.abort(),
  );
  await openRecord(page, station);
  const detail = await openOrder(page);
  const { code } = station.data.documents.get(ORDER)!;
  // The text of the element joins labels and values without separators.
  await expect(detail).toContainText(`文书编号${code}检查类型日常检查工程名称中心小学教学楼工程类型普通房建`);

  // The position is remembered so that `slice` yields just the requests caused by the PDF button.
  const before = station.requests.length;
  await detail.getByRole('button', { name: 'PDF' }).click();
  await expectPdfDrawn(page);
  // The order matters: a lookup for a stored PDF, its rendering because none is found, then the
  // content.
  const [lookup, rendering, content] = station.requests.slice(before);
  expect(lookup.query).toEqual({ group: `document1_${ORDER}_pdf`, startWith: 'true' });
  expect(renderings(station)).toEqual([rendering]);
  expect(content.path).toMatch(/\/content$/);
  // The content is fetched without the user's authorization header.
  expect(content.headers['authorization']).toBeUndefined();
  await expect(page.getByText('加载中...')).toBeHidden();

  await button(page, '返回').click();
  // Leaving the viewer must end the worker that was started for the PDF. It ends with a delay, so
  // this polls.
  await expect.poll(() => page.workers()).toEqual([]);
  await detail.getByRole('button', { name: 'PDF' }).click();
  await expectPdfDrawn(page);
  // The count is still 1 after the second opening, so the lookup found the PDF that was made the
  // first time.
  expect(renderings(station)).toHaveLength(1);

  for (let time = 0; time < 2; time++) await button(page, '分享与打印').click();
  const name = '责令整改通知书.pdf';
  await expect.poll(() => shares).toEqual(Array(2).fill({ title: name, text: name, name, type: 'application/pdf', begins: '%PDF' }));
  const entry = { enterpriseId: 'QXBUR07', documentType: 1, documentId: ORDER, documentCode: code, clientType: 1 };
  // The pattern wants a time that ends with milliseconds and `Z`, which means UTC. Each of the two
  // shares leaves an entry of its own.
  const logged = { ...entry, operatorName: '李工', creatorUserId: 1001, creationTime: expect.stringMatching(/\.\d{3}Z$/) };
  await expect.poll(() => station.data.downloadLog).toEqual([logged, logged]);
  expect(foreign).toEqual([]);
});

test('a PDF is shown from the file server of the installation, and fetched for sharing from the REST server', async ({ page, station }) => {
  const shares = await hearShares(page);
  // A second station plays the file server, so the requests to each can be counted separately.
  const fileServer = await startStation();
  await page.route('**/startup.json', async (route) => {
    // The real answer is fetched and one option replaced, which leaves the rest of the
    // configuration as served.
    const json = await (await route.fetch()).json();
    json.options.file = fileServer.address;
    await route.fulfill({ json });
  });
  // With this value the PDF button shows the stored record table on its own, without the switch to
  // an opinion letter.
  station.data.routines.save({ id: FINISHED, isOpinion: 2 });
  await openRecord(page, station);
  await button(page, 'PDF').click();
  await expectPdfDrawn(page);
  await expect(topPage(page).locator('ion-title')).toHaveText('预览');
  const fetches = ({ requests }: Station) => requests.filter(({ path }) => path.endsWith('/record-table-0001/content')).length;
  // The pairs count file server and REST server. Showing gives 1 and 0; sharing then raises the
  // second to 1 and leaves the first alone.
  expect([fetches(fileServer), fetches(station)]).toEqual([1, 0]);

  await button(page, '分享与打印').click();
  await expect.poll(() => shares).toHaveLength(1);
  expect([fetches(fileServer), fetches(station)]).toEqual([1, 1]);
  // The test started this server itself, so it also closes it.
  await fileServer.close();
});

test('the documents of a plan that is being completed have no PDF yet', async ({ page, station }) => {
  const plan = await takeAlong(page, station, PlanType.Daily, 'filled');
  await plan.getByRole('button', { name: '更多操作' }).click();
  await plan.getByText('完成', { exact: true }).click();
  const detail = await openOrder(page);
  // For a finished plan the details offer a PDF button; here a single button remains.
  await expect(detail.getByRole('button')).toHaveCount(1);
});

test('opinion letter and record table stand behind one switch, and the one in sight is shared', async ({ page, station }) => {
  const shares = await hearShares(page);
  await openRecord(page, station);
  await button(page, 'PDF').click();
  await expectPdfDrawn(page);
  // Only the opinion letter has to be rendered, as the record table is already stored.
  expect(renderings(station).map(({ query }) => query)).toEqual([{ isOpinion: 'true' }]);
  await expect(page.getByRole('tab', { name: '意见书' })).toHaveAttribute('aria-selected', 'true');
  // The letter has one page and the table three, so the number of page images tells which of them
  // is in sight.
  await expect(page.getByRole('img', { name: /第\d页/ })).toHaveCount(1);
  await button(page, '分享与打印').click();
  await expect.poll(() => shares.map(({ name }) => name)).toEqual(['监督意见书.pdf']);

  await page.locator('ion-segment-button', { hasText: '记录表' }).click();
  await expect(page.getByRole('img', { name: /第\d页/ })).toHaveCount(3);
  // The first line is set in a standard font that the file doesn't hold.
  await expectPdfDrawn(page, { left: 60, top: 116, width: 80, height: 12 });
  // Sharing fetches the content again. Holding it back keeps the first share under way when the
  // second click arrives.
  const letGo = await holdBack(page, '**/content');
  await button(page, '分享与打印').dblclick();
  await expect(message(page)).toContainText('正在分享...');
  letGo();
  // A double click must add one share, not two, so the list holds exactly one name per PDF.
  await expect.poll(() => shares.map(({ name }) => name)).toEqual(['监督意见书.pdf', '监督记录表.pdf']);
  await expect(page.locator('busy-mark')).toHaveCount(0);
});

test('only the pages near the screen are drawn, two fingers enlarge them, and all are printed', async ({ page, station }) => {
  // The print dialog stays open.
  await page.addInitScript(() => (window.print = () => undefined));
  station.data.routines.save({ id: FINISHED, isOpinion: 2 });
  // The width of 390 is the basis for the canvas widths and finger positions below.
  await page.setViewportSize({ width: 390, height: 640 });
  await openRecord(page, station);
  await button(page, 'PDF').click();
  await expectPdfDrawn(page);
  const last = page.getByRole('img', { name: '第3页' });
  // A page out of sight has its place in the document but no canvas yet.
  await expect(last.locator('canvas')).toHaveCount(0);
  await last.scrollIntoViewIfNeeded();
  await expect(last.locator('canvas')).toHaveAttribute('width', '390');
  // The first page loses its drawing once it is far from the screen.
  await expect(firstPdfPage(page)).toHaveCount(0);

  // Playwright's own touch support only taps, so the gesture with two fingers is sent through the
  // Chrome DevTools protocol.
  const session = await page.context().newCDPSession(page);
  // The fingers lie on both sides of x = 195, the middle of the screen. They go from 80 to 160
  // pixels apart, which doubles the page.
  const fingers = (apart: number) => [-apart, apart].map((aside, id) => ({ id, x: 195 + aside, y: 400 }));
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: fingers(40) });
  for (const apart of [60, 80]) await session.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: fingers(apart) });
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await expect(last.locator('canvas')).toHaveAttribute('width', '780');
  // Enlarging keeps the point between the fingers in place: 195 − 2 × 195 gives −195 for the left
  // edge.
  await expect.poll(() => last.boundingBox()).toMatchObject({ x: -195, width: 780 });

  // No button prints: the share sheet does that.
  await topPage(page).evaluate((element) => (window as any).ng.getComponent(element).print());
  const sizes = (images: HTMLImageElement[]) => images.map((image) => `${image.naturalWidth}×${image.naturalHeight}`);
  // All three pages are printed, including those without a canvas on the screen, and their size
  // doesn't depend on the zoom.
  await expect.poll(() => page.frameLocator('iframe').locator('img').evaluateAll(sizes)).toEqual(Array(3).fill('1239×1754'));
});

test('a PDF that is late or can’t be had leaves the way back open, and is tried again', async ({ page, station }) => {
  const shares = await hearShares(page);
  await openRecord(page, station);
  const detail = await openOrder(page);
  const open = () => detail.getByRole('button', { name: 'PDF' }).click();

  const letGo = await holdBack(page, '**/api/v2/files?*');
  await open();
  await expect(page.getByText('加载中...')).toBeVisible();
  // The viewer is left while the lookup is still waiting. Its answer arrives after the viewer has
  // gone and must not disturb the attempts that follow.
  await button(page, '返回').click();
  await expect(page.locator('document-detail-PDF')).toHaveCount(0);
  letGo();

  // Three stages fail in turn: the rendering gives no file, the content is missing, and the
  // content isn't a PDF. Each route answers once, so the next attempt gets past it.
  for (const [address, answer] of [
    ['**/fileType/pdf', { json: null }],
    ['**/content', { status: 404 }],
    ['**/content', { body: 'no PDF' }],
  ] as const) {
    await page.route(address, (route) => route.fulfill(answer), { times: 1 });
    await open();
    await expect(message(page)).toContainText('加载失败');
    await expect(page.locator('busy-mark, pdf-print [role=img]')).toHaveCount(0);
    await button(page, '返回').click();
    // The old message must be gone, or it would satisfy the expectation of the next round.
    await expect(message(page)).toHaveCount(0);
  }

  // The log entry fails here, yet the share has to go through.
  await page.route('**/AddDocumentDownloadLog', (route) => route.fulfill({ status: 500 }));
  await open();
  await expectPdfDrawn(page);
  await button(page, '分享与打印').click();
  await expect.poll(() => shares).toHaveLength(1);
});
