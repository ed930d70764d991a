export { ProblemViewlogPage } from './log/problem-viewlog.page';
export { MainProblemViewDetailPage } from './problems/main-problem-view-detail.page';
export { PlanDoneDetailPage } from './record/plan-done-detail.page';
export { ReviewPlanListPage } from './review-plan-list.page';
