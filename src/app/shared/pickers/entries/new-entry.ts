import type { AlertController } from '@ionic/angular/alert-controller';

/** 新增: asks for a text in place of an entry of the list with this title. An empty text is an answer too. */
export async function askForNewEntry(alerts: AlertController, title: string, take: (text: string) => void): Promise<void> {
  const alert = await alerts.create({
    header: '新增',
    inputs: [{ name: 'name', type: 'text', placeholder: `请输入${title}` }],
    buttons: [
      { text: '取消', role: 'cancel' },
      { text: '确定', handler: ({ name }: { name?: string }) => take(name ?? '') },
    ],
  });
  await alert.present();
}
