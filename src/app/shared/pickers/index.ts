export { CcSwitchComponent, type CcSwitchChange } from './cc-switch.component';
export { DaysSelectComponent, type DaysChoice, type DaysSelectResult } from './days-select.component';
export { MultiPickWithOtherPage } from './multi-pick-with-other.page';
export { PickerPage, Pickers } from './picker-page';
export { SelectListPage, type PickNode, type ProblemSelection } from './select-list.page';
export { SelectTreeComponent, type ColumnController, type ColumnNode, type RowDisplay } from './select-tree.component';
export { SinglePickPage, type PickEntry, type TypedEntry } from './single-pick.page';
export { SuperviseTypePage } from './supervise-type.page';
export { WriteRemarkPage } from './write-remark.page';
