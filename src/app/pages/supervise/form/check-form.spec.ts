/*
 * Checks which rows the form of each plan type has and in which order. The numbers are places in
 * ALL, counted from 1, and a short part of the label is enough to match. Rows that show only at
 * times are listed too.
 */
import { PlanType } from '@api/records/plan.record';
import { formGroups } from './check-form';

const ALL =
  '形象进度 监督检查内容 专项检查内容 自查自纠 自查资料 专项检查文件要求 行为 实体 人员抽查 问题登记 有关要求 现场照片 危险 设备 意见书 回复要求 备注 文书发放 检查人员 检查日期'.split(
    ' ',
  );

it.each([
  [PlanType.Daily, [1, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20]],
  [PlanType.First, [1, 2, 7, 8, 9, 10, 12, 13, 14, 15, 16, 17, 18, 19, 20]],
  [PlanType.Unannounced, [1, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20]],
  [PlanType.Special, [1, 3, 4, 5, 6, 9, 10, 12, 13, 14, 15, 16, 17, 18, 19, 20]],
])('the form of plan type %i has its own rows', (type, rows) => {
  const labels = formGroups(type).flatMap((group) => group.map(({ label }) => label));
  expect(labels).toEqual(rows.map((row) => expect.stringContaining(ALL[row - 1])));
});
