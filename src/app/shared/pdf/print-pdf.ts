/*
 * Turns a PDF into HTML for the printer by drawing its pages as PNG pictures. A task runner first
 * opens the document; the callback of each page then stores its block and appends the task for the
 * page after it. When the run completes, the blocks are joined into the job, and canvas and
 * document are released however the run ends.
 */
import type { PDFDocumentProxy, PDFPageProxy } from 'pdfjs-dist';
import { Observable, defer, finalize, map, toArray } from 'rxjs';
import { type RunnerTask, TaskRunner } from '@core/task-runner';
import type { PrintJob } from '@platform/printer';

const DOTS_PER_INCH = 150;
const POINTS_PER_INCH = 72;
const IOS = /\(i[^;]+;( U;)? CPU.+Mac OS X/;

/** Makes one print job of a PDF: a picture of each page, drawn one after the other on the same canvas. Gives nothing unless all succeed. */
export function printJob(open: () => Promise<PDFDocumentProxy>, userAgent = navigator.userAgent): Observable<PrintJob> {
  // Each subscription gets its own canvas, blocks and runner, so a repeated print doesn't add to
  // the pages of an earlier one.
  return defer(() => {
    const canvas = document.createElement('canvas');
    const width = IOS.test(userAgent) ? '95%' : '100%';
    const blocks: string[] = [];
    let opened: PDFDocumentProxy | undefined;

    const pageTask = (pdf: PDFDocumentProxy, number: number): RunnerTask<string> => ({
      observe: defer(async () => pictureOf(await pdf.getPage(number), canvas)),
      callback: (picture, runner) => {
        blocks.push(`<div style="margin:0 auto;text-align: center;"><img style="width:${width};max-height:290mm" src="${picture}"></div>`);
        // Appended only once the picture has been read from the shared canvas, which the next page
        // overwrites. Of three pages, 1 and 2 append a successor and 3 ends the chain.
        if (number < pdf.numPages) runner.append(pageTask(pdf, number + 1));
      },
    });
    const run = new TaskRunner();
    run.append({ observe: defer(open), callback: (pdf: PDFDocumentProxy, runner) => runner.append(pageTask((opened = pdf), 1)) });

    return run.create().pipe(
      toArray(),
      map((): PrintJob => ({ name: 'PDF', html: blocks.join(''), border: false, bounds: [0, 0, 0, 0] })),
      finalize(() => {
        canvas.width = canvas.height = 0;
        // Still undefined if opening failed.
        void opened?.destroy();
      }),
    );
  });
}

async function pictureOf(page: PDFPageProxy, canvas: HTMLCanvasElement): Promise<string> {
  const viewport = page.getViewport({ scale: 1 });
  const scale = DOTS_PER_INCH / POINTS_PER_INCH;
  // Setting the size also wipes the previous page. The viewport stays at scale 1, and the
  // transform below enlarges the drawing by 150 / 72, about 2.08, to fill these pixels.
  canvas.width = Math.floor((viewport.width * DOTS_PER_INCH) / POINTS_PER_INCH);
  canvas.height = Math.floor((viewport.height * DOTS_PER_INCH) / POINTS_PER_INCH);
  await page.render({ canvas, viewport, transform: [scale, 0, 0, scale, 0, 0], intent: 'print', background: 'rgb(255, 255, 255)' }).promise;
  return canvas.toDataURL('image/png');
}
