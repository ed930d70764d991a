/*
 * Turns a flat list of figures, each with a department and a statistic, into table rows under
 * fixed columns. key() joins the two sides: the number of a statistic names both the cell and its
 * column.
 */
import type { ReportCountRecord, ReportCountsRecord } from '@api/records/report.record';
import { type HeadCell, type ReportField, type ReportRow, countText, gather, plainText } from '../frame/report-table';

const STATISTICS = 13;
/** 监督频率 */
const FREQUENCY = 3;

const key = (dataType: number) => `type-${dataType}`;
const tall = (...lines: string[]): HeadCell => ({ lines, rowspan: 2 });

/**
 * Statistics count from 1 to 13. A figure with another number, such as 0 or 14, gets a cell but no
 * column, so it is not shown.
 */
export const SECURITY_FIELDS: readonly ReportField[] = Array.from({ length: STATISTICS }, (_, index) => ({ value: key(index + 1) }));

/**
 * Eleven tall headings and the pair under 检查工地 make 13 columns; the pair are statistics 2 and 3. A
 * change here must keep to that order.
 */
export const SECURITY_HEAD: readonly HeadCell[][] = [
  [
    tall('在建工程数', '（项）'),
    { lines: ['检查工地', '（项）'], colspan: 2 },
    tall('出动人次', '（人次）'),
    tall('整改通知书', '（份）'),
    tall('停工通知书', '（份）'),
    tall('不良行为', '认定书', '（份）'),
    tall('录入红牌警示', '系统', '（份）'),
    tall('责令整改', '通知书（预警）', '（份）'),
    tall('录入省厅动态', '管理系统', '（份）'),
    tall('发现安全隐患', '工程', '（项）'),
    tall('发现重大隐患', '工程', '（项）'),
    tall('安全隐患未完成', '整改工程', '（项）'),
  ],
  [{ lines: ['本周合计'] }, { lines: ['监督频率'] }],
];

/** One row for each department. Of two figures for one statistic the later counts. */
export function departmentRows(answer: ReportCountsRecord | null): ReportRow[] {
  // A group has at least one item, so items[0] exists. The Map lets a later figure overwrite an
  // earlier one.
  return [...gather(answer?.items, ({ id }) => id).values()].map((items) => ({
    name: plainText(items[0].name),
    cells: new Map(items.map((item) => [key(Number(item.dataType)), cellOf(item)])),
  }));
}

function cellOf({ dataType, counts }: ReportCountRecord): string {
  if (Number(dataType) !== FREQUENCY) return countText(counts);
  // The blank test comes first because Number('') is 0 and would show as 0.00. So 0.333 becomes
  // '0.33', while null or '无' leaves the cell empty.
  return plainText(counts).trim() && Number.isFinite(Number(counts)) ? Number(counts).toFixed(2) : '';
}
