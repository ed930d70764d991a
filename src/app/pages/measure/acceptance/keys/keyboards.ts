/*
 * Defines the two keyboards of an acceptance as lists of key faces over one shared template. A tap
 * goes through `keyboardClick` and out of `key` unchanged, so the meaning of a key is left to the
 * listener. `Typing` in typing.ts has a branch for these keys and also tells which of the two
 * keyboards is wanted.
 */
import { ChangeDetectionStrategy, Component, Directive, output } from '@angular/core';
import { TkIcon } from '@shared/icons/tk-icon';
import { Key, type KeyValue } from '../../keypad/number-text';
import { CheckKey } from './typing';

interface KeyFace {
  label: string;
  value: KeyValue;
  /** Of the four. */
  columns?: number;
}

/**
 * Makes one face for each character, so '123' gives three keys whose label is also their value.
 */
const signs = (text: string): KeyFace[] => [...text].map((sign) => ({ label: sign, value: sign }));

/**
 * In `Typing` this key stays on a cell that is still empty, and does nothing in a form field.
 */
const NEXT_POINT: KeyFace = { label: '下一检查点', value: Key.Next, columns: 2 };
/**
 * In a form field `Typing` takes the same key as a step to the next field that accepts keys.
 */
const NEXT_ITEM: KeyFace = { label: '下一检查项', value: Key.Confirm, columns: 2 };
const HIDE: KeyFace = { label: '收起键盘', value: CheckKey.Hide, columns: 2 };

/** A keyboard of an acceptance. It keeps no text: each tap only reports its key. */
@Directive({ host: { role: 'group', 'aria-label': '键盘' } })
abstract class CheckKeyboard {
  readonly key = output<KeyValue>();

  protected abstract readonly faces: readonly KeyFace[];
  protected readonly hide = CheckKey.Hide;
  protected readonly clear = Key.Clear;

  keyboardClick(value: KeyValue): void {
    this.key.emit(value);
  }
}

/** For the values that are only 合格 or 不合格. */
@Component({
  selector: 'logic-keyboard',
  imports: [TkIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './keyboard.html',
  styleUrl: './keyboard.scss',
})
export class LogicKeyboardComponent extends CheckKeyboard {
  /**
   * The widths fill rows of four: 2+2, 2+2 and 4. `HIDE` is spread into a new object, since the
   * other keyboard shares it at width 2.
   */
  protected readonly faces: readonly KeyFace[] = [
    { label: '合格', value: CheckKey.Qualified, columns: 2 },
    { label: '不合格', value: CheckKey.UnQualified, columns: 2 },
    NEXT_ITEM,
    NEXT_POINT,
    { ...HIDE, columns: 4 },
  ];
}

/** For measured values, and the typed fields of the form. */
@Component({
  selector: 'keyboard-two',
  imports: [TkIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './keyboard.html',
  styleUrl: './keyboard.scss',
})
export class KeyboardTwoComponent extends CheckKeyboard {
  /**
   * The order is the layout. With a face without `columns` counted as one, each row adds up to
   * four, the fourth being '.', '0' and a double key.
   */
  protected readonly faces: readonly KeyFace[] = [
    ...signs('123'),
    { label: '退格', value: Key.Backspace },
    ...signs('456'),
    { label: Key.Sign, value: Key.Sign },
    ...signs('789'),
    { label: '清空', value: Key.Clear },
    ...signs('.0'),
    NEXT_POINT,
    NEXT_ITEM,
    HIDE,
  ];
}
