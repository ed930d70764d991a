import { Component, DestroyRef, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { ModalController } from '@ionic/angular/modal-controller';
import { AuthService } from '@auth/auth.service';
import { UnusableKeyError } from '@auth/unusable-key';
import { statusOf } from '@core/connection';
import { CoreService } from '@core/core.service';
import { errorText } from '@core/values/error-text';
import { Overlays } from '@core/overlays';
import { AppState } from '@platform/app-state';
import { OneAtATime } from '@shared/taps/one-at-a-time';

/** Before the pages below. */
const BACK_PRIORITY = 2;

/** Closes only by a sign-in that succeeds. */
@Component({
  selector: 'login-page',
  imports: [FormsModule, IonButton, IonContent, IonIcon, IonInput],
  templateUrl: './login.page.html',
  styleUrl: './login.page.scss',
})
export class LoginPage {
  readonly name = CoreService.config.get<string>('name');
  login = { username: '', password: '' };
  /** The password shows in clear. */
  checked = false;

  private readonly auth = inject(AuthService);
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(Overlays);
  private readonly sending = new OneAtATime();

  constructor() {
    // The phone's back button would otherwise close, unseen, the page in which the user was at work.
    const appState = inject(AppState);
    inject(DestroyRef).onDestroy(appState.onBackButton(() => appState.leave(), BACK_PRIORITY));
  }

  doLogin(): void {
    const login = this.auth.login({ ...this.login, grant_type: 'rsaup' });
    this.sending.run(this.overlays.showWhile(login, false)).subscribe({
      next: () => void this.modals.dismiss(),
      error: (error: unknown) => {
        console.error('The sign-in failed', errorText(error));
        void this.overlays.showToast(messageFor(error));
      },
    });
  }
}

function messageFor(error: unknown): string {
  if (error instanceof UnusableKeyError) return '启动配置缺少有效的 pubKey，无法登录。';
  return isRefusal(error) ? '用户名或密码错误' : '网络不给力 请检查网络情况。';
}

/** A gateway that finds no server behind it (502 to 504) says nothing about the password. */
function isRefusal(error: unknown): boolean {
  const status = statusOf(error);
  return !!status && status < 502;
}
