/*
 * Mounts the chooser pages in TestBed and judges them by what reaches two fakes: `dismiss`, which
 * takes the result of a page, and `create`, which stands for the alert that asks for a new entry.
 * The helper `open` fills in the fields of a page, renders it and hands back its DOM, on which the
 * tests look for marks and tap rows.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AlertController, ModalController } from '@ionic/angular';
import { DepartmentSelectPage } from './department-select.page';
import { KeyValueChooserPage, ListKind } from './key-value-chooser.page';

describe('the choosers of one entry', () => {
  const data = [
    { key: 1, value: '综合科' },
    { key: 2, value: '监督一组' },
  ];
  const dismiss = vi.fn();
  // The fake alert confirms at once with 四建, so the path from the question to the closed page runs
  // without a user.
  const create = vi.fn(async (_options: any) => ({
    present: async () => undefined,
    onDidDismiss: async () => ({ role: 'confirm', data: { values: { name: '四建' } } }),
  }));

  beforeEach(() => {
    // Both mocks outlive a test, and the expectations below read complete call lists, so earlier
    // calls have to go.
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        { provide: ModalController, useValue: { dismiss } },
        { provide: AlertController, useValue: { create } },
      ],
    });
  });

  function open<Page extends object>(type: Type<Page>, params: Partial<Page>): HTMLElement {
    const fixture = TestBed.createComponent(type);
    // The fields must be set before the first `detectChanges`, which runs `ngOnInit`: there
    // `search` and `data` decide whether the question comes up.
    Object.assign(fixture.componentInstance, params);
    fixture.detectChanges();
    return fixture.nativeElement;
  }

  // The present key is the text '2' while the entry holds the number 2, so the mark depends on a
  // comparison across types.
  it.each([
    ['departments', () => open(DepartmentSelectPage, { data, selectedItem: { key: '2', value: '' } })],
    ['a closed list', () => open(KeyValueChooserPage, { data, sel: '2', type: ListKind.Closed })],
  ])('mark the present choice among %s, and give the tapped entry', (_, show) => {
    const rows = [...show().querySelectorAll('ion-item')];
    expect(rows.map((row) => row.getAttribute('aria-current'))).toEqual(['false', 'true']);
    rows[0].click();
    expect(dismiss.mock.calls).toEqual([[data[0]]]);
  });

  it('ask for a new entry at once where there is nothing to search in', async () => {
    open(KeyValueChooserPage, { title: '单位', data: [] });
    expect(create).not.toHaveBeenCalled();

    open(KeyValueChooserPage, { title: '单位', data: [], search: true });
    const [{ inputs }] = create.mock.calls[0];
    expect(inputs[0].placeholder).toBe('请输入单位');
    // The answer passes through several promises before the page closes, hence the wait. A typed
    // entry carries the key 'qt'.
    await vi.waitFor(() => expect(dismiss.mock.calls).toEqual([[{ value: '四建', key: 'qt' }]]));
  });
});
