export { approvalPages, type Approval } from './record/approval';
