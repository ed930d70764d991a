/*
 * Checks the wording of both previews: deadlines, names found in dictionaries, party rows,
 * durations and the split of a description. Each case adds a few values to a minimal form state
 * and compares just the labels it names.
 */
import type { SheetRow } from '@shared/sheets';
import { type DocumentPreviewData, determinationRows, previewRows } from './preview-rows';

/**
 * The key is text while the plans below have numeric types, so the cases also cover matching
 * across the two.
 */
const TYPES = [{ key: '1', value: '房建' }];

/**
 * `plan` and `supervisorTypes` are filled in because the head rows read them without a check for
 * absence.
 */
const data = (values: Partial<DocumentPreviewData>): DocumentPreviewData => ({ plan: {}, supervisorTypes: [], ...values });
const shown = (rows: SheetRow[]) => Object.fromEntries(rows.map(({ label, value }) => [label, value ?? '']));

// The deadlines cross a year's end and a leap day: 2024-02-20 plus 14 days is 2024-03-05. Days
// that are no dates leave the term alone, without a deadline. A duration of 1000 reads 长期.
it.each<[Partial<DocumentPreviewData>, object]>([
  [{ signInTime: '2026-12-28', rectificationTerm: 7 }, { 整改时限: '2027-01-04 (7天)' }],
  [
    { type: 2, signInTime: '2024-02-20', rectificationTerm: '14' as never },
    { 停工时间: '2024-03-05 (14天)', 停工范围: '' },
  ],
  [{ signInTime: '待定', rectificationTerm: 7 }, { 整改时限: '(7天)' }],
  [{ signInTime: '2026-13-45', rectificationTerm: 7 }, { 整改时限: '(7天)' }],
  [
    { rectificationTerm: 7, plan: { type: 1 } },
    { 整改时限: '(7天)', 工程类型: '房建' },
  ],
  [
    { signInTime: '2026-12-28', plan: { type: 9 } },
    { 整改时限: '-', 工程类型: '--' },
  ],
  [
    { warning: 4, warningTime: '6' },
    { 警示: '黄色警示6个月', 工程类型: '' },
  ],
  [{ warning: 1, warningTime: 1000 }, { 警示: '长期' }],
  [
    { selUnitParentName: 1, orgCode: 'KS000002X' },
    { 责任单位: '', 组织机构代码: 'KS000002X' },
  ],
  [
    { selUnitParentName: 2, enterpriseName: '三建' },
    { 责任个人: '', 工作单位: '三建' },
  ],
])('the preview of %j reads %j', (values, expected) => expect(shown(previewRows(data(values), TYPES))).toMatchObject(expected));

it('the preview of a warning notice has no code, clause or warning', () => {
  // Both previews are for a unit, so the difference in labels comes from the type alone.
  const labels = (type: 1 | 8) => Object.keys(shown(previewRows(data({ type, selUnitParentName: 1 }))));
  expect(labels(1).filter((label) => !labels(8).includes(label))).toEqual(['社会信用代码', '违法条款', '警示']);
});

// Of A,B+X1,X2+Y the third part appears in neither row. Unlike the other preview, 1200 stays a
// count of months here.
it.each<[Partial<DocumentPreviewData>, object]>([
  [
    { problems: 'A,B+X1,X2+Y', deductScore: 3 },
    { 行为描述: 'A,B', 编码: 'X1,X2', 予以扣分: '3分' },
  ],
  [
    { warning: 2, warningTime: '1200', deductScore: 0 },
    { 警示: '红牌1200个月', 予以扣分: '-' },
  ],
  [{ warning: 4 }, { 警示: '--', 编码: '' }],
  [{ warningTime: '长期' }, { 警示: '长期' }],
])('the preview of the determination %j reads %j', (values, expected) => {
  expect(shown(determinationRows(data(values), [{ key: '2', value: '红牌' }]))).toMatchObject(expected);
});
