// The compiler looks for the members of `PLAN_LIST` where the list itself is imported from.
export { DayPipe } from '../day.pipe';
export { BusyMarkComponent } from '../states/busy-mark.component';
export { DonePagerComponent } from './done-pager.component';
export { DonePages, latestFirst } from './done-pages';
export { ListHeadComponent } from './list-head.component';
export { OfflinePlanList, PLAN_LIST } from './offline-plan-list';
export { PlanList } from './plan-list';
export { TaskList } from './task-list';
