import { Injectable, inject } from '@angular/core';
import type { AlertOptions } from '@ionic/angular';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { Observable, defer, finalize, from, switchMap } from 'rxjs';
import { copyText } from '@platform/clipboard';
import { WriteRefused } from '@platform/device-files';
import { showDialog } from '@platform/movement';
import type { Confirmation, DeployService } from './deploy.service';
import { errorText } from './values/error-text';
import { SAVE_FAILED, toast, toastFailure } from './messages';

/** The messages and questions that may come up over any page. */
@Injectable({ providedIn: 'root' })
export class Overlays {
  private readonly alerts = inject(AlertController);
  private readonly toasts = inject(ToastController);
  private readonly loadings = inject(LoadingController);

  /** Ends when the message has gone. */
  async showToast(message: string, position: 'top' | 'middle' | 'bottom' = 'bottom', duration = 3000): Promise<void> {
    const shown = await this.toasts.create({ message, position, duration });
    await shown.present();
    await shown.onDidDismiss();
  }

  /** Shows that something is going on for as long as the work lasts. Without a backdrop to fade, it frees the page at once. */
  showWhile<T>(work: Observable<T>, showBackdrop = true): Observable<T> {
    return defer(() => from(this.loadings.create({ showBackdrop, animated: showBackdrop }))).pipe(
      switchMap((loading) =>
        from(loading.present()).pipe(
          switchMap(() => work),
          finalize(() => void loading.dismiss()),
        ),
      ),
    );
  }

  /** Ends when the dialog has gone, whichever way it was left. */
  async tellTaskError(error: unknown): Promise<void> {
    const text = errorText(error);
    const alert = await this.ask({
      header: '任务中断',
      message: error instanceof WriteRefused ? SAVE_FAILED : '网络不给力 请检查网络情况。',
      inputs: [{ type: 'text', name: '错误信息', placeholder: '错误信息', value: text }],
      buttons: [
        { text: '取消', role: 'cancel' },
        { text: '复制', handler: () => (copyText(text) ? toast('复制成功') : toastFailure('复制失败')) },
      ],
    });
    await alert.onDidDismiss();
  }

  /** Asks before a new version is installed. */
  readonly confirmUpdate: Confirmation = (_, version) =>
    new Observable((answer) => {
      const alert = this.ask({
        header: '更新提示',
        message: `发现新版本：${version}，是否更新？`,
        backdropDismiss: false,
        buttons: [
          { text: '取消', role: 'cancel', handler: () => answer.error('cancel') },
          {
            text: '更新',
            handler: () => {
              answer.next('ok');
              answer.complete();
            },
          },
        ],
      });
      alert.catch((error: unknown) => answer.error(error));
    });

  async askForRestart({ message, deploy }: { message: string; deploy: DeployService }): Promise<void> {
    await this.ask({
      header: '更新提示',
      message,
      buttons: [
        { text: '暂不重启', role: 'cancel' },
        { text: '现在重启', handler: () => void deploy.redirect().subscribe({ error: () => toastFailure('重启失败') }) },
      ],
    });
  }

  private ask(options: AlertOptions) {
    return showDialog(() => this.alerts.create(options));
  }
}
