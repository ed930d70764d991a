import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { AuthService } from '@auth/auth.service';
import { readJson } from '@core/connection';
import { CoreService } from '@core/core.service';
import { errorText } from '@core/values/error-text';
import { toastFailure } from '@core/messages';
import { Overlays } from '@core/overlays';
import { OneAtATime } from '@shared/taps/one-at-a-time';
import { PAGE } from '@shared/page';

const SHORTEST = 6;

@Component({
  selector: 'reset-password-page',
  imports: [FormsModule, IonInput, PAGE],
  templateUrl: './reset-password.page.html',
})
export class ResetPasswordPage {
  readonly passwordTip = CoreService.config.get<string>('password:tip');
  resetPassword = { oldPassword: '', password: '', confirm_password: '' };

  private readonly auth = inject(AuthService);
  private readonly overlays = inject(Overlays);
  private readonly sending = new OneAtATime();

  get complete(): boolean {
    return Object.values(this.resetPassword).every((value) => !!value);
  }

  doReset(): void {
    const objection = objectionTo(this.resetPassword);
    if (objection) {
      void this.overlays.showToast(objection);
      return;
    }
    const { oldPassword, password } = this.resetPassword;
    const change = { emailAddressOrMobileNo: this.auth.current()?.userName ?? '', oldPassword, newPassword: password };
    this.sending.run(this.overlays.showWhile(this.auth.resetPassword(change))).subscribe({
      next: (answer) => {
        if (answer) this.auth.signOut();
      },
      error: (error: { error?: unknown }) => {
        console.error('The password was not changed', errorText(error));
        toastFailure((readJson(error.error) as { message?: string } | null)?.message ?? '修改失败');
      },
    });
  }
}

/** What speaks against a new password, or nothing. */
export function objectionTo(form: { oldPassword: string; password: string; confirm_password: string }): string | null {
  if (form.password.length < SHORTEST) return '密码长度不少于6位字符';
  if (form.password !== form.confirm_password) return '两次输入密码不一致';
  if (form.oldPassword === form.password) return '新密码与原密码不能相同';
  return null;
}
