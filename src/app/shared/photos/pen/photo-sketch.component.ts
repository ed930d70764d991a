import { Component, ElementRef, OnDestroy, effect, inject, input, viewChild } from '@angular/core';
import SignaturePad from 'signature_pad';
import { showable } from '@api/file-address';
import { Size, toJpeg } from '../camera/camera-picture';

/** A picture to draw on with the finger. It is as large as its surroundings (a size container) allow. */
@Component({
  selector: 'photo-sketch',
  template: `<canvas #picture></canvas><canvas #pen></canvas>`,
  styles: `
    :host {
      position: relative;
      display: block;
      width: min(100cqw, 100cqh * var(--proportions, 1));
      aspect-ratio: var(--proportions, 1);
    }
    canvas {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      touch-action: none;
    }
  `,
})
export class PhotoSketchComponent implements OnDestroy {
  readonly colour = input('#FF0000');
  /** Width of the pen in points of the screen. */
  readonly size = input(5);

  private readonly picture = viewChild.required<ElementRef<HTMLCanvasElement>>('picture');
  private readonly pen = viewChild.required<ElementRef<HTMLCanvasElement>>('pen');
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private pad: SignaturePad | null = null;

  constructor() {
    effect(() => {
      const penColor = this.colour();
      if (this.pad) this.pad.penColor = penColor;
    });
  }

  ngOnDestroy(): void {
    this.pad?.off();
  }

  /** Shows a picture by its address, in its own size and proportions. */
  async open(address: string): Promise<void> {
    const picture = new Image();
    picture.src = await showable(address);
    await picture.decode();
    this.show({ width: picture.naturalWidth, height: picture.naturalHeight }, (context) => context.drawImage(picture, 0, 0));
  }

  /** Shows a new picture of the given size in pixels, without any strokes. */
  show({ width, height }: Size, draw: (context: CanvasRenderingContext2D) => void): void {
    this.host.style.setProperty('--proportions', String(width / height));
    const picture = this.picture().nativeElement;
    const pen = this.pen().nativeElement;
    for (const canvas of [picture, pen]) Object.assign(canvas, { width, height });
    draw(picture.getContext('2d')!);
    this.pad?.off();
    const radius = this.size() / 2;
    this.pad = new SignaturePad(pen, { penColor: this.colour(), minWidth: radius, maxWidth: radius, dotSize: radius });
    // Each stroke anew: the picture may have changed its size on the screen since the last one.
    this.pad.addEventListener('beginStroke', () => {
      const ratio = pen.width / pen.clientWidth;
      pen.getContext('2d')!.setTransform(ratio, 0, 0, ratio, 0, 0);
    });
  }

  /** Takes all strokes away. */
  clear(): void {
    // The pad wipes in the scale of the last stroke, which covers only a part of a picture that is shown enlarged.
    this.pen().nativeElement.getContext('2d')?.resetTransform();
    this.pad?.clear();
  }

  /** The picture with its strokes. */
  toJpeg({ width, height }: Size = this.picture().nativeElement, quality?: number): Promise<Blob> {
    const canvas = Object.assign(document.createElement('canvas'), { width, height });
    const context = canvas.getContext('2d')!;
    context.drawImage(this.picture().nativeElement, 0, 0, width, height);
    context.drawImage(this.pen().nativeElement, 0, 0, width, height);
    return toJpeg(canvas, quality);
  }
}
