/*
 * Checks which rows a place stands by when rows entered here meet those of the station. Rows get
 * their text as id unless one is given, so an expected list such as 5, 12 can be read as values.
 * `after` records the followed rows through `stateOf`, the same function that `standingRows`
 * compares with, so a followed row matches only while its id, result, limit and values are
 * unchanged. Order matters too: own rows come first, then the station's that remain.
 */
import type { ValuePointRecord } from '@api/records/batch.record';
import type { MeasuredValueRecord } from '@api/records/measure.record';
import type { TargetRecord } from '@api/records/library.record';
import { row } from '../testing';
import { standingRows, stateOf } from './place-state';

/** A row at the place, named by what stands in it. */
const entry = (text: string, more: object = {}) => row('p', text.split(','), { id: text, ...more });

/** One that was measured when the station had these. */
const after = (earlier: string[], text: string, more: object = {}) =>
  entry(text, { follows: { states: earlier.map((one) => stateOf(entry(one))), isComplete: false }, ...more });

// A station row drops out in two ways: an own row has the same id, or a complete place here has
// followed it. With groups of 2, a lone 6 that follows 13 and 5 leaves both standing; once 7 lies
// beside it, both go, though 7 follows nothing itself.
describe('a place', () => {
  // Each case gives the target, the station's rows, the own rows and the expected ids; the call
  // takes the own rows first. For a group of points, only finished rows count: 5 at one point and
  // an empty entry at the other make 1 of 2, so 13 stays.
  it.each([
    ['was measured again', { formula: 2 }, [entry('13')], [after(['13'], '5')], ['5']],
    ['was measured by two who did not know of each other', { formula: 2 }, [entry('13')], [entry('5')], ['5', '13']],
    ['a colleague has measured since', { formula: 2 }, [entry('13'), entry('12')], [after(['13'], '5')], ['5', '12']],
    ['has another value than was followed', { formula: 2 }, [entry('14', { id: '13' })], [after(['13'], '5')], ['5', '13']],
    ['was only looked at', { formula: 2 }, [entry('13')], [], ['13']],
    ['has two values of the station', { formula: 2 }, [entry('13'), entry('5')], [], ['13', '5']],
    ['has a value for the first time', { formula: 32, singleGroup: 3 }, [row('q', ['9'], { id: 'q' })], [entry('5')], ['5', 'q']],
    ['has a value that can’t be judged', { formula: 2 }, [entry('13')], [after(['13'], '-', { description: '录入值异常' })], ['-', '13']],
    ['lacks rows of its group', { formula: 32, singleGroup: 2 }, [entry('13'), entry('5')], [after(['13', '5'], '6')], ['6', '13', '5']],
    [
      'has all rows of its group',
      { formula: 32, singleGroup: 2 },
      [entry('13'), entry('5')],
      [after(['13', '5'], '6'), entry('7')],
      ['6', '7'],
    ],
    ['lacks entries of its list', { formula: 64, singleGroup: 3 }, [entry('1,9,5')], [after(['1,9,5'], '5,6,')], ['5,6,', '1,9,5']],
    ['lacks its control value', { formula: 256, singleGroup: 2 }, [entry('1,9')], [after(['1,9'], '5,6')], ['5,6', '1,9']],
    ['lacks the other points of its group', { formula: 4, singleGroup: 2 }, [entry('13')], [after(['13'], '5')], ['5', '13']],
    [
      'has a group of points',
      { formula: 4, singleGroup: 2 },
      [entry('13')],
      [after(['13'], '5'), row('q', ['6'], { id: 'q' })],
      ['5', 'q'],
    ],
    [
      'has a group of points, one of them still empty',
      { formula: 4, singleGroup: 2 },
      [entry('13')],
      [after(['13'], '5'), row('q', [''], { id: 'q' })],
      ['5', 'q', '13'],
    ],
    ['has a verdict of another role', { formula: 1 }, [entry('4', { matterId: 'other' })], [entry('1')], ['1', '4']],
    ['has a verdict that was changed', { formula: 1 }, [entry('4')], [entry('1', { id: '4' })], ['4']],
    ['has a finding of one’s own', { formula: 32, singleGroup: 3 }, [entry('4')], [entry('', { id: 'own', dataType: 2 })], ['own', '4']],
    [
      'is accepted by its photos',
      { formula: 512 },
      [entry('', { id: 'sent' })],
      [entry('', { id: 'own', groupId: 'photos' })],
      ['own', 'sent'],
    ],
  ] as [string, Partial<TargetRecord>, MeasuredValueRecord[], ValuePointRecord[], string[]][])(
    'that %s stands by all that is known, but for what a complete entry here has followed',
    (_, target, sent, own, ids) => expect(standingRows(own, sent, target as TargetRecord).map(({ id }) => id)).toEqual(ids),
  );
});
