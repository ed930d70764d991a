/*
 * Draws the tab bar of an engineering's page and tells its parent which tab was tapped. The mark
 * follows the parent's `status` but moves at once on a tap.
 */
import { Component, input, linkedSignal, output } from '@angular/core';
import { type Tab, TabBarComponent } from '@shared/lists/tab-bar.component';

/**
 * The numbers are keys and not positions: Photos is 4 but stands second in the bar.
 */
export const EngineeringTab = { Register: 0, Records: 1, Documents: 2, Photos: 4 } as const;
export type EngineeringTab = (typeof EngineeringTab)[keyof typeof EngineeringTab];

export const ENGINEERING_TABS: readonly Tab<EngineeringTab>[] = [
  { name: '工程信息', status: EngineeringTab.Register },
  { name: '现场照片', status: EngineeringTab.Photos },
  { name: '监督信息', status: EngineeringTab.Records },
  { name: '执法文书', status: EngineeringTab.Documents },
];

/** The tabs of an engineering's page. */
@Component({
  selector: 'programlist',
  imports: [TabBarComponent],
  template: `<tab-bar [tabs]="tabs" [selected]="marked()" (chosen)="selectproblem($event)" />`,
})
export class ProgramListComponent {
  readonly status = input<EngineeringTab>(EngineeringTab.Register);
  readonly selectComplelted = output<EngineeringTab>();

  protected readonly tabs = ENGINEERING_TABS;
  /**
   * Writable, unlike the input itself. A new value of `status` overrides what a tap has set.
   */
  protected readonly marked = linkedSignal(this.status);

  selectproblem({ status }: Tab<EngineeringTab>): void {
    this.selectComplelted.emit(status);
    this.marked.set(status);
  }
}
