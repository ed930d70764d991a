import { Component, model } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';

/** The first one is taken up at the start. */
export const PEN_COLOURS = [
  { name: '红色', value: '#DE3031' },
  { name: '蓝色', value: '#2C91FC' },
  { name: '黄色', value: '#FECB2F' },
] as const;

/** The colours in which a picture can be marked. */
@Component({
  selector: 'pen-colours',
  imports: [IonIcon],
  template: `
    @for (colour of colours; track colour.value) {
      <button
        type="button"
        [attr.aria-label]="colour.name"
        [attr.aria-pressed]="colour.value === value()"
        [style.color]="colour.value"
        (click)="value.set(colour.value)"
      >
        <ion-icon name="tk-circle" aria-hidden="true" />
      </button>
    }
  `,
  styles: `
    button {
      padding: 8px;
      background: none;
      font-size: 20px;
    }
    ion-icon {
      display: block;
      border: 2px solid transparent;
      border-radius: 50%;
    }
    [aria-pressed='true'] ion-icon {
      border-color: #fff;
    }
  `,
})
export class PenColoursComponent {
  readonly value = model<string>(PEN_COLOURS[0].value);
  protected readonly colours = PEN_COLOURS;
}
