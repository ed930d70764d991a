import { Capacitor } from '@capacitor/core';

/**
 * Asks for what the work on site needs: the camera and the position. The app makes no calls and keeps its files in its own
 * folder, so it needs leave for neither. In a browser each use asks for itself.
 */
export async function requestPermissions(): Promise<'granted' | 'refused'> {
  if (!Capacitor.isNativePlatform()) return 'granted';
  const [{ Camera }, { Geolocation }] = await Promise.all([import('@capacitor/camera'), import('@capacitor/geolocation')]);
  // One after the other: a phone drops a question that is asked while another one is open.
  const { camera } = await Camera.requestPermissions({ permissions: ['camera'] }).catch(() => ({ camera: 'denied' }));
  // This fails while the phone's location service is off, which is no refusal.
  const { location } = await Geolocation.requestPermissions().catch(() => ({ location: 'granted' }));
  return camera === 'granted' && location === 'granted' ? 'granted' : 'refused';
}
