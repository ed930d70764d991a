export { BizPlanListPage } from './biz-plan-list.page';
export { CreatePlanPage } from './create-plan.page';
export { SupervisionPlanListPage } from './supervision-plan-list.page';
