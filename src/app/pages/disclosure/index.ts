export { DisclosureListPage } from './disclosure-list.page';
