export { PlanDoneDetailPage } from './record/plan-done-detail.page';
