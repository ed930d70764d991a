export { DangerLibraryListPage } from './hazards/danger-library-list.page';
export { DeviceUseListPage } from './machines/device-use-list.page';
