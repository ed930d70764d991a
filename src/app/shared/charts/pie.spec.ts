/*
 * Checks the finished look of a `Pie` through the inline styles of its plates, drawing each chart
 * into a detached element that carries its share in `data-value`. Without `animite` every step
 * runs at once, so the results can be read right after `draw`; with it, the test moves a fake
 * clock.
 */
import { Pie, type PieOptions } from './pie';

describe('Pie', () => {
  function draw(share: number, options: Partial<PieOptions> = {}) {
    const element = document.createElement('div');
    element.dataset['value'] = String(share);
    new Pie({ el: [element], ...options }).init();
    const part = (selector: string) => element.querySelector<HTMLElement>(selector);
    return {
      element,
      part,
      // Read anew at each call, so one chart can be looked at before and after the clock moves.
      turns: () => [part('.div_1')!.style.transform, part('.div_2')!.style.transform, part('.div_2')!.style.opacity],
    };
  }

  it.each([
    [0.2, ['rotate(0.2turn)', '', '']],
    [0.5, ['rotate(0.5turn)', '', '']],
    [0.75, ['rotate(0.5turn)', 'rotate(0.25turn)', '1']],
  ])('shows the share %s', (share, turns) => {
    expect(draw(share).turns()).toEqual(turns);
  });

  it('turns the second plate when the first has arrived', () => {
    // Must come before `draw`, or the first step would wait on the real clock.
    vi.useFakeTimers();
    const { turns } = draw(0.75, { animite: true });
    expect(turns()).toEqual(['', '', '']);
    vi.advanceTimersByTime(100);
    expect(turns()).toEqual(['rotate(0.5turn)', '', '']);
    // The second wait of 700 ms starts only when the first plate is turned, so the fill shows
    // after 800 ms in all: 0.75 − 0.5 leaves it 0.25 of a turn.
    vi.advanceTimersByTime(700);
    expect(turns()).toEqual(['rotate(0.5turn)', 'rotate(0.25turn)', '1']);
    vi.useRealTimers();
  });

  it('takes a hole, a colour, a turn, and leaves the label out on request', () => {
    // 33.6 % is rounded to 34, and the label turns back by 90 degrees to stay upright. A hole of
    // 60 % leaves 40 %, so it starts 20 % from each edge.
    const { element, part } = draw(0.336, { ring: 0.6, color: 'red', rotate: 90 });
    expect(part('strong')!.textContent).toBe('34%');
    expect(part('strong')!.style.transform).toBe('rotate(-90deg)');
    expect(element.style.transform).toBe('rotate(90deg)');
    expect([part('span')!.style.width, part('span')!.style.top]).toEqual(['60%', '20%']);
    expect(part('.div_2')!.style.background).toBe('red');
    expect(draw(0.3, { number: 0 }).part('strong')).toBeNull();
  });
});
