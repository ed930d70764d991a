/*
 * Checks how stored geometry becomes a marker, how the points of a selection are gathered, and how
 * choosing a point settles its targets and form. Most tests take one path: prepare builds a
 * package and its panel data, the test fills tables and data, and load then reads them through
 * loadPoints. PointChoice.emit takes the loaded points together with a single point, and the tests
 * look at what it hands on and what it leaves in the data. The action sheet is a stub that returns
 * the answer set beforehand.
 */
import { TestBed } from '@angular/core/testing';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { firstValueFrom } from 'rxjs';
import type { LibraryRecord, TargetRecord } from '@api/records/library.record';
import type { MeasuredValueRecord } from '@api/records/measure.record';
import { hearToasts } from '@testing/toasts';
import { settledMatter } from '../container/matter.rules';
import { newPackage, panelData, point, row, selection } from '../testing';
import { toIMapMarker } from './measure-point';
import { PointChoice } from './point-choice';
import { loadPoints } from './point-loading';

const AREA = { type: 'Feature', geometry: { type: 'Polygon', coordinates: [], options: { progres: 80 } } };

/**
 * load is a function, so loadPoints starts only when a test calls it: rows that are put in the
 * tables after prepare still count.
 */
function prepare(targets: Partial<TargetRecord>[], library?: Partial<LibraryRecord>) {
  const local = newPackage();
  const data = panelData(local, selection(targets, library));
  return { local, data, load: () => firstValueFrom(loadPoints(local, data, data.event.drawing!, 'file', 64)) };
}

describe('toIMapMarker', () => {
  // Plain text has the latitude first, a GeoJSON point the longitude, so [20, -10] is turned round
  // to [-10, 20]. A single area is wrapped in a list. In the last case finishedRate goes
  // unchecked, as toMatchObject compares only the keys that are listed.
  it.each([
    ['-10.5,20', { latlng: [-10.5, 20], dataType: 1 }],
    [JSON.stringify({ geometry: { type: 'Point', coordinates: [20, -10] } }), { latlng: [-10, 20], dataType: 1 }],
    [JSON.stringify(AREA), { dataType: 4, tag: { geometry: [AREA], finishedRate: 80 } }],
    [JSON.stringify([AREA, AREA]), { dataType: 4, tag: { geometry: [AREA, AREA] } }],
  ])('reads %s', (geometry, read) => {
    expect(toIMapMarker()({ id: 'a', uniqueId: '', geometry })).toMatchObject(read);
  });

  it.each([null, '', '{"geometry":', '[]', 'null,null', '{"geometry":{"type":"Point"}}'])('makes no point of %s', (geometry) => {
    expect(toIMapMarker()({ id: 'a', uniqueId: '', geometry })).toBeNull();
  });
});

describe('loadPoints', () => {
  it('lists each point of the selection once, those of this device first', async () => {
    const { local, data, load } = prepare([{}]);
    const { region, library, targets, drawing } = data.event;
    // Group and uniqueId tie a row to the loaded drawing; the rows below vary one or the other.
    const placed = { uniqueId: 'file', geometry: '-1,1', group: local.getLocalGeoGroup(region, library, null, drawing!, 64) };
    const remote = (geomeryPointId: string, more = {}) =>
      ({ geomeryPointId, regionId: 'floor', targetId: 't0', lat: -2, lng: 2, ...more }) as MeasuredValueRecord;
    data.targetValues[0].values.push(row('own', ['1'], { groupIndex: 3, dataType: 2 }), row('old drawing', ['1']));
    data.matter.libraries[0].libraryExtends.push({ geomeryPointId: 'form' });
    // Only a form whose id begins with that of the matter counts. The form of another role brings
    // no point, although its geometry is among the remote rows.
    local.sentForms.replaceInvoke([{ id: `${data.matter.id}-sent form` }, { id: 'other-form of another role' }]);
    local.files.replaceInvoke([{ id: 'photo', uniqueId: 'photo', name: '', group: 'trial-att-floor-t0-photo too few' }]);
    // A value, a form or a photo makes a row show. 'no value' has none of them and is left out;
    // 'old drawing' has a value, but its uniqueId is that of another file.
    local.localGeo.replaceInvoke([
      { ...placed, id: 'own' },
      { ...placed, id: 'form' },
      { ...placed, id: 'photo too few' },
      { ...placed, id: 'no value' },
      { ...placed, id: 'old drawing', uniqueId: 'other' },
    ]);
    local.remoteGeo.replaceInvoke(['sent', 'sent form', 'form of another role'].map((id) => ({ ...placed, id, aliasName: `the ${id}` })));
    local.measureGeo.replaceInvoke([{ ...placed, id: 'preset', group: local.getMeasureGeoGroup(region, library, targets[0], drawing!) }]);
    // The drawing of the selected region 'floor' gives no point of its own, that of 'floor1' does.
    local.drawings.replaceInvoke(
      ['floor', 'floor1'].map((regionId) => ({ ...drawing!, regionId, drawingTypeId: '1', polygon: JSON.stringify([AREA]) })),
    );
    // 'own' is listed from the device already and isn't repeated. 'sent' comes twice but gives one
    // point, with the dataType 2 of its first record. 'nowhere' lacks a latitude and gives none.
    data.remoteValues = [remote('own'), remote('sent', { dataType: 2 }), remote('sent'), remote('nowhere', { lat: null })];
    const { markers, hasGiven } = await load();
    expect(markers.map(({ id, tag }) => [id, tag.point, tag.title])).toEqual([
      ['own', false, '3'],
      ['form', false, ''],
      ['photo too few', false, ''],
      ['sent form', true, ''],
      ['preset', true, ''],
      ['floor1', true, ''],
      ['sent', true, ''],
    ]);
    expect([markers[0].dataType, markers[6].dataType, markers[3].tag.text, hasGiven]).toEqual([2, 2, 'the sent form', true]);
  });

  it('says so where a target lacks its preset points', async () => {
    const said = hearToasts();
    await prepare([{ options: 32 }]).load();
    expect(said).toEqual(['此部位指标暂无预设点位!']);
  });
});

describe('PointChoice', () => {
  let offered: string[];
  let answer: string | undefined;

  beforeEach(() => {
    offered = [];
    // The answer is read at the dismissal, so a test can change it between two calls. offered
    // stays empty as long as no sheet is opened.
    const create = async ({ buttons }: { buttons: { text: string }[] }) => {
      offered = buttons.map(({ text }) => text);
      return { present: async () => undefined, onWillDismiss: async () => ({ data: answer }) };
    };
    TestBed.configureTestingModule({ providers: [{ provide: ActionSheetController, useValue: { create } }] });
  });

  // Giving up completes the stream without a value. The default turns that into null, where
  // firstValueFrom would otherwise reject.
  const choose = (...args: Parameters<PointChoice['emit']>) =>
    firstValueFrom(TestBed.inject(PointChoice).emit(...args), { defaultValue: null });

  it('asks for the category of a point, and narrows targets and form to it', async () => {
    const form = JSON.stringify([{ btype: 1 }, { btype: 1, extend: ['户门'] }, { btype: 1, extend: ['窗'] }, { btype: 2 }]);
    const { local, data, load } = prepare([{ formula: 512, extend: '户门' }, { formula: 512 }], { form });
    const points = await load();
    // Undefined is a sheet that was closed without a choice. 户门 is offered for the first target
    // and 其它 for the one without a category; 窗 occurs only in the form and isn't offered.
    answer = undefined;
    expect(await choose(points, point('a'))).toBeNull();
    expect(offered).toEqual(['户门', '其它', '取消']);

    answer = '户门';
    await choose(points, point('a'));
    expect(data.targetValues.map(({ targetId }) => targetId)).toEqual(['t0']);
    // Two of the four fields remain, which fits the one without a category and the one for 户门.
    expect(data.matter.libraries[0].libraryExtends).toMatchObject([{ geomeryPointId: 'a', aliasName: '户门', fields: { length: 2 } }]);
    expect(await firstValueFrom(local.localGeo.get('a'))).toMatchObject({ extend: '户门' });

    // The form remembers the answer for a point that is loaded anew.
    answer = '其它';
    // From here on the stub would answer 其它, so the 户门 of the first point can only come from what
    // was kept.
    await choose(points, point('b'));
    expect((await choose(points, point('a')))!.marker!.tag.extend).toBe('户门');
  });

  it.each([
    [undefined, 1],
    ['12a', 1],
    [' -3', 1],
    ['.5', 0],
  ])('hands on a point with the extend %s with %s target', async (extend, count) => {
    // The target has a category only where the point has an extend. '12a' and ' -3' keep that
    // target and '.5' loses it, in line with parseInt, which reads 12, -3 and NaN. No case opens
    // the sheet.
    const points = await prepare([{ formula: 512, extend: extend && '户门' }]).load();
    expect([(await choose(points, point('a', extend)))!.targetValues.length, offered]).toEqual([count, []]);
  });

  it('goes on with the form that was sent, whatever the library proposes, but not with its category', async () => {
    const form = JSON.stringify([
      { name: '材料', value: '聚氨酯' },
      { name: '长' },
      { name: '宽', value: '1' },
      { name: '层数', value: '2' },
    ]);
    const { local, data, load } = prepare([{}], { form });
    const fields = [
      { name: '材料', value: '聚合物水泥' },
      { name: '长', value: '2' },
      { name: '宽', value: '' },
    ];
    local.sentForms.replaceInvoke([{ id: `${data.matter.id}-a`, name: '301室', aliasName: '户门', fields }]);
    const { libExtend, marker } = (await choose(await load(), point('a')))!;
    // A value that was sent wins even when it is empty: 宽 stays '' against the proposed '1'. 层数
    // wasn't sent and takes the '2' of the library.
    expect([libExtend!.name, libExtend!.fields!.map(({ value }) => value)]).toEqual(['301室', ['聚合物水泥', '2', '', '2']]);
    expect(marker!.tag.extend).toBeUndefined();
    expect(settledMatter(data, false).libraries).toEqual([]);
    // Until a value is changed the proposed form doesn't count as settled. The change is made on
    // what emit handed out, so that must share its fields with the data.
    libExtend!.fields![1].value = '3';
    expect(settledMatter(data, false).libraries[0].libraryExtends).toEqual([{ ...libExtend, isProposed: false }]);
  });

  it("takes the server's form where there is one, and goes without a form that can't be read", async () => {
    const { local, data, load } = prepare([{}], { form: '{' });
    local.remoteLibraryExtend.replaceInvoke([{ geomeryPointId: 'sent', finishedRate: 40 }]);
    const points = await load();
    expect((await choose(points, point('sent')))!.libExtend).toMatchObject({ online: '1', finishedRate: 40 });
    expect((await choose(points, point('a')))!.libExtend).toEqual({ name: '', geomeryPointId: 'a', type: 1 });
    // The bare form is handed on, but the matter doesn't take it up.
    expect(data.matter.libraries[0].libraryExtends).toEqual([]);
  });
});
