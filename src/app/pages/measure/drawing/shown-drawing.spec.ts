/*
 * Checks that whoever asks for a picture gets an answer: true once the map reports it, false when
 * it fails or another takes its place. The map is a plain object, as only its `map` property is
 * read.
 */
import type { MapMarkersComponent } from '@shared/maps';
import { hearToasts } from '@testing/toasts';
import { ShownDrawing } from './shown-drawing';

describe('ShownDrawing', () => {
  function start(widget: object) {
    const drawing = new ShownDrawing(() => widget as MapMarkersComponent);
    const answers: string[] = [];
    const show = (pic: string) => drawing.show({ uniqueId: pic, pic }, null).subscribe((loaded) => answers.push(`${pic} ${loaded}`));
    return { drawing, answers, show, toasts: hearToasts() };
  }

  it('waits for a new picture, and not for the one that stands', () => {
    const { drawing, answers, show } = start({ map: {} });
    show('a');
    show('b');
    // Asking for b settles a with false, while b itself still waits.
    expect(answers).toEqual(['a false']);
    drawing.inited(true);
    // The answer for b is kept, so a later caller gets it at once.
    show('b');
    expect(answers).toEqual(['a false', 'b true', 'b true']);
  });

  it('tries a picture again that failed', () => {
    const { drawing, answers, show, toasts } = start({ map: {} });
    show('a');
    drawing.inited(false);
    expect([drawing.pic, toasts]).toEqual(['', ['加载图纸失败']]);
    show('a');
    drawing.inited(true);
    expect(answers).toEqual(['a false', 'a true']);
  });

  it('lets nobody wait for a map without its library', () => {
    const { drawing, answers, show } = start({});
    // Without `map` the failure is final, so the next request needs no further `inited`.
    drawing.inited(false);
    show('a');
    expect(answers).toEqual(['a false']);
  });
});
