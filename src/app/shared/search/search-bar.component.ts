import { Component, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonIcon } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { closeCircle } from 'ionicons/icons';

addIcons({ closeCircle });

/** The one-line search field at the top of a list. A page that holds it may set `search`; that reports nothing. */
@Component({
  selector: 'talvik-searchbar',
  imports: [FormsModule, IonIcon],
  templateUrl: './search-bar.component.html',
  styleUrl: './search-bar.component.scss',
})
export class SearchBarComponent {
  search: string | null | undefined;
  /** The text at every change of the field, and the empty text at every tap on the clear mark. */
  readonly outPut = output<string>();

  change(): void {
    this.outPut.emit(this.search ?? '');
  }

  cancelS(): void {
    this.search = '';
    this.outPut.emit('');
  }
}
