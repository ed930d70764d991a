/*
 * Tests the map library directly, without the app's own pages around it. The library arrives as
 * the global L once the project tab is open, which is why the setup waits for it. openSheet lays a
 * sheet over the whole screen and leaves it in window.sheet, where the drawing test picks it up
 * for its tools and coordinates. Results come back from the page as plain rounded numbers.
 */
import type { Page } from '@playwright/test';
import { expect, signIn, test } from '../support/journey';

/** The map library in a page of its own, as the pages with drawings use it. */
async function openSheet(page: Page, uri: string): Promise<{ success: boolean; corner: number[] }> {
  return page.evaluate(async (address) => {
    const scope = window as any;
    // A second call replaces the previous sheet, so ids and canvases don't pile up.
    document.querySelector('#sheet')?.remove();
    const element = document.createElement('div');
    element.id = 'sheet';
    element.style.cssText = 'position: fixed; inset: 0; z-index: 9999; background: #fff';
    document.body.append(element);
    scope.sheet = new scope.L.SheetMap(element, address);
    // The listener is attached after the constructor has returned, so the load event must come
    // later than that; otherwise the promise would never settle.
    const event = await new Promise<any>((resolve) => scope.sheet.map.on('sheet:load', resolve));
    const corner = event.bounds?.getSouthEast();
    return { success: event.success, corner: corner ? [corner.lat, corner.lng].map(Math.round) : [] };
  }, uri);
}

test.beforeEach(async ({ page }) => {
  await signIn(page);
  await page.getByRole('tab', { name: '工程' }).click();
  await page.waitForFunction(() => 'L' in window);
});

test('pictures and documents lie top left in the sheet, and a broken file is told', async ({ page, station }) => {
  const { files } = station.data;
  const picture = files.rows.find(({ name }) => name === 'plan.png')!;
  const document = files.rows.find(({ name }) => name?.endsWith('.pdf'))!;
  // Text under the name of a picture: the file can be fetched but not decoded.
  const broken = files.store({ id: 'broken', group: 'broken', name: 'broken.png' }, () => Buffer.from('no picture'));
  const address = ({ uniqueId }: { uniqueId?: string }) => `/api/v2/files/${uniqueId}/content`;

  const shown = await openSheet(page, address(picture));
  expect(shown.success).toBe(true);
  // Latitude falls from 0 downwards, so the negated first number is the height and the second the
  // width. The longer of the two has to fill 255 units.
  expect(Math.max(-shown.corner[0], shown.corner[1])).toBe(255);
  // A portrait page of A4 is as high as the sheet.
  const worker = page.waitForEvent('worker');
  expect(await openSheet(page, address(document))).toEqual({ success: true, corner: [-255, 180] });
  // Proves that the document did start a worker. Without it, the count of none at the end would
  // also hold if no worker had ever run.
  await worker;
  await expect(page.locator('#sheet canvas.leaflet-image-layer')).toBeVisible();
  expect(await openSheet(page, address(broken))).toEqual({ success: false, corner: [] });
  // Each document has had a worker of its own, which would fill the phone's memory.
  await expect.poll(() => page.workers().length).toBe(0);
});

test('an area is drawn by taps, then moved as a whole', async ({ page }) => {
  await openSheet(page, '/assets/images/logo.png');
  await page.evaluate(() => {
    const { L, sheet } = window as any;
    const tool = new L.Draw.Polygon(sheet.map, { shapeOptions: { stroke: true, color: 'red' } });
    (window as any).told = [];
    tool.on('disabled', () => (window as any).told.push('disabled'));
    sheet.map.on('draw:created', ({ layer }: any) => {
      (window as any).told.push('created');
      (window as any).shape = layer.addTo(sheet.map);
    });
    tool.enable();
  });
  // The fourth tap returns to the first corner, which closes the area and finishes the drawing.
  for (const [x, y] of [
    [100, 300],
    [250, 300],
    [250, 450],
    [100, 300],
  ]) {
    await page.touchscreen.tap(x, y);
    // Two taps that follow each other faster are a double tap, which zooms. Counted in the page, whose own timers may run late.
    await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 250)));
  }
  const told = () => page.evaluate(() => (window as any).told);
  await expect.poll(told).toEqual(['created', 'disabled']);
  const centre = () =>
    page.evaluate(() => {
      const { shape, sheet } = window as any;
      const { x, y } = sheet.map.latLngToContainerPoint(shape.getBounds().getCenter());
      return { x: Math.round(x), y: Math.round(y), corners: shape.toGeoJSON().geometry.coordinates[0].length };
    });
  // The taps span 100 to 250 across and 300 to 450 down, so the middle is 175, 375. GeoJSON
  // repeats the first point at the end of a ring, so three corners count as 4.
  expect(await centre()).toEqual({ x: 175, y: 375, corners: 4 });

  await page.evaluate(() => {
    const { shape, told } = window as any;
    shape.on('dragend', () => told.push('moved'));
    shape.on('click', () => told.push('tapped'));
    shape.dragging.enable();
  });
  // Playwright's touchscreen can only tap, so the drag is sent as single touch events through the
  // DevTools protocol.
  const cdp = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    cdp.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', { x: 220, y: 340 });
  await touch('touchMove', { x: 230, y: 360 });
  await touch('touchMove', { x: 240, y: 400 });
  await touch('touchEnd');
  // The finger went from 220, 340 to 240, 400. The middle moves by the same 20 and 60, from 175,
  // 375 to 195, 435.
  expect(await centre()).toEqual({ x: 195, y: 435, corners: 4 });
  // The drag must not count as a tap too.
  expect(await told()).toEqual(['created', 'disabled', 'moved']);
  // On a slow machine a tap can last so long that it counts as a press.
  await expect(async () => {
    await page.touchscreen.tap(240, 400);
    await expect.poll(told, { timeout: 1000 }).toContain('tapped');
  }).toPass();
});
