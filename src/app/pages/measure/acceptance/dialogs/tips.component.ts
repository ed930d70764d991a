/*
 * Shows the name and acceptance standard of a target in a modal. Whether it is open is the owner's
 * state: close() changes nothing here and just emits closeEmit, so that the owner can set isOpen
 * back.
 */
import { Component, input, output } from '@angular/core';
import { IonModal } from '@ionic/angular/ion-modal';
import type { TargetRecord } from '@api/records/library.record';
import { TkIcon } from '@shared/icons/tk-icon';

/** The acceptance standard of a target. */
@Component({
  selector: 'tips',
  imports: [IonModal, TkIcon],
  styleUrl: './dialog.scss',
  template: `
    <ion-modal class="tips" [isOpen]="isOpen()" (didDismiss)="close()">
      <ng-template>
        <div class="standard">
          <h2>验收标准</h2>
          <div>
            <h3>{{ tip()?.name }}</h3>
            <p>{{ tip()?.checkOkDescription }}</p>
          </div>
          <button type="button" class="close" aria-label="关闭" (click)="close()"><tk-icon name="tk-close-c" /></button>
        </div>
      </ng-template>
    </ion-modal>
  `,
})
export class TipsComponent {
  readonly isOpen = input.required<boolean>();
  readonly tip = input<TargetRecord>();
  readonly closeEmit = output();

  /**
   * Runs for the button and also when the modal has gone, so one closing can emit twice.
   */
  close(): void {
    this.closeEmit.emit();
  }
}
