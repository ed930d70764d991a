export { MeasureBatchsSelectComponent } from './chooser/measure-batchs-select.component';
export type { InitialSelection } from './chooser/selection';
export { OfflinePackageComponent, type PickedPackage } from './packages/offline-package.component';
export { MeasureBatchsPointListPage } from './presets/measure-batchs-point-list.page';
