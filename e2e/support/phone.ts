import type { Page } from '@playwright/test';

/** By plugin and method: the answer, or null for none ever. */
export type Plugins = Record<string, Record<string, object | null>>;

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
