import { Component } from '@angular/core';
import type { MessageRecord } from '../../api/records/message.record';
import { PAGE } from '../../shared/page';

@Component({ selector: 'message-detail', imports: [PAGE], templateUrl: './message-detail.page.html' })
export class MessageDetailPage {
  item!: MessageRecord;
}
