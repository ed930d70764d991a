import * as L from 'leaflet';

export interface SearchEntry {
  title: string;
  position: L.LatLngExpression;
  layer: L.Layer;
}

interface SearchControlOptions extends L.ControlOptions {
  placeholder: string;
  /** What is listed for a typed text. */
  filter: (text: string) => readonly SearchEntry[];
  moveTo: (position: L.LatLngExpression) => void;
}

/**
 * A search box on the map that is always open. The map raises "search:locationbeforfound" before it moves to a chosen entry
 * and "search:locationfound", with the entry's `layer`, after.
 */
export class SearchControl extends L.Control {
  private readonly input = L.DomUtil.create('input', 'map-search-input');
  private readonly list = L.DomUtil.create('ul', 'map-search-list');
  private listed: readonly SearchEntry[] = [];
  private map: L.Map | null = null;

  constructor(private readonly search: SearchControlOptions) {
    super(search);
    this.input.type = 'search';
    this.input.placeholder = search.placeholder;
    this.input.autocomplete = 'off';
    this.input.addEventListener('input', () => this.show());
    this.input.addEventListener('focus', () => this.show());
    this.input.addEventListener('blur', () => this.list.replaceChildren());
    this.input.addEventListener('keydown', ({ key }) => {
      if (key === 'Enter' && this.listed.length === 1) this.choose(this.listed[0]);
    });
    // The list must outlive the tap that chooses from it.
    this.list.addEventListener('mousedown', (event) => event.preventDefault());
    this.list.addEventListener('click', (event) => {
      const { target } = event;
      // The map can't tell that the tap was on the list once the list is gone.
      event.stopPropagation();
      const chosen = this.listed[[...this.list.children].indexOf((target as HTMLElement).closest('li')!)];
      if (chosen) this.choose(chosen);
    });
  }

  override onAdd(map: L.Map): HTMLElement {
    this.map = map;
    const box = L.DomUtil.create('div', 'map-search');
    box.append(this.input, this.list);
    L.DomEvent.disableClickPropagation(box).disableScrollPropagation(box);
    return box;
  }

  /** Empties the field and closes the keyboard. */
  clear(): void {
    this.input.value = '';
    this.input.blur();
  }

  private show(): void {
    this.listed = this.search.filter(this.input.value);
    this.list.replaceChildren(
      ...this.listed.map(({ title }) => {
        const row = document.createElement('li');
        const button = L.DomUtil.create('button', '', row);
        button.type = 'button';
        button.textContent = title;
        return row;
      }),
    );
  }

  private choose(entry: SearchEntry): void {
    if (!this.map) return;
    this.list.replaceChildren();
    this.map.fire('search:locationbeforfound');
    this.search.moveTo(entry.position);
    this.map.fire('search:locationfound', { layer: entry.layer });
  }
}
