import { Provider } from '@angular/core';
import { AlertController, ModalController } from '@ionic/angular';

/**
 * Overlays whose user answers at once: with the roles of buttons and the results of modal pages, in turn.
 * @param shown hears the message of each question and the name of each page
 */
export function answeredOverlays(shown: (what: string) => void, answers: () => unknown[]): Provider[] {
  const overlay = (what: string, answer: (value: unknown) => object) => {
    shown(what);
    return { present: async () => undefined, onDidDismiss: async () => answer(answers().shift()) };
  };
  return [
    {
      provide: AlertController,
      useValue: { create: async ({ message }: { message: string }) => overlay(message, (role) => ({ role })) },
    },
    {
      provide: ModalController,
      useValue: { create: async ({ component }: { component: { name: string } }) => overlay(component.name, (data) => ({ data })) },
    },
  ];
}
