export { MeasureBatchsChecksV2Component } from './acceptance/batch-entries';
export { MeasureBatchsUnitChooserPage } from './acceptance/dialogs/measure-batchs-unit-chooser.page';
export type { InitialSelection } from './chooser/selection';
export { MeasureBatchsHelpPage } from './container/measure-batchs-help.page';
export { MeasureBatchsComponent } from './container/measure-batchs.component';
export { OfflinePackageComponent, type PickedPackage } from './packages/offline-package.component';
export { MeasureBatchsPointListPage } from './presets/measure-batchs-point-list.page';
