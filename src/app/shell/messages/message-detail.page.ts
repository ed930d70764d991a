/*
 * Holds one message for its template, keeping line breaks within paragraphs; `item` starts unset,
 * so the page's opener supplies it.
 */
import { Component } from '@angular/core';
import type { MessageRecord } from '@api/records/message.record';
import { PAGE } from '@shared/page';

@Component({
  selector: 'message-detail',
  imports: [PAGE],
  templateUrl: './message-detail.page.html',
  styles: `
    p {
      margin: 0;
      line-height: 1.6;
      white-space: pre-line;
    }
  `,
})
export class MessageDetailPage {
  item!: MessageRecord;
}
