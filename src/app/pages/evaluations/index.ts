export { EvaluationListPage } from './evaluation-list.page';
