import type { PDFDocumentProxy } from 'pdfjs-dist';

/** Settings of drawings that are PDF files. */
export const Pdf = {
  /** The longer side of a page is drawn with 256 pixels at zoom 0, twice as many at each further one. */
  Zoom: 4,
  /** Shown over the map while a PDF loads. */
  loading: ' ',
};

/** What phones allow one canvas to hold; all pages of a document share it. */
const PIXEL_BUDGET = 2 ** 24;

export interface PdfPage {
  /** In points, turned as the page is shown. */
  width: number;
  height: number;
  draw(): Promise<HTMLCanvasElement>;
}

export async function pdfPages(pdf: PDFDocumentProxy): Promise<PdfPage[]> {
  const pages = await Promise.all(Array.from({ length: pdf.numPages }, (_, index) => pdf.getPage(index + 1)));
  const sizes = pages.map((page) => page.getViewport({ scale: 1 }));
  const longest = Math.max(...sizes.flatMap(({ width, height }) => [width, height]));
  const area = sizes.reduce((sum, { width, height }) => sum + width * height, 0);
  const scale = Math.min((256 * 2 ** Pdf.Zoom) / longest, Math.sqrt(PIXEL_BUDGET / area));
  return pages.map((page, index) => ({
    width: sizes[index].width,
    height: sizes[index].height,
    async draw() {
      const viewport = page.getViewport({ scale });
      const canvas = document.createElement('canvas');
      canvas.width = Math.floor(viewport.width);
      canvas.height = Math.floor(viewport.height);
      await page.render({ canvas, viewport }).promise;
      return canvas;
    },
  }));
}
