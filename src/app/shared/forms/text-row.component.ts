import { Component, input, output } from '@angular/core';
import { FormsModule } from '@angular/forms';

/** A row for one line of text. What stands inside follows the label. */
@Component({
  selector: 'text-row',
  imports: [FormsModule],
  styleUrl: './row.scss',
  template: `
    <label class="row">
      <span class="label">{{ label() }}<ng-content /></span>
      <input type="text" autocomplete="off" [placeholder]="placeholder()" [ngModel]="text()" (ngModelChange)="textChange.emit($event)" />
    </label>
  `,
})
export class TextRowComponent {
  readonly label = input.required<string>();
  readonly text = input<string | number | null>();
  readonly placeholder = input(' ');
  readonly textChange = output<string>();
}
