/*
 * Sends a blob out of the app in one of two ways: on a phone it is first stored in the cache
 * folder and the share sheet gets its address, in a browser it travels as a `File` held in memory.
 */
import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { Share } from '@capacitor/share';
import { toBase64 } from './device-files';

interface SharedFile {
  name: string;
  content: Blob;
  subject: string;
  message: string;
}

/** Hands a file to another application of the user's choice. Fails where the device offers none. */
export async function shareFile({ name, content, subject, message }: SharedFile): Promise<void> {
  if (Capacitor.isNativePlatform()) {
    // Writing again under the same name replaces the earlier file, so repeated shares don't pile
    // up.
    const { uri } = await Filesystem.writeFile({ path: name, directory: Directory.Cache, data: await toBase64(content) });
    await Share.share({ title: subject, text: message, files: [uri] });
    return;
  }
  const files = [new File([content], name, { type: content.type })];
  // A browser without `canShare` yields undefined here, which counts as a no.
  if (!navigator.canShare?.({ files })) throw new Error('This browser can’t share files');
  await navigator.share({ title: subject, text: message, files });
}
