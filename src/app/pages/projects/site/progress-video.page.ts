import { Component, ElementRef, OnDestroy, inject, viewChild } from '@angular/core';
import { toastFailure } from '@core/messages';
import { Overlays } from '@core/overlays';
import { PAGE } from '@shared/page';
import { ModalFrameComponent, PickerPage } from '@shared/pickers';
import { BusyMarkComponent } from '@shared/states/busy-mark.component';

/** Milliseconds that the page is given to come in. */
const START_AFTER = 300;

/** The live video of a camera on the site. */
@Component({
  selector: 'tk-progress-video',
  imports: [PAGE, BusyMarkComponent, ModalFrameComponent],
  styles: `
    ion-content {
      --background: #000;
      --color: #fff;
    }

    video {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
    }
  `,
  template: `
    <modal-frame heading="现场监控" [action]="null" (back)="close()" />
    <ion-content [scrollY]="false">
      <video
        #video
        controls
        playsinline
        [attr.src]="uri || null"
        [style.visibility]="shown ? null : 'hidden'"
        (waiting)="waiting()"
        (playing)="play()"
        (error)="error()"
      ></video>
      @if (!shown) {
        <busy-mark>正在加载视频……</busy-mark>
      }
    </ion-content>
  `,
})
export class ProgressVideoPage extends PickerPage<void> implements OnDestroy {
  uri = '';
  shown = false;

  private readonly overlays = inject(Overlays);
  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  private starting?: ReturnType<typeof setTimeout>;
  private ended = false;

  ionViewWillEnter(): void {
    if (!this.ended) this.starting = setTimeout(() => this.start(), START_AFTER);
  }

  ionViewWillLeave(): void {
    this.end();
  }

  ngOnDestroy(): void {
    this.end();
  }

  waiting(): void {
    this.shown = false;
  }

  play(): void {
    this.shown = true;
  }

  error(): void {
    if (this.ended) return;
    this.waiting();
    this.close();
    // Both show at once, so they stand apart.
    if (!this.uri) void this.overlays.showToast('没有配置视频url地址', 'middle', 2000);
    toastFailure('播放视频失败，请稍后重试！');
  }

  override close(): void {
    this.end();
    super.close();
  }

  private start(): void {
    // Not every web view takes a missing address for an error.
    if (!this.uri) return this.error();
    const video = this.video().nativeElement;
    video.play().catch((refusal: DOMException) => {
      // Where only the user may start a video, they need its controls. Any other failure comes as the element's error.
      if (refusal.name === 'NotAllowedError') this.shown = true;
    });
  }

  /** A stream goes on loading for as long as the element has its address. */
  private end(): void {
    if (this.ended) return;
    this.ended = true;
    clearTimeout(this.starting);
    const video = this.video().nativeElement;
    video.removeAttribute('src');
    video.load();
  }
}
