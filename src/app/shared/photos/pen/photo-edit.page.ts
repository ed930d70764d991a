/*
 * Opens the picture at `path`, lets the user draw on it and writes the result as a new file.
 * `path` is both the input and the result: `close` finishes with whatever it holds, and a
 * successful save first points it at the marked copy.
 */
import { Component, OnInit, inject, viewChild } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { fileExtension, nameInAddress } from '@api/file-address';
import { CoreService } from '@core/core.service';
import { toastFailure } from '@core/messages';
import { whileMoving } from '@platform/movement';
import { PickerPage } from '../../pickers';
import { PenColoursComponent, inkOf } from './pen-colours.component';
import { PhotoSketchComponent } from './photo-sketch.component';
import { PhotoService } from '../photo.service';

/** Draws on a picture of the device. Ends with the address of the marked copy, or of the picture itself when none was saved. */
@Component({
  selector: 'photo-edit',
  imports: [PenColoursComponent, PhotoSketchComponent],
  template: `
    <main><photo-sketch [colour]="inkOf(color)" [size]="3" /></main>
    <footer>
      <button type="button" (click)="close()">取消</button>
      <pen-colours [value]="color" (chosen)="selColor($event)" />
      <button type="button" (click)="clear()">清除</button>
      <button type="button" (click)="save()">保存</button>
    </footer>
  `,
  styleUrl: './photo-edit.scss',
})
export class PhotoEditPage extends PickerPage<string> implements OnInit {
  private readonly photos = inject(PhotoService);
  private readonly sketchpad = viewChild.required(PhotoSketchComponent);

  path = '';
  protected color = 'red';
  protected readonly inkOf = inkOf;

  ngOnInit(): void {
    this.sketchpad().open(this.path).catch(CoreService.error());
  }

  /**
   * Cancelling gives an address too, so the caller can use the result without asking whether
   * anything was drawn.
   */
  override close(): void {
    this.finish(this.path);
  }

  selColor(name: string): void {
    this.color = name;
  }

  clear(): void {
    this.sketchpad().clear();
  }

  save(): Promise<void> {
    // After a failure the page stays open with its strokes and its old `path`, so the user can
    // save again.
    return whileMoving(() => this.keepPicture().catch((error: Error) => toastFailure(error.message || '保存失败')));
  }

  private async keepPicture(): Promise<void> {
    const name = nameInAddress(this.path);
    const extension = fileExtension({ name });
    // `undefined` keeps the picture's own size; 1 is the highest JPEG quality.
    const picture = await this.sketchpad().toJpeg(undefined, 1);
    // "a.jpg" loses four characters, the extension and its dot, and becomes "ma" with extension
    // "jpg". Without `replace`, an existing "ma.jpg" makes the write fail.
    const kept = this.photos.file.writeFile(`m${name.slice(0, -extension.length - 1)}`, picture, {}, extension);
    this.path = await firstValueFrom(kept);
    this.close();
  }
}
