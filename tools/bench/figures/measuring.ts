import type { Page } from '@playwright/test';
import type { MatterRecord } from '@api/records/batch.record';
import type { GeometryRecord } from '@api/records/geometry.record';
import { expect } from '../../../e2e/support/journey';
import { button, choose, downloadSite, drawingStands, openHost, openSite, tapDrawing, typeKeys } from '../../../e2e/support/measure';
import { openDisk, tableFile } from '../../../e2e/support/phone';
import { type Bench, RUNS, median, ms, timeKey } from '../bench';

const POINTS = 1000;
/** The chooser reports its choice so long after the tap. */
const CONFIRMED_AFTER = 350;

/** The drawing of a measurement with many points: how soon it can be used, and how fast a value is typed on it. */
export async function measure(bench: Bench): Promise<void> {
  const { page, atFullSpeed } = await bench.phone(await bench.station('host'));
  await atFullSpeed(async () => {
    await openHost(page);
    await downloadSite(page);
    await openSite(page);
    await choose(page, '1号楼', '1层', '墙面', '平整度');
    await drawingStands(page);
    await button(page, '标记点位').click();
    await tapDrawing(page, 0.5, 0.5);
    await typeKeys(page, '8', '确定');
    await button(page, '返回').click();
    await expect(page.locator('measure-batchs')).toHaveCount(0);
    await multiplyPoint(page);
  });

  await bench.ratio('Drawing with 1,000 measured points, after a start, until it follows a drag', 2.5, async () => {
    await atFullSpeed(async () => {
      await page.reload();
      await openSite(page);
      for (const row of ['1号楼', '1层', '确认选择', '墙面', '平整度'])
        await page.locator('measure-batchs-select').getByText(row, { exact: true }).click();
    });
    return (await timeDrawing(page)) - CONFIRMED_AFTER + (await timeDrag(page));
  });

  await button(page, '标记点位').click();
  const key = (name: string) => page.locator('keyboard').getByRole('button', { name, exact: true });
  const times = { key: [] as number[], confirm: [] as number[], saving: [] as number[] };
  for (let run = 0; run < RUNS; run++) {
    await tapDrawing(page, 0.06 + run * 0.09, 0.04);
    await typeKeys(page, '1');
    times.key.push(await timeKey(key('2')));
    times.confirm.push(await timeKey(key('确定')));
    times.saving.push(await longestHoldUp(page));
    await page.locator('keyboard').waitFor({ state: 'detached' });
  }
  const [typed, confirmed, saving] = [times.key, times.confirm, times.saving].map((runs) => ms(median(runs)));
  console.log(`A key on that drawing: ${typed}; 确定: ${confirmed}; the longest hold-up while it is saved: ${saving} (each at most 50)`);
}

/** Strews the one measured point over the drawing, with values of all three colours. */
async function multiplyPoint(page: Page): Promise<void> {
  const [matterFile, placeFile] = [(await tableFile(page, 'matters_'))!, (await tableFile(page, 'geo_local-'))!];
  const [matter] = JSON.parse(matterFile.content) as MatterRecord[];
  const [place] = JSON.parse(placeFile.content) as GeometryRecord[];
  const [target] = matter.libraries[0].targets;
  target.values = Array.from({ length: POINTS }, (_, number) => ({
    ...target.values[0],
    id: `row-${number}`,
    geomeryPointId: `point-${number}`,
    groupIndex: number + 1,
    lat: String(-30 - (number % 25) * 5),
    lng: String(25 + Math.floor(number / 25) * 5),
    values: [['8', '10', '13'][number % 3]],
    result: ([1, 2, 4] as const)[number % 3],
  }));
  const places = target.values.map(({ geomeryPointId, lat, lng }) => ({ ...place, id: geomeryPointId, geometry: `${lat},${lng}` }));
  const files = [
    { ...matterFile, content: JSON.stringify([matter]) },
    { ...placeFile, content: JSON.stringify(places) },
  ];
  await (
    await openDisk(page)
  ).evaluate((disk, written) => {
    const change = disk.transaction('FileStorage', 'readwrite');
    for (const file of written) change.objectStore('FileStorage').put(file);
    return new Promise((resolve) => (change.oncomplete = resolve));
  }, files);
}

/** From the tap on 确认选择 until drawing and clusters have come to rest, and nothing covers them. */
function timeDrawing(page: Page): Promise<number> {
  return button(page, '确认选择').evaluate(async (confirm: HTMLElement) => {
    const start = performance.now();
    confirm.click();
    for (let view = '', since = start; ;) {
      await new Promise(requestAnimationFrame);
      const isUsable = document.querySelector('.marker-cluster') && !document.querySelector('ion-loading');
      const now = isUsable ? JSON.stringify(document.querySelector('.leaflet-image-layer')!.getBoundingClientRect()) : '';
      if (!now || now !== view) [view, since] = [now, performance.now()];
      else if (performance.now() - since > 1000) return since - start;
    }
  });
}

/** From the beginning of a drag until the drawing is shown in its new place. Puts it back afterwards. */
function timeDrag(page: Page): Promise<number> {
  return page.locator('[map-markers]').evaluate(async (map) => {
    // Methods, because tsx gives named functions a wrapper that the page doesn't have.
    const drawing = {
      left() {
        return map.querySelector('.leaflet-image-layer')!.getBoundingClientRect().left;
      },
      point(type: string, clientX: number) {
        map.dispatchEvent(new MouseEvent(type, { bubbles: true, clientX, clientY: 400 }));
      },
    };
    const [before, start] = [drawing.left(), performance.now()];
    drawing.point('mousedown', 200);
    drawing.point('mousemove', 240);
    await new Promise(requestAnimationFrame);
    await new Promise((resolve) => setTimeout(resolve));
    const time = performance.now() - start;
    if (drawing.left() === before) throw new Error('The drawing does not follow a drag');
    drawing.point('mousemove', 204);
    // A finger that has come to rest gives the drawing no swing.
    await new Promise((resolve) => setTimeout(resolve, 200));
    drawing.point('mouseup', 204);
    return time;
  });
}

/** The longest that a key would have to wait for its turn within the next second. */
function longestHoldUp(page: Page): Promise<number> {
  return page.evaluate(async () => {
    let longest = 0;
    for (const end = performance.now() + 1000; performance.now() < end;) {
      const asked = performance.now();
      await new Promise((resolve) => setTimeout(resolve));
      longest = Math.max(longest, performance.now() - asked);
    }
    return longest;
  });
}
