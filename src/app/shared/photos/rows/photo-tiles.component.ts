/*
 * Draws each photo as a button around a square picture and places the parent's own content behind
 * them. It keeps no state: the photos come in, and a click sends the record back out, so the
 * parent decides what opening means. The host hides itself while it has no child elements.
 */
import { Component, input, output } from '@angular/core';
import type { FileRecord } from '@api/records/file.record';
import { tileSource } from '../photo-view';
import { PreloadImageComponent } from './preload-image.component';

/** Photos as small squares in rows that wrap, with room for a further tile behind them. */
@Component({
  selector: 'photo-tiles',
  imports: [PreloadImageComponent],
  template: `
    @for (photo of photos(); track photo.id) {
      <button type="button" [attr.aria-label]="'照片' + ($index + 1)" (click)="opened.emit(photo)">
        <preload-image [src]="source(photo)" [ratio]="{ w: 1, h: 1 }" />
      </button>
    }
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
      padding: 12px 16px;
      background: #fff;
    }
    :host:not(:has(*)) {
      display: none;
    }
    button {
      overflow: hidden;
      width: 64px;
      border: 1px solid var(--ion-item-border-color);
      border-radius: 6px;
      background: none;
    }
  `,
})
export class PhotoTilesComponent {
  /**
   * Tiles are tracked by `id`, so no id may occur twice.
   */
  readonly photos = input.required<readonly FileRecord[]>();
  /**
   * Gives back the very object that came in, so a parent can find it with `indexOf`.
   */
  readonly opened = output<FileRecord>();
  protected readonly source = tileSource;
}
