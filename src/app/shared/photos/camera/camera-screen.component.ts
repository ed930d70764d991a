import { Component, ElementRef, HostListener, OnDestroy, OnInit, computed, inject, signal, viewChild } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { ModalController } from '@ionic/angular/modal-controller';
import { CameraPreview } from '@platform/camera-preview';
import { lockPortrait, unlockOrientation } from '@platform/screen-orientation';
import { TapOnceDirective } from '../../taps/tap-once.directive';
import type { CameraPictureOptions } from './camera-options';
import { type CameraFrame, QUALITIES, cameraFrame, drawPicture, stamps } from './camera-picture';
import { PhotoSketchComponent } from '../pen/photo-sketch.component';

type Zoom = (typeof QUALITIES)[number]['zoom'];
type FlashMode = 'on' | 'off';

/** The camera runs at the size of the finest quality, which the user may choose at any time. */
const FINEST = Math.max(...QUALITIES.map(({ zoom }) => zoom));

const IOS = /iP(hone|ad|od)/.test(navigator.userAgent);

function frameOfApp(): CameraFrame {
  const { clientWidth: width, clientHeight: height } = document.querySelector('ion-app') ?? document.documentElement;
  return cameraFrame({ width, height }, IOS);
}

/** The app's own camera: takes a picture, takes one to be marked with a red pen, or records a short video. */
@Component({
  selector: 'camera-screen',
  imports: [IonIcon, IonSpinner, PhotoSketchComponent, TapOnceDirective],
  templateUrl: './camera-screen.component.html',
  styleUrl: './camera-screen.component.scss',
})
export class CameraScreenComponent implements OnInit, OnDestroy {
  /** Stays as the user left it, from one use of the camera to the next. */
  private static flashMode: FlashMode = 'off';

  private readonly modals = inject(ModalController);
  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  private readonly sketchpad = viewChild.required(PhotoSketchComponent);
  private preview: CameraPreview | null = null;
  private closed = false;

  options: CameraPictureOptions = {};
  /** Where set, the camera records a video of at most this length in place of a picture. */
  videoSeconds = 0;

  protected readonly qualities = QUALITIES;
  protected readonly zoom = signal<Zoom>(1.5);
  protected readonly quality = computed(() => QUALITIES.find(({ zoom }) => zoom === this.zoom())!);
  protected readonly choosing = signal(false);
  protected readonly flash = signal(CameraScreenComponent.flashMode);
  protected readonly marking = signal(false);
  protected readonly recording = signal(false);
  protected readonly busy = signal(true);
  protected readonly frame = signal(frameOfApp());

  ngOnInit(): void {
    this.zoom.set(this.options.zoom ?? 1.5);
    lockPortrait();
  }

  /** Not before: a dialog that is still on its way can't be closed, and the camera may fail at once. */
  ionViewWillEnter(): void {
    void this.attempt(async () => {
      const { width, height } = this.frame();
      this.preview = new CameraPreview(this.video().nativeElement);
      await this.preview.start(width * FINEST, height * FINEST, this.videoSeconds > 0);
      this.preview.setFlashMode(this.flash());
    });
  }

  /** The phone's back button closes the camera too; what was still under way then ends without a word. */
  ionViewWillLeave(): void {
    this.closed = true;
  }

  ngOnDestroy(): void {
    this.preview?.stop();
    unlockOrientation();
  }

  @HostListener('window:resize')
  doOrientationChange(): void {
    if (!this.marking()) this.frame.set(frameOfApp());
  }

  takePhoto(): void {
    void this.attempt(async () => {
      await this.take();
      await this.deliver();
    });
  }

  sketch(): void {
    void this.attempt(async () => {
      await this.take();
      this.marking.set(true);
    });
  }

  /** The first tap starts the video, a second one ends it early. */
  record(): void {
    if (this.recording()) return this.preview!.endRecording();
    this.recording.set(true);
    this.preview!.record(this.videoSeconds).then(
      (clip) => this.close(clip, 'taken'),
      (error: unknown) => this.close(error, 'error'),
    );
  }

  reTake(): void {
    this.marking.set(false);
  }

  sketundo(): void {
    this.sketchpad().clear();
  }

  save(): void {
    void this.attempt(() => this.deliver());
  }

  cancel(): void {
    void this.close(null, 'cancel');
  }

  setFlashMode(mode: FlashMode): void {
    this.preview?.setFlashMode(mode);
    CameraScreenComponent.flashMode = mode;
    this.flash.set(mode);
  }

  setQuality(zoom: Zoom): void {
    this.zoom.set(zoom);
    this.choosing.set(false);
  }

  focus({ offsetX, offsetY }: MouseEvent): void {
    const { width, height } = this.frame();
    void this.preview?.focus(offsetX / width, offsetY / height);
  }

  /** Puts the picture of this moment, with its stamps, on the sketch pad. */
  private async take(): Promise<void> {
    const picture = await this.preview!.take();
    const { width, height } = this.frame();
    const ratio = devicePixelRatio * this.zoom();
    this.sketchpad().show({ width: Math.round(width * ratio), height: Math.round(height * ratio) }, (context) =>
      drawPicture(context, picture, ratio, stamps(this.options)),
    );
    picture.close();
  }

  private async deliver(): Promise<void> {
    const { width, height } = this.frame();
    const size = { width: Math.round(width * this.zoom()), height: Math.round(height * this.zoom()) };
    await this.close(await this.sketchpad().toJpeg(size), 'taken');
  }

  /** Only once: a second dismissal would close the page below. */
  private async close(data: unknown, role: 'taken' | 'cancel' | 'error'): Promise<void> {
    if (this.closed) return;
    this.closed = true;
    await this.modals.dismiss(data, role);
  }

  /** A camera that fails closes with its reason: waiting would never end. */
  private async attempt(work: () => Promise<void>): Promise<void> {
    this.busy.set(true);
    try {
      await work();
    } catch (error) {
      await this.close(error, 'error');
    }
    this.busy.set(false);
  }
}
