import { Capacitor, registerPlugin } from '@capacitor/core';

type PermissionGroup = 'camera' | 'location' | 'phone' | 'storage';

const permissions = registerPlugin<{
  request(options: { groups: readonly PermissionGroup[] }): Promise<Partial<Record<PermissionGroup, string>>>;
}>('RuntimePermissions');

const NEEDED: readonly PermissionGroup[] = ['camera', 'location', 'phone', 'storage'];

/** Asks for everything that the work on site needs. Where nothing can be asked beforehand, each use asks for itself. */
export async function requestPermissions(): Promise<'granted' | 'refused'> {
  if (!Capacitor.isPluginAvailable('RuntimePermissions')) return 'granted';
  const answer = await permissions.request({ groups: NEEDED });
  return NEEDED.every((group) => answer[group] === 'granted') ? 'granted' : 'refused';
}
