import { Component, input, signal } from '@angular/core';
import { ImagesCameraComponent } from '@shared/photos';
import { SheetSectionComponent } from '@shared/sheets';

/** The server's photos of a group. The place for them opens when there are any. */
@Component({
  selector: 'sheet-photos',
  imports: [ImagesCameraComponent, SheetSectionComponent],
  template: `
    <div [hidden]="!count()">
      @if (heading(); as heading) {
        <sheet-section [heading]="heading" />
      }
      <images-camera [group]="group()" [isView]="true" (imgsContLength)="count.set($event)" />
    </div>
  `,
})
export class SheetPhotosComponent {
  readonly group = input.required<string>();
  readonly heading = input<string>();
  protected readonly count = signal(0);
}
