import { CoreService } from './core.service';

/** The device has not taken what was entered. */
export const SAVE_FAILED = '数据保存失败，正在重试，请勿关闭应用并检查手机存储空间';

/** The datum of "message:toast". */
export interface Notice {
  message: string;
  /** Set where the message could not be shown, because another one was showing. */
  dropped?: boolean;
}

/** Tells the user something at the foot of the screen. While one message shows, further ones are dropped. */
export function toast(message: string): void {
  CoreService.events.emit('message:toast', { message });
}
