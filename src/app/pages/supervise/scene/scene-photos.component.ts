import { Component, input, signal, viewChild } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { EmptyStateComponent } from '@shared/empty-state.component';
import { ImagesCameraComponent, type PhotoOwner, PhotoSource } from '@shared/photos';

/** The photos of a group, with a large button that takes another one. */
@Component({
  selector: 'scene-photos',
  imports: [EmptyStateComponent, ImagesCameraComponent, IonIcon],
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
    <button type="button" aria-label="拍照" (click)="addPhoto()"><ion-icon name="tk-camera" aria-hidden="true" /></button>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      min-height: 100%;
    }

    button {
      position: sticky;
      bottom: calc(24px + var(--ion-safe-area-bottom, 0px));
      flex: none;
      width: 76px;
      height: 76px;
      margin: auto auto calc(24px + var(--ion-safe-area-bottom, 0px));
      border-radius: 50%;
      background: var(--ion-color-primary);
      box-shadow: 0 4px 14px rgb(27 130 210 / 35%);
      color: #fff;
      font-size: 34px;
    }

    ion-icon {
      display: block;
      margin: auto;
    }
  `,
})
export class ScenePhotosComponent {
  readonly group = input.required<string>();
  readonly local = input.required<PhotoOwner>();
  readonly sourceTitle = input<string>();

  protected readonly sources = PhotoSource.Camera + PhotoSource.Album;
  protected readonly isEmpty = signal(false);
  private readonly grid = viewChild.required(ImagesCameraComponent);

  addPhoto(): void {
    this.grid().addPhoto();
  }

  reload(): void {
    this.grid().reload();
  }
}
