export { AnswerSheetComponent, type Answer, answersOf } from './answers/answer-sheet.component';
export { CcSwitchComponent, type CcSwitchChange } from './answers/cc-switch.component';
export { type Choice, ChoiceButtonsComponent, YES_OR_NO } from './answers/choice-buttons.component';
export type { ColumnController, ColumnNode, RowDisplay } from './columns/column-controller';
export { DaysSelectComponent, USUAL_DAYS } from './days/days-select.component';
export { DaysSelectOneComponent } from './days/days-select-one.component';
export { DayPickerComponent } from './days/day-picker.component';
export { ModalFrameComponent } from './modal-frame.component';
export { MultiPickWithOtherPage } from './entries/multi-pick-with-other.page';
export { askForNewEntry } from './entries/new-entry';
export { PickerPage, Pickers } from './picker-page';
export { SelectTreeComponent } from './columns/select-tree.component';
export { SinglePickPage, type PickEntry } from './entries/single-pick.page';
export { SuperviseTypePage } from './entries/supervise-type.page';
export { TextEditorComponent } from './remark/text-editor.component';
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
  standsFor,
} from './tree/pick-tree';
export { ProblemsSearchPage } from './tree/problems-search.page';
export { SelectListPage } from './tree/select-list.page';
export { WriteRemarkPage } from './remark/write-remark.page';
