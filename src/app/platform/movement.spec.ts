/*
 * Checks when the shield over the page rises, narrows to the finger and goes, and when the back
 * button is heard. The count of movements, the shield and the last tap live in the imported module
 * and outlast a test, so a test has to end its movements and let its shield go.
 */
import { defineCustomElement as defineNav } from '@ionic/core/components/ion-nav.js';
import { guardTaps, whileMoving } from './movement';

describe('hasty input', () => {
  const shield = () => document.querySelector<HTMLElement>('.tap-shield');
  const pressBack = vi.fn();
  let control: HTMLElement;

  const tap = (clientX = 20, clientY = 30) => {
    for (const type of ['pointerdown', 'click'])
      control.dispatchEvent(new MouseEvent(type, { clientX, clientY, bubbles: true, composed: true }));
  };

  beforeAll(() => {
    defineNav();
    // Once for the whole suite: another call would wrap the methods of `ion-nav` again.
    guardTaps();
    document.addEventListener('backbutton', pressBack);
  });

  beforeEach(() => {
    vi.useFakeTimers();
    vi.advanceTimersByTime(1000);
    pressBack.mockClear();
    control = document.body.appendChild(document.createElement('button'));
  });

  afterEach(() => {
    control.remove();
    vi.useRealTimers();
  });

  it('meets the shield until all movements have ended, also one that failed', async () => {
    let arrive!: () => void;
    const arrival = whileMoving(() => new Promise<void>((resolve) => (arrive = resolve)));
    await expect(whileMoving(() => Promise.reject(new Error('no such page')))).rejects.toThrow('no such page');
    // The failed movement has lowered the count from 2 to 1, so the window's capturing listener
    // still stops the press before the document hears it.
    document.dispatchEvent(new Event('backbutton'));
    expect([shield()?.style.clipPath, pressBack.mock.calls.length]).toEqual(['', 0]);

    arrive();
    await arrival;
    document.dispatchEvent(new Event('backbutton'));
    expect([shield(), pressBack.mock.calls.length]).toEqual([null, 1]);
  });

  it('is heard again where a page could not come, though another move waited behind it', async () => {
    const nav = document.body.appendChild(document.createElement('ion-nav'));
    const arrival = whileMoving(() => nav.push({} as HTMLElement));
    // Waits behind the push and gets no word when that fails; the limit of 5000 ms ends it.
    const departure = whileMoving(() => nav.pop());
    await expect(arrival).rejects.toThrow();
    expect(shield()).not.toBeNull();

    vi.advanceTimersByTime(5000);
    await departure;
    expect(shield()).toBeNull();
    nav.remove();
  });

  it('meets the shield under the finger for as long as a second tap may follow a quick movement', async () => {
    tap();
    await whileMoving(() => undefined);
    expect(shield()?.style.clipPath).toContain('20px 30px');
    vi.advanceTimersByTime(500);
    expect(shield()).toBeNull();
  });

  it.each([
    ['删除', true],
    ['更多操作', true],
    ['下载', true],
    ['7', false],
  ])('after a tap on %s, meets it there: %s', (name, meets) => {
    control.setAttribute('aria-label', name);
    tap();
    expect(!!shield()).toBe(meets);
    // Lets the timer take the shield away; otherwise it would still be there for "7", which
    // expects none.
    vi.advanceTimersByTime(500);
  });
});
