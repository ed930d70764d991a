/*
 * Checks how the camera screen ends when its preview can't start: it dismisses itself with the
 * reason, unless it was already left, since a dismissal would then hit the page below.
 */
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { CameraPreview } from '@platform/camera-preview';
import { CameraScreenComponent } from './camera-screen.component';

it.each([
  ['closes with the reason when the camera fails', false, [['refused', 'error']]],
  ['closes no other page when the camera fails after the back button', true, []],
])('%s', async (_, left, dismissals) => {
  const dismiss = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: ModalController, useValue: { dismiss } }] });
  vi.spyOn(CameraPreview.prototype, 'start').mockRejectedValue('refused');
  const fixture = TestBed.createComponent(CameraScreenComponent);
  fixture.detectChanges();
  fixture.componentInstance.ionViewWillEnter();
  if (left) fixture.componentInstance.ionViewWillLeave();
  // The rejection passes through several promise steps before `close` runs; a timer fires only
  // after these are done.
  await new Promise((resolve) => setTimeout(resolve));
  expect(dismiss.mock.calls).toEqual(dismissals);
});
