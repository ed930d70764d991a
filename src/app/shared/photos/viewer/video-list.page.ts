import { Component, ElementRef, Input, viewChild } from '@angular/core';
import { CoreService } from '@core/core.service';
import { toastFailure } from '@core/messages';

const FAILED = '播放视频失败，请稍后重试！';

/** Plays one video each time that the page is entered. */
@Component({
  selector: 'video-list',
  template: `<video #player controls playsinline width="64" height="64" [src]="src" (error)="error()"></video>`,
  styles: `
    :host {
      background: #000;
    }
  `,
})
export class VideoListPage {
  @Input() src = '';
  readonly palyer = viewChild.required<ElementRef<HTMLVideoElement>>('player');

  ionViewDidEnter(): void {
    // A video that can't be played tells so itself.
    this.palyer()
      .nativeElement.play()
      .catch(() => undefined);
  }

  error(): void {
    CoreService.events.emit('error:toast', { message: FAILED });
    toastFailure(FAILED);
  }
}
