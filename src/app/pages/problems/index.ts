export type { ProblemLibraryNode } from './picker/library-list';
export { ProblemsListPage } from './picker/problems-list.page';
export { ProblemLocationPage } from './position/problem-location.page';
