/*
 * Checks the loose and the strict pipe side by side on the same codes. Each row gives a value, the
 * number of its list and the label expected from either pipe; the words of the installation come
 * from a dictionary put into the shared cache before each test.
 */
import { CoreService } from '@core/core.service';
import { ProjectCodePipe, ProjectCodeStrictPipe } from './project-codes';

describe('the code pipes of projects', () => {
  beforeEach(() => {
    // Key 2 is a number while the street is asked for as '2', so the lookup must match both forms.
    // Key 3 has words too, but 3 is no single power of two and gets no label.
    CoreService.cache.set('dataDictionary', [
      { type: 8, key: '4', value: '政府委托' },
      { type: 256, key: 2, value: '东街道' },
      { type: 256, key: '3', value: '两街道' },
    ]);
  });

  afterEach(() => CoreService.cache.clear());

  it.each([
    ['grade as a number', 1, 1, 'A', 'A'],
    ['grade as text', '1', 1, 'A', undefined],
    ['progress as a number', 2, 2, undefined, undefined],
    ['progress as text', '16384', 2, '未开工', '未开工'],
    ['state as a number', 4, 4, '在建', '在建'],
    ['state as text', '4', 4, undefined, undefined],
    ['a sum of states', 6, 4, undefined, undefined],
    ['commission', 32, 8, '许可证已发放', '许可证已发放'],
    ['commission named by the installation', 4, 8, '政府委托', '政府委托'],
    ['commission that does not exist', 16, 8, undefined, undefined],
    ['street named by the installation', '2', 256, '东街道', '东街道'],
    ['street as a number', 2, 256, undefined, undefined],
    ['a sum of streets', '3', 256, undefined, undefined],
    ['type as a number', 512, 2048, '高边坡', '高边坡'],
    ['type as text', '512', 2048, '高边坡', undefined],
    ['a list that does not exist', 1, 16, undefined, undefined],
    ['nothing', null, 1, undefined, undefined],
    ['a word that every object knows', 'constructor', 2048, undefined, undefined],
  ])('%s', (_about, value, category, label, strictLabel) => {
    // Grade '1' shows the difference: the loose pipe takes any form and gives A, the strict one
    // wants a number and gives undefined.
    expect(new ProjectCodePipe().transform(value, category)).toBe(label);
    expect(new ProjectCodeStrictPipe().transform(value, category)).toBe(strictLabel);
  });

  it('leaves the words of the installation out until its dictionary is there', () => {
    CoreService.cache.clear();
    expect(new ProjectCodePipe().transform(4, 8)).toBeUndefined();
  });
});
