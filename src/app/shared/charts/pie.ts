export interface PieOptions {
  /** Which elements to draw into; each carries its share, 0 to 1, in `data-value`. */
  el: string | Iterable<HTMLElement>;
  animite?: boolean;
  /** Makes a ring: the width of the hole as a share of the chart. */
  ring?: number;
  /** Without it the stylesheet's colour applies. */
  color?: string;
  /** False hides the percentage. */
  number?: boolean | number;
  /** Degrees by which the share begins after twelve o'clock. */
  rotate?: number;
}

/** The time that a half plate takes to turn, as in the stylesheet. */
const TURN = 700;

/** Draws shares as pies or rings from styled elements alone; `pie.scss` belongs to it. */
export class Pie {
  /** The share that each chart is on its way to. */
  private readonly shares = new WeakMap<HTMLElement, number>();

  constructor(private readonly options: PieOptions) {}

  init(): void {
    const { el } = this.options;
    for (const target of typeof el === 'string' ? document.querySelectorAll<HTMLElement>(el) : el) this.draw(target);
  }

  /** Up to one half, a plate uncovers the coloured half; beyond it, a coloured plate follows over the other half. */
  showPie(element: HTMLElement, share: number): void {
    const [cover, fill] = element.querySelectorAll<HTMLElement>('.div_1, .div_2');
    this.shares.set(element, share);
    Object.assign(fill.style, { opacity: '', transform: '' });
    cover.style.transform = `rotate(${Math.min(share, 0.5)}turn)`;
    if (share <= 0.5) return;
    this.after(TURN, () => {
      if (this.shares.get(element) !== share) return;
      fill.style.opacity = '1';
      fill.style.transform = `rotate(${share - 0.5}turn)`;
    });
  }

  private draw(target: HTMLElement): void {
    const { ring, color, number = true, rotate } = this.options;
    const share = Number(target.dataset['value']);
    const label = document.createElement('strong');
    label.textContent = `${Math.round(share * 100)}%`;
    const [cover, fill, centre] = ['div', 'div', 'span'].map((name) => document.createElement(name));
    cover.className = 'div_1';
    fill.className = 'div_2';
    target.replaceChildren(...(number ? [label] : []), cover, fill, centre);

    if (ring) {
      const [size, edge] = [`${ring * 100}%`, `${50 - ring * 50}%`];
      Object.assign(centre.style, { width: size, height: size, top: edge, left: edge, background: '#fff' });
    }
    if (color) {
      target.style.backgroundImage = `linear-gradient(to right, transparent 50%, ${color} 50%)`;
      fill.style.background = color;
    }
    this.after(100, () => this.showPie(target, share));
    if (rotate) {
      target.style.transform = `rotate(${rotate}deg)`;
      label.style.transform = `rotate(${-rotate}deg)`;
    }
  }

  private after(delay: number, step: () => void): void {
    if (this.options.animite) setTimeout(step, delay);
    else step();
  }
}
