/*
 * Checks that an answer gets words only if it is a number listed for its question: question 3 has
 * no labels, and the string '1' is refused.
 */
import { CheckResultPipe } from './supervision.pipes';

it.each([
  [1, 1, '已完成'],
  [4, 1, undefined],
  [4, 2, '不适用'],
  [2, 4, '基本符合'],
  [1, 3, undefined],
  ['1', 1, undefined],
  [undefined, 1, undefined],
])('CheckResultPipe: answer %j to question %j is %s', (answer, question, label) => {
  expect(new CheckResultPipe().transform(answer, question)).toBe(label);
});
