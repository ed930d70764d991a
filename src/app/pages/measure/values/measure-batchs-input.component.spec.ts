/*
 * Drives the input component with a real package and panel data, and reads the rows that end up in
 * the matter. A spec opens the panel, moves to a point and then types or taps, because keys are
 * dropped until a rebuild has taken up a point. That rebuild waits on a timer, so the clock is
 * faked and moved by hand.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY } from 'rxjs';
import type { TargetRecord } from '@api/records/library.record';
import { PhotoService } from '@shared/photos';
import { CoreService } from '@core/core.service';
import { settledMatter } from '../container/matter.rules';
import { stateOf } from '../container/place-state';
import type { MeasurePoint } from '../points/measure-point';
import { newPackage, panelData, point, row, selection } from '../testing';
import { MeasureBatchsInputComponent } from './measure-batchs-input.component';

function open(...targets: Partial<TargetRecord>[]) {
  const local = newPackage();
  const data = panelData(local, selection(targets));
  const fixture = TestBed.createComponent(MeasureBatchsInputComponent);
  const panel = fixture.componentInstance;
  const completed: unknown[] = [];
  fixture.componentRef.setInput('local', local);
  fixture.componentRef.setInput('data', data);
  panel.complete.subscribe((left) => completed.push(left?.id));
  return {
    fixture,
    panel,
    completed,
    element: fixture.nativeElement as HTMLElement,
    data,
    local,
    // Read anew at each call, because taking a verdict out puts another array in place of the old
    // one.
    rows: (target = 0) => data.targetValues[target].values,
    // The first detectChanges hands over the marker and starts the timer, and the 50 ms are just
    // what the rebuild waits for. The rebuild sets plain fields, so the view must be marked before
    // the second pass can show them. Without a marker the inputs become empty.
    at(marker?: MeasurePoint) {
      fixture.componentRef.setInput('marker', marker);
      fixture.detectChanges();
      vi.advanceTimersByTime(50);
      fixture.changeDetectorRef.markForCheck();
      fixture.detectChanges();
    },
    /** "!" is 确定. */
    type: (keys: string) => [...keys].forEach((key) => panel.onKey(key === '!' ? null : key)),
  };
}

describe('MeasureBatchsInputComponent', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('goes from target to target, and begins a value that stands there anew', () => {
    const { panel, at, type, rows, completed } = open({ formula: 2 }, { formula: 2 });
    at(point('a'));
    // 12 goes to the first target and 34 to the second. Back at the first, the point key replaces
    // 12 and doesn't make it 12.5, while x still takes only the last digit off 34.
    type('12!34');
    panel.setTargetIndex(0);
    type('.5!x');
    expect([rows(0)[0].values, rows(1)[0].values, completed]).toEqual([['.5'], ['3'], []]);
    type('!');
    expect(completed).toEqual(['a']);
    expect(rows()[0]).toMatchObject({ lat: '-10', lng: '20', geomeryPointId: 'a', groupIndex: 1 });

    // With no current point the 9 has no entry to go to. On return the existing row is found, so
    // no second one is added.
    at();
    type('9');
    at(point('a'));
    expect(rows().map(({ values }) => values)).toEqual([['.5']]);
  });

  it('asks for no save after it has been told to catch up', () => {
    const { fixture, panel } = open({ formula: 2 });
    const save = vi.fn();
    panel.needSave.subscribe(save);
    fixture.detectChanges();
    // Rebuilds at once and clears the timer. The second call finds nothing pending, and the later
    // second brings no rebuild either.
    panel.catchUp();
    expect(save).toHaveBeenCalledOnce();
    panel.catchUp();
    vi.advanceTimersByTime(1000);
    expect(save).toHaveBeenCalledOnce();
  });

  it('offers the second of two entries at the next point', () => {
    const { at, type, rows, completed } = open({ formula: 8, singleGroup: 2 });
    at(point('a'));
    type('3!5!');
    at(point('b'));
    // The 5 was remembered for the target and already stands in the second entry. Confirming the 4
    // therefore skips that entry and completes the point.
    type('4!');
    expect(rows().map(({ values }) => values.join())).toEqual(['3,5', '4,5']);
    expect(completed).toEqual(['a', 'b']);
  });

  it('fills each group of points before it begins the next', () => {
    const { panel, at, type, rows } = open({ formula: 4, singleGroup: 3 });
    const points = [...'abcd'].map((id) => point(id));
    for (const one of points) {
      at(one);
      type('1!');
    }
    // The fourth point finds three rows in group 1, which is the full size, and so gets group 2.
    expect(rows().map(({ groupIndex }) => groupIndex)).toEqual([1, 1, 1, 2]);
    at(points[0]);
    panel.addOrminus(-1);
    expect([rows()[0].groupIndex, points[0].tag.title]).toEqual([0, '0']);
  });

  it('begins a group of its own after an upload, with a number that no known one has', () => {
    const { data, at, type, rows } = open({ formula: 4, singleGroup: 2 });
    // The 7 counts although its row belongs to another matter. So c gets 8, a fills that group of
    // two in spite of its old 2, and d gets 9.
    data.remoteValues = [row('a', ['1'], { groupIndex: 2 }), row('b', ['1'], { groupIndex: 7, matterId: 'of another role' })];
    for (const place of ['c', 'a', 'd']) {
      at(point(place));
      type('1!');
    }
    expect(rows().map(({ geomeryPointId, groupIndex }) => geomeryPointId + groupIndex)).toEqual(['c8', 'a8', 'd9']);
  });

  it('adds nothing where the station has a value before one is typed, even where a point needs none', () => {
    const { data, at, type, rows } = open({ formula: 16 });
    CoreService.config.set({ 'check:formula:16': 0 });
    const sent = row('a', ['10'], { id: 'sent', result: 4, matterId: data.matter.id });
    // One list serves two purposes: as remote value it keeps the row at a only shown, and as sent
    // before it gives the new value something to follow.
    data.remoteValues = data.sentBefore = [sent];
    at(point('b'));
    at(point('a'));
    // Going to b adds an empty row to the matter. Going to a doesn't, since the station has a
    // value there.
    expect(settledMatter(data, false).libraries[0].targets[0].values.map(({ geomeryPointId }) => geomeryPointId)).toEqual(['b']);
    type('5!');
    const [, again] = settledMatter(data, false).libraries[0].targets[0].values;
    expect(again).toMatchObject({ values: ['5'], follows: { states: [stateOf(sent)], isComplete: true } });
    expect(rows()).toHaveLength(2);
  });

  it('sends no verdict that was switched back, unless something else has changed with it', () => {
    const { panel, data, at, rows } = open({ formula: 1 });
    data.remoteValues = [row('a', ['4'], { id: 'sent', result: 4, matterId: data.matter.id })];
    at(point('a'));
    const [entry] = panel.inputs;
    // The first switch brings the row in, the second takes it out, the third brings it in again.
    for (const ids of [['sent'], [], ['sent']]) {
      panel.change(entry);
      expect(rows().map(({ id }) => id)).toEqual(ids);
    }
    // Drops the way back. The next switch restores the result 4, but the row stays in the matter
    // and is sent.
    panel['changedHere'](entry);
    panel.change(entry);
    expect(rows()).toMatchObject([{ id: 'sent', result: 4 }]);
  });

  it('asks for the control value first, and remembers it, but not at a preset point', () => {
    const { panel, at, type, rows, completed } = open({ formula: 128, singleGroup: 2 });
    at(point('a'));
    // 1.5 is the control value, and confirming it leads to the first of the two rows, not past it.
    type('1.5!7!8!');
    at(point('b'));
    expect(panel.limitValue).toBe(false);
    at(point('preset', '12.5'));
    // Without effect at a preset point, so the 9 becomes a value and 12.5 stays.
    panel.setLimitValue();
    type('9');
    expect(completed).toEqual(['a']);
    expect(rows().map(({ groupIndex, limitValue, values }) => [groupIndex, limitValue, ...values])).toEqual([
      [1, 1.5, '7'],
      [1, 1.5, '8'],
      [2, 1.5],
      [2, 1.5],
      [3, 12.5, '9'],
      [3, 12.5],
    ]);
  });

  it.each([
    ['a value', '2905'],
    ['no value, which no save keeps,', ''],
  ])('finds the control value of a point with %s as it was typed there', (_, value) => {
    const { panel, at, type, rows } = open({ formula: 128, singleGroup: 1 });
    at(point('a'));
    type(`2900!${value}`);
    at(point('b'));
    panel.setLimitValue();
    type('2850!');
    // Empties the array in place, as if a save had dropped the rows. Only the remembered text can
    // then bring 2900 back.
    if (!value) rows().length = 0;
    at(point('a'));
    // What was typed at this point goes before the 2850 last typed for the target.
    expect(rows().find(({ geomeryPointId }) => geomeryPointId === 'a')).toMatchObject({ limitValue: 2900 });
    panel.setLimitValue();
    type('x');
    expect(rows().find(({ geomeryPointId }) => geomeryPointId === 'a')).toMatchObject({ limitValue: 290 });
  });

  it('lets a row without a size grow, and closes its gaps', () => {
    const { panel, at, type, rows } = open({ formula: 64 });
    at(point('a'));
    type('1!2!3');
    // Leaves a gap before the last entry. Confirming would lead to index 3, but closing the gap
    // moves it to 2, where an empty entry is added.
    rows()[0].values[1] = '';
    type('!');
    expect([rows()[0].values, panel.valueIndex]).toEqual([['1', '3', ''], 2]);
  });

  it('switches a main-control item once for a tap on its line or on its switch', () => {
    const { at, element, rows } = open({ formula: 1, qualifiedRate: 80 }, { formula: 1 });
    at(point('a'));
    element.querySelector<HTMLElement>('.name')!.click();
    // A click on the switch also bubbles up to its line. If both reacted, the verdict would be
    // back at 1.
    element.querySelectorAll<HTMLElement>('cc-switch')[1].click();
    // A rate below 100 lets some items fail, hence 2. Without a rate a failure is 4.
    expect([rows(0)[0], rows(1)[0]]).toMatchObject([
      { result: 2, values: ['2'] },
      { result: 4, values: ['4'] },
    ]);
    element.querySelectorAll<HTMLElement>('cc-switch')[1].click();
    expect(rows(1)[0]).toMatchObject({ result: 1, values: ['1'] });
  });

  it('shows a verdict of the station, and sends it again only when it was changed', async () => {
    const getPhoto = vi.fn(() => EMPTY);
    // Must precede open(), which creates the component. EMPTY ends without a photo.
    TestBed.overrideProvider(PhotoService, { useValue: { getPhoto } });
    const { data, local, at, element, rows, fixture } = open({ formula: 1 });
    const tap = async () => {
      element.querySelector<HTMLElement>('.name')!.click();
      fixture.detectChanges();
      await vi.advanceTimersByTimeAsync(1000);
    };
    local.config.formula1TakePhoto = local.config.showCameraInTogger = true;
    const sent = row('a', [], { id: 'first', result: 4, matterId: data.matter.id });
    const passed = row('a', [], { id: 'of another phone', matterId: data.matter.id });
    // Only the last two rows belong to this matter. The one at b doesn't, so b starts as a new,
    // passed item.
    data.remoteValues = [{ ...sent, geomeryPointId: 'b', matterId: 'of another role' }, passed, sent];
    at(point('a'));
    await vi.advanceTimersByTimeAsync(1000);
    // Looking alone adds no row and asks for no photo, though the verdict is a failure.
    expect([element.querySelector('.verdict')!.textContent, rows(), getPhoto.mock.calls]).toEqual(['不合格', [], []]);
    await tap();
    expect(rows()).toMatchObject([{ id: 'first', result: 1, values: ['1'] }]);
    await tap();
    at(point('b'));
    expect(rows()).toMatchObject([{ geomeryPointId: 'b', result: 1, values: ['1'] }]);
    at(point('a'));
    await vi.advanceTimersByTimeAsync(1000);
    // Its photo went to the station with it.
    expect([element.querySelector('.verdict')!.textContent, getPhoto.mock.calls]).toEqual(['不合格', []]);
    at(point('b'));
    // This failure is new and the station has no photo of it, so the camera is asked for once.
    await tap();
    expect(getPhoto).toHaveBeenCalledOnce();
  });
});
