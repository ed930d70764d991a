import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';

/** Names the engineering of a task's form, and leads to its details. Stands in the header, below the title. */
@Component({
  selector: 'engineering-strip',
  imports: [IonButton],
  styles: `
    :host {
      display: flex;
      gap: 12px;
      align-items: center;
      padding: 6px 16px;
      border-bottom: 1px solid var(--ion-item-border-color);
      background: var(--ion-item-background);
    }

    strong {
      flex: 1;
      font-size: 16px;
    }

    ion-button {
      flex: none;
      min-height: 40px;
      margin: 0;
      font-size: 15px;
    }
  `,
  template: `
    <ng-content />
    <strong class="clamped">{{ name() }}</strong>
    <ion-button fill="outline" size="small" (click)="details.emit()">工程详情</ion-button>
  `,
})
export class EngineeringStripComponent {
  readonly name = input<string | null>();
  readonly details = output();
}
