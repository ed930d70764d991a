import { Component, DestroyRef, inject, output } from '@angular/core';
import { IonNote } from '@ionic/angular/ion-note';
import { AuthService } from '@auth/auth.service';
import { AppState } from '@platform/app-state';
import { PAGE } from '@shared/page';

/** Stands over the settings, inside their tab. */
@Component({
  selector: 'auth-profile-page',
  imports: [IonNote, PAGE],
  templateUrl: './auth-profile.page.html',
  styles: `
    /* A long name wraps beside its label. */
    ion-item ion-label {
      flex: none;
      width: 3em;
    }

    ion-note {
      margin: 8px 0 8px auto;
      font-size: 16px;
    }
  `,
})
export class AuthProfilePage {
  readonly closed = output();
  readonly profile = inject(AuthService).current();

  constructor() {
    const stopListening = inject(AppState).onBackButton(() => this.closed.emit(), 1);
    inject(DestroyRef).onDestroy(stopListening);
  }
}
