import type { Locator, Page } from '@playwright/test';
import { expect } from './journey';

/** A stretch of a line on the station's PDFs, in points from the upper left corner of the page. */
interface Place {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Every heading has at least four characters. */
const HEADING: Place = { left: 60, top: 64, width: 80, height: 22 };

/** The first page of the PDF that is in sight. */
export const firstPdfPage = (page: Page): Locator => page.locator('pdf-print').getByRole('img', { name: '第1页' }).locator('canvas');

/** Waits until the first page of a PDF stands on the screen with writing at a place. */
export async function expectPdfDrawn(page: Page, place = HEADING): Promise<void> {
  const inkShare = () =>
    firstPdfPage(page).evaluate((canvas: HTMLCanvasElement, { left, top, width, height }) => {
      const [x, y, w, h] = [left, top, width, height].map((points) => (points * canvas.width) / 595);
      const { data } = canvas.getContext('2d')!.getImageData(x, y, w, h);
      return data.filter((value, index) => index % 4 === 0 && value < 200).length / (data.length / 4);
    }, place);
  await expect(firstPdfPage(page)).toBeVisible();
  await expect.poll(inkShare).toBeGreaterThan(0.05);
  expect(await inkShare()).toBeLessThan(0.6);
}

interface Share {
  title?: string;
  text?: string;
  name: string;
  type: string;
  /** The first bytes of the file. */
  begins: string;
}

/** From the next start of the app on, the browser has a share sheet. Gives what is handed to it. */
export async function hearShares(page: Page): Promise<Share[]> {
  const shares: Share[] = [];
  await page.exposeFunction('noteShare', (share: Share) => shares.push(share));
  await page.addInitScript(() => {
    navigator.canShare = () => true;
    navigator.share = async ({ title, text, files: [file] = [] }: ShareData = {}) =>
      (window as any).noteShare({ title, text, name: file.name, type: file.type, begins: await file.slice(0, 4).text() });
  });
  return shares;
}
