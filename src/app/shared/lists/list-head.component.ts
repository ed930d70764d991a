import { Component, input, output } from '@angular/core';
import { PAGE } from '../page';
import { TabBarComponent } from './tab-bar.component';

/** What stands in the header of a list of tasks: its title with 创建任务, and the tabs of the open and the finished ones. */
@Component({
  selector: 'list-head',
  imports: [PAGE, TabBarComponent],
  styles: `
    :host {
      display: block;
    }
  `,
  template: `
    <ion-toolbar>
      <ion-buttons slot="start"><ion-back-button text="" aria-label="返回" /></ion-buttons>
      <ion-title>{{ heading() }}</ion-title>
      <ion-buttons slot="end"><ion-button (click)="create.emit()">创建任务</ion-button></ion-buttons>
    </ion-toolbar>
    <tab-bar [tabs]="tabs" [selected]="open()" (chosen)="chosen.emit($event.status)" />
  `,
})
export class ListHeadComponent {
  readonly heading = input.required<string>();
  /** The marked tab is that of the open tasks. */
  readonly open = input.required<boolean>();
  /** Every tap on a tab, also on the marked one. */
  readonly chosen = output<boolean>();
  readonly create = output();

  protected readonly tabs = [
    { name: '未完成', status: true },
    { name: '已完成', status: false },
  ];
}
