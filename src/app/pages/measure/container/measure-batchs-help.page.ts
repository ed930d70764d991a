/*
 * Shows one card for each entry of `targets`, with its name and remark, and adds the two
 * measurement counts while `showPoint` is on. The page loads and computes nothing itself: both
 * fields are plain inputs that the template reads. The button in the header ends it through the
 * inherited `close()`, and no result is handed back.
 */
import { Component } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonCardContent } from '@ionic/angular/ion-card-content';
import { IonCardHeader } from '@ionic/angular/ion-card-header';
import type { TargetRecord } from '@api/records/library.record';
import { PAGE } from '@shared/page';
import { PickerPage } from '@shared/pickers';

/** Explains the chosen targets. Nothing leads here yet. */
@Component({
  selector: 'measure-batchs-help',
  imports: [PAGE, IonCard, IonCardContent, IonCardHeader],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="end">
          <ion-button aria-label="关闭" (click)="close()"><ion-icon slot="icon-only" name="tk-close" aria-hidden="true" /></ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @for (target of targets; track $index) {
        <ion-card>
          <ion-card-header role="heading" aria-level="2">{{ target.name }}</ion-card-header>
          <ion-card-content>
            @if (showPoint) {
              <p>测量组数：{{ target.measurementsNumberStr }}</p>
              <p>单组点数：{{ target.singleGroup }}</p>
            }
            <p>{{ target.remark }}</p>
          </ion-card-content>
        </ion-card>
      }
    </ion-content>
  `,
  styles: `
    ion-card-header {
      color: var(--ion-text-color);
      font-size: 17px;
      font-weight: 600;
    }

    p {
      white-space: pre-line;
    }
  `,
})
export class MeasureBatchsHelpPage extends PickerPage<void> {
  /**
   * Cards are tracked by position, so a target listed twice still gets two cards. While this is
   * empty the content stays blank.
   */
  targets: TargetRecord[] = [];
  /**
   * Switches only the two count lines; name and remark show either way.
   */
  showPoint = false;
}
