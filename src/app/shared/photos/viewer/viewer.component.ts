import { Component, ElementRef, OnDestroy, ViewEncapsulation, afterNextRender, inject, output, viewChild } from '@angular/core';
import Viewer from 'viewerjs';
import { AppState } from '@platform/app-state';
import { whileMoving } from '@platform/movement';
import { LOST_PICTURE } from './lost-picture';

/** A picture as the browser can show it. */
export interface ViewerPicture {
  url: string;
  thumb: string;
  alt: string;
  video: boolean;
}

/** Longer than the library lets its viewer fade in or out, should it miss the end. */
const FADED = 1000;

/** The library's own names for screen readers are English. */
const NAMES = {
  container: '照片',
  button: '关闭',
  'toolbar .viewer-prev': '上一张',
  'toolbar .viewer-next': '下一张',
  'toolbar .viewer-rotate-left': '向左旋转',
  'toolbar .viewer-rotate-right': '向右旋转',
  'navigation .viewer-prev': '上一张',
  'navigation .viewer-next': '下一张',
};

/** Before pages and dialogs. */
const BACK_PRIORITY = 110;

/** The library lays its pictures out for the whole window, which may be wider than the app. */
class ColumnViewer extends Viewer {
  declare private readonly viewer: HTMLElement;
  declare private containerData: { width: number; height: number };

  initContainer(): void {
    this.containerData = { width: this.viewer.offsetWidth, height: this.viewer.offsetHeight };
  }
}

/** Pictures on the whole screen, one at a time. Lives until the user closes it. */
@Component({
  selector: 'photo-viewer',
  template: `
    <div #pictures hidden>
      @for (item of items; track $index) {
        <img [src]="item.thumb" [attr.data-original]="item.video ? item.thumb : item.url" [alt]="item.alt" />
      }
    </div>
  `,
  styleUrls: ['../../../../../node_modules/viewerjs/dist/viewer.css', './viewer.component.scss'],
  encapsulation: ViewEncapsulation.None,
})
export class PhotoViewerComponent implements OnDestroy {
  items: ViewerPicture[] = [];
  start = 0;
  canDelete = false;
  readonly deleted = output<number>();
  readonly shown = output<void>();
  readonly closed = output<void>();

  private readonly pictures = viewChild.required<ElementRef<HTMLElement>>('pictures');
  private viewer: Viewer | null = null;
  private index = 0;
  private readonly freeBackButton = inject(AppState).onBackButton(() => this.viewer?.hide(), BACK_PRIORITY);

  constructor() {
    // Before the library hears of it, which would leave a broken picture in the corner.
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('error', (event) => this.replaceLost(event), true);
    afterNextRender(() => this.show());
  }

  ngOnDestroy(): void {
    this.freeBackButton();
    this.viewer?.destroy();
  }

  private show(): void {
    const remove = () => {
      this.viewer?.hide();
      this.deleted.emit(this.index);
    };
    this.viewer = new ColumnViewer(this.pictures().nativeElement, {
      container: this.pictures().nativeElement.parentElement!,
      url: 'data-original',
      initialViewIndex: this.start,
      fullscreen: false,
      navbar: false,
      initialCoverage: 1,
      // Above Ionic's overlays.
      zIndex: 100_000,
      title: [1, ({ alt }: HTMLImageElement) => (alt === '-' ? '' : alt)],
      toolbar: {
        prev: true,
        next: true,
        rotateLeft: true,
        rotateRight: true,
        ...(this.canDelete && { delete: { click: remove, show: true } }),
      },
      view: ({ detail }) => (this.index = detail.index),
      viewed: ({ detail }) => this.addPlayer(detail.image, detail.index),
      hide: () => void whileMoving(() => this.faded('hidden')),
      hidden: () => this.closed.emit(),
    });
    void this.faded('shown').then(() => this.shown.emit());
    this.viewer.show();
    for (const [button, name] of Object.entries(NAMES)) document.querySelector(`.viewer-${button}`)?.setAttribute('aria-label', name);
    document.querySelector('.viewer-toolbar > ul')?.setAttribute('role', 'toolbar');
    const button = document.querySelector('.viewer-delete');
    if (button) button.textContent = '删除';
  }

  /** The server has no picture of a PDF, for instance. */
  private replaceLost(event: Event): void {
    const picture = event.target;
    if (!(picture instanceof HTMLImageElement) || picture.src.startsWith('data:')) return;
    event.stopImmediatePropagation();
    picture.src = LOST_PICTURE;
  }

  private faded(way: 'shown' | 'hidden'): Promise<unknown> {
    return new Promise((resolve) => {
      this.pictures().nativeElement.addEventListener(way, resolve, { once: true });
      setTimeout(resolve, FADED);
    });
  }

  /** A video has no picture of its own: its player takes the place of its sign. */
  private addPlayer(sign: HTMLImageElement, index: number): void {
    if (!this.items[index].video) return;
    const player = document.createElement('video');
    Object.assign(player, { src: this.items[index].url, controls: true, playsInline: true });
    sign.after(player);
  }
}
