import { CoreService } from './core.service';

/** The device has not taken what was entered, and whoever entered it has to try again. */
export const SAVE_FAILED = '数据保存失败，请检查手机存储空间';

/** The device has not taken what is in memory, and the application goes on trying. */
export const SAVE_GOES_ON = '数据保存失败，正在重试，请勿关闭应用并检查手机存储空间';

/** The datum of "message:toast". */
export interface Notice {
  message: string;
  failure?: boolean;
}

/** Tells the user something at the foot of the screen. While another message shows, it is dropped. */
export function toast(message: string): void {
  CoreService.events.emit('message:toast', { message });
}

/** Tells of a failure as `toast` does, but waits for its turn. */
export function toastFailure(message: string): void {
  CoreService.events.emit('message:toast', { message, failure: true });
}

/** A failure handler that also tells the user, in these words. */
export function tellFailure(message: string): (error: unknown) => void {
  return CoreService.error(() => toastFailure(message));
}
