export type { CameraPictureOptions } from './camera-options';
export { ImagesCameraComponent, type PhotoOwner } from './images-camera.component';
export { PhotoListComponent } from './photo-list.component';
export { PhotoService, PhotoSource } from './photo.service';
export { PlayPhotoComponent } from './play-photo.component';
export { onDevice, onServer, toViewItem } from './photo-view';
export { TapOnceDirective, tapGuard } from './tap-once.directive';
export { PreloadImageComponent } from './preload-image.component';
export { PhotoViewerService, type PhotoViewItem } from './photo-viewer.service';
