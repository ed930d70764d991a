/*
 * Runs the camera against a stubbed device and video element. Light changes and shots are written
 * to one list, `did`, so their order can be compared as well as their number.
 */
import { CameraPreview, CameraUnavailable } from './camera-preview';

describe('camera', () => {
  let did: string[];
  const track = {
    // Without a reported torch the camera would skip the light, and the case with the flash on
    // would prove nothing.
    getCapabilities: () => ({ torch: true }),
    applyConstraints: async ({ advanced: [{ torch }] }: { advanced: { torch: boolean }[] }) => did.push(torch ? 'light' : 'dark'),
  };
  const start = async (getUserMedia = async () => ({ getVideoTracks: () => [track] }), play = async () => undefined) => {
    vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } });
    const camera = new CameraPreview({ play } as HTMLVideoElement);
    await camera.start(300, 400);
    return camera;
  };

  beforeEach(() => {
    did = [];
    vi.stubGlobal('createImageBitmap', async () => did.push('shot'));
  });
  afterEach(() => vi.unstubAllGlobals());

  it.each([
    ['on', ['light', 'shot', 'dark']],
    ['off', ['shot']],
  ] as const)('with the flash %s lights for the shot at most', async (mode, steps) => {
    const camera = await start();
    camera.setFlashMode(mode);
    // Choosing the mode must not light anything by itself.
    expect(did).toEqual([]);
    // With the flash on this really takes half a second, the time that the camera gets to adapt.
    await camera.take();
    expect(did).toEqual(steps);
  });

  it('tells a refused camera from any other failure', async () => {
    const fail = () => Promise.reject(new Error('no'));
    await expect(start(fail)).rejects.toBeInstanceOf(CameraUnavailable);
    // `undefined` picks the default stream, so the camera opens and only `play` fails; that error
    // must come through as it is.
    await expect(start(undefined, fail)).rejects.not.toBeInstanceOf(CameraUnavailable);
  });
});
