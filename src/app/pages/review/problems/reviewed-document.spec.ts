/*
 * Checks which rows a document gets for its type and unit type, and how single values are worded.
 * Both tables call rowsOf, whose cast lets a case name only the fields it is about.
 */
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import { reviewedDocumentRows } from './reviewed-document';

const rowsOf = (document: object) => reviewedDocumentRows(document as EnforcementDocumentRecord);
const PERSON = '责任个人 工作单位 责任人身份证 资格证书名称 资格证书编号';

it.each([
  [{ type: 1 }, '责任单位 组织机构代码 行为描述 违法条款 编码 整改时限 警示 档次 予以扣分'],
  [{ type: '2' }, '责任单位 组织机构代码 行为描述 违法条款 编码 市码 停工时间 停工范围 警示 档次 予以扣分'],
  [{ type: 2, unitType: 2 }, `${PERSON} 行为描述 违法条款 编码 停工时间 停工范围 警示 档次 予以扣分`],
  [{ type: 4 }, `${PERSON} 行为描述 违法条款 编码 整改时限 警示 档次 予以扣分`],
  [{ type: 8, unitType: 1 }, '责任单位 行为描述 整改时限'],
])('the document %j has its own rows between head and signatures', (document, labels) => {
  // The seven rows of the head and the five of the signatures are cut off, so a row added to
  // either part makes these cases fail.
  expect(
    rowsOf(document)
      .slice(7, -5)
      .map(({ label }) => label),
  ).toEqual(labels.split(' '));
});

it.each([
  [{ problemDescription: '临边,洞口+B1,B2+其余' }, { 行为描述: '临边,洞口', 编码: 'B1,B2' }],
  [
    { problemDescription: null, supervisorTypes: null },
    { 行为描述: '', 编码: '', 检查类型: '', 签收日期: '' },
  ],
  [
    { grade: 32, deductScore: 3, rectificationTerm: 7 },
    { 档次: '无', 予以扣分: '3分', 整改时限: '7天' },
  ],
  [
    { grade: 0, deductScore: '0', rectificationTerm: 0 },
    { 档次: '', 予以扣分: '-', 整改时限: '-' },
  ],
])('%j reads %j', (document, values) => {
  // A row without a value is read as '', so an expected '' still demands that the row exists. Type
  // 1 holds unless a case names another.
  expect(Object.fromEntries(rowsOf({ type: 1, ...document }).map(({ label, value }) => [label, value ?? '']))).toMatchObject(values);
});
