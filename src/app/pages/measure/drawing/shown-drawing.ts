import { AsyncSubject, Observable, map, of } from 'rxjs';
import type { RegionDrawingRecord } from '@api/records/region.record';
import { toastFailure } from '@core/messages';
import type { OfflineProject } from '@offline/offline-project';
import type { MapMarkersComponent, SheetFeature } from '@shared/maps';

/** The package has no file for the drawing. */
export const DRAWING_MISSING = '加载图纸失败，请联系管理员重新配置此图纸并刷新离线数据！';
const DRAWING_FAILED = '加载图纸失败';

/** The picture of a drawing on this device. */
interface DrawingFile {
  uniqueId: string;
  pic: string;
}

/** null without a drawing, and where the package has no file for it. */
export function findDrawingFile(local: OfflineProject, drawing?: RegionDrawingRecord | null): Observable<DrawingFile | null> {
  if (!drawing?.drawingId) return of(null);
  return local.drawings.files
    .get(drawing.drawingId)
    .pipe(map((file) => (file?.uniqueId ? { uniqueId: file.uniqueId, pic: local.files.toLocal(file.uniqueId) } : null)));
}

/** What a page's map shows: the page binds `pic` and `geometry` to it, and passes on its `inited`. */
export class ShownDrawing {
  /** Empty while there is no picture on which a point could be placed. */
  pic = '';
  geometry: SheetFeature[] | null = null;
  uniqueId = '';

  private loaded = new AsyncSubject<boolean>();
  /** The map library could not be loaded, so the map will never answer again. */
  private broken = false;

  constructor(private readonly widget: () => MapMarkersComponent) {}

  /** Always answers, once, whether the picture stands: at once for the one that stands already. A failure is told to the user. */
  show({ uniqueId, pic }: DrawingFile, outline: SheetFeature[] | null): Observable<boolean> {
    if (pic !== this.pic) {
      this.answer(false);
      this.loaded = new AsyncSubject();
    }
    Object.assign(this, { uniqueId, pic, geometry: outline });
    if (this.broken) this.inited(false);
    return this.loaded;
  }

  inited(loaded: boolean): void {
    if (loaded) return this.answer(true);
    this.broken = !this.widget().map;
    toastFailure(DRAWING_FAILED);
    // The next choice tries it anew.
    this.clear();
  }

  clear(): void {
    this.pic = '';
    this.geometry = null;
    this.answer(false);
  }

  private answer(loaded: boolean): void {
    this.loaded.next(loaded);
    this.loaded.complete();
  }
}
