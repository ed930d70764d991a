import { Injectable, inject } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';

interface Question {
  header?: string;
  message: string;
  /** The text of the button beside "取消". */
  yes: string;
  deletes?: boolean;
}

/** Asks before something is done. */
@Injectable({ providedIn: 'root' })
export class Questions {
  private readonly alerts = inject(AlertController);

  /** A tap beside the question, and the phone's back button, mean "取消". */
  async confirm({ header, message, yes, deletes }: Question): Promise<boolean> {
    const role = deletes ? 'destructive' : 'confirm';
    const alert = await this.alerts.create({
      header,
      message,
      buttons: [
        { text: '取消', role: 'cancel' },
        { text: yes, role },
      ],
    });
    await alert.present();
    return (await alert.onDidDismiss()).role === role;
  }
}
