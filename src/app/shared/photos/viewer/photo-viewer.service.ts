import { ApplicationRef, Injectable, createComponent, inject } from '@angular/core';
import { outputToObservable } from '@angular/core/rxjs-interop';
import { firstValueFrom } from 'rxjs';
import { isVideo, showable } from '@api/file-address';
import { CoreService } from '@core/core.service';
import { bringIn } from '@platform/movement';
import { LOST_PICTURE } from './lost-picture';
import type { ViewerPicture } from './viewer.component';

/** A picture or video for the full-screen viewer. */
export interface PhotoViewItem {
  /** The full picture: an address of the server, of the device, or a data URL. */
  url: string;
  /** Shown while the full picture loads, and in place of a video until it plays. */
  thumb?: string;
  alt?: string;
}

/** The full-screen viewer. */
@Injectable({ providedIn: 'root' })
export class PhotoViewerService {
  private readonly app = inject(ApplicationRef);

  /** With `canDelete` the viewer has a button that closes it and hands on the index of the picture shown. */
  playPhoto(
    items: readonly PhotoViewItem[] | null | undefined,
    canDelete = false,
    startIndex = 0,
    onDelete?: (index: number) => void,
  ): void {
    if (items?.length) bringIn(() => this.show(items, canDelete, startIndex, onDelete)).catch(CoreService.error());
  }

  private async show(
    items: readonly PhotoViewItem[],
    canDelete: boolean,
    start: number,
    onDelete?: (index: number) => void,
  ): Promise<void> {
    const [{ PhotoViewerComponent }, pictures] = await Promise.all([import('./viewer.component'), Promise.all(items.map(toPicture))]);
    const viewer = createComponent(PhotoViewerComponent, { environmentInjector: this.app.injector });
    Object.assign(viewer.instance, { items: pictures, start, canDelete });
    viewer.instance.deleted.subscribe((index) => onDelete?.(index));
    viewer.instance.closed.subscribe(() => viewer.destroy());
    const shown = firstValueFrom(outputToObservable(viewer.instance.shown));
    (document.querySelector('ion-app') ?? document.body).append(viewer.location.nativeElement as HTMLElement);
    this.app.attachView(viewer.hostView);
    await shown;
  }
}

async function toPicture({ url, thumb, alt = '' }: PhotoViewItem): Promise<ViewerPicture> {
  // The viewer would pass over a picture without an address, and count the others differently from whoever opened it.
  const source = (await showable(url).catch(() => '')) || LOST_PICTURE;
  const video = isVideo(url);
  return { url: source, thumb: thumb || (video ? CoreService.config.get<string>('video:thumb:image') : source), alt, video };
}
