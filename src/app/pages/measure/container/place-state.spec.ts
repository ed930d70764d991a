import type { MeasuredValueRecord } from '@api/records/measure.record';
import type { TargetRecord } from '@api/records/library.record';
import { row } from '../testing';
import { standingRows } from './place-state';

/** A row at the place, named by what stands in it. */
const entry = (text: string, more: object = {}) => row('p', text.split(','), { id: text, ...more });

describe('a place', () => {
  it.each([
    ['was measured again', { formula: 2 }, [entry('13')], [entry('5')], ['5']],
    ['was only looked at', { formula: 2 }, [entry('13')], [], ['13']],
    ['has two values of the station', { formula: 2 }, [entry('13'), entry('5')], [], ['13', '5']],
    ['has a value for the first time', { formula: 32, singleGroup: 3 }, [row('q', ['9'], { id: 'q' })], [entry('5')], ['5', 'q']],
    ['has a value that can’t be judged', { formula: 2 }, [entry('13')], [entry('-', { description: '录入值异常' })], ['-', '13']],
    ['lacks rows of its group', { formula: 32, singleGroup: 2 }, [entry('13'), entry('5')], [entry('6')], ['6', '13', '5']],
    ['has all rows of its group', { formula: 32, singleGroup: 2 }, [entry('13'), entry('5')], [entry('6'), entry('7')], ['6', '7']],
    ['lacks entries of its list', { formula: 64, singleGroup: 3 }, [entry('1,9,5')], [entry('5,6,')], ['5,6,', '1,9,5']],
    ['lacks its control value', { formula: 256, singleGroup: 2 }, [entry('1,9')], [entry('5,6')], ['5,6', '1,9']],
    ['lacks the other points of its group', { formula: 4, singleGroup: 2 }, [entry('13')], [entry('5')], ['5', '13']],
    ['has a group of points', { formula: 4, singleGroup: 2 }, [entry('13')], [entry('5'), row('q', ['6'], { id: 'q' })], ['5', 'q']],
    [
      'has a group of points, one of them still empty',
      { formula: 4, singleGroup: 2 },
      [entry('13')],
      [entry('5'), row('q', [''], { id: 'q' })],
      ['5', 'q', '13'],
    ],
    ['has a verdict of another role', { formula: 1 }, [entry('4', { matterId: 'other' })], [entry('1')], ['1', '4']],
    ['has a finding of one’s own', { formula: 32, singleGroup: 3 }, [entry('4')], [entry('', { id: 'own', dataType: 2 })], ['own']],
    ['has a verdict that was changed', { formula: 1 }, [entry('4')], [entry('1', { id: '4' })], ['4']],
    ['is accepted by its photos', { formula: 512 }, [entry('', { id: 'sent' })], [entry('', { id: 'own', groupId: 'photos' })], ['own']],
  ] as [string, Partial<TargetRecord>, MeasuredValueRecord[], MeasuredValueRecord[], string[]][])(
    'that %s stands by a complete entry that lies here, else by all that is known',
    (_, target, sent, own, ids) => expect(standingRows(own, sent, target as TargetRecord).map(({ id }) => id)).toEqual(ids),
  );
});
