export { EvaluationProjectDetailPage, ProjectDetailPage } from './project-detail.page';
