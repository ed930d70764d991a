/*
 * Checks the status under which a problem is listed and the text of its deadline, against a fixed
 * time and with limits that come as number, text or not at all.
 */
import { deadlineText, derivedStatus } from './problem.rules';
import { found } from './testing';

/**
 * Months count from zero, so this is 9 March, 10:30. Registered on 2 March at 10:30 with 7 days, a
 * problem is due at exactly this moment and not yet late; one second earlier makes it overdue,
 * status 8.
 */
const NOW = new Date(2026, 2, 9, 10, 30);

it.each([
  ['is not overdue at its very deadline', {}, undefined, 1],
  ['is overdue a moment later', { creationTime: '2026-03-02T10:29:59' }, undefined, 8],
  ['counts a limit and a status that come as text', { rectificationTimeLimit: '6', status: '1' }, undefined, 8],
  ['is overdue at once without a limit', { rectificationTimeLimit: null, creationTime: '2026-03-09T10:00:00' }, undefined, 8],
  ['is never overdue without a time', { creationTime: null }, undefined, 1],
  ['is never overdue once its rectification is reported', { rectificationTimeLimit: 1, status: '2' }, undefined, 2],
  ['stays closed', { rectificationTimeLimit: 1, status: 4 }, undefined, 4],
  ['follows its return, however late', { rectificationTimeLimit: 1 }, { status: 1 }, 1],
  ['follows its close', { status: 2 }, { status: 4 }, 4],
] as const)('a problem %s', (_, more, decision, status) => {
  expect(derivedStatus(found('crack', { creationTime: '2026-03-02T10:30:00', rectificationTimeLimit: 7, ...more }), decision, NOW)).toBe(
    status,
  );
});

// February 2026 has 28 days, so 25 February plus 7 gives 4 March. An empty limit counts as 0 days,
// and an unreadable time gives no text.
it.each([
  ['2026-02-25T23:30:00', 7, '2026.03.04'],
  ['2026-02-25T23:30:00', '', '2026.02.25'],
  ['some day', 7, ''],
  [null, 7, ''],
])('a problem of %s with %j days is due on %j', (creationTime, rectificationTimeLimit, text) => {
  expect(deadlineText(found('crack', { creationTime, rectificationTimeLimit }))).toBe(text);
});
