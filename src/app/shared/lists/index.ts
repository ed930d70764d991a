export { DonePagerComponent } from './done-pager.component';
export { DonePages, latestFirst } from './done-pages';
export { PLAN_LIST, PlanList } from './plan-list';
export { TaskTabsComponent } from './task-tabs.component';
