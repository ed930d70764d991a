import { type Locator, type Page, expect } from '@playwright/test';
import { SAVE_DELAY } from '@core/local/save-delay';

/** By plugin and method: the answer, or null for none ever. */
type Plugins = Record<string, Record<string, object | null>>;

/** Gives the browser native plugins of a phone, from the next start of the app on. */
export async function installPlugins(page: Page, plugins: Plugins): Promise<void> {
  await page.addInitScript((given) => {
    const PluginHeaders = Object.entries(given).map(([name, methods]) => ({
      name,
      methods: Object.keys(methods).map((method) => ({ name: method, rtype: 'promise' })),
    }));
    const nativePromise = (plugin: string, method: string) =>
      new Promise((resolve) => given[plugin][method] && resolve(given[plugin][method]));
    Object.assign(window, { Capacitor: { PluginHeaders, nativePromise } });
  }, plugins);
}

/** The database in which the app keeps its files in a browser. */
export function openDisk(page: Page) {
  return page.evaluateHandle(
    () =>
      new Promise<IDBDatabase>((resolve, reject) => {
        const opening = indexedDB.open('Disc');
        opening.onsuccess = () => resolve(opening.result);
        opening.onerror = () => reject(opening.error);
      }),
  );
}

/** The file of the first table whose name holds this text. */
export async function tableFile(page: Page, table: string): Promise<{ path: string; content: string } | undefined> {
  return (await openDisk(page)).evaluate(
    (disk, part) =>
      new Promise((resolve) => {
        const reading = disk.transaction('FileStorage').objectStore('FileStorage').getAll();
        reading.onsuccess = () => resolve(reading.result.find(({ path }) => path.includes(part)));
      }),
    table,
  );
}

/** The paths of all files of the app. */
export async function fileNames(page: Page): Promise<string[]> {
  return (await openDisk(page)).evaluate(
    (disk) =>
      new Promise((resolve) => {
        const reading = disk.transaction('FileStorage').objectStore('FileStorage').getAllKeys();
        reading.onsuccess = () => resolve(reading.result.map(String));
      }),
  );
}

/** The files of the photos that were taken with this phone. */
export const photosOnPhone = async (page: Page): Promise<string[]> =>
  (await fileNames(page)).filter((name) => /\/file\/\d+-.*\.jpg$/.test(name));

/** Puts files of these sizes into the app's folders on the device, once the app has looked there. */
export async function putFiles(page: Page, files: Record<string, number>): Promise<void> {
  await page.evaluate(async (sizes) => {
    const database = await new Promise<IDBDatabase>((resolve) => {
      const opening = indexedDB.open('Disc');
      opening.onsuccess = () => resolve(opening.result);
    });
    const change = database.transaction('FileStorage', 'readwrite');
    const put = (path: string, type: string, size: number) => {
      const time = Date.now();
      const folder = path.slice(0, path.lastIndexOf('/'));
      change.objectStore('FileStorage').put({ path, folder, type, size, ctime: time, mtime: time, content: 'x' });
    };
    for (const folder of ['data', 'file']) put(`/DATA/${folder}`, 'directory', 0);
    for (const [name, size] of Object.entries(sizes)) put(`/DATA/${name}`, 'file', size);
    await new Promise((resolve) => (change.oncomplete = resolve));
    database.close();
  }, files);
}

/** From the next start of the app on, the phone says that it has Wi-Fi: no transfer asks first. */
export async function useWifi(page: Page): Promise<void> {
  await page.context().addInitScript(() => Object.defineProperty(navigator, 'connection', { value: { type: 'wifi' } }));
}

const SERVER = '**/api/**';

/** The server can't be reached, also after a restart, while the app's own pages still load. */
export async function loseNetwork(page: Page): Promise<void> {
  await page.context().route(SERVER, (route) => route.abort());
}

export async function regainNetwork(page: Page): Promise<void> {
  await page.context().unroute(SERVER);
}

/** The app fetches ahead piece by piece, with pauses of up to a second. */
export async function untilNothingIsFetched(page: Page): Promise<void> {
  let last = Date.now();
  const note = () => (last = Date.now());
  page.on('request', note);
  await expect.poll(() => Date.now() - last).toBeGreaterThan(2000);
  page.off('request', note);
}

/** Kills the app without a word of warning, as a phone does, and starts it again. Gives the page of the new start. */
export async function killAndRestart(page: Page): Promise<Page> {
  const context = page.context();
  const crashed = page.waitForEvent('crash');
  (await context.newCDPSession(page)).send('Page.crash').catch(() => undefined);
  await crashed;
  await page.close();
  const restarted = await context.newPage();
  await restarted.goto('/');
  return restarted;
}

/** From the next start of the app on, tables that save a moment later don't come to it: what the app is to have by then must wait. */
export async function putOffSaves(page: Page): Promise<void> {
  await page.context().addInitScript((saveDelay) => {
    const start = window.setTimeout;
    window.setTimeout = ((run: TimerHandler, delay?: number, ...given: unknown[]) =>
      start(run, delay === saveDelay ? 3_600_000 : delay, ...given)) as typeof window.setTimeout;
  }, SAVE_DELAY);
}

/** From now until the next start, the device takes no further file. */
export async function fillDisk(page: Page): Promise<void> {
  await page.evaluate(() => {
    IDBObjectStore.prototype.put = () => {
      throw new DOMException('full', 'QuotaExceededError');
    };
  });
}

/**
 * As `fillDisk`, but the device has so many bytes left, and takes files again as soon as others have gone. One that takes the place of
 * another needs room beside it until it is whole.
 */
export async function leaveRoom(page: Page, bytes: number): Promise<void> {
  await (
    await openDisk(page)
  ).evaluate(async (disk, room) => {
    const reading = disk.transaction('FileStorage').objectStore('FileStorage').getAll();
    await new Promise((resolve) => (reading.onsuccess = resolve));
    const sizes = new Map<unknown, number>(reading.result.map(({ path, size }) => [path, size]));
    let left = room;
    const change = (path: unknown, size: number) => {
      if (size > left) throw new DOMException('full', 'QuotaExceededError');
      left += (sizes.get(path) ?? 0) - size;
      sizes.set(path, size);
    };
    const store = IDBObjectStore.prototype;
    const { put, delete: remove } = store;
    store.put = function (file: { path: string; size: number }) {
      change(file.path, file.size);
      return put.call(this, file);
    };
    store.delete = function (path) {
      change(path, 0);
      return remove.call(this, path);
    };
  }, bytes);
}

/** Waits until nothing moves on the screen. A tap does so by itself. */
export const atRest = (page: Page): Promise<void> => page.locator('.tap-shield').waitFor({ state: 'detached' });

/** The phone's back button, which does nothing while something moves. */
export async function pressBack(page: Page): Promise<void> {
  await atRest(page);
  await page.evaluate(() => void document.dispatchEvent(new Event('backbutton')));
}

/**
 * What a hasty finger does: taps, and after so many milliseconds taps the same place again, whatever lies there by then, or presses
 * the phone's back button. The app's own page keeps the time, which a busy machine would stretch.
 */
export async function tapHastily(control: Locator, then: 'tap' | 'back', pause: number): Promise<void> {
  await control.hover();
  await control.evaluate(
    async (element, [second, gap]) => {
      const box = element.getBoundingClientRect();
      const place = { clientX: box.x + box.width / 2, clientY: box.y + box.height / 2, bubbles: true, composed: true, cancelable: true };
      const tap = () => {
        let target = document.elementFromPoint(place.clientX, place.clientY)!;
        for (let inner; (inner = target.shadowRoot?.elementFromPoint(place.clientX, place.clientY)) && inner !== target;) target = inner;
        target.dispatchEvent(new PointerEvent('pointerdown', place));
        target.dispatchEvent(new MouseEvent('click', place));
      };
      tap();
      await new Promise((resolve) => setTimeout(resolve, gap));
      if (second === 'tap') tap();
      else document.dispatchEvent(new Event('backbutton'));
    },
    [then, pause] as const,
  );
}

/** Presses the shutter of the camera that is opening, and waits until that has closed. */
export async function pressShutter(page: Page): Promise<void> {
  await page.locator('camera-screen').getByRole('button', { name: '拍照', exact: true }).click();
  await page.locator('camera-screen').waitFor({ state: 'detached' });
}

/** Answers the choice of a source with the camera, and takes the photo. */
export async function useCamera(page: Page): Promise<void> {
  await page.locator('ion-action-sheet').getByText('拍照').click();
  await pressShutter(page);
}
