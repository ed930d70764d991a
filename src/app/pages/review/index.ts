export { PlanDoneDetailPage } from './record/plan-done-detail.page';
export { ReviewPlanListPage } from './review-plan-list.page';
