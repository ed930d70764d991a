import dayjs from 'dayjs';
import type { CameraPictureOptions } from './camera-options';

export interface Size {
  width: number;
  height: number;
}

/** Where the camera screen shows its picture, and where its bars end and begin. */
export interface CameraFrame extends Size {
  y: number;
  topBar: number;
  bottomBar: number;
}

const CONTROLS = 85;
const LONGEST_STAMP = 30;

/** The sizes of a picture, by their scale. */
export const QUALITIES = [
  { zoom: 1.5, label: '标　清', size: '约200kb' },
  { zoom: 2.5, label: '高　清', size: '约400kb' },
] as const;

/** The largest 3:4 frame that the screen holds. Where that leaves no room for the controls, they lie over the picture. */
export function cameraFrame(screen: Size, ios = false): CameraFrame {
  const [across, down] = screen.width > screen.height ? [4, 3] : [3, 4];
  const unit = Math.min(screen.width / across, screen.height / down);
  const [width, height] = [across * unit, down * unit];
  const y = Math.max((screen.height - CONTROLS - height) / 2, 0);
  return { width, height, y, topBar: Math.max(y, ios ? 62 : 42), bottomBar: Math.min(y + height - 1, screen.height - CONTROLS) };
}

/** The part of a picture that covers the frame: from its top left corner, cut on the right or at the bottom. */
export function coveringPart(picture: Size, frame: Size): Size {
  const scale = Math.max(frame.width / picture.width, frame.height / picture.height);
  return { width: frame.width / scale, height: frame.height / scale };
}

interface Stamp {
  text: string;
  fontSize: number;
  /** Distance of the writing's foot from the lower edge. */
  bottom: number;
}

export function stamps({ date = true, text }: CameraPictureOptions, now = new Date()): Stamp[] {
  const lines: Stamp[] = [];
  if (text) lines.push({ text: shorten(text), fontSize: 18, bottom: date ? 40 : 20 });
  if (date) lines.push({ text: dayjs(date === true ? now : date).format('YYYY年MM月DD日 HH:mm'), fontSize: 14, bottom: 20 });
  return lines;
}

const shorten = (text: string) => (text.length > LONGEST_STAMP ? `..${text.slice(-LONGEST_STAMP)}` : text);

/** Draws a picture and its stamps; `ratio` is the number of canvas pixels to a point of the screen. */
export function drawPicture(context: CanvasRenderingContext2D, picture: ImageBitmap, ratio: number, lines: Stamp[]): void {
  const { canvas } = context;
  const part = coveringPart(picture, canvas);
  context.drawImage(picture, 0, 0, part.width, part.height, 0, 0, canvas.width, canvas.height);
  for (const { text, fontSize, bottom } of lines) {
    context.font = `${fontSize * ratio}px Calibri, sans-serif`;
    context.lineWidth = 1;
    context.strokeStyle = 'grey';
    context.strokeText(text, 10 * ratio, canvas.height - bottom * ratio);
    context.fillStyle = 'white';
    context.fillText(text, 10 * ratio, canvas.height - bottom * ratio);
  }
}

export function toJpeg(canvas: HTMLCanvasElement, quality?: number): Promise<Blob> {
  return new Promise((resolve, reject) =>
    canvas.toBlob((blob) => (blob ? resolve(blob) : reject(new Error('无法生成照片'))), 'image/jpeg', quality),
  );
}

/** A picture of the album as a JPEG that is no higher than asked for. */
export async function scaledJpeg(file: Blob, height: number): Promise<Blob> {
  const picture = await createImageBitmap(file);
  const scale = Math.min(1, height / picture.height);
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(picture.width * scale);
  canvas.height = Math.round(picture.height * scale);
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height);
  picture.close();
  return toJpeg(canvas, 1);
}
