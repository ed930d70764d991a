/*
 * Checks how remarks, photos and camera findings reach the matter, and above all that a failed
 * store leaves no trace. The strips are rendered with the photo service, the pickers and the files
 * client replaced by mocks, while their files come from a test package. The finding page is only
 * constructed and driven by hand, so its template and child components don't exist. Many checks
 * compare the matter's own rows before and after 确定, since a row that stands there is what gets
 * stored.
 */
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular';
import { EMPTY, firstValueFrom, of, throwError } from 'rxjs';
import { FilesApi } from '@api/clients/files.api';
import type { FileRecord } from '@api/records/file.record';
import type { RegionPartnerRecord } from '@api/records/region.record';
import { CoreService } from '@core/core.service';
import { SAVE_FAILED } from '@core/messages';
import { PhotoService } from '@shared/photos';
import { Pickers } from '@shared/pickers';
import { hearToasts } from '@testing/toasts';
import { newPackage, panelData, row, selection } from '../testing';
import { CameraNoteComponent } from './camera-note.component';
import { CameraPiclenComponent } from './camera-piclen.component';
import { MeasureBatchsCamera2Page } from './measure-batchs-camera2.page';
import { remarkIn, withNote } from './note-text';
import type { NoteComponent } from './note.component';

// A JSON object keeps its other keys, here sel and own. 12 parses but is no object, so it gives
// way to a new one, while text that is no JSON stays as it is and the remark is not taken up.
it.each([
  [undefined, '{"remark":"新"}', ''],
  ['{"sel":"开裂","remark":"旧","own":1}', '{"sel":"开裂","remark":"新","own":1}', '旧'],
  ['12', '{"remark":"新"}', ''],
  ['未录入', '未录入', ''],
])('a remark makes of the description %s %s', (before, after, remark) => {
  expect([remarkIn(before), withNote(before, { remark: '新' })]).toEqual([remark, after]);
});

describe('a photo strip', () => {
  const photo = (id: string, more: Partial<FileRecord> = {}): FileRecord => ({ id, uniqueId: id, group: 'G', name: 'a.jpg', ...more });
  const photos = { getPhoto: vi.fn(() => EMPTY), viewPhoto: vi.fn() };
  const pickers = { open: vi.fn(() => EMPTY) };
  const filesApi = { _delete: vi.fn() };

  beforeEach(() => {
    vi.clearAllMocks();
    TestBed.overrideProvider(PhotoService, { useValue: photos });
    TestBed.overrideProvider(Pickers, { useValue: pickers });
    TestBed.overrideProvider(FilesApi, { useValue: filesApi });
  });

  // Resolves only after the group's files have been queried, so that the strip knows its photos
  // before a test looks at them. The returned set changes inputs later in the same way.
  function show(type: typeof CameraNoteComponent | typeof CameraPiclenComponent, rows: FileRecord[], inputs: object = {}) {
    const local = newPackage();
    local.serverFiles.replaceInvoke(rows);
    const fixture = TestBed.createComponent<CameraNoteComponent | CameraPiclenComponent>(type);
    const set = async (values: object) => {
      for (const [name, value] of Object.entries(values)) fixture.componentRef.setInput(name, value);
      fixture.detectChanges();
      await firstValueFrom(local.files.query('G'));
    };
    // Only the marked strip has an item, and it is required there. For the other one this is
    // false, which spreads to nothing.
    const item = type === CameraNoteComponent && { item: { target: {}, value: row('p', []) } };
    return set({ local, group: 'G', ...item, ...inputs }).then(() => ({ strip: fixture.componentInstance, set }));
  }

  // The first three strips must stay quiet: the marked one is set from the start, the other two
  // have a photo already. The two after them have none, and each opens its own camera exactly
  // once.
  it('opens the camera by itself when a row without photos fails', async () => {
    await show(CameraNoteComponent, [], { autoTake: true });
    await show(CameraPiclenComponent, [photo('old')], { autoTake: true });
    await (await show(CameraNoteComponent, [photo('old')])).set({ autoTake: true });
    expect([pickers.open.mock.calls, photos.getPhoto.mock.calls]).toEqual([[], []]);

    await (await show(CameraNoteComponent, [])).set({ autoTake: true });
    await show(CameraPiclenComponent, [], { autoTake: true });
    for (const camera of [pickers.open, photos.getPhoto]) expect(camera).toHaveBeenCalledOnce();
  });

  it.each([
    ['of this device', false],
    ['of the station, which is not sent again', true],
  ])('takes back a remark that the device has refused, on a row %s', async (_, isOnlyShown) => {
    const value = row('p', ['1'], { description: '{"remark":"旧"}' });
    const data = panelData(newPackage(), selection([{}]));
    // A row of this device stands in the matter beforehand, so the undo must leave it there. One
    // of the station is brought in by the remark and has to go out again.
    if (!isOnlyShown) data.targetValues[0].values.push(value);
    const { strip } = await show(CameraNoteComponent, [], {
      data,
      item: { target: data.event.targets[0], value, values: [value], isOnlyShown },
    });
    const full = vi.spyOn(CoreService.File, 'replaceText').mockRejectedValue(new Error('full'));
    // Clearing the mocks before each test forgets calls but keeps implementations, so without
    // this, later tests would fail to write as well.
    onTestFinished(() => full.mockRestore());
    (strip as CameraNoteComponent).editRemark();
    // Calls store as the note page would, since the mocked picker opens nothing.
    const [, { store }] = pickers.open.mock.lastCall as unknown as [unknown, NoteComponent];
    await expect(firstValueFrom(store('新'))).rejects.toThrow('could not be saved');
    expect([remarkIn(value.description), data.targetValues[0].values]).toEqual(['旧', isOnlyShown ? [] : [value]]);
  });

  it('captions a photo with its questions, and lists one of the server until that has deleted it', async () => {
    const toasts = hearToasts();
    const { strip } = await show(CameraNoteComponent, [photo('old', { url: '/api/v2/files/old', description: '空鼓<br />开裂' })]);
    strip.view();
    const [items, , , remove] = photos.viewPhoto.mock.calls[0];
    expect(items).toMatchObject([{ alt: '空鼓；开裂' }]);

    // The first deletion fails and the second succeeds, so the photo must outlast the first.
    filesApi._delete.mockReturnValueOnce(throwError(() => 'offline')).mockReturnValueOnce(of(true));
    remove(0);
    expect([toasts, strip.photos.length]).toEqual([['删除失败!'], 1]);
    remove(0);
    await vi.waitFor(() => expect(strip.photos).toEqual([]));
  });
});

describe('the record of a camera point', () => {
  // An empty string is a prefix of every id, so it has to be skipped like null, or elsewhere would
  // be offered too. The other two match by prefix in either direction.
  const UNITS: RegionPartnerRecord[] = [
    { id: 'elsewhere', name: '别处', regions: ['roof', '', null] },
    { id: 'around', name: '总包', regions: ['flo'] },
    { id: 'inside', name: '分包', regions: ['floor-room'] },
  ];

  // The rows are what the matter holds on the device; each further argument is a record of the
  // station, of this matter unless it says otherwise. The injection context is needed because the
  // page's fields use viewChild, and ngOnInit runs by hand once the inputs are assigned.
  async function open(units: RegionPartnerRecord[], rows: ReturnType<typeof row>[] = [], ...sent: object[]) {
    const dismiss = vi.fn();
    TestBed.overrideProvider(ModalController, { useValue: { dismiss } });
    const local = newPackage();
    local.regionPartner.replaceInvoke(units);
    const data = panelData(local, selection([{}, {}]));
    data.targetValues[0].values.push(...rows);
    data.remoteValues = sent.map((told) => ({ ...row('p', [], { dataType: 2, matterId: data.matter.id }), ...told }));
    const store = vi.fn(() => of(null));
    const page = TestBed.runInInjectionContext(() => new MeasureBatchsCamera2Page());
    Object.assign(page, { local, data, store, marker: { id: 'p', drawingId: 'plan', latlng: [-1.5, 2] } }).ngOnInit();
    // The units arrive asynchronously, and the proposed one is known only after that.
    await firstValueFrom(local.regionPartner.findAll());
    return { page, store, dismiss, rows: data.targetValues[0].values };
  }

  it('joins the matter on 确定, once, however often storing fails', async () => {
    const { page, store, dismiss, rows } = await open([]);
    const toasts = hearToasts();
    expect(rows).toEqual([]);
    store.mockReturnValueOnce(throwError(() => 'full'));
    page.sure();
    await vi.waitFor(() => expect(toasts).toEqual([SAVE_FAILED]));
    // The failed attempt has taken its record out again, which is why the second one adds it just
    // once.
    expect([rows, dismiss.mock.calls]).toEqual([[], []]);
    page.sure();
    await vi.waitFor(() => expect(dismiss).toHaveBeenCalledWith(true));
    expect(rows).toMatchObject([
      { dataType: 2, result: 4, recordType: 4, timeLimit: '15', lat: '-1.5', groupId: 'biz1-floor-library-p', accountabilityUnitId: '' },
    ]);
  });

  // Record type 2 lacks the bit of an excellent practice, so danger is 0 and the kind comes from
  // danger1, which is 2. With danger at 1 the kind becomes 1 and danger1 no longer matters.
  it('is changed in place, and takes the kind of an excellent practice whatever the change type says', async () => {
    const known = row('p', [], { dataType: 2, recordType: 2, accountabilityUnitId: 'inside' });
    const { page, rows } = await open(UNITS, [known]);
    expect([page.title, page.kind, page.units.map(({ id }) => id)]).toEqual(['查看记录', 2, ['around', 'inside']]);
    page.danger = 1;
    page.sure();
    expect(rows).toEqual([known]);
    expect(known).toMatchObject({ result: 1, recordType: 1, accountabilityUnitName: '分包' });
  });

  const OF_ANOTHER = { matterId: 'of another role' };

  // A record of this matter keeps its id and loses its status. One of another matter lends only
  // its content to a new record with a fresh id and status 0. Where both exist, its own wins
  // although it comes second.
  it.each([
    ['its own', [{}], 'first'],
    ['a new', [OF_ANOTHER], expect.not.stringMatching('first')],
    ['its own, where it has followed another role’s,', [{ ...OF_ANOTHER, id: 'other', result: 4, description: '开裂' }, {}], 'first'],
  ])('shows that of the station without asking for a photo, and goes back under %s id', async (_, records, id) => {
    const told = {
      id: 'first',
      result: 2,
      recordType: 2,
      description: '空鼓',
      accountabilityUnitId: 'inside',
      timeLimit: 7,
      drawingId: 'its drawing',
    };
    const { page, rows, dismiss } = await open(UNITS, [], ...records.map((more: object) => ({ ...told, ...more })));
    // A count of zero would normally ask for the first photo through the grid, which doesn't exist
    // here, so the call would throw if the page still wanted one.
    page.photosCounted(0);
    expect([page.title, page.kind, page.description, page.singleUnit?.id, rows]).toEqual(['查看记录', 2, '空鼓', 'inside', []]);
    // Nothing differs from what the station has and no photo is waiting, so the page closes
    // without adding a row. Changing the kind from 2 to 4 then makes the record go in.
    page.sure();
    await vi.waitFor(() => expect(dismiss).toHaveBeenCalledWith(true));
    expect(rows).toEqual([]);
    page.danger1 = 4;
    page.sure();
    expect(rows).toMatchObject([{ ...told, id, result: 4, recordType: 4, geomeryPointId: 'p', groupId: expect.any(String) }]);
    // The station may have closed it since.
    expect([rows[0].status, rows[0].drawingId]).toEqual([id === 'first' ? undefined : 0, 'its drawing']);
  });

  // With unit and time both given, the state is unchanged and only the waiting photo sends the
  // record. With the unit missing, the proposed around differs from the empty place in the sent
  // state; with the time missing, the proposed 15 does.
  it.each([
    ['a photo', { accountabilityUnitId: 'inside', timeLimit: 7 }, 1],
    ['a unit, which the page has proposed', { timeLimit: 7 }, 0],
    ['a time limit, which the page has proposed', { accountabilityUnitId: 'inside' }, 0],
  ])('goes back to the station where it has got %s alone', async (_, told, photos) => {
    const { page, rows } = await open(UNITS, [], { id: 'first', ...told });
    page.photosCounted(0);
    // The group must be the record's own, as photos are looked up by it on 确定.
    page.local.files.replaceInvoke(
      Array.from({ length: photos }, () => ({ id: 'new', uniqueId: 'new', name: '', group: page.record.groupId })),
    );
    page.sure();
    await vi.waitFor(() => expect(rows).toMatchObject([{ id: 'first' }]));
  });
});
