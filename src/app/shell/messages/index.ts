export { MessageCenterPage } from './message-center.page';
export { MessageDetailPage } from './message-detail.page';
