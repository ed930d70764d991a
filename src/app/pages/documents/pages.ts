/** The way into the forms; they are loaded apart from the pages of `index.ts`, which only show. */
export { OfficalAddPage } from './offical-add.page';
