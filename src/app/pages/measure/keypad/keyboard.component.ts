/*
 * Lays out the number keys and reports each tap through `key` as a value of `Key` or as the sign
 * itself. The 下一个 kind of key shows only while `nextText` has a label.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TkIcon } from '@shared/icons/tk-icon';
import { Key, KeyValue } from './number-text';

/** The keypad for numbers. It keeps no text: its host applies each key with `editNumber`. */
@Component({
  selector: 'keyboard',
  imports: [TkIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'group', 'aria-label': '数字键盘' },
  styleUrl: './keyboard.component.scss',
  template: `
    @for (sign of signs; track sign) {
      <button type="button" (click)="key.emit(sign)">{{ sign }}</button>
    }
    <button type="button" class="command backspace" aria-label="退格" (click)="key.emit(Key.Backspace)">
      <tk-icon name="tk-backspace" />
    </button>
    <button type="button" class="command clear" (click)="key.emit(Key.Clear)">清空</button>
    @if (nextText()) {
      <button type="button" class="command next" (click)="key.emit(Key.Next)">{{ nextText() }}</button>
    }
    <button type="button" class="command confirm" (click)="key.emit(Key.Confirm)">{{ okText() }}</button>
  `,
})
export class KeyboardComponent {
  readonly okText = input('确定');
  /** The label of a further key above 确定. */
  readonly nextText = input<string>();
  /**
   * 清空 reports an empty string and 确定 reports null, so a host has to compare with `Key`: a test
   * for truthiness would take both for no key.
   */
  readonly key = output<KeyValue>();

  protected readonly Key = Key;
  /**
   * Label and reported value are the same string here, in reading order: 1 to 9, then +/-, 0 and
   * the point.
   */
  protected readonly signs = [...'123456789', Key.Sign, '0', '.'];
}
