import dayjs from 'dayjs';
import type { MessageRecord } from '@api/records/message.record';

const OLDER = '一周前';
const RECENT = ['今天', '昨天', '前天'];
/** Earlier than any message. */
const BEGINNING = new Date(2000, 1, 1);

export interface MessageDay {
  name: string;
  messages: MessageRecord[];
}

const daysBetween = (time: string, now: Date) => dayjs(now).startOf('day').diff(dayjs(time).startOf('day'), 'day');

/** Under which heading a message stands. */
export function getDateName(time: string, now: Date): string {
  const days = daysBetween(time, now);
  return RECENT[days] ?? (days < 7 ? dayjs(time).format('YYYY-MM-DD') : OLDER);
}

export function getTimeString(time: string, now: Date): string {
  return dayjs(time).format(daysBetween(time, now) > 7 ? 'MM-DD' : 'HH:mm');
}

/** Messages that follow each other and belong to one day stand together. */
export function groupByDay(messages: readonly MessageRecord[], now: Date): MessageDay[] {
  const days: MessageDay[] = [];
  for (const message of messages) {
    const name = getDateName(message.creationTime, now);
    const last = days.at(-1);
    if (last?.name === name) last.messages.push(message);
    else days.push({ name, messages: [message] });
  }
  return days;
}

/** What the server has to clear so that nothing of a group comes back. */
export function timesOf({ name, messages }: MessageDay): { start: Date; end: Date } {
  const newest = dayjs(messages[0].creationTime);
  return {
    start: name === OLDER ? BEGINNING : newest.startOf('day').toDate(),
    end: newest.startOf('day').hour(23).minute(59).second(59).toDate(),
  };
}
