import { Component, model } from '@angular/core';
import { TabBarComponent } from './tab-bar.component';

/** Switches a list between its open and its finished tasks. Stands in the header, below the title. */
@Component({
  selector: 'task-tabs',
  imports: [TabBarComponent],
  template: `<tab-bar [tabs]="tabs" [selected]="open()" (chosen)="open.set($event.status)" />`,
})
export class TaskTabsComponent {
  readonly open = model(true);

  protected readonly tabs = [
    { name: '未完成', status: true },
    { name: '已完成', status: false },
  ];
}
