import { Injectable, inject } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';

interface Question {
  header?: string;
  message?: string;
  yes: string;
  no?: string;
  deletes?: boolean;
}

/** Asks before something is done. */
@Injectable({ providedIn: 'root' })
export class Questions {
  private readonly alerts = inject(AlertController);

  /** A tap beside the question, and the phone's back button, mean no. */
  async confirm({ header, message, yes, no = '取消', deletes }: Question): Promise<boolean> {
    const role = deletes ? 'destructive' : 'confirm';
    const alert = await this.alerts.create({
      header,
      message,
      buttons: [
        { text: no, role: 'cancel' },
        { text: yes, role },
      ],
    });
    await alert.present();
    return (await alert.onDidDismiss()).role === role;
  }
}
