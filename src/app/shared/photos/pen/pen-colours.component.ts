/*
 * Offers the pen colours as a row of buttons and translates a colour's name into its ink. Pages
 * pass names around and call `inkOf` only where something is drawn.
 */
import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';

/**
 * The order counts: `inkOf` falls back to the third entry.
 */
const COLOURS = [
  { name: 'red', label: '红色', ink: '#DE3031' },
  { name: 'blue', label: '蓝色', ink: '#2C91FC' },
  { name: 'yellow', label: '黄色', ink: '#FECB2F' },
] as const;

/** What the pen of a colour's name writes in; any other name is yellow. */
export function inkOf(colour: string): string {
  // "blue" gives #2C91FC; "green", which isn't listed, gives #FECB2F.
  return (COLOURS.find(({ name }) => name === colour) ?? COLOURS[2]).ink;
}

/** The colours in which a picture can be marked. */
@Component({
  selector: 'pen-colours',
  imports: [IonIcon],
  template: `
    @for (colour of colours; track colour.name) {
      <button
        type="button"
        [attr.aria-label]="colour.label"
        [attr.aria-pressed]="colour.name === value()"
        [style.color]="colour.ink"
        (click)="chosen.emit(colour.name)"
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
  /**
   * The name of the current colour, not its ink; a name that isn't listed leaves each button
   * unpressed.
   */
  readonly value = input.required<string>();
  /**
   * Nothing is remembered here: the ring moves only once the owner passes the emitted name back as
   * `value`.
   */
  readonly chosen = output<string>();

  protected readonly colours = COLOURS;
}
