import * as L from 'leaflet';
import { SHEET_SIDE } from '@core/values/sheet';
import type { PDFDocumentProxy } from 'pdfjs-dist';
import { openPdf } from '@platform/pdf-renderer';
import { Pdf, PdfPage, pdfPages } from './pdf';

/** The flat reference system of drawings: one unit is one pixel at zoom 0, and latitudes run downwards below zero. */
export const TalvikCRS = L.extend({}, L.CRS.Simple);

interface Size {
  width: number;
  height: number;
}

/** A drawing lies top left in the sheet, and its longer side fills it. */
function sheetBounds({ width, height }: Size, top = 0, unit = SHEET_SIDE / Math.max(width, height)): L.LatLngBounds {
  return L.latLngBounds([top, 0], [top - height * unit, width * unit]);
}

export interface SheetOptions {
  /** The drawing comes from the server. */
  online?: boolean;
  /** false: whoever opened the map sets its view. Otherwise the view shows the whole drawing once it has loaded. */
  loadedToBound?: boolean;
  /** A picture with a longer side than this, in pixels, is scaled down to spare the phone's memory. */
  maximumSide?: number;
}

/** How the addresses that a map is given become such as a picture element can load. */
export const SheetSource = {
  resolve: (uri: string): string | Promise<string> => uri,
};

/** One drawing, a picture or a PDF. When loading has ended either way, its map raises "sheet:load" with `success`. */
export class SheetLayer extends L.LayerGroup {
  /** Where the drawing lies. Further pages of a document lie below the first, outside the square. */
  bounds: L.LatLngBounds | null = null;
  /** true while the picture is shown scaled down. */
  reduced = false;

  constructor(
    private readonly uri: string,
    private readonly sheetOptions: SheetOptions = {},
  ) {
    super();
  }

  override onAdd(map: L.Map): this {
    super.onAdd(map);
    this.load(map).then(
      (bounds) => this.end(map, bounds),
      (error) => {
        console.warn('The drawing could not be loaded', error);
        this.end(map);
      },
    );
    return this;
  }

  /** Shows the picture with at most so many pixels on its longer side. */
  async resize(maximumSide: number): Promise<void> {
    const picture = await loadPicture(await SheetSource.resolve(this.uri));
    if (!picture) return;
    this.clearLayers();
    this.showPicture(picture, maximumSide);
  }

  private end(map: L.Map, bounds?: L.LatLngBounds): void {
    if (!map.hasLayer(this)) return;
    if (bounds && this.sheetOptions.loadedToBound !== false) map.fitBounds(bounds, { animate: false });
    map.fire('sheet:load', { success: !!bounds, bounds });
  }

  /** Gives the place of the picture, or of the first page. */
  private async load(map: L.Map): Promise<L.LatLngBounds> {
    const address = await SheetSource.resolve(this.uri);
    const picture = await loadPicture(address);
    return picture ? this.showPicture(picture, this.sheetOptions.maximumSide) : this.showPdf(address, map);
  }

  private showPicture(picture: HTMLImageElement, maximumSide = Infinity): L.LatLngBounds {
    // A vector picture without a size of its own reports none.
    const size = { width: picture.naturalWidth || 1, height: picture.naturalHeight || 1 };
    const scale = maximumSide / Math.max(size.width, size.height);
    this.reduced = scale < 1;
    this.bounds = sheetBounds(size);
    this.show(this.reduced ? scaled(picture, scale) : picture, this.bounds);
    return this.bounds;
  }

  private async showPdf(address: string, map: L.Map): Promise<L.LatLngBounds> {
    const notice = L.DomUtil.create('div', 'sheet-loading', map.getContainer());
    notice.textContent = Pdf.loading;
    let pdf: PDFDocumentProxy | undefined;
    let drawing = Promise.resolve();
    try {
      pdf = await openPdf(address);
      const pages = placed(await pdfPages(pdf));
      const [first, ...further] = pages;
      this.bounds = L.latLngBounds(pages.flatMap(({ place }) => [place.getNorthWest(), place.getSouthEast()]));
      this.show(await first.draw(), first.place);
      drawing = this.showFurther(further, map).catch((error) => console.warn('A further page could not be drawn', error));
      return first.place;
    } finally {
      notice.remove();
      void drawing.then(() => pdf?.destroy());
    }
  }

  private async showFurther(pages: PlacedPage[], map: L.Map): Promise<void> {
    for (const page of pages) {
      if (!map.hasLayer(this)) return;
      this.show(await page.draw(), page.place);
    }
  }

  private show(picture: HTMLElement, place: L.LatLngBounds): void {
    // The overlay for vector pictures takes any element as it is, a canvas too.
    this.addLayer(L.svgOverlay(picture as unknown as SVGElement, place));
  }
}

type PlacedPage = PdfPage & { place: L.LatLngBounds };

/** The first page fills the sheet; the others follow below it at the same scale. */
function placed(pages: PdfPage[]): PlacedPage[] {
  const unit = SHEET_SIDE / Math.max(pages[0].width, pages[0].height);
  let top = 0;
  return pages.map((page) => {
    const place = sheetBounds(page, top, unit);
    top = place.getSouth();
    return { ...page, place };
  });
}

/** null for what is no picture. An image element can't tell a PDF from a broken address; the caller finds that out. */
function loadPicture(address: string): Promise<HTMLImageElement | null> {
  return new Promise((resolve) => {
    const picture = new Image();
    picture.alt = '图纸';
    picture.onload = () => resolve(picture);
    picture.onerror = () => resolve(null);
    picture.src = address;
  });
}

function scaled(picture: HTMLImageElement, scale: number): HTMLCanvasElement {
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(picture.naturalWidth * scale);
  canvas.height = Math.round(picture.naturalHeight * scale);
  canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height);
  return canvas;
}
