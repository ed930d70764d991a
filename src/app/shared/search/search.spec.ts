/*
 * Tests the search tools of lists with the real initials, which load on demand; the tests of the
 * service and the pinyin pipe therefore wait for `ready` first. The service is checked for its
 * data and its matching, the pinyin pipe for which rows it shows and when it works again. The team
 * filter is called as a plain object, and the search bar is driven through its rendered field.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Component, inject } from '@angular/core';
import { GroupFilterPipe, PinyinFilterPipe, PinyinService, SearchBarComponent } from '.';

describe('PinyinService', () => {
  let py: PinyinService;

  beforeEach(async () => {
    py = TestBed.inject(PinyinService);
    await py.ready;
  });

  it('knows one letter for each character and all initials of those with several readings', () => {
    // One letter for each code from 0x4E00 to 0x9FA5: 40869 - 19968 + 1 = 20902.
    expect(py.fPy).toHaveLength(20902);
    // The closing class leaves out I, U and V, with which no pinyin syllable begins.
    expect(py.fPy).toMatch(/^YDYQSXMWZSSXJBYMGCCZQPSSQBYCDSCDQLDYLYBSSJGYZZJJFKCCLZDHWDWZJLJP[A-HJ-TW-Z]+$/);
    const several = Object.entries(py.md);
    expect([1, 2, 3].map((count) => several.filter(([, letters]) => letters.length === count).length)).toEqual([11, 346, 13]);
    // Number-like keys are listed in rising order, so these are the lowest and the highest
    // character code.
    expect([several[0], several.at(-1)]).toEqual([
      ['19969', 'DZ'],
      ['40863', 'QJG'],
    ]);
  });

  // Characters outside the range stand for themselves, in the case they have; U+9FA6 is the first
  // one past its end.
  it.each([
    ['A', 'A'],
    ['a', 'a'],
    ['一', 'Y'],
    ['丁', 'DZ'],
    ['万', 'WM'],
    ['且', 'QJ'],
    ['乐', 'YL'],
    ['乘', 'SC'],
    ['单', 'SDC'],
    ['哦', 'WOE'],
    ['啊', 'A'],
    ['\u9fa6', '\u9fa6'],
  ])('gives the initials of %s', (character, initials) => {
    expect(py.makeCh(character)).toBe(initials);
  });

  // The query is put in capitals but the text is not, so "ab" finds ABC and misses abc. Chinese
  // characters in a query never match here; the pipe finds those by plain text. For "dzy" 中 is
  // passed over, as it can't begin the query, and 东 starts the match.
  it.each([
    ['专业', '', true],
    ['专业', undefined, true],
    ['', 'Z', false],
    [undefined, 'Z', false],
    ['专业', 'zy', true],
    ['专业', 'ZY', true],
    ['专', 'ZY', false],
    ['专业', '专业', false],
    ['中东专业', 'ZY', false], // the only start that is tried is 中
    ['中东专业', 'dzy', true],
    ['音乐', 'yl', true],
    ['音乐', 'yy', true],
    ['单位', 'dw', true],
    ['单位', 'sw', true],
    ['东丰3号A座', 'df3ha', true],
    ['ABC', 'ab', true],
    ['abc', 'ab', false],
  ])('%s for the query %s: %s', (text, query, found) => {
    expect(py.isIn(text, query)).toBe(found);
  });
});

describe('PinyinFilterPipe', () => {
  let pipe: PinyinFilterPipe;
  const names = (rows: { name?: unknown }[]) => rows.map(({ name }) => name);
  // 57 rows: one whose pinyin match fails at its first start, 55 numbered ones and one other. The
  // tests share the array, and the last of them adds a row to it.
  const types = [{ name: '中东专业' }, ...Array.from({ length: 55 }, (_, index) => ({ name: `专业${index + 1}` })), { name: '其余' }];

  beforeEach(async () => {
    // The pipe injects a `ChangeDetectorRef`, which a component's injector can give, so a host
    // component provides it.
    @Component({ template: '', providers: [PinyinFilterPipe] })
    class Host {
      readonly pipe = inject(PinyinFilterPipe);
    }
    pipe = TestBed.createComponent(Host).componentInstance.pipe;
    // The pipe began to wait for `ready` earlier, in its constructor, so its own reset has run
    // before a test starts.
    await TestBed.inject(PinyinService).ready;
  });

  it('shows the first rows without a query, 50 or as many as asked', () => {
    expect(pipe.transform(types, '')).toEqual(types.slice(0, 50));
    expect(pipe.transform(types, null, null, 100)).toEqual(types);
    expect(pipe.transform(null, 'a')).toEqual([]);
  });

  it('shows the first 49 hits of the whole list, whatever the limit', () => {
    // "zy" misses 中东专业, so the 49 hits are 专业1 to 专业49. The typed characters in the next check do
    // find it, and the hits then end at 专业48.
    expect(names(pipe.transform(types, 'zy', ['name'], 100))).toEqual(names(types.slice(1, 50)));
    expect(names(pipe.transform(types, '专业'))).toEqual(names(types.slice(0, 49)));
    expect(names(pipe.transform(types, '专业55'))).toEqual(['专业55']);
  });

  it('finds rows with children by their own name or a child, and never cuts them off', () => {
    // 60 projects are more than the 49 hits allowed to rows without children. The child without a
    // name must not break the search.
    const projects = Array.from({ length: 60 }, (_, index) => ({ name: `工地${index}`, children: [{ name: '教学楼' }, {}] }));
    // Its child would match, but a field that is blank in the row itself isn't looked up in the
    // children.
    const nameless = { name: '', children: [{ name: '教学楼' }] };
    const list = [...projects, nameless, ...types];
    expect(pipe.transform(list, 'jxl')).toEqual(projects);
    expect(pipe.transform(list, '工地7')).toEqual([projects[7]]);
    expect(pipe.transform([...types, ...projects], 'GD')).toEqual(projects);
  });

  it('searches the given fields, numbers too, and letters as typed', () => {
    // A year of 0 counts as no value, so the query "0" finds 2024 and not this row.
    const rows = [{ name: 'abc', year: 2024 }, { name: '无', year: 0 }, { name: null }];
    expect(pipe.transform(rows, 'ab')).toEqual([rows[0]]);
    expect(pipe.transform(rows, '20', ['name', 'year'])).toEqual([rows[0]]);
    expect(pipe.transform(rows, '0', ['year'])).toEqual([rows[0]]);
  });

  it('keeps its result until an argument changes', () => {
    const shown = pipe.transform(types, 'qy');
    expect(names(shown)).toEqual(['其余']);
    types.push({ name: '企业' });
    // The list was changed in place and is still the same object, so the old result comes back, 企业
    // missing. A copy makes the pipe search again.
    expect(pipe.transform(types, 'qy')).toBe(shown);
    expect(names(pipe.transform([...types], 'qy'))).toEqual(['其余', '企业']);
  });
});

it('GroupFilterPipe keeps the projects with an engineering of a chosen team', () => {
  const pipe = new GroupFilterPipe();
  // null makes an engineering whose team id is null, undefined one without `extend`.
  const project = (...groups: (string | null | undefined)[]) => ({
    children: groups.map((supervisionGroupId) => (supervisionGroupId === undefined ? {} : { extend: { supervisionGroupId } })),
  });
  const [ofBC, ofC, ofNone, empty] = [project('B1,C1', 'C1'), project('C1'), project(null, undefined), { children: undefined }];
  const all = [ofBC, ofC, ofNone, empty];
  // Without ids the very same array comes back, not a copy.
  expect(pipe.transform(all, '')).toBe(all);
  expect(pipe.transform(all, null)).toBe(all);
  expect(pipe.transform(all, 'A1,B1')).toEqual([ofBC]);
  expect(pipe.transform(all, 'X')).toEqual([]);
  // Splits into "X" and an empty id. Every text contains the empty one, so the projects with a
  // team id set are kept.
  expect(pipe.transform(all, 'X,')).toEqual([ofBC, ofC]);
  expect(pipe.transform(undefined, 'X')).toEqual([]);
});

describe('SearchBarComponent', () => {
  let bar: ComponentFixture<SearchBarComponent>;
  let reported: string[];
  const field = () => bar.nativeElement.querySelector('input') as HTMLInputElement;
  // Tests set `search` directly, so the view must be marked before it is checked. `ngModel` writes
  // to its field in a promise, hence the wait.
  const settle = async () => {
    bar.changeDetectorRef.markForCheck();
    bar.detectChanges();
    await bar.whenStable();
  };

  beforeEach(async () => {
    bar = TestBed.createComponent(SearchBarComponent);
    reported = [];
    bar.componentInstance.outPut.subscribe((text) => reported.push(text));
    await settle();
  });

  it('reports every change and every tap on the clear mark', async () => {
    for (const text of ['中', '中国']) {
      field().value = text;
      field().dispatchEvent(new Event('input'));
    }
    await settle();
    expect(bar.nativeElement.querySelector('button ion-icon')).not.toBeNull();
    // Both taps come before the view is drawn again, so the clear mark is still there for the
    // second, which reports once more.
    for (let taps = 0; taps < 2; taps++) bar.nativeElement.querySelector('button').click();
    await settle();
    expect(reported).toEqual(['中', '中国', '', '']);
    expect(field().value).toBe('');
    expect(bar.nativeElement.querySelector('button ion-icon')).toBeNull();
  });

  it('can be emptied from outside without a report', async () => {
    bar.componentInstance.search = '中';
    await settle();
    expect(field().value).toBe('中');
    // null empties the field as well, and neither change from outside is reported.
    bar.componentInstance.search = null;
    await settle();
    expect(field().value).toBe('');
    expect(reported).toEqual([]);
  });
});
