export { StateSettingListPage } from './state-setting-list.page';
