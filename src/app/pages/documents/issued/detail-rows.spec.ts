/*
 * Checks the rows of `detailRows` by label and text: which rows follow the party for each type and
 * unit type, how durations, deductions and days are worded, and what is left for an empty record.
 * The records are partial, so each case names just the fields that matter to it.
 */
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import { detailRows } from './detail-rows';

/**
 * Rows become an object keyed by label, so of two rows with one label the later would win. A
 * missing value becomes empty text.
 */
const shown = (document: object) =>
  Object.fromEntries(detailRows(document as EnforcementDocumentRecord, null).map(({ label, value }) => [label, value ?? '']));

const PERSON = ['责任个人', '工作单位', '责任人身份证', '资格证书名称', '资格证书编号'];

it.each([
  [{ type: 1, unitType: 1, orgCode: 'KS000002X' }, ['责任单位', '组织机构代码']],
  [{ type: 1, unitType: 2, orgCode: '某公司' }, PERSON],
  [{ type: 1, unitType: 3 }, ['责任个人']],
  [{ type: 2 }, ['责任单位', '社会信用代码']],
  [{ type: 4 }, PERSON],
  [{ type: 4, unitType: 1 }, ['责任单位', '社会信用代码']],
  [{ type: 8, unitType: 1 }, ['责任单位']],
  [{ type: 8, unitType: 2 }, PERSON],
  [{ type: 16 }, ['责任单位']],
])('the party of %j has the rows %j', (document, expected) => {
  // Takes the labels strictly between 责任主体 and 行为描述, which relies on object keys keeping the order
  // of the rows.
  const labels = Object.keys(shown(document));
  expect(labels.slice(labels.indexOf('责任主体') + 1, labels.indexOf('行为描述'))).toEqual(expected);
});

// `toMatchObject` ignores the rows that a case does not name. The description 甲,乙+一,二 must lose
// all from the plus sign on.
it.each([
  [
    { type: 2, rectificationTerm: 7, stoppageScope: '三层' },
    { 停工时间: '7天', 停工范围: '三层' },
  ],
  [
    { type: 1, warning: 2, warningTime: '6个月', problemDescription: '甲,乙+一,二' },
    { 警示: '红色警示6个月', 行为描述: '甲,乙' },
  ],
  [
    { provinceSysdeduct: '2', citySysdeduct: 3, termValidity: 12, districtSysdeduct: 1 },
    { 省动态扣分: '2分', 市信用扣分: '3分,有效期12个月', 区信用扣分: '1分,' },
  ],
  [
    { termValidity: 12, releaseTime: '2026-05-01T23:30:00' },
    { 市信用扣分: '有效期12个月', 签发日期: '2026-05-01' },
  ],
])('%j reads %j', (document, expected) => expect(shown(document)).toMatchObject(expected));

it('shows nothing for what a document lacks', () => {
  const empty = {
    supervisorTypes: null,
    problemDescription: null,
    warning: null,
    warningTime: null,
    signInTime: null,
    citySysdeduct: null,
  };
  expect(Object.values(shown(empty)).filter(Boolean)).toEqual(['责令整改通知书(预警)', '-', '无']);
  expect(Object.keys(shown({ type: 8 })).filter((label) => /违法条款|警示/.test(label))).toEqual([]);
});
