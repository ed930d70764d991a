interface CameraConstraints extends MediaTrackConstraintSet {
  torch?: boolean;
  pointsOfInterest?: { x: number; y: number }[];
}

const VIDEO_TYPE = 'video/mp4';

/** Older web views write only a format that the app and the server don't know as a video. */
export const canRecordVideo = (): boolean => typeof MediaRecorder !== 'undefined' && MediaRecorder.isTypeSupported(VIDEO_TYPE);

/** The live picture of the device's rear camera. */
export class CameraPreview {
  private stream: MediaStream | null = null;
  private recorder: MediaRecorder | null = null;
  private stopped = false;

  constructor(private readonly video: HTMLVideoElement) {}

  /** Shows the picture; ends when it runs. The size is what the pictures shall at least have. */
  async start(width: number, height: number, sound = false): Promise<void> {
    if (!navigator.mediaDevices) throw new Error('没有可用的相机');
    const video = {
      facingMode: { ideal: 'environment' },
      width: { ideal: Math.max(width, height) },
      height: { ideal: Math.min(width, height) },
    };
    const open = (audio: boolean) => navigator.mediaDevices.getUserMedia({ audio, video });
    // Who refuses the microphone still gets a silent video.
    this.stream = await (sound ? open(true).catch(() => open(false)) : open(false));
    // The user may have left while the device still asked for leave to use the camera.
    if (this.stopped) return this.stop();
    this.video.muted = true;
    this.video.srcObject = this.stream;
    await this.video.play();
  }

  /** The picture of this moment, upright as the screen shows it. */
  take(): Promise<ImageBitmap> {
    return createImageBitmap(this.video);
  }

  /** Records until `endRecording`, but no longer than the given seconds. */
  async record(seconds: number): Promise<File> {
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

  /** Does nothing on a device whose camera has no light. */
  setFlashMode(mode: 'on' | 'off'): Promise<void> {
    return this.apply({ torch: mode === 'on' });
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

  private async apply(setting: CameraConstraints): Promise<void> {
    const [track] = this.stream?.getVideoTracks() ?? [];
    await track?.applyConstraints({ advanced: [setting] }).catch(() => undefined);
  }
}
