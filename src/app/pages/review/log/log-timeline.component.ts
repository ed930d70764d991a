import { Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import dayjs from 'dayjs';
import { ImagesCameraComponent } from '@shared/photos';

/** A step in the history of a problem, in the words in which it is shown. */
export interface LogStep {
  creationTime?: string | Date | null;
  actor?: string | null;
  action?: string;
  /** Stands over the photos. */
  caption?: string;
  /** File group of the photos on the server. */
  groupId?: string | null;
  remark?: string | null;
  /** No line leads on from this step. */
  ends?: boolean;
}

/** Steps from top to bottom, joined by a line. The last one bears the colour `--latest`. */
@Component({
  selector: 'log-timeline',
  imports: [IonIcon, ImagesCameraComponent],
  styleUrl: './log-timeline.component.scss',
  template: `
    <ol>
      @for (step of steps(); track $index) {
        <li [class.goes-on]="!$last && !step.ends">
          <ion-icon name="tk-circle" aria-hidden="true" />
          <p class="time">{{ timeOf(step) }}</p>
          <p>
            <strong>{{ step.actor }}</strong>
            {{ step.action }}
          </p>
          @if (step.caption) {
            <p>{{ step.caption }}</p>
          }
          @if (step.groupId) {
            <images-camera [group]="step.groupId" [isView]="true" />
          }
          @if (step.remark) {
            <p>备注：{{ step.remark }}</p>
          }
        </li>
      }
    </ol>
  `,
})
export class LogTimelineComponent {
  readonly steps = input.required<readonly LogStep[]>();

  protected timeOf({ creationTime }: LogStep): string {
    const time = dayjs(creationTime ?? null);
    return time.isValid() ? time.format('YYYY-MM-DD HH:mm') : '';
  }
}
