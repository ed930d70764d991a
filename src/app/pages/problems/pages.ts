/** The pages that a check opens; they are loaded apart from the picker and the position page of `index.ts`. */
export { ProblemAddPage } from './register/problem-add.page';
export { ProblemDetailPage } from './register/problem-detail.page';
