export { AnswerSheetComponent, type Answer, answersOf } from './answer-sheet.component';
export { CcSwitchComponent, type CcSwitchChange } from './cc-switch.component';
export type { ColumnController, ColumnNode, RowDisplay, SelectListChange } from './column-controller';
export { DaysSelectComponent, USUAL_DAYS, type DaysChoice, type DaysSelectResult } from './days-select.component';
export { DaysSelectOneComponent } from './days-select-one.component';
export { DayPickerComponent } from './day-picker.component';
export { ModalFrameComponent } from './modal-frame.component';
export { MultiPickWithOtherPage } from './multi-pick-with-other.page';
export { askForNewEntry } from './new-entry';
export { PickerPage, Pickers } from './picker-page';
export { SelectTreeComponent } from './select-tree.component';
export { SinglePickPage, type PickEntry, type Qualification, type TypedEntry } from './single-pick.page';
export { SuperviseTypePage } from './supervise-type.page';
export { TextEditorComponent } from './text-editor.component';
export { PathTabsComponent } from './tree/path-tabs.component';
export {
  LEVEL_TITLES,
  type PickNode,
  type ProblemSelection,
  fillersOf,
  findLeaf,
  follow,
  liesIn,
  narrowed,
  pathsTo,
  standsFor,
} from './tree/pick-tree';
export { ProblemsSearchPage } from './tree/problems-search.page';
export { SelectListPage } from './tree/select-list.page';
export { TwoOptionsComponent, type TwoOptions } from './two-options.component';
export { WriteRemarkPage } from './write-remark.page';
