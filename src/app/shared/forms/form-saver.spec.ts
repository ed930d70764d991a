/*
 * Runs `FormSaver` against a real table over files in memory. The closing callback reads the
 * table's file, so `closed` tells both how often the form closed and whether the entry had reached
 * the device by then. As `save` returns nothing to await, the tests wait until `busy` falls.
 */
import { CoreService } from '@core/core.service';
import { LocalTable } from '@core/local/local-table';
import { SAVE_FAILED } from '@core/messages';
import { MemoryFiles } from '@testing/memory-files';
import { hearToasts } from '@testing/toasts';
import { FormSaver } from './form-saver';

describe('saving a form', () => {
  const table = new LocalTable<{ id: string }>('notes');
  let files: MemoryFiles;
  let saver: FormSaver;
  /** What the device held each time that the form closed. */
  let closed: (string | null)[];
  const confirm = (id: string) =>
    saver.save(
      () => table.addOrUpdate({ id }),
      async () => closed.push(await files.readText('data', 'notes.bin')),
    );

  beforeEach(() => {
    CoreService.File = files = new MemoryFiles();
    CoreService.Storage = localStorage;
    // The table is shared by all tests here, so entries of an earlier one must go.
    table.replaceInvoke([]);
    saver = new FormSaver();
    closed = [];
  });

  it('closes once, with the entry on the device, however often it is tapped', async () => {
    confirm('a');
    // Comes while the first save is still running: its write is never started, which is why no `b`
    // turns up in the file.
    confirm('b');
    await vi.waitFor(() => expect(saver.busy).toBe(false));
    expect(closed).toEqual(['[{"id":"a"}]']);
  });

  it('stays open and says so at every try while the device is full', async () => {
    const full = vi.spyOn(files, 'writeBlob').mockRejectedValue(new Error('full'));
    for (let tries = 0; tries < 2; tries++) {
      // A new listener each round, so the message must come from this very try.
      const said = hearToasts();
      confirm('a');
      await vi.waitFor(() => expect(saver.busy).toBe(false));
      expect([closed, said.at(-1)]).toEqual([[], SAVE_FAILED]);
    }
    full.mockRestore();
    // The third try with the same id still leaves a single entry, and shows that failures don't
    // block the saver.
    confirm('a');
    await vi.waitFor(() => expect(closed).toEqual(['[{"id":"a"}]']));
  });
});
