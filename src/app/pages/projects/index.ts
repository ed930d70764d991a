export { EvaluationProjectDetailPage, ProjectDetailPage } from './project-detail.page';
export { ProjectsListPage } from './projects-list.page';
