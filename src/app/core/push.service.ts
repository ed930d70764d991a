import { Injectable, inject } from '@angular/core';
import { Observable, catchError, defer, from, of, retry, throwError, timer } from 'rxjs';
import { PushClient } from '@platform/push';
import { EventBus } from './event-bus';
import type { EventName } from './events';

const ATTEMPTS = 3;
const PAUSE = 5000;

/** What the push client tells the document, and under which name the application hears of it. */
const EVENTS: Readonly<Record<string, Extract<EventName, `jpush:${string}`>>> = {
  'jpush.setTagsWithAlias': 'jpush:onTagsWithAlias',
  'jpush.openNotification': 'jpush:onOpenNotification',
  'jpush.receiveNotification': 'jpush:onReceiveNotification',
  'jpush.receiveMessage': 'jpush:onReceiveMessage',
};

/** Push messages. Without a push client, as in a browser, every operation answers with an empty value. */
@Injectable({ providedIn: 'root' })
export class PushService {
  private readonly client = inject(PushClient);
  private readonly events = inject(EventBus);
  private readonly announce = (event: Event) => this.events.emit(EVENTS[event.type], event);

  /** The callback is told the registration id once the client has one. */
  init(callback: (registrationId: string) => void = () => undefined): Observable<undefined> {
    return this.ask(async ({ plugin }) => {
      void plugin
        .init()
        .then(() => plugin.getRegistrationID())
        .then(({ id }) => callback(id));
      for (const name of Object.keys(EVENTS)) document.addEventListener(name, this.announce);
      return undefined;
    });
  }

  /** Under which name the server reaches this device. */
  setAlias(sequence: number, alias: string | number): Observable<string | undefined> {
    return this.insist(({ plugin }) => plugin.setAlias({ sequence, alias: String(alias) }).then((answer) => answer.alias));
  }

  setTags(sequence: number, tags: string | string[]): Observable<string[] | undefined> {
    return this.insist(({ plugin }) => plugin.setTags({ sequence, tags: [tags].flat() }).then((answer) => answer.tags));
  }

  setBadge(badge: number): Observable<number | undefined> {
    return this.ask(({ plugin }) => plugin.setBadge({ badge }).then(() => badge));
  }

  setApplicationIconBadgeNumber(badge: number): Observable<undefined> {
    return this.ask(({ plugin }) => plugin.setApplicationIconBadgeNumber({ badge }).then(() => undefined));
  }

  getApplicationIconBadgeNumber(callback: (badge: number) => void): Observable<undefined> {
    return this.ask(async ({ plugin }) => {
      void plugin.getApplicationIconBadgeNumber().then(({ badge }) => callback(badge));
      return undefined;
    });
  }

  isPushStopped(): Observable<boolean | undefined> {
    return this.ask(({ plugin }) => plugin.isPushStopped().then(({ state }) => state === 0));
  }

  isIos(): boolean {
    if (!this.client.available) throw new Error('There is no push client');
    return this.client.isPlatformIOS;
  }

  private ask<T>(question: (client: PushClient) => Promise<T>): Observable<T | undefined> {
    return defer(() => (this.client.available ? from(question(this.client)) : of(undefined)));
  }

  /** Three attempts; the failure is the client's code. */
  private insist<T>(question: (client: PushClient) => Promise<T>): Observable<T | undefined> {
    return this.ask(question).pipe(
      retry({ count: ATTEMPTS - 1, delay: () => timer(PAUSE) }),
      catchError((error: { code?: unknown }) => throwError(() => error?.code)),
    );
  }
}
