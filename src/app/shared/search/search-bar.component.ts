import { Component, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonIcon } from '@ionic/angular';

/** The one-line search field at the top of a list. A page that holds it may set `search` without a report. */
@Component({
  selector: 'talvik-searchbar',
  imports: [FormsModule, IonIcon],
  template: `<input type="text" placeholder="搜索" [(ngModel)]="search" (ngModelChange)="change()" />`,
})
export class SearchBarComponent {
  search: string | null | undefined;
  /** The text, at every change of the field. */
  readonly outPut = output<string>();

  change(): void {
    this.outPut.emit(this.search ?? '');
  }

  cancelS(): void {
    this.search = '';
    this.outPut.emit('');
  }
}
