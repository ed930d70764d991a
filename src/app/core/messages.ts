import { CoreService } from './core.service';

/** The device has not taken what was entered. */
export const SAVE_FAILED = '数据保存失败，正在重试，请勿关闭应用并检查手机存储空间';

/** The datum of "message:toast". */
export interface Notice {
  message: string;
  /** Marks a failure that is told in words of others, such as the server's. */
  failure?: boolean;
}

/** The app's own messages name a failure by one of these words. */
const FAILURE_WORDS = /失败|错误|无法/;

export function isFailure({ message, failure }: Notice): boolean {
  return failure ?? FAILURE_WORDS.test(message);
}

/** Tells the user something at the foot of the screen. While one message shows, a failure waits for its turn and all else is dropped. */
export function toast(message: string): void {
  CoreService.events.emit('message:toast', { message });
}

/** Tells of a failure in words that are not the app's own. */
export function toastFailure(message: string): void {
  CoreService.events.emit('message:toast', { message, failure: true });
}
