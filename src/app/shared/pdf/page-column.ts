import type { PDFDocumentProxy, RenderTask } from 'pdfjs-dist';
import { Observable, Subscriber } from 'rxjs';
import { PinchZoom } from './pinch-zoom';

/** An enlarged page grows no sharper than this: a phone has to hold several. */
const MOST_PIXELS = 2 ** 23;

/** The place of one page. It holds a picture only while it is near the screen. */
class Leaf {
  readonly element = document.createElement('div');
  /** The width in pixels that is drawn or being drawn; 0 for none. */
  private width = 0;
  private drawing?: RenderTask;

  constructor(
    private readonly pdf: PDFDocumentProxy,
    private readonly number: number,
  ) {
    this.element.role = 'img';
    this.element.ariaLabel = `第${number}页`;
  }

  /** An earlier picture stays until the new one is whole. Gives false where none was needed, or it is not needed any more. */
  async draw(width: number): Promise<boolean> {
    if (!width || width === this.width) return false;
    this.width = width;
    this.drawing?.cancel();
    const page = await this.pdf.getPage(this.number);
    if (width !== this.width) return false;
    const size = page.getViewport({ scale: 1 });
    this.element.style.aspectRatio = `${size.width} / ${size.height}`;
    const viewport = page.getViewport({ scale: Math.min(width / size.width, Math.sqrt(MOST_PIXELS / (size.width * size.height))) });
    const canvas = Object.assign(document.createElement('canvas'), {
      width: Math.round(viewport.width),
      height: Math.round(viewport.height),
    });
    try {
      await (this.drawing = page.render({ canvas, viewport })).promise;
    } catch (error) {
      if ((error as Error).name === 'RenderingCancelledException') return false;
      throw error;
    }
    if (width !== this.width) return false;
    this.show(canvas);
    return true;
  }

  clear(): void {
    this.width = 0;
    this.drawing?.cancel();
    this.show();
  }

  /** A canvas gives its memory back at once only when it is shrunk. */
  private show(...canvas: HTMLCanvasElement[]): void {
    for (const old of this.element.querySelectorAll('canvas')) old.width = old.height = 0;
    this.element.replaceChildren(...canvas);
  }
}

/**
 * Shows a PDF in a scrolling area, page below page, for as long as somebody listens, and then destroys it.
 * Tells of every page that has been drawn; fails where the document can't be opened or a page can't be drawn.
 */
export function showPages(open: () => Promise<PDFDocumentProxy>, area: HTMLElement): Observable<void> {
  return new Observable((viewer) => {
    open()
      .then(async (pdf) => {
        viewer.add(() => void pdf.destroy());
        if (viewer.closed) return;
        const { width, height } = (await pdf.getPage(1)).getViewport({ scale: 1 });
        if (!viewer.closed) layOut(pdf, area, width / height, viewer);
      })
      .catch((error: unknown) => viewer.error(error));
  });
}

/** @param shape that of the first page, which stands for each other one until it comes near */
function layOut(pdf: PDFDocumentProxy, area: HTMLElement, shape: number, viewer: Subscriber<void>): void {
  const leaves = Array.from({ length: pdf.numPages }, (_, index) => new Leaf(pdf, index + 1));
  const column = document.createElement('div');
  column.className = 'pages';
  column.style.setProperty('--shape', String(shape));
  column.append(...leaves.map(({ element }) => element));
  area.append(column);

  const near = new Set<Leaf>();
  const drawNear = () => {
    if (zoom.isHeld) return;
    const width = Math.round(column.offsetWidth * devicePixelRatio);
    for (const leaf of near) {
      leaf.draw(width).then(
        (isDrawn) => isDrawn && viewer.next(),
        (error: unknown) => viewer.error(error),
      );
    }
  };
  const noteNear = (changes: IntersectionObserverEntry[]) => {
    for (const { target, isIntersecting } of changes) {
      const leaf = leaves.find(({ element }) => element === target)!;
      if (isIntersecting) near.add(leaf);
      else if (near.delete(leaf)) leaf.clear();
    }
    drawNear();
  };

  const touches = new AbortController();
  const zoom = new PinchZoom(area, column, drawNear, touches.signal);
  const sight = new IntersectionObserver(noteNear, { root: area, rootMargin: '40% 0px' });
  const size = new ResizeObserver(drawNear);
  for (const { element } of leaves) sight.observe(element);
  size.observe(area);
  viewer.add(() => {
    touches.abort();
    sight.disconnect();
    size.disconnect();
    for (const leaf of near) leaf.clear();
    column.remove();
  });
}
