import { EventBus } from '@core/event-bus';

/** What the user is told from now on. Takes the place of the listeners that earlier tests have left on the common bus. */
export function hearToasts(): string[] {
  const said: string[] = [];
  const events = new EventBus();
  events.un('message:toast');
  events.on('message:toast', ({ message }) => said.push(message));
  return said;
}
