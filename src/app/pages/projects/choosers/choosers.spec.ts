/*
 * Renders the two choosers and works them through their elements, by typing, tapping and ticking.
 * What counts is what leaves them: an event on the bus or the value with which the dialog is
 * dismissed. The stub for the dialogs is shared by the tests, so its calls are cleared before each
 * one.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular';
import { IonNav } from '@ionic/angular/ion-nav';
import { EventBus } from '@core/event-bus';
import { PinyinService } from '@shared/search';
import { StackedPage } from '@shared/stacked-page';
import { CooperativePartnerPage } from './cooperative-partner.page';
import { ProjectContentPage } from './project-content.page';

const modals = { dismiss: vi.fn() };

beforeEach(() => {
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      { provide: IonNav, useValue: {} },
      { provide: ModalController, useValue: modals },
    ],
  });
});

async function open<T extends object>(type: Type<T>, fields: Partial<T>) {
  const fixture = TestBed.createComponent(type);
  // The fields are set before the first change detection, because ngOnInit already reads them.
  Object.assign(fixture.componentInstance, fields);
  fixture.detectChanges();
  await fixture.whenStable();
  const all = <E extends HTMLElement>(selector: string): E[] => {
    // Renders pending changes before each query, so the rows match the latest input.
    fixture.detectChanges();
    return [...(fixture.nativeElement as HTMLElement).querySelectorAll<E>(selector)];
  };
  return all;
}

describe('the partner units', () => {
  it('are searched by their initials, and the tapped one is announced', async () => {
    // The unit searched for is the 61st, beyond the 50 rows shown at first, which proves that the
    // search covers the whole list.
    const supply_part = [...Array.from({ length: 60 }, (_, index) => ({ name: `单位${index}` })), { name: '第三建筑' }];
    const heard = vi.fn();
    // The page makes its StackedPage itself, so the spy has to sit on the prototype.
    const close = vi.spyOn(StackedPage.prototype, 'close').mockResolvedValue();
    const events = TestBed.inject(EventBus);
    events.on('selectSupply', heard);
    await TestBed.inject(PinyinService).ready;
    const all = await open(CooperativePartnerPage, { supply_part });
    expect(all('ion-item')).toHaveLength(50);

    Object.assign(all('input')[0], { value: 'dsjz' }).dispatchEvent(new Event('input'));
    const rows = all('ion-item');
    expect(rows).toHaveLength(1);
    rows[0].click();
    expect(heard.mock.calls).toEqual([[supply_part[60]]]);
    expect(close).toHaveBeenCalledOnce();
    events.un('selectSupply');
  });

  it('are none where none are given', async () => {
    expect((await open(CooperativePartnerPage, { supply_part: undefined }))('ion-item')).toEqual([]);
  });
});

describe('the contents of an engineering', () => {
  // Rows 0 to 2 are the contents and row 3 is 其他, which never reaches the result. Tapping 2, 3 and
  // 0 gives 1 and 3, in the order of the list and not of the taps.
  it.each([
    [[{ id: 2 }], [], ['2']],
    [[{ id: '2' }], [1], []],
    [undefined, [2, 3, 0], ['1', '3']],
  ])('with %j chosen and the rows %j tapped are %j', async (sel, tapped, ids) => {
    const all = await open(ProjectContentPage, { sel });
    for (const row of tapped) {
      const box = all<HTMLIonCheckboxElement>('ion-checkbox')[row];
      box.checked = !box.checked;
      // Setting checked does not reach the page's model by itself; the event does that.
      box.dispatchEvent(new CustomEvent('ionChange'));
    }
    all('ion-buttons[slot=end] ion-button')[0].click();
    expect(modals.dismiss.mock.calls).toMatchObject([[ids.map((id) => ({ id, checked: true }))]]);
  });
});
