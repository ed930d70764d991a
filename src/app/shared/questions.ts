import { Injectable, inject } from '@angular/core';
import type { AlertButton, AlertOptions } from '@ionic/angular';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { AlertController } from '@ionic/angular/alert-controller';
import { showDialog } from '@platform/movement';

interface Wording {
  header?: string;
  subHeader?: string;
  message?: string;
}

interface Confirmation extends Wording {
  yes: string;
  no?: string;
  deletes?: boolean;
  /** What matters in the message, as the one group of a pattern. */
  stresses?: RegExp;
}

interface Offer<Data> {
  text: string;
  data?: Data;
  /** Runs within the tap, as the phone demands of what opens its album. */
  handler?: () => void;
  role?: 'destructive';
}

const CANCEL = { text: '取消', role: 'cancel' };
const OK = { text: '确定', role: 'confirm' };

/** The dialogs in which a page asks the user. A tap beside one, and the phone's back button, leave it unanswered. */
@Injectable({ providedIn: 'root' })
export class Questions {
  private readonly alerts = inject(AlertController);
  private readonly sheets = inject(ActionSheetController);

  /** No answer means no. */
  async confirm({ yes, no = CANCEL.text, deletes, stresses, ...wording }: Confirmation): Promise<boolean> {
    const agree = { text: yes, role: deletes ? 'destructive' : 'confirm' };
    const { role } = await this.alert({ ...wording, buttons: [{ ...CANCEL, text: no }, agree] }, stresses);
    return role === agree.role;
  }

  /** For other answers than no and yes: gives the role of the tapped button. */
  async decide<Role extends string>(wording: Wording, buttons: (AlertButton & { role: Role })[]): Promise<Role | undefined> {
    const { role } = await this.alert({ ...wording, buttons });
    return buttons.find((button) => button.role === role)?.role;
  }

  /** Ends when it has been read. */
  async tell(wording: Wording): Promise<void> {
    await this.alert({ ...wording, buttons: [OK] });
  }

  /** An empty text is an answer too. */
  async askForText({ placeholder, ...wording }: Wording & { placeholder: string }): Promise<string | undefined> {
    const inputs = [{ name: 'name', type: 'text' as const, placeholder }];
    const { role, data } = await this.alert<{ name?: string }>({ ...wording, inputs, buttons: [CANCEL, OK] });
    return role === OK.role ? (data?.values?.name ?? '') : undefined;
  }

  /** One of a list, or none of it: 确定 without a tick is an answer too. */
  async askForOne<Value>(header: string, choices: { label: string; value: Value }[]): Promise<{ value?: Value } | undefined> {
    const inputs = choices.map((choice) => ({ ...choice, type: 'radio' as const }));
    const { role, data } = await this.alert<Value>({ header, inputs, buttons: [CANCEL, OK] });
    return role === OK.role ? { value: data?.values } : undefined;
  }

  /** A sheet at the foot of the screen, with 取消 below the offers: gives the data of the tapped one. */
  async offer<Data = never>(offers: Offer<Data>[], header?: string): Promise<Data | undefined> {
    const sheet = await showDialog(() => this.sheets.create({ header, buttons: [...offers, CANCEL] }));
    return (await sheet.onWillDismiss<Data>()).data;
  }

  private async alert<Values>(options: AlertOptions, stresses?: RegExp) {
    const alert = await showDialog(async () => {
      const made = await this.alerts.create(options);
      if (stresses) stress(stresses, made.querySelector('.alert-message'));
      return made;
    });
    return alert.onDidDismiss<{ values?: Values }>();
  }
}

/** Alerts take plain text only, so parts of it are marked once the text stands. */
function stress(pattern: RegExp, text: Element | null): void {
  const parts = text?.textContent?.split(pattern) ?? [];
  const strong = (part: string) => Object.assign(document.createElement('strong'), { textContent: part });
  text?.replaceChildren(...parts.map((part, index) => (index % 2 ? strong(part) : part)));
}
