import { Injectable } from '@angular/core';
import type { AppEvents, EventKey, EventName, Heard } from './events';

interface Registration {
  scope: object | null;
  fn: (datum: never) => void;
}

/**
 * The notifications of the whole application. A handler receives every event whose name begins with its key:
 * one registered under "error:request" also hears "error:request:timeout". All objects of this class are one bus.
 */
@Injectable({ providedIn: 'root' })
export class EventBus {
  /** In the order of their first registration, which is also the order of delivery. */
  private static readonly keys: string[] = [];
  private static readonly innerEvents = new Map<string, Registration[] | null>();

  emit<Name extends EventName>(name: Name, datum: AppEvents[Name]): void {
    const matching = EventBus.keys.filter((key) => name.startsWith(key));
    for (const { fn, scope } of matching.flatMap((key) => EventBus.innerEvents.get(key) ?? [])) fn.call(scope, datum as never);
  }

  /** One handler a scope: a second registration of the same scope changes nothing. `replace` drops the key's other handlers. */
  on<Key extends EventKey>(key: Key, fn: (datum: Heard<Key>) => void, scope: object | null = null, replace = false): void {
    if (!EventBus.keys.includes(key)) EventBus.keys.push(key);
    const handlers = EventBus.innerEvents.get(key) ?? [];
    if (handlers.some((handler) => handler.scope === scope)) return;
    EventBus.innerEvents.set(key, [...(replace ? [] : handlers), { scope, fn }]);
  }

  /** Removes one handler, or without a function every handler of the key. */
  un<Key extends EventKey>(key: Key, fn?: (datum: Heard<Key>) => void, scope?: object | null): void {
    const handlers = EventBus.innerEvents.get(key);
    if (!handlers) return;
    if (!fn) {
      EventBus.innerEvents.set(key, null);
      return;
    }
    const index = handlers.findIndex((handler) => handler.fn === fn && (scope === undefined || handler.scope === scope));
    if (index >= 0)
      EventBus.innerEvents.set(
        key,
        handlers.filter((_, position) => position !== index),
      );
  }
}
