interface CameraConstraints extends MediaTrackConstraintSet {
  torch?: boolean;
  pointsOfInterest?: { x: number; y: number }[];
}

const VIDEO_TYPE = 'video/mp4';

/** Older web views write only a format that the app and the server don't know as a video. */
export const canRecordVideo = (): boolean => typeof MediaRecorder !== 'undefined' && MediaRecorder.isTypeSupported(VIDEO_TYPE);

/** Until the camera has set itself to the light of the flash. */
const ADAPTING = 500;

/** The camera was refused, is missing, or is held by another app. */
export class CameraUnavailable extends Error {}

/** The live picture of the device's rear camera. */
export class CameraPreview {
  private stream: MediaStream | null = null;
  private recorder: MediaRecorder | null = null;
  private stopped = false;
  private flashMode: 'on' | 'off' = 'off';

  constructor(private readonly video: HTMLVideoElement) {}

  /** Shows the picture; ends when it runs. The size is what the pictures shall at least have. */
  async start(width: number, height: number, sound = false): Promise<void> {
    if (!navigator.mediaDevices) throw new CameraUnavailable('没有可用的相机');
    const video = {
      facingMode: { ideal: 'environment' },
      width: { ideal: Math.max(width, height) },
      height: { ideal: Math.min(width, height) },
    };
    const open = (audio: boolean) => navigator.mediaDevices.getUserMedia({ audio, video });
    // Who refuses the microphone still gets a silent video.
    const opened = sound ? open(true).catch(() => open(false)) : open(false);
    this.stream = await opened.catch((cause: unknown) => Promise.reject(new CameraUnavailable('没有可用的相机', { cause })));
    // The user may have left while the device still asked for leave to use the camera.
    if (this.stopped) return this.stop();
    this.video.muted = true;
    this.video.srcObject = this.stream;
    await this.video.play();
  }

  /** The picture of this moment, upright as the screen shows it. */
  take(): Promise<ImageBitmap> {
    return this.lit(() => createImageBitmap(this.video), ADAPTING);
  }

  /** Records until `endRecording`, but no longer than the given seconds. */
  record(seconds: number): Promise<File> {
    return this.lit(() => this.film(seconds));
  }

  private async film(seconds: number): Promise<File> {
    const recorder = (this.recorder = new MediaRecorder(this.stream!, { mimeType: VIDEO_TYPE }));
    const pieces: Blob[] = [];
    let limit: ReturnType<typeof setTimeout> | undefined;
    await new Promise((resolve, reject) => {
      recorder.ondataavailable = ({ data }) => pieces.push(data);
      recorder.onstop = resolve;
      recorder.onerror = reject;
      recorder.start();
      limit = setTimeout(() => this.endRecording(), seconds * 1000);
    }).finally(() => clearTimeout(limit));
    const clip = new File(pieces, 'video.mp4', { type: VIDEO_TYPE });
    if (!clip.size) throw new Error('无法生成视频');
    return clip;
  }

  endRecording(): void {
    if (this.recorder?.state === 'recording') this.recorder.stop();
  }

  /** Whether the light burns for a shot. It never does in between. */
  setFlashMode(mode: 'on' | 'off'): void {
    this.flashMode = mode;
  }

  /** Focuses on a point, each coordinate from 0 to 1; does nothing where the camera can't be told. */
  focus(x: number, y: number): Promise<void> {
    return this.apply({ pointsOfInterest: [{ x, y }] });
  }

  stop(): void {
    this.stopped = true;
    this.endRecording();
    this.stream?.getTracks().forEach((track) => track.stop());
    this.stream = null;
    this.video.srcObject = null;
  }

  private async lit<T>(shot: () => Promise<T>, lead = 0): Promise<T> {
    const [track] = this.stream?.getVideoTracks() ?? [];
    if (this.flashMode === 'off' || !(track?.getCapabilities?.() as CameraConstraints | undefined)?.torch) return shot();
    const lighting = this.apply({ torch: true });
    try {
      if (lead) await lighting.then(() => new Promise((resolve) => setTimeout(resolve, lead)));
      return await shot();
    } finally {
      await this.apply({ torch: false });
    }
  }

  private async apply(setting: CameraConstraints): Promise<void> {
    const [track] = this.stream?.getVideoTracks() ?? [];
    await track?.applyConstraints({ advanced: [setting] }).catch(() => undefined);
  }
}
