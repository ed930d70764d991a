export { Approvers, type HandOff, flowTitle } from './approvers';
export { DepartmentSheetComponent } from './department-sheet.component';
export { type Department, type DepartmentNode, departmentTree } from './departments';
export { EngineeringStripComponent } from './engineering-strip.component';
export { chooseProgress, progressOf } from './image-progress';
export { ifOpen, storedTask } from './stored-task';
export { type NewTask, TaskChooser } from './task-chooser';
export { TaskSaver } from './task-saver';
