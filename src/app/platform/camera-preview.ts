interface CameraConstraints extends MediaTrackConstraintSet {
  torch?: boolean;
  pointsOfInterest?: { x: number; y: number }[];
}

/** The live picture of the device's rear camera. */
export class CameraPreview {
  private stream: MediaStream | null = null;
  private stopped = false;

  constructor(private readonly video: HTMLVideoElement) {}

  /** Shows the picture; ends when it runs. The size is what the pictures shall at least have. */
  async start(width: number, height: number): Promise<void> {
    if (!navigator.mediaDevices) throw new Error('没有可用的相机');
    this.stream = await navigator.mediaDevices.getUserMedia({
      audio: false,
      video: {
        facingMode: { ideal: 'environment' },
        width: { ideal: Math.max(width, height) },
        height: { ideal: Math.min(width, height) },
      },
    });
    // The user may have left while the device still asked for leave to use the camera.
    if (this.stopped) return this.stop();
    this.video.srcObject = this.stream;
    await this.video.play();
  }

  /** The picture of this moment, upright as the screen shows it. */
  take(): Promise<ImageBitmap> {
    return createImageBitmap(this.video);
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
    this.stream?.getTracks().forEach((track) => track.stop());
    this.stream = null;
    this.video.srcObject = null;
  }

  private async apply(setting: CameraConstraints): Promise<void> {
    const [track] = this.stream?.getVideoTracks() ?? [];
    await track?.applyConstraints({ advanced: [setting] }).catch(() => undefined);
  }
}
