/** The web view hands a page the camera, the microphone and the position only where the app itself may have them. */
const ANDROID_PERMISSIONS = [
  'CAMERA',
  'RECORD_AUDIO',
  'MODIFY_AUDIO_SETTINGS',
  'ACCESS_COARSE_LOCATION',
  'ACCESS_FINE_LOCATION',
  'ACCESS_NETWORK_STATE',
];

const FOR_POSITION = '用于采集项目的地理位置。';

/** What the phone tells the user when the app first asks. The plugins don't start without any of these. */
const IOS_USAGE_TEXTS = {
  NSCameraUsageDescription: '用于拍摄现场照片和视频。',
  NSMicrophoneUsageDescription: '用于录制现场视频的声音。',
  NSPhotoLibraryUsageDescription: '用于从相册选择现场照片。',
  NSPhotoLibraryAddUsageDescription: '用于将分享的图片存入相册。',
  NSLocationWhenInUseUsageDescription: FOR_POSITION,
  NSLocationAlwaysAndWhenInUseUsageDescription: FOR_POSITION,
};

/** Adds to an AndroidManifest.xml what it lacks. */
export function withPermissions(manifest: string): string {
  const lines = ANDROID_PERMISSIONS.map((name) => `android:name="android.permission.${name}"`)
    .filter((name) => !manifest.includes(name))
    .map((name) => `    <uses-permission ${name} />\n`);
  return insertBefore('</manifest>', manifest, lines);
}

/** Adds to an Info.plist what it lacks. */
export function withUsageTexts(list: string): string {
  const lines = Object.entries(IOS_USAGE_TEXTS)
    .filter(([key]) => !list.includes(`<key>${key}</key>`))
    .map(([key, text]) => `\t<key>${key}</key>\n\t<string>${text}</string>\n`);
  return insertBefore('</dict>', list, lines);
}

function insertBefore(closingTag: string, text: string, lines: string[]): string {
  const end = text.lastIndexOf(closingTag);
  if (end < 0) throw new Error(`The file has no ${closingTag}`);
  return text.slice(0, end) + lines.join('') + text.slice(end);
}
