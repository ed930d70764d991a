/*
 * Checks how `Pickers.open` behaves while dialogs are on their way, answer or fail. A mocked
 * `ModalController` hands out dialogs that stand still until the test calls `arrive` or `leave`,
 * so each test sets the order of events itself.
 */
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular';
import { firstValueFrom, toArray } from 'rxjs';
import { PickerPage, Pickers } from './picker-page';

class NamePage extends PickerPage<string> {}

/** A dialog that slides in until the test lets it arrive. */
function dialog() {
  let arrive!: () => void;
  let leave!: (data?: string) => void;
  // A promise runs its executor at once, so `arrive` and `leave` are set before they are returned.
  const arrived = new Promise<void>((resolve) => (arrive = resolve));
  const left = new Promise((resolve) => (leave = (data) => resolve({ data })));
  return Object.assign(document.createElement('div'), { arrive, leave, present: () => arrived, onWillDismiss: () => left });
}

describe('the opening of pickers', () => {
  let dialogs: ReturnType<typeof dialog>[];
  const create = vi.fn();
  // `toArray` turns completion without a value into [], where `firstValueFrom` alone would reject.
  const open = () => firstValueFrom(TestBed.inject(Pickers).open(NamePage, {}).pipe(toArray()));
  const aMoment = () => new Promise((resolve) => setTimeout(resolve));

  beforeEach(() => {
    dialogs = [];
    // `push` returns the new length, so the first dialog is dialogs[1 - 1].
    create.mockImplementation(async () => dialogs[dialogs.push(dialog()) - 1]);
    TestBed.configureTestingModule({ providers: [{ provide: ModalController, useValue: { create } }] });
  });

  it('takes no second tap on what opened a picker while that is on its way, but one within the picker', async () => {
    const first = open();
    await aMoment();
    expect(await open()).toEqual([]);
    dialogs[0].arrive();
    await aMoment();

    const inner = open();
    await aMoment();
    dialogs[1].arrive();
    // An empty text is a result and arrives as ['']; leaving without data gives [].
    dialogs[1].leave('');
    dialogs[0].leave();
    expect([await inner, await first, dialogs.length]).toEqual([[''], [], 2]);
  });

  it('opens the next picker after one that could not be made or shown', async () => {
    create.mockRejectedValueOnce(new Error('lost'));
    await expect(open()).rejects.toThrow('lost');
    const broken = Object.assign(dialog(), { present: () => Promise.reject(new Error('broken')) });
    // Attached to the document so that its removal can be seen.
    create.mockResolvedValueOnce(document.body.appendChild(broken));
    await expect(open()).rejects.toThrow('broken');
    expect([broken.isConnected, document.querySelector('.tap-shield')]).toEqual([false, null]);
    void open();
    await aMoment();
    // The two failures used one-time mocks that bypass `dialogs`, so only the last opening counts.
    expect(dialogs).toHaveLength(1);
    dialogs[0].arrive();
  });
});
