/** The pages that other features open; they are loaded apart from what the lists need of `index.ts`. */
export { checkCode } from './form/check-pages';
export { DailySupervisePage } from './form/daily-supervise.page';
export { SuperviseDetailPage } from './record/supervise-detail.page';
export { SuperviseMatrixPage } from './matrix/supervise-matrix.page';
export { ScenePortV2OnlinePage } from './scene/scene-port-v2-online.page';
export { ScenePortV2Page } from './scene/scene-port-v2.page';
