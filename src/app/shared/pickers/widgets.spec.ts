/*
 * Drives three picker widgets and compares what they report. The days sheet is used as a bare
 * instance whose open returns a stream of results, while the switch and the column picker sit in
 * small host components, where taps are real DOM clicks. The hosts collect reports in told, so a
 * test can compare their whole sequence. Tests of the column picker must call open first, because
 * rows, columns, chosen and tap read the fixture that it sets.
 */
import { Component, viewChild } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { FormsModule } from '@angular/forms';
import { Observable, Subject, of, throwError } from 'rxjs';
import { CoreService } from '@core/core.service';
import { EventBus } from '@core/event-bus';
import { CcSwitchComponent, type ColumnController, type ColumnNode, DaysSelectComponent, type RowDisplay, SelectTreeComponent } from '.';

/**
 * Marks the host view dirty before checking it, because the tests write plain fields of the host,
 * which notify nobody of the change.
 */
function refresh(fixture: ComponentFixture<unknown>): void {
  fixture.changeDetectorRef.markForCheck();
  fixture.detectChanges();
}

describe('the days sheet', () => {
  let days: DaysSelectComponent;
  beforeEach(() => (days = TestBed.createComponent(DaysSelectComponent).componentInstance));

  /** What the sheet tells after some taps; "end" when it says that nothing more comes. */
  function ask(selected: number | null, use: () => void): unknown[] {
    // Everything is collected synchronously, so the sheet has to emit, complete and hide before
    // use returns.
    const told: unknown[] = [];
    days.open(selected, '整改时限').subscribe({ next: (result) => told.push(result.selected), complete: () => told.push('end') });
    use();
    expect(days.display).toBe(false);
    return told;
  }
  // Goes to the last row first and types afterwards, the order in which a user reaches the number
  // field.
  const typeDays = (value: number | null) => {
    days.selectDay(null, false);
    days.inputNumber = value;
  };

  it.each([
    ['the given days', 7, () => undefined, 7],
    ['a row', 7, () => days.selectDay(14, true), 14],
    ['a typed number', 7, () => typeDays(10), 10],
    ['no number in the last row', 7, () => typeDays(null), null],
    ['0 in the last row', 7, () => typeDays(0), null],
    ['a row after typing', 7, () => (typeDays(10), days.selectDay(5, true)), 5],
  ])('gives %s', (_about, given, use, result) => {
    expect(ask(given, () => (use(), days.submit()))).toEqual([result, 'end']);
  });

  it('keeps a confirmed number for the next time, but none that was cancelled', () => {
    // A cancelled sheet completes without a result, and the next line shows that the typed 10 is
    // gone: the given 3 comes back.
    expect(ask(7, () => (typeDays(10), days.cancel()))).toEqual(['end']);
    expect(ask(3, () => days.submit())).toEqual([3, 'end']);
    // Once 20 is confirmed, the next opening answers 20 although 3 is given again, so a kept
    // number goes before the given one.
    ask(3, () => (typeDays(20), days.submit()));
    expect(ask(3, () => days.submit())).toEqual([20, 'end']);
  });

  it('keeps its heading until another is given', () => {
    // Nobody subscribes here; open sets the heading by itself.
    days.open(3, '选择时限');
    days.open(5);
    expect(days.header).toBe('选择时限');
  });
});

it('the switch follows its form and tells it of taps, unless it is disabled', async () => {
  @Component({
    imports: [FormsModule, CcSwitchComponent],
    template: `<cc-switch [disabled]="locked" [(ngModel)]="value" (onChange)="told.push($event.checked)" />`,
  })
  class Form {
    /**
     * Text and not a boolean: the switch has to show '1' as on, yet a tap writes a real false
     * back.
     */
    value: unknown = '1';
    locked = false;
    told: boolean[] = [];
  }
  const fixture = TestBed.createComponent(Form);
  // ngModel hands value and disabled state to the control in a microtask, so the first pass only
  // schedules them. Waiting and checking again brings them into the DOM.
  const settle = async () => {
    refresh(fixture);
    await fixture.whenStable();
    refresh(fixture);
  };
  const form = fixture.componentInstance;
  const toggle = fixture.nativeElement.querySelector('cc-switch') as HTMLElement;
  await settle();
  expect(toggle.getAttribute('aria-checked')).toBe('true');
  toggle.click();
  expect([form.value, form.told]).toEqual([false, [false]]);
  form.locked = true;
  await settle();
  toggle.click();
  // The lists are the same as before the lock, so the second tap neither changed the value nor
  // raised onChange.
  expect([form.value, form.told]).toEqual([false, [false]]);
});

describe('the column picker', () => {
  const leaf = (id: string): ColumnNode => ({ id, name: id });
  // Three levels under a, two under b and none under c. The tests share these objects, and some
  // compare them with what the picker hands out.
  const roots: ColumnNode[] = [
    { id: 'a', name: 'a', children: [{ id: 'a1', name: 'a1', children: [leaf('a11')] }, leaf('a2'), leaf('a3')] },
    { id: 'b', name: 'b', children: [leaf('b1')] },
    { id: 'c', name: 'c' },
  ];

  @Component({
    imports: [SelectTreeComponent],
    template: `<select-tree [nodes]="nodes" [selected]="chosen" [ctrl]="ctrl" (selectedChange)="tell($event)" />`,
  })
  class Page {
    nodes: ColumnNode[] | null = roots;
    chosen: ColumnNode[][] | null = null;
    ctrl: ColumnController = {};
    told: string[] = [];
    tree = viewChild.required(SelectTreeComponent);

    /**
     * Feeds the choice back as the input, as a two-way binding would, and notes it as text: "+"
     * joins the choices of one column and "/" separates the columns, as in a/a1+a3.
     */
    tell(columns: ColumnNode[][]): void {
      this.chosen = columns;
      this.told.push(columns.map((column) => column.map(({ id }) => id).join('+')).join('/'));
    }
  }

  let fixture: ComponentFixture<Page>;
  let page: Page;

  // The inputs are assigned before the first change detection, so the picker already starts with
  // its rules and its selection.
  function open(ctrl: ColumnController, chosen: ColumnNode[][] | null = null): void {
    fixture = TestBed.createComponent(Page);
    page = fixture.componentInstance;
    Object.assign(page, { ctrl, chosen });
    fixture.detectChanges();
  }
  const rows = () => [...fixture.nativeElement.querySelectorAll('select-item')] as HTMLElement[];
  // One string for each column with its row texts separated by spaces; a column without rows gives
  // an empty string.
  const columns = () =>
    [...fixture.nativeElement.querySelectorAll('select-list')].map((list: HTMLElement) =>
      [...list.querySelectorAll('select-item')].map((row) => row.textContent!.trim()).join(' '),
    );
  const chosen = () =>
    rows()
      .filter((row) => row.classList.contains('chosen'))
      .map((row) => row.textContent!.trim());
  // Finds a row by its exact text across all columns. The view is refreshed after each tap, since
  // the next name may belong to a column that this tap opens; a name that isn't shown throws.
  function tap(...names: string[]): void {
    for (const name of names) {
      rows()
        .find((row) => row.textContent!.trim() === name)!
        .click();
      refresh(fixture);
    }
  }

  beforeEach(() => TestBed.inject(EventBus));

  it('opens the children of the tapped node and drops what stood to the right', () => {
    open({});
    tap('a', 'a1', 'a11');
    expect(columns()).toEqual(['a b c', 'a1 a2 a3', 'a11']);
    tap('b');
    expect(columns()).toEqual(['a b c', 'b1']);
    tap('b', 'c');
    expect(columns()).toEqual(['a b c']);
    // The second tap on b reports b again and does not take the choice back.
    expect(page.told).toEqual(['a', 'a/a1', 'a/a1/a11', 'b', 'b', 'c']);
    expect(chosen()).toEqual(['c']);
  });

  it('takes several choices in column order where it may', () => {
    // The root column has three nodes as well, so the id of the first node is what limits several
    // choices to the column a1, a2, a3.
    open({ isMultiple: (column) => column.length === 3 && column[0].id === 'a1' });
    tap('a', 'a3', 'a1');
    expect(columns()).toEqual(['a b c', 'a1 a2 a3', 'a11']);
    // A second tap takes a1 out of the choice, but its children stay open.
    tap('a1');
    expect(columns()).toEqual(['a b c', 'a1 a2 a3', 'a11']);
    expect(page.told.slice(1)).toEqual(['a/a3', 'a/a1+a3', 'a/a3']);
  });

  it('follows its rules on what is shown, marked and locked', () => {
    // Only a2 gets a full display; the other nodes are named by a plain string.
    const name = ({ id }: ColumnNode): string | RowDisplay =>
      id === 'a2' ? { name: '二', tag: '不见', tagFn: () => '已检查', tag2: '<b>3</b>' } : (id as string);
    open(
      {
        name,
        isVisible: ({ id }) => id !== 'b' && id !== 'a1',
        isDisabled: ({ id }, isChosen) => id === 'a3' && !isChosen,
        canSelect: ({ id }) => id !== 'a',
        // The selection given below holds a new object with the id a, which identity would not
        // match with the node in the tree.
        isEqual: (node, other) => node.id === other.id,
      },
      [[{ id: 'a' }]],
    );
    expect([columns(), chosen()]).toEqual([['a c'], ['a']]);
    tap('a');
    // Skips a and c of the first column. In the row of a2 the result of tagFn replaces tag, and
    // the markup in tag2 appears as literal text.
    expect(
      rows()
        .slice(2)
        .map((row) => [...row.children].map((part) => part.textContent).join('|')),
    ).toEqual(['二|已检查|<b>3</b>|', 'a3|']);
    expect(rows()[0].querySelector('ion-icon')).toBeNull();
    tap('a3');
    expect(page.told.at(-1)).toBe('a');
    // The event carries new objects with nothing but an id, so the rows are found by isEqual.
    CoreService.events.emit('select-item:select', { id: 'a3' });
    CoreService.events.emit('select-item:select', { id: 'a2' });
    expect(page.told.at(-1)).toBe('a/a2');
  });

  it('shows children that arrive later only under the node that was tapped last', () => {
    // Subjects let the test decide when each answer arrives; c has none and gets an empty list,
    // which opens no column.
    const asked: Record<string, Subject<ColumnNode[]>> = { a: new Subject(), b: new Subject() };
    open({ getChildren: ({ id }): Observable<ColumnNode[]> => asked[id as string] ?? of([]) });
    tap('a', 'b');
    asked['b'].next([leaf('b1')]);
    // The answer for a comes after b was tapped and must not replace the children of b.
    asked['a'].next([leaf('a1')]);
    refresh(fixture);
    expect(columns()).toEqual(['a b c', 'b1']);
    tap('c');
    expect(columns()).toEqual(['a b c']);
  });

  it('passes a failure to load children on', () => {
    const failures: unknown[] = [];
    CoreService.events.on('error:unknow', (error) => failures.push(error), failures);
    open({ getChildren: () => throwError(() => 'offline') });
    tap('a');
    CoreService.events.un('error:unknow');
    // The choice of a is reported although its children failed to load, and no second column
    // opens.
    expect([failures, columns(), page.told]).toEqual([['offline'], ['a b c'], ['a']]);
  });

  it('goes on with the array that it was given, and reports it at once', () => {
    const given = [[roots[0]]];
    open({}, given);
    expect(page.told).toEqual(['a']);
    tap('b');
    // The tap on b shows in the caller's own array, so whoever passes an array in must expect it
    // to change.
    expect(given).toEqual([[roots[1]]]);
    page.nodes = null;
    refresh(fixture);
    // Null nodes leave the columns as they stand, whereas an empty list below leaves a single
    // column without rows.
    expect(columns()).toEqual(['a b c', 'b1']);
    page.nodes = [];
    refresh(fixture);
    expect(columns()).toEqual(['']);
  });
});
