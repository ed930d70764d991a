/*
 * Wraps a photo grid and adds a camera button and an empty state. The grid does the work: it
 * reports its count, which switches the empty state, and addPhoto and reload are passed on to it.
 */
import { Component, input, signal, viewChild } from '@angular/core';
import { CameraButtonComponent, ImagesCameraComponent, type PhotoOwner, PhotoSource } from '@shared/photos';
import { EmptyStateComponent } from '@shared/states/empty-state.component';

/** The photos of a group, with a large button that takes another one. */
@Component({
  selector: 'scene-photos',
  imports: [CameraButtonComponent, EmptyStateComponent, ImagesCameraComponent],
  template: `
    <images-camera
      [group]="group()"
      [local]="local()"
      [scene]="true"
      [sourceType]="sources"
      [sourceTitle]="sourceTitle()"
      (imgsContLength)="isEmpty.set(!$event)"
    />
    @if (isEmpty()) {
      <empty-state />
    }
    <camera-button (tapped)="addPhoto()" />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      min-height: 100%;
    }
  `,
})
export class ScenePhotosComponent {
  readonly group = input.required<string>();
  readonly local = input.required<PhotoOwner>();
  readonly sourceTitle = input<string>();

  /**
   * The sum offers both the camera and the album.
   */
  protected readonly sources = PhotoSource.Camera + PhotoSource.Album;
  /**
   * Starts as false so that the empty state does not show before the grid has reported a count of
   * 0.
   */
  protected readonly isEmpty = signal(false);
  /**
   * Can be read only once the view exists, so a parent must not call addPhoto or reload before
   * that.
   */
  private readonly grid = viewChild.required(ImagesCameraComponent);

  addPhoto(): void {
    this.grid().addPhoto();
  }

  reload(): void {
    this.grid().reload();
  }
}
