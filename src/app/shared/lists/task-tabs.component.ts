import { Component, model } from '@angular/core';

/** Switches a list between its open and its finished tasks. Stands in the header, below the title. */
@Component({
  selector: 'task-tabs',
  host: { role: 'tablist' },
  styles: `
    :host {
      display: flex;
      border-bottom: 1px solid #dde3ea;
      background: #fff;
    }

    button {
      flex: 1;
      height: 46px;
      border-bottom: 3px solid transparent;
      background: none;
      color: #6b7785;
      font-size: 16px;

      &[aria-selected='true'] {
        border-color: var(--ion-color-primary);
        color: var(--ion-color-primary);
        font-weight: 600;
      }
    }
  `,
  template: `
    <button type="button" role="tab" [attr.aria-selected]="open()" (click)="open.set(true)">未完成</button>
    <button type="button" role="tab" [attr.aria-selected]="!open()" (click)="open.set(false)">已完成</button>
  `,
})
export class TaskTabsComponent {
  readonly open = model(true);
}
