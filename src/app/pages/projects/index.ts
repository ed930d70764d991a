export { ProjectsListPage } from './projects-list.page';
