/*
 * Checks how the bus picks handlers by the beginning of a name, how scopes limit registrations,
 * and what a handler may change during delivery. Registrations are static, so a new EventBus would
 * not be empty and the tests clean up by key.
 */
import { EventBus } from './event-bus';

describe('event bus', () => {
  // The rules hold for any names.
  const bus = new EventBus() as Record<'emit' | 'on' | 'un', (name: string, ...rest: unknown[]) => void>;
  const [pageA, pageB] = [{}, {}];
  let heard: string[];
  const hear = (name: string) => (datum: unknown) => heard.push(`${name}:${datum}`);

  beforeEach(() => {
    heard = [];
    // Drops the handlers but not the keys, whose order of delivery stays as first registered.
    for (const key of ['a', 'a:b', 'c'] as const) bus.un(key);
  });

  it('delivers to every key with which the name begins, in the order of their first registration', () => {
    bus.on('a', hear('a'));
    bus.on('a:b', hear('a:b'));
    bus.on('c', hear('c'));
    bus.emit('a:b:c', 1);
    bus.emit('a', 2);
    expect(heard).toEqual(['a:1', 'a:b:1', 'a:2']);
  });

  it('keeps one handler for each scope, and only the new one when it replaces', () => {
    const first = hear('first');
    bus.on('a', first, pageA);
    bus.on('a', hear('same scope'), pageA, true);
    bus.on('a', hear('second'), pageB);
    bus.emit('a', 1);
    expect(heard).toEqual(['first:1', 'second:1']);
    // Removes nothing, since `first` was registered with pageA.
    bus.un('a', first, pageB);
    bus.on('a', hear('third'), {}, true);
    bus.emit('a', 2);
    expect(heard.slice(2)).toEqual(['third:2']);
  });

  it('calls a handler on its scope, and those that were added meanwhile only the next time', () => {
    bus.on(
      'a',
      function (this: unknown) {
        heard.push(String(this === pageA));
        bus.on('c', hear('late'));
        bus.on('a:b', hear('late'));
      },
      pageA,
    );
    // The handlers are gathered before the first one runs, so both late ones miss this event.
    bus.emit('a:b', 1);
    expect(heard).toEqual(['true']);
    bus.un('a');
    bus.emit('a:b', 2);
    expect(heard).toEqual(['true', 'late:2']);
  });
});
