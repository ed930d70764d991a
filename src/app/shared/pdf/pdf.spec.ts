/*
 * Checks the file name under which a PDF is shared and the print job made of its pages. For
 * printing, `pdfOf` fakes a document from a list of page sizes, and `toDataURL` is replaced so
 * that each picture's source is just the size of the canvas at that moment. The job's HTML thus
 * shows the order and size in which pages were drawn, while calls of `destroy` show that the
 * document was released.
 */
import type { PDFDocumentProxy } from 'pdfjs-dist';
import { lastValueFrom } from 'rxjs';
import { CoreService } from '@core/core.service';
import { sharedName } from './pdf-sharer';
import { printJob } from './print-pdf';

it.each([
  ['通知书.pdf', '通知书.pdf'],
  ['../data/a\\b;c:d\n.pdf', '.._data_a_b_c_d_.pdf'],
  ['..', 'u_7.pdf'],
  ['', 'u_7.pdf'],
  [undefined, 'u_7.pdf'],
])('a file that the server calls %j is shared as %s', (name, shared) => expect(sharedName({ name, uniqueId: 'u/7' })).toBe(shared));

describe('printing', () => {
  const destroy = vi.fn();

  /** A size of null stands for a page that can't be drawn. */
  function pdfOf(...sizes: ([number, number] | null)[]) {
    const getPage = async (number: number) => ({
      // Page numbers start at 1, hence the `- 1`. A null size falls back to 1 by 1, so the failure
      // comes from `render` and not from here.
      getViewport: () => ({ width: sizes[number - 1]?.[0] ?? 1, height: sizes[number - 1]?.[1] ?? 1 }),
      render: () => ({ promise: sizes[number - 1] ? Promise.resolve() : Promise.reject(new Error('broken')) }),
    });
    return async () => ({ numPages: sizes.length, getPage, destroy }) as unknown as PDFDocumentProxy;
  }

  beforeEach(() => {
    // One mock serves the whole block; without clearing, the second test would count the first
    // one's call too.
    destroy.mockClear();
    CoreService.events.un('task:run:error');
    vi.spyOn(HTMLCanvasElement.prototype, 'toDataURL').mockImplementation(function (this: HTMLCanvasElement) {
      return `${this.width}x${this.height}`;
    });
  });
  afterEach(() => vi.restoreAllMocks());

  it.each([
    ['Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X)', '95%'],
    ['Mozilla/5.0 (Linux; Android 14)', '100%'],
  ])('makes one job of all pages at 150 dots per inch on %s', async (phone, width) => {
    const { html, ...settings } = await lastValueFrom(printJob(pdfOf([595, 842], [842, 595], [612, 792]), phone));
    const pictures = [...html.matchAll(/width:(\d+%);max-height:290mm" src="(.+?)"/g)].map(([, ...found]) => found);
    // Points become pixels by 150 / 72, rounded down: 595 gives 1239.6 and so 1239, 842 gives
    // 1754, 612 gives 1275.
    expect(pictures).toEqual(['1239x1754', '1754x1239', '1275x1650'].map((size) => [width, size]));
    expect(settings).toEqual({ name: 'PDF', border: false, bounds: [0, 0, 0, 0] });
    expect(destroy).toHaveBeenCalledOnce();
  });

  it('makes no job of a document whose last page fails', async () => {
    await expect(lastValueFrom(printJob(pdfOf([595, 842], [595, 842], null)))).rejects.toThrow('broken');
    expect(destroy).toHaveBeenCalledOnce();
  });
});
