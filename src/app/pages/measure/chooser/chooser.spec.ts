/*
 * Tests the chooser through its rendered page, with both the three-tab and the four-tab component.
 * `open` builds a package on a fake station, replaces its table reads with fixed rows, creates the
 * component and returns helpers that tap by visible text and read back tabs, rows and confirmed
 * choices. Time is faked, because the chooser waits before it loads and before it closes. After
 * each tap `settle` runs the clock on, so a test can check the page right away.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import type { LibraryRecord } from '@api/records/library.record';
import type { RegionDrawingRecord, RegionRecord } from '@api/records/region.record';
import { CoreModule } from '@core/start-up';
import { LocalMeasure } from '@offline/measure/local-measure';
import { FakeStation } from '@testing/fake-station';
import { hearToasts } from '@testing/toasts';
import { Chooser } from './chooser';
import { MeasureBatchsSelect1Component } from './measure-batchs-select-1.component';
import { MeasureBatchsSelectComponent } from './measure-batchs-select.component';
import type { MeasureSelectionEvent } from './selection';

/**
 * Without further arguments `children` is an empty list, which makes the region a leaf: choosing
 * it leads on to the next tab.
 */
const region = (id: string, name: string, regionType: number, ...children: RegionRecord[]) => ({ id, name, regionType, children });
/**
 * The category is the id without its last character: C01 belongs to C0, which is 土建, and X1 to X,
 * which no category has.
 */
const library = (id: string, name: string, ...targets: string[]): LibraryRecord => {
  return {
    id,
    name,
    type: 1,
    categoryId: id.slice(0, -1),
    drawingTypesId: 1,
    targets: targets.map((one) => ({ id: one, name: one, formula: 2 })),
  };
};
/**
 * The id tells region and type, so an expected B1/2 means the drawing of region B1 with type 2.
 */
const drawing = (regionId: string, drawingTypeId: number): RegionDrawingRecord => {
  return { regionId, drawingTypeId, drawingId: `${regionId}/${drawingTypeId}` };
};

/**
 * The region types are separate bits (4, 64, 256), as the chooser tests them against a mask. 空库
 * has no targets, and 全部 is the only root category, so the rows are expected to begin below it.
 */
const TABLES = {
  regions: [
    region('B', '1号楼', 4, region('B1', '1层', 64, region('B11', '101室', 256)), region('B2', '2层', 64), region('B3', '3层', 64)),
  ],
  sections: [] as object[],
  categories: [{ id: 'C', name: '全部', children: ['土建', '装修'].map((name, index) => ({ id: `C${index}`, name })) }] as object[],
  libraries: [library('C01', '墙面', '平整度', '垂直度'), library('C11', '地面', '高低差'), library('C12', '空库'), library('X1', '无类')],
  drawings: [] as RegionDrawingRecord[],
};

interface Setting {
  tables?: Partial<typeof TABLES>;
  inputs?: object;
  /**
   * Runs after the tables are faked and before the component gets the package.
   */
  prepare?: (local: LocalMeasure) => void;
}

async function open(type: Type<Chooser>, { tables, inputs, prepare }: Setting = {}) {
  const local = new LocalMeasure(new FakeStation().api, 'E', 'P', 1, 'test', 1, 1);
  // The rows are copied for each chooser, so that a change to them can't leak into the next test
  // through `TABLES`.
  const rows = structuredClone({ ...TABLES, ...tables });
  for (const [name, list] of Object.entries(rows)) {
    // The categories hang under `libraries`, while the other tables are direct members of the
    // package.
    vi.spyOn(name === 'categories' ? local.libraries.categories : (local as any)[name], 'findAll').mockReturnValue(of(list));
  }
  prepare?.(local);
  const fixture = TestBed.createComponent(type);
  // `local` is a required input, so it has to be set before the first change detection.
  for (const [name, value] of Object.entries({ local, ...inputs })) fixture.componentRef.setInput(name, value);
  const confirmed: MeasureSelectionEvent[] = [];
  // Subscribed before anything runs, since a chooser with `init` confirms without a tap.
  fixture.componentInstance.selected.subscribe((event) => confirmed.push(event));

  const find = (selector: string) => [...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>(selector)];
  const texts = (selector: string) => find(selector).map((one) => one.textContent.trim());
  const ROWS = 'section:not([hidden]) select-tree:not([hidden]) select-item';
  const settle = async () => {
    // Three rounds of 500 ms: the first reaches the load, the second covers the 350 ms before
    // closing, and the third renders the folded panel.
    for (let round = 0; round < 3; round++) {
      fixture.changeDetectorRef.markForCheck();
      fixture.detectChanges();
      await vi.advanceTimersByTimeAsync(500);
    }
  };
  await settle();
  return {
    confirmed,
    // Gives one string per confirmed choice: the region path, the library and the targets, joined
    // by spaces.
    chosen: () => confirmed.map((event) => [...event.regionPath, event.library, ...event.targets].map(({ name }) => name).join(' ')),
    tabs: () => texts('nav button'),
    openTab: () => texts('nav [aria-expanded=true]')[0],
    rows: () => texts(ROWS),
    async tap(...names: string[]) {
      for (const name of names) {
        // Rows are searched before tabs and buttons, so a row wins where a tab has the same text.
        // A text that isn't on the page makes the tap throw.
        [...find(ROWS), ...find('nav button, ion-button')].find((one) => one.textContent.trim() === name)!.click();
        await settle();
      }
    },
  };
}

const WALL = ['1号楼', '2层', '土建', '墙面', '平整度', '确认选择'];

beforeAll(() => CoreModule.forRoot());
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

describe('the chooser with three tabs', () => {
  const three = (setting?: Setting) => open(MeasureBatchsSelectComponent, setting);

  it('leads from tab to tab, and past a category that leaves no choice', async () => {
    const chooser = await three();
    expect(chooser.tabs()).toEqual(['部位', '分项', '分项指标']);
    await chooser.tap('1号楼', '2层');
    expect(chooser.rows()).toEqual(['土建', '装修']);
    await chooser.tap('土建', '墙面', '垂直度', '平整度', '确认选择');
    // The targets come in the order of the list, although 垂直度 was tapped first.
    expect(chooser.chosen()).toEqual(['1号楼 2层 墙面 平整度 垂直度']);
    expect([chooser.tabs(), chooser.rows()]).toEqual([['1号楼2层', '墙面', '平整度,垂直度'], []]);
  });

  it('keeps library and targets for a region of the same type, and drops them for another type', async () => {
    const chooser = await three();
    // 2层 and 3层 both have type 64, so the library stays. 101室 has type 256, and choosing it drops
    // library and targets.
    await chooser.tap(...WALL, '1号楼2层', '3层', '确认选择');
    expect(chooser.chosen()[1]).toBe('1号楼 3层 墙面 平整度');
    await chooser.tap('1号楼3层', '1层', '101室');
    expect([chooser.openTab(), chooser.tabs()[2], chooser.rows()]).toEqual(['分项', '分项指标', ['土建', '装修']]);
  });

  it('asks for the library again under a business, unless the package keeps it', async () => {
    for (const [changeCategries, tab] of [
      [true, '墙面'],
      [false, '1号楼3层'],
    ] as const) {
      const chooser = await three({ inputs: { bid: 'plan' }, prepare: ({ config }) => Object.assign(config, { changeCategries }) });
      await chooser.tap(...WALL, '1号楼2层', '3层');
      // The open tab is known by its label: 墙面 is the library tab with its library still chosen,
      // 1号楼3层 the region tab that was never left.
      expect(chooser.openTab()).toBe(tab);
    }
  });

  it('opens the first tab that lacks its answer, and confirms nothing without targets', async () => {
    const chooser = await three();
    // The region tab is open from the start, so this tap folds the panel.
    await chooser.tap('部位');
    expect(chooser.rows()).toEqual([]);
    await chooser.tap('分项指标', '1号楼', '分项指标');
    expect(chooser.openTab()).toBe('分项');
    // The second tap on 平整度 takes the target back. The confirm in the region tab then leads to the
    // targets instead of closing.
    await chooser.tap('土建', '墙面', '平整度', '平整度', '1号楼', '确认选择');
    expect([chooser.openTab(), chooser.confirmed]).toEqual(['分项指标', []]);
  });

  it('takes all targets where the package has no tab for them, and never a library without any', async () => {
    const prepare = ({ libraries, libraryCategoryCtrl }: LocalMeasure) => {
      libraries.name = '';
      // Makes 空库 visible, so that it can be tapped and its confirm shown to have no effect.
      libraryCategoryCtrl.isVisible = () => true;
    };
    const chooser = await three({ prepare });
    await chooser.tap('1号楼', '2层', '装修', '空库', '确认选择', '土建', '墙面', '确认选择');
    expect([chooser.tabs(), chooser.chosen()]).toEqual([['1号楼2层', '墙面'], ['1号楼 2层 墙面 平整度 垂直度']]);
  });

  it('refuses a region that the package does not measure, and a change during an entry that must be complete', async () => {
    const toasts = hearToasts();
    // 1号楼 has type 4, which lies outside the mask 256: 4 & ~256 is 4. It can be tapped, but
    // confirming it only gives the message.
    const narrow = await three({ prepare: (local) => (local.canRegionType = 256) });
    await narrow.tap('1号楼', '分项', '土建', '墙面', '平整度', '确认选择');
    const busy = await three({ inputs: { working: true }, prepare: (local) => (local.checkfull = true) });
    await busy.tap('部位');
    expect([narrow.confirmed, busy.openTab()]).toEqual([[], '部位']);
    expect(toasts).toEqual(['所选择部位不能被使用', '当前录入未完成，请返回或完成后切换！']);
  });
});

describe('the chooser with four tabs', () => {
  it('asks for the category in a tab of its own', async () => {
    const chooser = await open(MeasureBatchsSelect1Component);
    await chooser.tap('1号楼', '2层', '确认选择');
    expect(chooser.openTab()).toBe('分类');
    await chooser.tap('装修');
    // 空库 belongs to 装修 too, but is not offered because it has no targets.
    expect(chooser.rows()).toEqual(['地面']);
    await chooser.tap('地面', '高低差', '确认选择');
    expect([chooser.tabs(), chooser.chosen()]).toEqual([['1号楼2层', '装修', '地面', '高低差'], ['1号楼 2层 地面 高低差']]);
  });

  it('reaches the libraries of a package without categories', async () => {
    const chooser = await open(MeasureBatchsSelect1Component, { tables: { categories: [] } });
    await chooser.tap('1号楼', '2层', '地面', '地面', '高低差', '确认选择');
    expect(chooser.chosen()).toEqual(['1号楼 2层 地面 高低差']);
  });
});

describe.each<[string, Type<Chooser>, number]>([
  ['three tabs', MeasureBatchsSelectComponent, 0],
  ['four tabs', MeasureBatchsSelect1Component, 1],
])('a given choice, with %s', (_, type, variant) => {
  // No targets are given, so the chooser takes all those of the library.
  const init = { regionId: 'B11', libraryId: 'C01' };

  it('is found through the sections, confirmed once, and can be gone on from', async () => {
    const sections = [{ id: 'S', sectionName: '一标段', regions: [{ regionId: 'B' }] }];
    const chooser = await open(type, { tables: { sections }, inputs: { init } });
    // The given choice has already closed the panel, and this tap on the region tab opens it again
    // without a second confirmation.
    await chooser.tap('一标段1号楼1层101室');
    expect(chooser.chosen()).toEqual(['一标段 1号楼 1层 101室 墙面 平整度 垂直度']);
    expect(chooser.rows()).toEqual(['一标段', '1号楼', '1层', '2层', '3层', '101室']);
  });

  it('confirms nothing where its ids match nothing', async () => {
    // An unknown region ends the start before the library is looked up, an unknown library after
    // it. Both must leave rows to choose from.
    for (const unknown of [{ regionId: 'Z' }, { libraryId: 'C09' }]) {
      const chooser = await open(type, { inputs: { init: { ...init, ...unknown } } });
      expect(chooser.confirmed).toEqual([]);
      expect(chooser.rows()).not.toEqual([]);
    }
  });

  // Each pair holds the expected id for three and for four tabs. The libraries have drawing type
  // 1. In the second case B1/1 beats the nearer B11/2, as the type counts before the region. With
  // only type 2 on the path, three tabs take the nearest drawing and four take none. B2 is not on
  // the path to B11, so its drawing is passed over.
  it.each([
    [[drawing('B', 1), drawing('B11', 1)], {}, ['B11/1', 'B11/1']],
    [[drawing('B11', 2), drawing('B1', 1)], {}, ['B1/1', 'B1/1']],
    [[drawing('B1', 2), drawing('B11', 2)], {}, ['B11/2', undefined]],
    [[drawing('B2', 1), drawing('B', 2)], {}, ['B/2', undefined]],
    [[drawing('B11', 1)], { drawingId: 'fixed' }, ['fixed', 'fixed']],
  ])('gets the drawing that fits best (%#)', async (drawings, inputs, expected) => {
    const { confirmed } = await open(type, { tables: { drawings }, inputs: { init, ...inputs } });
    expect(confirmed[0].drawing?.drawingId).toBe(expected[variant]);
  });
});
