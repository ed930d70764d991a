/*
 * Runs `MessageStore` on in-memory files with a fake server that can be switched off. Pages
 * fetched while online land in the local table, and the same queries must then be answered from
 * there.
 */
import { firstValueFrom, of, throwError } from 'rxjs';
import type { PushApi } from '@api/clients/push.api';
import type { MessageRecord } from '@api/records/message.record';
import { CoreService } from '@core/core.service';
import { MemoryFiles } from '@testing/memory-files';
import { MessageStore } from './message-store';

it('shows without the server what has been seen before, the newest first and as read', async () => {
  CoreService.File = new MemoryFiles();
  // Ids rise as dates fall, 0 on 30 March and 11 on 19 March, so ascending ids mean newest first.
  const all = Array.from({ length: 12 }, (_, index) => ({
    id: String(index),
    creationTime: `2026-03-${30 - index}T08:00:00`,
    checked: false,
  })) as MessageRecord[];
  let online = true;
  const getMessages = (_: unknown, __: unknown, ___: unknown, skip: number, limit: number) =>
    online ? of({ items: all.slice(skip, skip + limit), totalNum: all.length }) : throwError(() => new Error('no network'));
  const store = new MessageStore({ getMessages } as unknown as PushApi);
  const page = async (skip: number) => {
    const { items, totalNum } = await firstValueFrom(store.query(skip, 10));
    return { ids: items.map(({ id }) => Number(id)), totalNum, read: items.every(({ checked }) => checked) };
  };

  // The first page comes again after the second one.
  for (const skip of [0, 10, 0]) await page(skip);
  online = false;
  // The three queries stored 10, 2 and again 10 messages; a total of 12 shows that repeats replace
  // their earlier entry.
  expect(await page(0)).toEqual({ ids: [0, 1, 2, 3, 4, 5, 6, 7, 8, 9], totalNum: 12, read: true });
  expect(await page(10)).toEqual({ ids: [10, 11], totalNum: 12, read: true });
});
