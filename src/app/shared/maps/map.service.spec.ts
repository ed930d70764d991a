/*
 * Checks that the map library is loaded once and on demand, and what the maps made with it ask for
 * and draw. The set-up takes the library off the window and the faked require puts it back after
 * 100 ms, so a test has to load before it opens a map. Where pictures or requests matter, the
 * browser's own parts are replaced and the addresses they receive are compared.
 */
import { TestBed } from '@angular/core/testing';
import type { TileLayer } from 'leaflet';
import { Observable, delay, of, tap } from 'rxjs';
import type { MapLibrary } from '@map-library';
import { ConfigStore } from '@core/config-store';
import { CoreService } from '@core/core.service';
import { Environment } from '@core/environment';
import { MemoryFiles } from '@testing/memory-files';
import { MapViewComponent } from './drawings/map-view.component';
import { MapService } from './map.service';
import type { QxRenderOptions } from './qx-render';
import { prepareMaps } from './testing';

const scope = window as unknown as { L?: MapLibrary & { QxRender: new (options: QxRenderOptions) => import('leaflet').Renderer } };
/**
 * Taken while the module is evaluated, because the set-up deletes it from the window before each
 * test.
 */
const library = scope.L!;

describe('MapService', () => {
  const files = CoreService.File;
  const require = vi.fn<() => Observable<true>>();
  let maps: MapService;

  beforeEach(() => {
    vi.useFakeTimers();
    prepareMaps();
    CoreService.config = new ConfigStore();
    CoreService.config.set({ 'pdf:zoom': 3, 'map:tiles': 'http://tiles{s}.example' });
    delete scope.L;
    // The reset also clears the call count, on which the check for a single call relies. The
    // library appears only together with the answer, after the delay.
    require.mockReset().mockReturnValue(
      of(true as const).pipe(
        delay(100),
        tap(() => (scope.L = library)),
      ),
    );
    TestBed.configureTestingModule({ providers: [{ provide: CoreService, useValue: { require } }] });
    maps = TestBed.inject(MapService);
  });

  afterEach(() => {
    scope.L = library;
    CoreService.File = files;
    vi.useRealTimers();
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
  });

  function load(): void {
    maps.get().subscribe();
    vi.advanceTimersByTime(100);
  }

  it('loads and prepares the library once, also for maps that open side by side', () => {
    const answers: boolean[] = [];
    maps.get().subscribe((answer) => answers.push(answer));
    maps.get().subscribe((answer) => answers.push(answer));
    expect(answers).toEqual([]);
    vi.advanceTimersByTime(100);
    expect(answers).toEqual([true, true]);
    expect(library.Pdf.Zoom).toBe(3);
    CoreService.config.set({ 'pdf:zoom': 5 });
    maps.get().subscribe((answer) => answers.push(answer));
    // Answered without moving the clock, as the library is there by now. The preparation is not
    // repeated, so the new setting of 5 is not taken over.
    expect(answers).toHaveLength(3);
    expect(library.Pdf.Zoom).toBe(3);
    expect(require).toHaveBeenCalledTimes(1);
  });

  it.each([
    [undefined, '&z=8'],
    [0, '&z=8'],
    [5, '&z=8&t=5'],
  ])('asks for street tiles afresh with t = %s', (t, end) => {
    load();
    const tiles: TileLayer[] = [];
    maps.map(document.createElement('div'), { t }).eachLayer((layer) => tiles.push(layer as TileLayer));
    const address = tiles[0].getTileUrl({ x: 1, y: 2, z: 8 } as Parameters<TileLayer['getTileUrl']>[0]);
    expect(address).toMatch(/^http:\/\/tiles[1234]\.example\/appmaptile\?lang=zh_cn&size=1&style=7&x=1&y=2/);
    // Comparing the end shows that nothing follows the zoom, so a t of 0 is left out just like a
    // missing one.
    expect(address.endsWith(end)).toBe(true);
  });

  it.each([
    ['a drawing of the device', { switch: true }, {}, true],
    ['a drawing of the server', { switch: true }, { online: true }, false],
    ['a drawing where nothing else is asked for', {}, {}, false],
  ])('opens %s in the right viewer', (_, options, sheetOptions, scaled) => {
    load();
    const element = document.createElement('div');
    const handle = maps.pic(element, '', options, sheetOptions);
    // The quality element tells the two viewers apart: it is there only with switch set and online
    // not set.
    expect(element.querySelector('.sheet-quality') !== null).toBe(scaled);
    const sheets = () => {
      let count = 0;
      handle.map.eachLayer(() => count++);
      return count;
    };
    expect(sheets()).toBe(0);
    handle.pic('plan.png');
    expect([handle.uri, sheets()]).toEqual(['plan.png', 1]);
    handle.pic('');
    expect([handle.uri, sheets()]).toEqual(['', 0]);
  });

  it('shows a picture of the device without a network, and takes taps on it', async () => {
    const device = new MemoryFiles();
    CoreService.File = device;
    await device.writeBlob('file', 'plan.png', new Blob(['picture']));
    const asked: string[] = [];
    // A plain function, because the image arrives as this. The load is told in a microtask, so
    // code that assigns onload just after the address still hears of it.
    vi.spyOn(HTMLImageElement.prototype, 'src', 'set').mockImplementation(function (this: HTMLImageElement, address) {
      asked.push(address);
      queueMicrotask(() => this.onload?.(new Event('load')));
    });
    vi.spyOn(HTMLImageElement.prototype, 'naturalWidth', 'get').mockReturnValue(800);
    vi.spyOn(HTMLImageElement.prototype, 'naturalHeight', 'get').mockReturnValue(400);
    const network = vi.spyOn(globalThis, 'fetch');
    load();

    const fixture = TestBed.createComponent(MapViewComponent);
    const told: unknown[] = [];
    fixture.componentInstance.onPicLoad.subscribe((success) => told.push(success));
    fixture.componentInstance.onSelected.subscribe((record) => told.push(record));
    const gate = {
      id: 'gate',
      geoData: { type: 'Feature' as const, properties: null, geometry: { type: 'Point' as const, coordinates: [100, -50] } },
    };
    fixture.componentRef.setInput('pic', 'file:///file/plan.png');
    fixture.componentRef.setInput('markers', [gate]);
    fixture.detectChanges();
    // Reading the stored file goes through promises, which the plain form of advancing would not
    // let settle.
    await vi.advanceTimersByTimeAsync(1000);
    expect(told).toEqual([true]);
    expect(asked).toContain('blob:file/plan.png');

    const { handle } = fixture.componentInstance as unknown as { handle: ReturnType<MapService['pic']> };
    // Top left in the sheet, the longer side fills it.
    const corner = handle.bounds!.getSouthEast();
    // The longer side, 800, fills the 255 of the sheet, so the height becomes 255 * 400 / 800 =
    // 127.5, counted downwards as a negative latitude. Rounding removes the noise of the
    // projection.
    expect([corner.lat, corner.lng].map((value) => Number(value.toFixed(6)))).toEqual([-127.5, 255]);
    fixture.nativeElement.querySelector('.leaflet-marker-icon').click();
    await vi.advanceTimersByTimeAsync(100);
    expect(told).toEqual([true, expect.objectContaining({ id: 'gate' })]);
    expect(network).not.toHaveBeenCalled();
  });

  it("draws the customer's own map under everything else, for the newest view only", async () => {
    const before = Environment.vpn;
    Environment.vpn = 'http://adapter.example';
    const pictures: string[] = [];
    vi.spyOn(HTMLImageElement.prototype, 'src', 'set').mockImplementation((address) => {
      // Other images, such as street tiles, may set an address too; only those of the customer's
      // map are counted.
      if (address.includes('ServiceAdapter')) pictures.push(address);
    });
    HTMLImageElement.prototype.decode = async () => undefined;
    HTMLImageElement.prototype.animate = vi.fn();
    const network = vi.spyOn(globalThis, 'fetch').mockImplementation(async (address, options) => {
      // Leaves the next view time to abort this request, which then fails as a real one would and
      // yields no picture.
      await Promise.resolve();
      options!.signal!.throwIfAborted();
      // Echoes the whole degrees of lat and adds a 7, between characters that have to be stripped
      // before the numbers can be used.
      return new Response(`<xml><Result>\ufeff ${/lat=(\d+)/.exec(String(address))![1]},7\u00a0</Result></xml>`);
    });
    load();
    const street = maps.map(document.createElement('div'), { center: [39, 116], zoom: 10 });
    const renderer = new scope.L!.QxRender({ token: 'key', padding: 0.25 }).addTo(street);
    // Without animation the view moves at once, while the requests of the first view are still
    // open.
    street.setView([39, 118], 10, { animate: false });
    await vi.advanceTimersByTimeAsync(0);

    const asked = network.mock.calls.map(([address]) => new URL(String(address)).searchParams);
    // The parameter lat carries the longitude and lon the latitude: the view around [39, 116] asks
    // with lat 115 or 116 and lon 39.
    expect(asked[0].get('lat')).toMatch(/^11[56]\./);
    expect(asked[0].get('lon')).toMatch(/^39\./);
    expect(asked[0].get('tokens')).toBe('key');
    expect(pictures).toHaveLength(1);
    const { pathname, searchParams } = new URL(pictures[0]);
    expect(pathname).toMatch(/^\/ServiceAdapter\/Map\/KesmorMap_MapService\/.*export$/);
    // The corners lie on either side of longitude 118, so they come back as 117 and 118, each with
    // the 7 of the faked answer.
    expect(searchParams.get('bbox')).toBe('117,7,118,7');
    // A padding of 0.25 on each side makes the picture 1.5 times as large as the map, here 400 by
    // 800.
    expect(searchParams.get('size')).toBe('600,1200');
    renderer.remove();
    Environment.vpn = before;
  });
});
