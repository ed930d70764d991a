/*
 * Makes a fixed set of 24 messages whose text, age, marks and level all follow from the index.
 */
import type { MessageRecord } from '@api/records/message.record';
import { Collection } from '../support/collection';
import { moment } from '../support/dates';

const TEXTS: [title: string, content: string][] = [
  ['问题整改已提交', '中心小学教学楼的施工单位已提交整改结果，请及时验收。'],
  ['监督计划提醒', '滨江花园一期的日常监督计划将于明日进行。'],
  ['设备检测到期', '中心小学教学楼2号施工升降机的检测报告即将到期。'],
];

/** Newest first, from today back to more than a week ago; three pages. */
export function makeMessages() {
  // Two messages fall on each day, the even index five minutes later than the odd one, which keeps
  // the order descending; index 23 is 11 days old. The first three are unchecked. Status 32 falls
  // on indexes 6, 13 and 20, level '2' on every fifth from 0.
  const messages = Array.from({ length: 24 }, (_, index): MessageRecord => {
    const [title, content] = TEXTS[index % TEXTS.length];
    return {
      id: `message-${String(index + 1).padStart(3, '0')}`,
      title,
      content,
      creationTime: moment(Math.floor(index / 2), index % 2 === 0 ? '00:10:00' : '00:05:00'),
      checked: index > 2,
      status: index % 7 === 6 ? 32 : 1,
      extrasContent: { ProblemLevel: index % 5 === 0 ? '2' : '1', BatchType: 4 },
    };
  });
  return { messages: new Collection(messages) };
}
