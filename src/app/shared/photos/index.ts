export type { CameraPictureOptions } from './camera-options';
export { ImagesCameraComponent, type PhotoOwner } from './images-camera.component';
export { PhotoListComponent } from './photo-list.component';
export { PhotoService, PhotoSource } from './photo.service';
export { PlayPhotoComponent, PlayPhotoOnlineComponent } from './play-photo.component';
export { PreloadImageComponent } from './preload-image.component';
export type { PhotoViewItem } from './viewer';
