import { Component, input, output } from '@angular/core';
import { FormsModule } from '@angular/forms';

/** Room for several lines of text. */
@Component({
  selector: 'remark-field',
  imports: [FormsModule],
  styles: `
    :host {
      display: block;
      border-bottom: 1px solid var(--ion-item-border-color);
    }
  `,
  template: `
    <textarea
      class="text-area"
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
