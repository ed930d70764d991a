import { Injectable, NgZone, inject } from '@angular/core';
import { Capacitor, registerPlugin } from '@capacitor/core';
import { Observable, defer, from, map } from 'rxjs';

export type HotUpdateCall =
  'init' | 'check' | 'install' | 'redirect' | 'info' | 'getVersions' | 'deleteVersion' | 'getMetadata' | 'parseUpdate';
type HotUpdateRun = 'download' | 'extract';

interface Answer {
  value: string;
}
type Listener = (answer: Answer | null, error?: unknown) => void;

type HotUpdatePlugin = Record<HotUpdateCall, (options: object) => Promise<Answer>> &
  Record<HotUpdateRun, (options: object, listener: Listener) => Promise<string>>;

const plugin = registerPlugin<HotUpdatePlugin>('HotUpdate');

/**
 * The phone's client of the update server, which replaces the application's own pages in place. With `init` it is
 * given the key under which packages are signed, and it starts none without a good signature.
 */
@Injectable({ providedIn: 'root' })
export class HotUpdate {
  private readonly zone = inject(NgZone);

  get available(): boolean {
    return Capacitor.isPluginAvailable('HotUpdate');
  }

  call(name: HotUpdateCall, options: object): Observable<string> {
    return defer(() => from(plugin[name](options))).pipe(map((answer) => answer.value));
  }

  /** Gives the percentages, until the plugin says its last word. */
  run(name: HotUpdateRun, options: object, lastWord: string): Observable<string> {
    return new Observable((observer) => {
      const listener: Listener = (answer, error) =>
        this.zone.run(() => {
          if (error || !answer || answer.value === 'false') observer.error(error ?? answer?.value);
          else if (answer.value === lastWord) observer.complete();
          else observer.next(answer.value);
        });
      plugin[name](options, listener).catch((error: unknown) => observer.error(error));
    });
  }
}
