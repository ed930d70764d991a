/*
 * Shows a labelled input and reports each change of its text. The value runs in a circle:
 * `textChange` goes up, the parent stores it and hands it back through `text`. The alert above the
 * row depends on that handed-back `text`, so it stays hidden while the field is empty or the
 * parent doesn't pass the typing on.
 */
import { Component, booleanAttribute, input, output } from '@angular/core';
import { FormsModule } from '@angular/forms';

/** A row for one line of text. What stands inside follows the label. */
@Component({
  selector: 'text-row',
  imports: [FormsModule],
  styleUrls: ['./row.scss', './required-mark.scss'],
  styles: `
    p {
      margin: 0;
      padding: 6px 16px;
      background: #fdecee;
      color: var(--ion-color-danger);
      font-size: 14px;
    }
  `,
  template: `
    @if (fault() && text()) {
      <p role="alert">{{ fault() }}</p>
    }
    <label class="row">
      <span class="label" [class.required]="required()">{{ label() }}<ng-content /></span>
      <input
        class="row-input"
        autocomplete="off"
        spellcheck="false"
        [type]="type()"
        [attr.aria-required]="required() || null"
        [placeholder]="placeholder()"
        [ngModel]="text()"
        (ngModelChange)="textChange.emit($event)"
      />
    </label>
  `,
})
export class TextRowComponent {
  readonly label = input.required<string>();
  readonly text = input<string | number | null>();
  readonly placeholder = input(' ');
  readonly type = input<'text' | 'tel'>('text');
  /**
   * The bare attribute `required` counts as true. When false, `aria-required` is left off the
   * input altogether.
   */
  readonly required = input(false, { transform: booleanAttribute });
  /** Told above the row, once something has been typed. */
  readonly fault = input('');
  /**
   * Gives a string even where `text` came in as a number; the parent has to convert it.
   */
  readonly textChange = output<string>();
}
