import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { ModalController } from '@ionic/angular';
import { AlertController } from '@ionic/angular/alert-controller';
import { EMPTY, Observable, defer, finalize, throwError } from 'rxjs';
import type { MatterRecord } from '@api/records/batch.record';
import type { GeometryRecord } from '@api/records/geometry.record';
import type { LibraryRecord, TargetRecord } from '@api/records/library.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { Overlays } from '@core/overlays';
import { MapMarkersComponent } from '@shared/maps';
import { prepareMaps } from '@shared/maps/testing';
import { Pickers } from '@shared/pickers';
import { hearToasts } from '@testing/toasts';
import { MeasureBatchsCamera2Page } from '../findings/measure-batchs-camera2.page';
import { newPackage, panelData, row, selection } from '../testing';
import { MeasureBatchsInputComponent } from '../values/measure-batchs-input.component';
import { MeasureBatchsMapComponent } from './measure-batchs-map.component';

describe('MeasureBatchsMapComponent', () => {
  let indicators: number;
  let answers: string[];
  let said: string[];
  /** The page of the camera point that was tapped last. */
  let record: MeasureBatchsCamera2Page;

  beforeEach(() => {
    vi.useFakeTimers();
    prepareMaps();
    [indicators, answers, said] = [0, [], hearToasts()];
    // The count rises on subscription and falls on completion, error or unsubscription, so a final
    // 0 shows that no indicator was left open.
    const showWhile = (work: Observable<unknown>) => defer(() => (indicators++, work)).pipe(finalize(() => indicators--));
    // Each dialog that is dismissed takes the next role from `answers`; with none left its role is
    // undefined.
    const create = async () => ({ present: async () => undefined, onDidDismiss: async () => ({ role: answers.shift() }) });
    // The camera page is made without being rendered: it gets its fields and its `ngOnInit`, and
    // the test then confirms it by calling `sure` on `record`.
    const open = (_page: unknown, fields: object) => {
      record = TestBed.runInInjectionContext(() => new MeasureBatchsCamera2Page());
      Object.assign(record, fields).ngOnInit();
      return EMPTY;
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: AuthService, useValue: { getRoleType: () => 64 } },
        { provide: Overlays, useValue: { showWhile } },
        { provide: Pickers, useValue: { open } },
        { provide: ModalController, useValue: { dismiss: vi.fn() } },
        { provide: AlertController, useValue: { create } },
      ],
    });
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  function prepare(targets: Partial<TargetRecord>[], library?: Partial<LibraryRecord>) {
    const local = newPackage();
    const data = panelData(local, selection(targets, library));
    const fixture = TestBed.createComponent(MeasureBatchsMapComponent);
    const panel = fixture.componentInstance;
    const child = <T>(type: new (...args: never[]) => T) => fixture.debugElement.query(By.directive(type)).injector.get(type);
    const sheet = () => child(MapMarkersComponent).map!;
    const stored: GeometryRecord[] = [];
    local.drawings.files.replaceInvoke([{ id: 'plan', uniqueId: 'file', group: '', name: '' }]);
    // The expectations read this array for what the table holds, so it has to be the very array
    // that the table goes on writing to.
    local.localGeo.replaceInvoke(stored);
    fixture.componentRef.setInput('local', local);

    // Thirty rounds of 25 ms make 750 ms of fake time. Each round runs change detection and lets
    // promises and timers proceed, so work that needs several renderings in turn can finish.
    const settle = async () => {
      for (let step = 0; step < 30; step++) {
        fixture.changeDetectorRef.markForCheck();
        fixture.detectChanges();
        await vi.advanceTimersByTimeAsync(25);
      }
    };
    return {
      local,
      data,
      panel,
      stored,
      sheet,
      settle,
      element: fixture.nativeElement as HTMLElement,
      /** @param success whether the picture loads; null where none is waited for */
      async show(shown = data, success: boolean | null = true) {
        fixture.componentRef.setInput('data', shown);
        await settle();
        // Fired only after a first `settle`, because the sheet's map doesn't exist before the
        // component has rendered.
        if (success !== null) sheet().map.fire('sheet:load', { success });
        await settle();
      },
      async tap(lat: number, lng: number) {
        sheet().map.fire('click', { latlng: { lat, lng } });
        await settle();
      },
      /** "!" is 确定. */
      async type(keys: string) {
        // The keypad reports 确定 as null, so "1!" is the digit 1 followed by a confirmation.
        for (const key of keys) child(MeasureBatchsInputComponent).onKey(key === '!' ? null : key);
        await settle();
      },
    };
  }

  it('colours the other points of a group anew, and clears away a point that is left empty', async () => {
    const { panel, show, tap, type, stored } = prepare([{ formula: 4, singleGroup: 3, warpOperate: 2, warpValue: '3' }]);
    await show();
    panel.work.setToolbar('pie');
    await tap(-50, 50);
    await type('1!');
    expect(panel.markers.map(({ layer }) => layer)).toEqual(['green']);
    // Nothing is typed here, so the next tap clears this point away: it is missing from the
    // markers and from `stored` below.
    await tap(-150, 50);
    await tap(-100, 50);
    await type('9');
    // The point in hand has no colour yet, although 9 is already typed. Confirming it colours both
    // points of the group yellow, also the one that was green with its value of 1.
    expect(panel.markers.map(({ layer }) => layer)).toEqual(['green', undefined]);
    await type('!');
    expect(panel.markers.map(({ layer }) => layer)).toEqual(['yellow', 'yellow']);
    expect(stored.map(({ geometry }) => geometry)).toEqual(['-50,50', '-100,50']);
  });

  it('gives a point its body when it first comes out of its cluster', async () => {
    const { data, panel, show, tap, type, sheet, settle, element } = prepare([{ formula: 2, warpOperate: 2, warpValue: '3' }]);
    await show();
    panel.work.setToolbar('pie');
    for (const lng of [50, 52]) {
      await tap(-50, lng);
      await type('9!');
    }
    // At zoom 1 the two points, 2 units apart, merge into one cluster; at zoom 5 they stand apart.
    sheet().map.setView([-50, 51], 1, { animate: false });
    // A copy, since an input set to the same object would count as unchanged and load nothing.
    await show({ ...data }, null);
    expect([panel.markers.length, element.querySelectorAll('.marker').length]).toEqual([2, 0]);
    sheet().map.setView([-50, 51], 5, { animate: false });
    await settle();
    expect(element.querySelectorAll('[map-markers] .marker.yellow')).toHaveLength(2);
  });

  it.each([false, true])('keeps the values of other targets, and their place, at a point left empty (full check: %s)', async (full) => {
    const { local, data, panel, show, tap, stored, settle } = prepare([{ formula: 4 }]);
    local.checkfull = full;
    await show();
    panel.work.setToolbar('pie');
    await tap(-50, 50);
    const other = local.newTargetValue(data.matter.libraries[0], data.event.region, 'other');
    // This target belongs to the same library but is not among the chosen ones, and its row refers
    // to the point that was just placed.
    other.values.push(row(panel.markers[0].id, ['1']));
    panel.work.inputsComplete();
    await settle();
    // The point leaves the drawing, but its stored place remains because the row of the other
    // target still needs it.
    expect([panel.markers.length, stored.length, other.values.length]).toEqual([0, 1, 1]);
  });

  it('lets no point be left unfinished where the package checks in full', async () => {
    const { local, panel, show, tap, type, stored, settle } = prepare([{ formula: 2 }, { formula: 2 }]);
    local.checkfull = true;
    await show();
    panel.work.setToolbar('pie');
    await tap(-10, 10);
    await tap(-50, 50);
    // Only the first of the two targets gets a value, which leaves the point unfinished.
    await type('1');
    // Used up in order: "cancel" answers the tap at -90, which then places no point, and
    // "destructive" answers `inputsComplete`, which removes the unfinished one.
    answers = ['cancel', 'destructive'];
    await tap(-90, 90);
    expect(stored.map(({ geometry }) => geometry)).toEqual(['-50,50']);
    panel.work.inputsComplete();
    await settle();
    expect([stored, panel.markers, panel.work.marker]).toEqual([[], [], undefined]);
  });

  it('keeps nothing of a camera record that the device has refused', async () => {
    const { local, panel, show, tap, settle } = prepare([{ formula: 2 }]);
    const confirm = async (description: string, isFull: boolean) => {
      const write = vi.spyOn(CoreService.File, 'replaceText');
      // Makes writes of text fail as on a full device; `mockRestore` lets them through again.
      if (isFull) write.mockRejectedValue(new Error('full'));
      Object.assign(record, { description }).sure();
      await settle();
      write.mockRestore();
      // Ten seconds with a working device give the tables time for another try, which must not
      // bring the refused record back.
      await vi.advanceTimersByTimeAsync(10_000);
    };
    // Reads the file and not the table in memory, so it shows what would survive a restart. A file
    // that was never written counts as an empty list.
    const onFile = async ({ table }: { table: string }) => JSON.parse((await CoreService.File.readText('data', `${table}.bin`)) ?? '[]');
    const kept = async () => ({
      shown: panel.markers.length,
      places: (await onFile(local.localGeo)).length,
      records: ((await onFile(local.matters)) as MatterRecord[]).flatMap(({ libraries }) =>
        libraries[0].targets[0].values.map((one) => one.description),
      ),
    });
    await show();
    panel.work.setToolbar('camera');
    await tap(-50, 50);
    await confirm('空鼓', true);
    expect(await kept()).toEqual({ shown: 0, places: 0, records: [] });
    // The same page is confirmed a second time, so a refusal must leave it able to store the
    // record later.
    await confirm('空鼓', false);
    expect(await kept()).toEqual({ shown: 1, places: 1, records: ['空鼓'] });

    panel.work.operateClick(panel.markers[0]);
    // A refused change to an existing record has to bring back the old description, and not remove
    // the record.
    await confirm('开裂', true);
    expect(await kept()).toEqual({ shown: 1, places: 1, records: ['空鼓'] });
  });

  it('takes the picture and the tools away where the next selection has no drawing', async () => {
    const { data, panel, show, tap, stored, element, sheet } = prepare([{ formula: 2 }]);
    // Two ways to have no drawing: none is set for the selection, or the one that is set has no
    // file. Each round first shows a good picture, so that there is something to take away.
    for (const drawing of [undefined, { regionId: '', drawingId: 'lost' }]) {
      await show({ ...data });
      panel.work.setToolbar('pie');
      await show({ ...data, event: { ...data.event, drawing } }, null);
      await tap(-50, 50);
      expect([sheet().uri, element.querySelector('.tool'), stored, indicators]).toEqual(['', null, [], 0]);
    }
    // One message for each round, in the order of the loop.
    expect(said).toEqual(['所选择部位与指标未配置图纸', '加载图纸失败，请联系管理员重新配置此图纸并刷新离线数据！']);
  });

  it("says so and closes the indicator when the picture fails, and when a table can't be read", async () => {
    const { local, data, show } = prepare([{ formula: 2 }]);
    await show(data, false);
    expect([indicators, said]).toEqual([0, ['加载图纸失败']]);
    // The picture's failure and the table's failure take different paths: the first comes with the
    // load event, the second ends the loading with an error.
    vi.spyOn(local.geo, 'findAll').mockReturnValue(throwError(() => new Error('unreadable')));
    await show({ ...data }, null);
    expect([indicators, said]).toEqual([0, ['加载图纸失败', '加载失败']]);
  });

  it('labels a shape with its finished share and its targets that are done', async () => {
    const { local, data, show, element, settle } = prepare([{ formula: 512 }, { formula: 512 }, { formula: 512 }]);
    const area = (progres?: number) => ({
      type: 'Feature',
      geometry: {
        type: 'LineString',
        coordinates: [
          [0, 0],
          [9, -9],
        ],
        options: { progres },
      },
    });
    const part = (regionId: string, polygon: object) => ({
      regionId,
      drawingId: 'plan',
      drawingTypeId: 1,
      polygon: JSON.stringify(polygon),
    });
    // Only the first area of floor1 has a share, so one label is expected. The other area and
    // floor2 have none, and floor3 has an empty geometry.
    local.drawings.replaceInvoke([part('floor1', [area(80), area()]), part('floor2', area()), part('floor3', { geometry: {} })]);
    // Two of the three targets get a row at floor1, hence "2/3" in the label.
    for (const { values } of data.targetValues.slice(0, 2)) values.push(row('floor1', []));
    const labels = () => [...element.querySelectorAll('.marker-rate')].map(({ textContent }) => textContent);
    await show();
    expect([labels(), element.querySelector('.tool')]).toEqual([['80%(2/3)'], null]);
    local.config.reate = false;
    // The event alone must take the labels away, without new panel data.
    CoreService.events.emit('measure:batchs:map:rate', {});
    await settle();
    expect(labels()).toEqual([]);
  });

  it('takes values at a drawn line, which moves as a whole', async () => {
    const { data, panel, show, sheet, settle, type, stored } = prepare([{ formula: 2 }]);
    await show();
    // Fires the event with a finished line, as the drawing tool would after the user's last tap.
    const layer = sheet().library.polyline([
      [-10, 10],
      [-30, 30],
    ]);
    panel.work.setToolbar('line');
    sheet().map.fire('draw:created', { layer });
    await settle();
    await type('1!');
    layer
      .setLatLngs([
        [-10, 50],
        [-30, 70],
      ])
      .fire('dragend');
    await settle();
    // The values sit at the middle of the moved line: latitudes -10 and -30 give -20, longitudes
    // 50 and 70 give 60.
    expect(data.targetValues[0].values).toMatchObject([{ values: ['1'], lat: '-20', lng: '60' }]);
    // Stored coordinates have the longitude first, so latitude -10 and longitude 50 read [50,
    // -10].
    expect(JSON.parse(stored[0].geometry!).geometry.coordinates[0]).toEqual([50, -10]);
  });
});
