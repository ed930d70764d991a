/*
 * Checks the two readers of a drawing's text: one takes a pair of numbers, the other JSON
 * features, and each answers null for the other's kind.
 */
import { readFeatures, readPosition } from './geometry-text';

const FEATURE = { type: 'Feature', properties: {}, geometry: { type: 'Point', coordinates: [1, -2] } };

it('reads a position only from two numbers', () => {
  expect(readPosition('-12.5, 30')).toEqual([-12.5, 30]);
  // null turns into the text "null", a single part, so it fails on the count.
  for (const text of [null, '', ',', '1', '1,2,3', 'null,null', JSON.stringify([FEATURE])]) expect(readPosition(text)).toBeNull();
});

it('reads one feature or a list of them, and passes over what is none', () => {
  expect(readFeatures(JSON.stringify(FEATURE))).toEqual([FEATURE]);
  expect(readFeatures(JSON.stringify([null, FEATURE, {}]))).toEqual([FEATURE]);
  for (const text of [undefined, '', '{', 'null', '[]', '12', '1,2']) expect(readFeatures(text)).toBeNull();
});
