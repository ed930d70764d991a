import { Injectable, Type, inject } from '@angular/core';
import type { IonNav } from '@ionic/angular';
import { Subscription } from 'rxjs';
import { AuthService } from '@auth/auth.service';
import { errorText } from '@core/values/error-text';
import { AppState } from '@platform/app-state';
import { whileMoving } from '@platform/movement';
import { DesktopPage } from '../desktop/desktop.page';
import { InitPage } from './init.page';

/** The way to the work desktop, from start-up and from every sign-in: it opens once the user is known. */
@Injectable({ providedIn: 'root' })
export class WorkDesktop {
  /** The application's root navigation, once it is on the screen. */
  navigation?: IonNav;
  /** What the navigation shall begin with. */
  rootPage: Type<unknown> = InitPage;

  private readonly auth = inject(AuthService);
  private readonly appState = inject(AppState);
  private loading?: Subscription;
  private nextTry?: Subscription;

  /** Whatever stood there before goes at once: it may belong to another user. */
  show(): void {
    this.nextTry?.unsubscribe();
    this.loading?.unsubscribe();
    this.begin(InitPage);
    this.loading = this.auth.profile().subscribe({
      next: () => this.begin(DesktopPage),
      error: (error: unknown) => {
        console.warn('The profile could not be loaded', errorText(error));
        this.offerRetry();
      },
    });
  }

  private offerRetry(): void {
    const retry = () => this.show();
    this.nextTry = this.appState.resumed.subscribe(retry);
    this.begin(InitPage, { retry });
  }

  private begin(page: Type<unknown>, fields?: Partial<InitPage>): void {
    const { navigation } = this;
    if (navigation) void whileMoving(() => navigation.setRoot(page, fields));
    else this.rootPage = page;
  }
}
