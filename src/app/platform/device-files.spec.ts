/*
 * Tests the file store against the browser implementation of the file system, with single
 * operations replaced to fail at a chosen moment. The inner group makes the store believe that it
 * runs on a phone, where a text or photo is first written under a second name, ending in `.new`,
 * and then renamed. What counts is which content and which names are left after a failure.
 */
import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { FilesystemWeb } from '@capacitor/filesystem/dist/esm/web';
import { DeviceFiles } from './device-files';

describe('device files', () => {
  const files = new DeviceFiles();
  const names = async () => (await files.list('data')).map(({ name }) => name);

  afterEach(async () => {
    // First the real operations come back, since the clearing below needs them. It takes the names
    // from the folder itself, so a leftover `.new` file goes too.
    vi.restoreAllMocks();
    for (const name of await names()) await files.remove('data', name);
  });

  it('tells a missing file from one that can not be read', async () => {
    expect(await files.readText('data', 'none')).toBeNull();
    await files.writeText('data', 'a', '一😀');
    expect(await files.readText('data', 'a')).toBe('一😀');
    // The file is still there, so the store must pass the failure on; null would pass for a
    // missing file.
    vi.spyOn(FilesystemWeb.prototype, 'readFile').mockRejectedValue(new Error('The database is closing'));
    await expect(files.readText('data', 'a')).rejects.toThrow('closing');
  });

  it('takes a file as removed that was gone already, although it is there again a moment later', async () => {
    // The file vanishes and is written anew before the error arrives. The store has to trust the
    // message: if it looked for the file instead, it would find the new one and report a failed
    // removal.
    vi.spyOn(FilesystemWeb.prototype, 'deleteFile').mockImplementationOnce(async () => {
      await files.writeText('data', 'a', 'new');
      throw new Error('File does not exist.');
    });
    await files.remove('data', 'a');
    expect(await files.readText('data', 'a')).toBe('new');
  });

  it('does not take a file for written that the browser had no room for', async () => {
    await files.writeText('data', 'a', 'old');
    // Makes the old file's time of change earlier than the start of the next write. The store
    // compares the two, and within the same millisecond the old file would pass for the new one.
    await new Promise((resolve) => setTimeout(resolve, 5));
    // Reports success but writes nothing, so only the check after the write can notice.
    vi.spyOn(FilesystemWeb.prototype, 'writeFile').mockResolvedValue({ uri: '' });
    await expect(files.replaceText('data', 'a', ['new'])).rejects.toThrow('no room');
  });

  it('writes the first files of a folder side by side', async () => {
    await files.writeText('data', 'a', 'a');
    await Filesystem.rmdir({ path: 'data', directory: Directory.Data, recursive: true });
    // A new store has not yet noted the folder as provided, as `files` has. Its three writes must
    // share one creation of the folder.
    const fresh = new DeviceFiles();
    await Promise.all(['a', 'b', 'c'].map((name) => fresh.writeText('data', name, name)));
    expect(await names()).toEqual(['a', 'b', 'c']);
  });

  describe('on a phone', () => {
    // Only the store's own question about the platform is answered differently; the files stay in
    // the browser's database. `void` keeps the spy from being returned, as Vitest would call a
    // returned function as cleanup.
    beforeEach(() => void vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true));

    it('replaces a text only when the new one is whole', async () => {
      await files.replaceText('data', 'a', ['[1', ',2', ']']);
      // The first piece, `[3`, is written to `a.new`, and the failure comes with the second. So
      // `a` must still read `[1,2]`, and `a.new` must be gone.
      const append = vi.spyOn(FilesystemWeb.prototype, 'appendFile').mockRejectedValue(new Error('full'));
      await expect(files.replaceText('data', 'a', ['[3', ',4', ']'])).rejects.toThrow('full');
      // What there was room for is free again.
      expect([await files.readText('data', 'a'), await names()]).toEqual(['[1,2]', ['a']]);
      append.mockRestore();
      await files.replaceText('data', 'a', ['[5', ']']);
      expect([await files.readText('data', 'a'), await names()]).toEqual(['[5]', ['a']]);
    });

    it('leaves no piece of a photo that finds no room, and the one whose place it was to take', async () => {
      await files.writeBlob('file', 'photo.jpg', new Blob(['old']));
      // Taken before the spy is set, so that the replacement can really write something and then
      // fail, as a full device may.
      const write = FilesystemWeb.prototype.writeFile;
      vi.spyOn(FilesystemWeb.prototype, 'writeFile').mockImplementation(async function (this: FilesystemWeb, options) {
        await write.call(this, { ...options, data: 'bmU=' });
        throw new Error('full');
      });
      // One name has a file already and the other has none: the first must keep its old content,
      // the second must not appear at all.
      for (const name of ['photo.jpg', 'another.jpg']) {
        await expect(files.writeBlob('file', name, new Blob(['new']))).rejects.toThrow('full');
      }
      expect((await files.list('file')).map(({ name }) => name)).toEqual(['photo.jpg']);
      expect((await Filesystem.readFile({ path: 'file/photo.jpg', directory: Directory.Data })).data).toBe(btoa('old'));
    });

    it('finds the new text where the phone was switched off between the two', async () => {
      // `a.new` is complete by now but never gets its final name. It is not cleared away, as it
      // holds the whole text.
      vi.spyOn(FilesystemWeb.prototype, 'rename').mockRejectedValue(new Error('switched off'));
      await expect(files.replaceText('data', 'a', ['[1', ']'])).rejects.toThrow();
      expect(await files.readText('data', 'a')).toBe('[1]');
      await files.remove('data', 'a');
      // Null only if the removal took `a.new` as well; otherwise the old text would come back
      // through the second name.
      expect(await files.readText('data', 'a')).toBeNull();
    });

    it('keeps a text that it has only under the name of the next, when there is no room for another', async () => {
      const rename = vi.spyOn(FilesystemWeb.prototype, 'rename').mockRejectedValue(new Error('switched off'));
      await expect(files.replaceText('data', 'a', ['[1', ']'])).rejects.toThrow();
      rename.mockRestore();
      vi.spyOn(FilesystemWeb.prototype, 'appendFile').mockRejectedValue(new Error('full'));
      // `a.new` holds the only copy of `[1]`. It has to be renamed to `a` before `[2` is written,
      // or the new attempt would overwrite it and then be cleared away.
      await expect(files.replaceText('data', 'a', ['[2', ']'])).rejects.toThrow('full');
      expect(await files.readText('data', 'a')).toBe('[1]');
    });
  });
});
