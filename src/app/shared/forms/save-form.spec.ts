/*
 * Runs `saveForm` against a real table over files in memory, watching two things: what the device
 * held at the moment of closing, and whether the shield that catches taps is in the page. The
 * promise of `saveForm` ends after the form has closed or the write has failed, so the tests can
 * simply await it.
 */
import { CoreService } from '@core/core.service';
import { LocalTable } from '@core/local/local-table';
import { SAVE_FAILED } from '@core/messages';
import { MemoryFiles } from '@testing/memory-files';
import { hearToasts } from '@testing/toasts';
import { saveForm } from './save-form';

describe('saving a form', () => {
  const table = new LocalTable<{ id: string }>('notes');
  let files: MemoryFiles;
  /** What the device held when the form closed. */
  let closed: (string | null)[];
  const save = () =>
    saveForm(
      () => table.addOrUpdate({ id: 'a' }),
      async () => closed.push(await files.readText('data', 'notes.bin')),
    );
  // The shield is an element in the page for as long as taps are held back.
  const takesTaps = () => !document.querySelector('.tap-shield');

  beforeEach(() => {
    CoreService.File = files = new MemoryFiles();
    CoreService.Storage = localStorage;
    table.replaceInvoke([]);
    closed = [];
  });

  it('closes with the entry on the device, and takes no tap until then', async () => {
    // Not awaited yet, because the shield has to be up as soon as the call returns.
    const saved = save();
    expect(takesTaps()).toBe(false);
    await saved;
    expect([takesTaps(), closed]).toEqual([true, ['[{"id":"a"}]']]);
  });

  it('stays open, says so and takes taps again while the device is full', async () => {
    const full = vi.spyOn(files, 'writeBlob').mockRejectedValue(new Error('full'));
    for (let tries = 0; tries < 2; tries++) {
      const said = hearToasts();
      // A failed write doesn't reject here; it ends normally after the message, with the form
      // still open and the shield gone.
      await save();
      expect([closed, said.at(-1), takesTaps()]).toEqual([[], SAVE_FAILED, true]);
    }
    // With the real write back, the same entry goes through, so nothing of the failed tries
    // lingers.
    full.mockRestore();
    await save();
    expect(closed).toEqual(['[{"id":"a"}]']);
  });
});
