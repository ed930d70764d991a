import { Component, OnInit, input, output } from '@angular/core';
import { CoreService } from '@core/core.service';
import { PAGE } from '../page';
import type { UploadedPhotos } from './uploaded-photos';

/** Tells of photos that are on their way to the server or did not get there, and sends those again: at once, and when asked. */
@Component({
  selector: 'unsent-photos',
  imports: [PAGE],
  template: `
    @if (photos().sending()) {
      <p class="notice"><ion-spinner aria-label="加载中" /> 正在上传</p>
    } @else if (photos().failed().length) {
      <p class="notice">
        {{ photos().failed().length }}张照片尚未上传
        <ion-button fill="clear" (click)="resend()">重新上传</ion-button>
      </p>
    }
  `,
})
export class UnsentPhotosComponent implements OnInit {
  readonly photos = input.required<UploadedPhotos>();
  readonly group = input.required<string>();
  /** All groups that begin with `group` are meant. */
  readonly startWith = input(false);
  /** A photo that waited has arrived. */
  readonly sent = output();

  /** Photos wait on this device from an earlier visit too. */
  ngOnInit(): void {
    this.resend();
  }

  resend(): void {
    this.photos()
      .resend(this.group(), this.startWith())
      .subscribe({ next: () => this.sent.emit(), error: CoreService.error() });
  }
}
