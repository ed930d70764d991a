import { Subject, firstValueFrom } from 'rxjs';

/** A second tap at the same place belongs to the first for this long. */
const DOUBLE_TAP = 500;
/** How far from each other the two may lie. */
const FINGER = 32;
/** A move of pages that takes longer will never end. */
const LONGEST_MOVE = 5000;

interface Tap {
  x: number;
  y: number;
  time: number;
}

interface Dialog {
  present(): Promise<void>;
  remove(): void;
}

/** Lies over everything and takes the taps that must not act. */
const shield = Object.assign(document.createElement('div'), { className: 'tap-shield' });
let movements = 0;
/** Tells each time that the last movement has ended. */
export const rests = new Subject<void>();
let arriving = false;
/** The last tap that had an effect. */
let lastTap: Tap | undefined;
let lifting: ReturnType<typeof setTimeout> | undefined;

/**
 * While a page or dialog is fetched, comes or goes, or a form is stored, no tap and no back button acts: neither on it nor on
 * what lies below. Ends with the movement, however that ends.
 */
export async function whileMoving<T>(movement: () => T | PromiseLike<T>): Promise<T> {
  movements++;
  raiseShield();
  try {
    return await movement();
  } finally {
    if (!--movements) {
      shieldFinger();
      rests.next();
    }
  }
}

export const isMoving = (): boolean => movements > 0;

/** Ends as soon as nothing moves. */
export async function untilRest(): Promise<void> {
  while (movements) await firstValueFrom(rests);
}

/** As `whileMoving`, for the page or picker that a tap has asked for. What a second tap asked for meanwhile doesn't come. */
export async function bringIn<T>(arrival: () => PromiseLike<T>): Promise<T | undefined> {
  if (arriving) return undefined;
  arriving = true;
  try {
    return await whileMoving(arrival);
  } finally {
    arriving = false;
  }
}

/** Makes a dialog and shows it. One that can't come up leaves nothing behind. */
export function showDialog<D extends Dialog>(make: () => Promise<D>): Promise<D> {
  return whileMoving(async () => {
    const dialog = await make();
    try {
      await dialog.present();
      return dialog;
    } catch (error) {
      dialog.remove();
      throw error;
    }
  });
}

/** Begins to keep hasty taps away from what moves, and from what has only just come under the finger. */
export function guardTaps(): void {
  window.addEventListener('pointerdown', noteTap, { capture: true });
  window.addEventListener('click', shieldNextRow, { capture: true });
  window.addEventListener('backbutton', (press) => movements && press.stopImmediatePropagation(), { capture: true });
  for (const dialog of ['ion-modal', 'ion-alert', 'ion-action-sheet', 'ion-popover']) {
    surround(dialog, ['present', 'dismiss'], whileMoving);
  }
  surround('ion-nav', ['push', 'pop', 'popTo', 'removeIndex', 'setRoot'], endInTime);
}

type Movement = () => Promise<unknown>;

/** Every element of the kind moves through these methods, whoever asked for it. */
function surround(kind: string, ways: string[], around: (movement: Movement) => Promise<unknown>): void {
  void customElements.whenDefined(kind).then(() => {
    const element = customElements.get(kind)!.prototype;
    for (const way of ways) {
      const move = element[way];
      element[way] = function (...how: unknown[]) {
        return around(() => move.apply(this, how));
      };
    }
  });
}

/** A page that can't come takes the moves that wait behind it along, and nobody tells those who asked for them. */
function endInTime(movement: Movement): Promise<unknown> {
  return Promise.race([movement(), new Promise((ended) => setTimeout(ended, LONGEST_MOVE))]);
}

function noteTap({ target, clientX: x, clientY: y }: PointerEvent): void {
  if (target !== shield) lastTap = { x, y, time: performance.now() };
}

/** Controls at whose tap something else comes under the finger at once: the next row, the buttons beside a row, or the row itself. */
const MAKES_WAY = /^(删除|移除|下载|更多操作)/;
/** The same of a row's options, of what a map draws in place of several markers, and of what folds again at a second tap. */
const CHANGES_AT_ONCE = 'ion-item-option, .marker-cluster, [aria-expanded]';

function shieldNextRow(tap: Event): void {
  const parts = tap.composedPath().filter((part) => part instanceof Element);
  const buttons = parts.filter((part) => part.matches('button, ion-button'));
  const names = buttons.map((button) => button.getAttribute('aria-label') ?? button.textContent.trim());
  const makesWay = parts.some((part) => part.matches(CHANGES_AT_ONCE)) || MAKES_WAY.test(names.find(Boolean) ?? '');
  if (makesWay && !movements) shieldFinger();
}

function raiseShield(): void {
  clearTimeout(lifting);
  shield.style.clipPath = '';
  if (!shield.isConnected) document.body.append(shield);
}

/** Leaves of the shield what lies under the finger, for as long as a second tap may follow. */
function shieldFinger(): void {
  const rest = lastTap ? lastTap.time + DOUBLE_TAP - performance.now() : 0;
  if (!lastTap || rest <= 0) {
    shield.remove();
    return;
  }
  raiseShield();
  shield.style.clipPath = `circle(${FINGER}px at ${lastTap.x}px ${lastTap.y}px)`;
  lifting = setTimeout(() => shield.remove(), rest);
}
