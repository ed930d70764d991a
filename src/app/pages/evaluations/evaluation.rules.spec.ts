/*
 * Tests which statuses place an evaluation under the open or the finished tab, and what body a
 * hand-off sends.
 */
import type { StandardizationEvaluationRecord } from '@api/records/evaluation.record';
import { dayText } from '@core/values/day-text';
import { handedOver, isFinished, isOpen } from './evaluation.rules';

it('lists an evaluation under one tab at most, also where its status comes as text', () => {
  // The texts '4' and '8' must count like the numbers, while 0, 16 and null belong under neither
  // tab.
  const all = [0, 1, 2, '4', '8', 16, null].map((status) => ({ id: String(status), status }) as StandardizationEvaluationRecord);
  expect([isOpen, isFinished].map((test) => all.filter(test).map(({ id }) => id))).toEqual([
    ['1', '8'],
    ['2', '4'],
  ]);
});

describe('the hand-off of an evaluation', () => {
  const today = dayText(new Date());

  it.each<[Partial<StandardizationEvaluationRecord>, object]>([
    [
      {
        status: 8,
        engineeringName: '教学楼',
        level: '4',
        remark: '待整改',
        deptName: '综合科',
        evaluationDate: new Date(2026, 2, 2, 0, 30).toISOString(),
      },
      {
        flowTitle: `标准化考评-教学楼-${today}`,
        flStatus: 8,
        flSecurityLeve: '不合格',
        flRemarks: '待整改',
        flDepartment: '综合科',
        flDate: '2026-03-02',
        flEngineeringName: '教学楼',
      },
    ],
    [
      { engineeringName: null, level: 8, remark: null, deptName: null, evaluationDate: null },
      { flowTitle: `标准化考评--${today}`, flStatus: 1 },
    ],
  ])('sends %j whole, with a flow of what it has, and leaves the row as it is', (fields, flow) => {
    // Frozen, so that a write to the row would throw instead of passing unnoticed.
    const row = Object.freeze({ id: 'E', planId: 'P', status: 1 as const, ...fields });
    // JSON drops keys that hold undefined but keeps null, so this shows what is really sent:
    // `node2AppUser` is gone, and the flow of the second case is left with its title, its status
    // and the approver.
    const body = JSON.parse(JSON.stringify(handedOver(row, { node2AppUser: undefined, starAppUser: 'lg' })));
    expect(body).toEqual({ ...row, status: 2, postWorkFlow: 1, flowModule: { ...flow, starAppUser: 'lg' } });
  });
});
