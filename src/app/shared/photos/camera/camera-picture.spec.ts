/*
 * Checks the arithmetic behind the camera screen: where the frame lies, which part of a picture
 * fills it, and what is stamped at which height. All of it works on plain values, so neither
 * camera nor canvas is needed.
 */
import { cameraFrame, coveringPart, stamps } from './camera-picture';

// On 360 by 640 the unit is min(360 / 3, 640 / 4) = 120, which gives 360 by 480. The 85 for the
// controls leaves 75, half of it above: y is 37.5.
it.each([
  ['a small phone', { width: 360, height: 640 }, false, { width: 360, height: 480, y: 37.5, topBar: 42, bottomBar: 516.5 }],
  [
    'a small phone with a status bar',
    { width: 360, height: 640 },
    true,
    { width: 360, height: 480, y: 37.5, topBar: 62, bottomBar: 516.5 },
  ],
  ['a screen lying on its side', { width: 900, height: 600 }, false, { width: 800, height: 600, y: 0, topBar: 42, bottomBar: 515 }],
  ['a low window', { width: 480, height: 500 }, false, { width: 375, height: 500, y: 0, topBar: 42, bottomBar: 415 }],
])('finds the frame on %s', (_, screen, ios, frame) => expect(cameraFrame(screen, ios)).toEqual(frame));

// Both scale by 2/3, the larger ratio; 360 and 480 divided by it give 540 by 720.
it.each([
  ['lying', { width: 1280, height: 720 }, { width: 540, height: 720 }],
  ['narrow', { width: 540, height: 1440 }, { width: 540, height: 720 }],
])('fills the frame with a %s picture, undistorted', (_, picture, part) => {
  expect(coveringPart(picture, { width: 360, height: 480 })).toEqual(part);
});

describe('stamps', () => {
  const now = new Date(2019, 2, 7, 14, 5);
  // Exactly 30 characters, the longest text that stays whole; one more in front is cut off and
  // replaced by two dots.
  const line = '一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十';

  it.each([
    ['the time, on 24 hours', {}, [['2019年03月07日 14:05', 20]]],
    ['a given time', { date: new Date(2018, 11, 31, 9, 5) }, [['2018年12月31日 09:05', 20]]],
    [
      'a line above the time',
      { text: line },
      [
        [line, 40],
        ['2019年03月07日 14:05', 20],
      ],
    ],
    ['the end of a long line, alone', { text: `X${line}`, date: false }, [[`..${line}`, 20]]],
  ])('write %s', (_, options, lines) => {
    expect(stamps(options, now).map(({ text, bottom }) => [text, bottom])).toEqual(lines);
  });
});
