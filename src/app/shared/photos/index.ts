export { CameraButtonComponent } from './camera/camera-button.component';
export { ImagesCameraComponent, type PhotoOwner, type PhotoStore } from './rows/images-camera.component';
export { PhotoListComponent } from './rows/photo-list.component';
export { PhotoTilesComponent } from './rows/photo-tiles.component';
export { PhotoService, PhotoSource } from './photo.service';
// One row serves both: it deletes a server file on the server, whoever keeps the others.
export { PlayPhotoComponent, PlayPhotoComponent as PlayPhotoOnlineComponent } from './rows/play-photo.component';
export { photoCode } from './photo-code';
export { onDevice, onServer, toViewItem } from './photo-view';
export { PhotoViewerService, type PhotoViewItem } from './viewer/photo-viewer.service';
export { UploadedPhotos } from './uploaded-photos';
export { UnsentPhotosComponent } from './unsent-photos.component';
