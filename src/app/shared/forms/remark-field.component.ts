import { Component, input, output } from '@angular/core';
import { FormsModule } from '@angular/forms';

/** Room for several lines of text. */
@Component({
  selector: 'remark-field',
  imports: [FormsModule],
  styles: `
    :host,
    textarea {
      display: block;
    }

    textarea {
      width: 100%;
      padding: 12px 16px;
      border: 0;
      border-bottom: 1px solid var(--ion-item-border-color);
      border-radius: 0;
      outline: 0;
      background: var(--ion-item-background);
      color: inherit;
      font-size: 16px;
      line-height: 1.5;
      resize: none;
    }
  `,
  template: `
    <textarea
      rows="5"
      [attr.aria-label]="label()"
      [placeholder]="placeholder()"
      [ngModel]="text()"
      (ngModelChange)="textChange.emit($event)"
    ></textarea>
  `,
})
export class RemarkFieldComponent {
  /** For those who can't see the heading over the field. */
  readonly label = input.required<string>();
  readonly placeholder = input('请输入备注文字');
  readonly text = input<string | null>();
  readonly textChange = output<string>();
}
