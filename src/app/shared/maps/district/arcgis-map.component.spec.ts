/*
 * Tests the map component against a fake mapping API, so nothing is fetched. Appending the script
 * element is intercepted: the fake sets the global `require` and fires the load event, after which
 * the loader receives `View` for the map view and `Plain` for the other modules. A test opens the
 * component, takes the view it made from `View.last`, then plays the API's part by calling `ready`
 * and the stored handlers. The clock is fake too, so it must be advanced for pending work to
 * finish.
 */
import { TestBed } from '@angular/core/testing';
import { ConfigStore } from '@core/config-store';
import { CoreService } from '@core/core.service';
import { Environment } from '@core/environment';
import { ArcgisMapComponent } from './arcgis-map.component';
import type { ProjectMarkerRecord } from './project-marker';

type Handler = (event: { x: number; y: number }) => void;

const project = (id: string, latlng: [number, number]): ProjectMarkerRecord => ({ id, name: `工地${id}`, status: 2, latlng, show: true });

describe('ArcgisMapComponent', () => {
  const scope = window as unknown as { require?: unknown };
  /** The mapping API as far as the widget uses it. */
  class View {
    /**
     * The component creates the view, not the test, so the constructor leaves the latest one here.
     */
    static last: View;
    ui = { components: ['zoom'] };
    drawn: { attributes: object; geometry: object; symbol: object }[] = [];
    /**
     * `removeAll` puts a new array in place, so read `view.drawn` afresh after each redraw.
     */
    graphics = { add: (graphic: View['drawn'][0]) => this.drawn.push(graphic), removeAll: () => (this.drawn = []) };
    handlers: Record<string, Handler> = {};
    ready!: () => void;
    goTo = vi.fn();
    destroy = vi.fn();
    hit: object[] = [];

    constructor(readonly properties: { constraints: { lods: { resolution: number }[] } }) {
      View.last = this;
    }
    /**
     * Keeps the callback instead of running it, so a test can look at the map before it is ready.
     */
    when(ready: () => void) {
      this.ready = ready;
    }
    on(type: string, handler: Handler) {
      this.handlers[type] = handler;
    }
    /**
     * Takes `hit` at the moment of the call, so a test may set the next answer right after firing
     * a handler.
     */
    async hitTest() {
      return { results: this.hit };
    }
  }
  class Plain {
    constructor(properties: object) {
      // Keeps the constructor's properties on the object, which lets the tests read extents,
      // points and graphics back.
      Object.assign(this, properties);
    }
    add = vi.fn();
  }

  beforeEach(() => {
    vi.useFakeTimers();
    CoreService.config = new ConfigStore();
    CoreService.config.set({ 'map:arcgis': 'https://files.example/arcgis/init.js', 'map:grid-extent': [10, 20, 30, 60] });
    vi.spyOn(document.head, 'append').mockImplementation((script) => {
      scope.require = (names: string[], loaded: (...modules: unknown[]) => void) =>
        loaded(...names.map((name) => (name === 'esri/views/MapView' ? View : Plain)));
      // Comes after `require` is set, because the loader uses it as soon as the script has loaded.
      (script as HTMLScriptElement).onload?.(new Event('load'));
    });
  });

  afterEach(() => {
    // A `require` left behind would make the next test skip the script.
    delete scope.require;
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  async function open(markers: ProjectMarkerRecord[], showTip = false) {
    const fixture = TestBed.createComponent(ArcgisMapComponent);
    const selected: string[] = [];
    fixture.componentInstance.onSelected.subscribe(({ id }) => selected.push(id));
    fixture.componentRef.setInput('markers', markers);
    fixture.componentRef.setInput('showTip', showTip);
    fixture.detectChanges();
    // Loading runs through several promises; the asynchronous advance lets them settle before
    // `View.last` is read.
    await vi.advanceTimersByTimeAsync(10);
    return { fixture, selected, view: View.last };
  }

  it('draws the projects that have a place once the map is ready, and reports the tapped one', async () => {
    // Only the first project has a place: a 0 in either coordinate, as in the other two, keeps a
    // project off the map.
    const { fixture, selected, view } = await open([project('12', [1, 2]), project('13', [0, 2]), project('14', [1, 0])]);
    expect(view.ui.components).toEqual([]);
    // The extent reads xmin, ymin, xmax, ymax, and the centre is halfway: (10 + 30) / 2 = 20 and
    // (20 + 60) / 2 = 40.
    expect(view.properties).toMatchObject({ extent: { xmin: 10, ymax: 60 }, center: { x: 20, y: 40 } });
    expect(view.properties.constraints.lods.map(({ resolution }) => resolution)[4]).toBeCloseTo(5.291677250021167, 12);
    expect(view.drawn).toEqual([]);
    view.ready();
    expect(view.goTo).toHaveBeenCalledWith({ zoom: 2 });
    expect(view.drawn).toEqual([
      expect.objectContaining({ attributes: { id: '12', name: '工地12' }, geometry: expect.objectContaining({ x: 1, y: 2 }) }),
    ]);

    // The hit carries the number 12 while the project's id is the text '12'; they must still
    // match.
    view.hit = [{ graphic: { attributes: { id: 12 } } }];
    view.handlers['click']({ x: 5, y: 5 });
    // A hit without a graphic reports nothing, so the list of selected ids stays at one.
    view.hit = [{}];
    view.handlers['click']({ x: 90, y: 90 });
    await vi.advanceTimersByTimeAsync(0);
    expect(selected).toEqual(['12']);

    fixture.componentRef.setInput('markers', [project('15', [3, 4])]);
    fixture.detectChanges();
    expect(view.drawn.map(({ attributes }) => attributes)).toEqual([{ id: '15', name: '工地15' }]);
  });

  it('names the project under the pointer where that is wanted', async () => {
    expect((await open([])).view.handlers['pointer-move']).toBeUndefined();
    const { fixture, view } = await open([], true);
    const tip = async (hit: object[]) => {
      view.hit = hit;
      view.handlers['pointer-move']({ x: 40, y: 50 });
      await vi.advanceTimersByTimeAsync(0);
      fixture.changeDetectorRef.markForCheck();
      fixture.detectChanges();
      return fixture.nativeElement.querySelector('.tip')?.textContent;
    };
    expect(await tip([{ graphic: { attributes: { id: 1, name: '柳湾大桥' } } }])).toBe('柳湾大桥');
    expect(await tip([])).toBeUndefined();
  });

  it('takes the mapping API from the configured address alone, over https', async () => {
    // `CoreService.error()` returns the handler that gets the error, so the check below looks at
    // the spy's result, not at its own calls.
    const failed = vi.spyOn(CoreService, 'error').mockReturnValue(vi.fn());
    await open([]);
    expect(vi.mocked(document.head.append).mock.lastCall).toEqual([
      expect.objectContaining({ src: 'https://files.example/arcgis/init.js' }),
    ]);
    // The first opening has set `require`; unless it goes, the second would never look at the new
    // address.
    delete scope.require;
    vi.mocked(document.head.append).mockClear();
    CoreService.config.set({ 'map:arcgis': 'http://files.example/arcgis/init.js' });
    await open([]);
    expect(document.head.append).not.toHaveBeenCalled();
    expect(failed.mock.results.at(-1)!.value).toHaveBeenCalledWith(expect.any(Error));
  });

  // A base that already holds the adapter's path is used as it stands, with neither service name
  // nor token added.
  it.each([
    ['http://maps.example', 'http://maps.example/ServiceAdapter/Map/KesmorMap_MapService/key'],
    ['http://maps.example/ServiceAdapter/own', 'http://maps.example/ServiceAdapter/own'],
  ])('finds the tiles behind %s', (base, address) => {
    // A plain assignment isn't undone by `restoreAllMocks`, so the old value is kept and put back
    // by hand.
    const before = Environment.vpn;
    Environment.vpn = base;
    CoreService.config.set({ 'map:token': 'key' });
    expect(TestBed.createComponent(ArcgisMapComponent).componentInstance.getUrl()).toBe(address);
    Environment.vpn = before;
  });
});
