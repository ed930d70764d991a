import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Geolocation } from '@capacitor/geolocation';

/** Where the device is. */
@Injectable({ providedIn: 'root' })
export class Position {
  get available(): boolean {
    return Capacitor.isNativePlatform() ? Capacitor.isPluginAvailable('Geolocation') : 'geolocation' in navigator;
  }

  /** Longitude and latitude in the system of satellite navigation (WGS-84). Fails without a fix, or when the user refuses. */
  async current(): Promise<[longitude: number, latitude: number]> {
    const { coords } = await Geolocation.getCurrentPosition();
    return [coords.longitude, coords.latitude];
  }
}
