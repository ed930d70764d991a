import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { Code } from '@api/records/code-table';
import { ModalFrameComponent, PickerPage } from '@shared/pickers';
import { ChoiceListComponent } from '../choosers/choice-list.component';

interface Reason {
  id: string;
  name: string;
}

/** Chooses why a red or a yellow card is given. No document has a field for the reason yet. Nothing leads here yet. */
@Component({
  selector: 'waring-desc',
  imports: [ChoiceListComponent, IonContent, ModalFrameComponent],
  template: `
    <modal-frame heading="红黄牌" [action]="null" (back)="close()" />
    <ion-content><choice-list [choices]="data" [current]="selectedItem?.id ?? sel" (chosen)="select($event)" /></ion-content>
  `,
})
export class WaringDescPage extends PickerPage<Reason> {
  /** The id of the present reason. */
  sel?: Code;

  readonly data: Reason[] = [
    { id: '2', name: '施工现场发生事故或者险情，虽未造成人员死亡但对公共安全构成严重威胁或者社会影响恶劣的' },
    { id: '3', name: '施工现场存在重大安全隐患未按期整改或被责令停工拒不停工的' },
    { id: '4', name: '发生安全事故一次死亡1人的' },
    { id: '5', name: '发生安全事故一次死亡2人的' },
    { id: '6', name: '发生安全事故一次死亡3-9人的' },
    { id: '7', name: '发生安全事故一次死亡10人及以上的' },
  ];
  selectedItem?: Reason;

  select(reason: Reason): void {
    this.selectedItem = reason;
    this.finish(reason);
  }
}
