export { approvalPages, type Approval } from './approval';
export { CheckTable, PutRoutineTable, UnsentMark } from './check-table';
export { DataDictionaryTable } from './data-dictionary';
export { operationPictureGroup, scenePhotoGroup } from './file-groups';
export { photosTask } from './package-download';
export { PlanFilesDownloadTable, PlanProjectTable, ProjectCompanyTable, RoutineTable, TeamsTable } from './package-tables';
export { SupervisionPlanPackage } from './plan-package';
export { SupervisionPlanStore } from './plan-store';
