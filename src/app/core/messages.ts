import { CoreService } from './core.service';

/** Tells the user something at the foot of the screen. While one message shows, further ones are dropped. */
export function toast(message: string): void {
  CoreService.events.emit('message:toast', { message });
}

/** For a control whose page is still to come. */
export function notYet(): void {
  toast('该功能尚未开放');
}
