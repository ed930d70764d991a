export { approvalPages, type Approval } from './approval/approval';
