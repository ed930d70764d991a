import { Capacitor } from '@capacitor/core';

/** Takes the splash screen away and colours the phone's status bar like the title bars. */
export async function showScreen(colour: string): Promise<void> {
  if (!Capacitor.isNativePlatform()) return;
  const [{ SplashScreen }, { StatusBar, Style }] = await Promise.all([import('@capacitor/splash-screen'), import('@capacitor/status-bar')]);
  await Promise.all([SplashScreen.hide(), StatusBar.setStyle({ style: Style.Dark }), StatusBar.setBackgroundColor({ color: colour })]);
}
