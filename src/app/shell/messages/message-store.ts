import { Observable, catchError, map, tap } from 'rxjs';
import type { PushApi } from '@api/clients/push.api';
import type { MessageRecord } from '@api/records/message.record';
import type { PagedResultRecord } from '@api/records/paged-result.record';
import { CoreService } from '@core/core.service';
import { LocalTable } from '@core/local/local-table';

/** The user's messages, page by page; without the server those that have been seen before. */
export class MessageStore extends LocalTable<MessageRecord> {
  constructor(private readonly push: PushApi) {
    super('message-center');
  }

  query(skip: number, limit: number): Observable<PagedResultRecord<MessageRecord>> {
    return this.push.getMessages(null, null, null, skip, limit).pipe(
      tap(({ items }) => this.appendInvoke(items.map((message) => ({ ...message, checked: true })))),
      catchError(() => this.seen(skip, limit)),
    );
  }

  /** Marks everything as read. */
  read(): Observable<unknown> {
    return this.push.checkAllMessage().pipe(tap(() => CoreService.events.emit('msg:readed', {})));
  }

  private seen(skip: number, limit: number): Observable<PagedResultRecord<MessageRecord>> {
    return this.findAll().pipe(
      map((messages) => {
        // A message that came again stands at the end of the table.
        const newestFirst = messages.sort((a, b) => Date.parse(b.creationTime) - Date.parse(a.creationTime));
        return { totalNum: messages.length, items: newestFirst.slice(skip, skip + limit) };
      }),
    );
  }
}
