/*
 * Opens picker pages in the test bed without a real modal and checks what they hand back. `open`
 * creates a page, fills in its parameters and keeps the fixture in `page`; the helpers read, tap,
 * tick and type in that last fixture, and those that change something render it again. Closing a
 * page ends in the stubbed `dismiss`, which adds to `results`, so a test finds the outcome there
 * in the order of closing.
 */
import { Type } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { AlertController, ModalController } from '@ionic/angular';
import { of } from 'rxjs';
import { EnterprisesApi } from '@api/clients/enterprises.api';
import { AuthService } from '@auth/auth.service';
import { PinyinService } from '../search';
import { MultiPickWithOtherPage, PickerPage, Pickers, SelectListPage, SinglePickPage, SuperviseTypePage, WriteRemarkPage } from '.';

const BACK = 'gone back';

describe('the picker pages', () => {
  let results: unknown[];
  let page: ComponentFixture<unknown>;
  // The default value applies only to a missing or undefined result, so an empty text or an empty
  // list is recorded as itself and can be told from going back. `results` is read at the time of
  // the call, which lets this one object serve the new array of each test.
  const modals = { dismiss: (result: unknown = BACK) => Promise.resolve(results.push(result)) };
  const enterprises = { enterpriseQueryAllV2: vi.fn(), memberQueryAll: vi.fn() };
  const alerts = { create: vi.fn() };

  beforeEach(async () => {
    results = [];
    TestBed.configureTestingModule({
      providers: [
        { provide: ModalController, useValue: modals },
        { provide: AlertController, useValue: alerts },
        { provide: EnterprisesApi, useValue: enterprises },
        { provide: AuthService, useValue: { enterpriseId: 'E1' } },
      ],
    });
    // Searches such as `dw59` compare initials, so no test may start before the service is ready.
    await TestBed.inject(PinyinService).ready;
  });

  /** As the modal does it: the parameters are there before the page begins. */
  function open<Page extends PickerPage<any>>(type: Type<Page>, params: Partial<Page>): Page {
    const fixture = TestBed.createComponent(type);
    // The first `detectChanges` runs `ngOnInit`, which copies from `sel` and `data`; parameters
    // assigned after it would come too late.
    Object.assign(fixture.componentInstance, params);
    fixture.detectChanges();
    page = fixture;
    return fixture.componentInstance;
  }

  const all = (selector: string) => [...page.nativeElement.querySelectorAll(selector)] as HTMLElement[];
  const texts = (selector = 'ion-item') => all(selector).map((element) => element.textContent!.trim());
  // Clicks the first element whose whole trimmed text is equal to the given one. If there is none,
  // the call throws and the test fails at once.
  function tap(text: string, selector = 'ion-item, ion-button, button'): void {
    all(selector)
      .find((element) => element.textContent!.trim() === text)!
      .click();
    refresh();
  }
  function refresh(): void {
    // Tests also write to the page's fields directly. Without the mark, a view that uses the
    // OnPush strategy could be skipped by `detectChanges`.
    page.changeDetectorRef.markForCheck();
    page.detectChanges();
  }
  /** What a tap on a tick box does in a browser. */
  function tick(text: string): void {
    const box = all('ion-checkbox').find((element) => element.textContent!.trim() === text) as HTMLIonCheckboxElement;
    // The new state is set before the event goes out, so that a handler reading the box finds it
    // already switched.
    box.checked = !box.checked;
    box.dispatchEvent(new CustomEvent('ionChange'));
    refresh();
  }
  function type(text: string): void {
    const field = all('input[type=text]')[0] as HTMLInputElement;
    field.value = text;
    field.dispatchEvent(new Event('input'));
    refresh();
  }

  it('go back without a result', () => {
    open(WriteRemarkPage, { title: '备注信息', sel: '旧' });
    all('ion-button')[0].click();
    expect(results).toEqual([BACK]);
  });

  // An undefined `sel` becomes an empty text, and confirming it gives '' and not `BACK`.
  it.each([
    ['旧', '旧'],
    [undefined, ''],
  ])('hand back the remark %s', (sel, text) => {
    open(WriteRemarkPage, { title: '备注信息', sel });
    tap('确定');
    expect(results).toEqual([text]);
  });

  describe('the tree', () => {
    const person = (id: string, teamId: string) => ({ id, name: `人${id}`, teamId });
    // Person 2 stands under both teams as two separate objects with the same id, so the tests can
    // tell a comparison by id from one by object.
    const teams = [
      { id: 'T1', name: '├一组', children: [person('1', 'T1'), person('2', 'T1')] },
      { id: 'T2', name: '└二组', children: [person('2', 'T2'), person('3', 'T2')] },
      { id: 'T3', name: '其它', children: [] },
    ];
    const title = ['科室', '人员'];
    // Filler rows have no text and drop out here.
    const rows = () => texts().filter((text) => text);

    it('gathers people of several teams, those passed in first', () => {
      // The id is a number here but a text in the tree; the row must still count as chosen.
      const sel = { item: [{ id: 3, name: '人3' }] };
      open(SelectListPage, { data: teams, title, sel });
      // Three teams and 8 - 3 = 5 fillers.
      expect(texts()).toHaveLength(8);
      tap('├一组');
      expect(rows()).toEqual(['人1', '人2']);
      tap('人2');
      tap('一组', 'nav button');
      tap('└二组');
      // 人2 was tapped under T1, yet its row under T2 is marked too, because both have the id 2.
      expect(all('ion-item.chosen').map((row) => row.textContent!.trim())).toEqual(['人2', '人3']);
      tap('确定');
      expect(results).toEqual([{ item: [{ id: 3, name: '人3' }, teams[0].children[1]], level: [teams[1]] }]);
      // The page works on a copy of the passed list, so the caller's own list still has its single
      // entry after 人2 was added.
      expect(sel.item).toHaveLength(1);
    });

    it('holds someone of two teams for one person', () => {
      const twice = [person('2', 'T1'), person('2', 'T2')];
      open(SelectListPage, { data: teams, title, sel: { item: twice, level: [teams[1]] } });
      // One tap removes both entries with the id 2. 人3 is then chosen in the list and taken out
      // again through its button among the chosen people, which leaves no one.
      tap('人2', 'ion-item');
      tap('人3', 'ion-item');
      tap('人3', 'footer button, .people button');
      tap('确定');
      expect(results).toEqual([{ item: [], level: [teams[1]] }]);
    });

    it('ends with a row 其它, but only above the leaves', () => {
      const data = [{ id: 'a', name: '甲', children: [{ id: 'b', name: '其它问题' }] }, teams[2]];
      // With two titles the leaves begin once one node is open. There 其它问题 is an ordinary leaf
      // although its name starts with 其它, so the tap on it closes nothing. On the level above, the
      // tap on 其它 closes the page at once and drops the leaf chosen before.
      open(SelectListPage, { data, title });
      tap('甲');
      tap('其它问题');
      expect(results).toEqual([]);
      tap('甲', 'nav button');
      tap('其它');
      expect(results).toEqual([{ item: [], level: [], other: true }]);
    });

    it('opens an asked path as far as the tree has it', () => {
      const leaf = { id: 'l', name: '叶' };
      const data = [{ id: 1, name: '一', children: [{ id: 2, name: '二', children: [leaf] }] }];
      const path = (...ids: string[]) =>
        open(SelectListPage, { data, title: ['a', 'b', 'c'], sel: { level: ids.map((id) => ({ id })) } }).path;
      // Text ids find the nodes with number ids. Three titles allow two opened nodes, so the third
      // id `l` is cut off; an unknown id ends the path there, and `1, 9, 2` opens only the first
      // node.
      expect(path('1', '2').map(({ name }) => name)).toEqual(['一', '二']);
      expect(path('1', '2', 'l')).toHaveLength(2);
      expect(path('1', '9', '2')).toHaveLength(1);
      expect(path('9')).toEqual([]);
    });

    it('can be narrowed to one kind', () => {
      const item = (id: string) => ({ id, libraryId: 'L' });
      const data = [
        {
          id: 'r1',
          children: [
            { id: 'k', children: [item('1')] },
            { id: 'x', children: [item('2')] },
            { id: 'k', children: [item('3')] },
          ],
        },
        { id: 'r2', children: [{ id: 'x', children: [item('4')] }] },
      ];
      const { tree } = open(SelectListPage, { data, filter: { id: 'k' } });
      // Both children `k` of `r1` give up their leaves into one list and `x` is left out. The root
      // takes the id `L` from its first remaining leaf and keeps its own in `_id`; `r2` has
      // nothing left and disappears.
      expect(tree).toEqual([{ id: 'L', _id: 'r1', children: [item('1'), item('3')] }]);
      expect(data[0].id).toBe('r1');
    });

    it('takes over what a search finds, adding to the choice within the open branch', () => {
      const found = { id: 'f', name: '找到', libraryId: 'T1' };
      // `of` emits during the subscription, so the outcome of `search` can be checked on the next
      // line.
      vi.spyOn(TestBed.inject(Pickers), 'open').mockReturnValue(of({ item: [found], level: [teams[1]] }));
      const tree = open(SelectListPage, { data: teams, title, sel: { item: [person('1', 'T1')], level: [teams[0]] } });
      tree.search();
      // The found leaf has the library id `T1` and T1 is open, so it joins person 1. The page then
      // moves to T2, which is why the same find replaces the whole choice the second time.
      expect([tree.chosen.map(({ id }) => id), tree.path]).toEqual([['1', 'f'], [teams[1]]]);
      tree.search();
      expect(tree.chosen).toEqual([found]);
    });
  });

  describe('the single choice', () => {
    const data = Array.from({ length: 60 }, (_, index) => ({
      key: index,
      value: `单位${index}`,
      name: `单位${index}`,
      orgCode: `c${index}`,
    }));

    // Key 0 exists in the list, so the last case also shows that a missing choice is not taken for
    // 0.
    it.each([
      ['a number for a text', '1', ['单位1']],
      ['a number', 1, ['单位1']],
      ['nothing', undefined, []],
    ])('marks the present choice given as %s', (_about, sel, marked) => {
      open(SinglePickPage, { data, sel });
      expect(all('ion-item[aria-current=true]').map((row) => row.textContent!.trim())).toEqual(marked);
    });

    it('finds entries beyond those listed and returns the very entry', () => {
      open(SinglePickPage, { title: '形象进度', data, search: true });
      expect(texts()).toHaveLength(50);
      expect(texts('ion-button')).not.toContain('新增');
      // Entry 59 lies behind the 50 rows that are listed at first; the initials of 单位 bring it up.
      type('dw59');
      tap('单位59');
      // `toBe` asks for the same object, not for an equal copy.
      expect(results[0]).toBe(data[59]);
    });

    it('takes a typed name where units or persons are chosen', async () => {
      alerts.create.mockResolvedValue({
        present: async () => undefined,
        onDidDismiss: async () => ({ role: 'confirm', data: { values: { name: '新单位' } } }),
      });
      open(SinglePickPage, { title: '责任单位', data: [data[0]], unityType: 1 });
      expect(texts()[0]).toMatch(/单位0\s*组织机构代码 c0\s*社会信用代码/);
      tap('新增');
      const [{ inputs }] = alerts.create.mock.lastCall!;
      expect(inputs[0].placeholder).toBe('请输入责任单位');
      // The name arrives through the promises of the alert, some time after the tap, so the check
      // is repeated until it holds.
      await vi.waitFor(() => expect(results).toEqual([{ name: '新单位', id: 'qt' }]));
    });

    it('asks the server in its search state, once the typing rests', () => {
      // The clock is replaced before the page opens, so that the waiting time of the typing runs
      // on it.
      vi.useFakeTimers();
      enterprises.enterpriseQueryAllV2.mockReturnValue(of({ items: [{ id: 'u1', name: '东丰建设' }], totalNum: 1 }));
      const pick = open(SinglePickPage, { title: '单位', data, search: true, unityType: 1 });
      pick.isOther = true;
      for (const text of ['', 'd', 'df']) pick.outs(text);
      vi.advanceTimersByTime(1000);
      // Three texts follow each other without a pause and lead to one request, with the last text
      // and the enterprise id from the stubbed `AuthService`.
      expect(enterprises.enterpriseQueryAllV2.mock.calls).toEqual([['E1', 'df']]);
      expect(pick.data).toEqual([{ id: 'u1', name: '东丰建设', key: 'u1', value: '东丰建设' }]);
      pick.back();
      expect([pick.title, pick.data, pick.isOther]).toEqual(['责任单位', [], false]);
      vi.useRealTimers();
    });
  });

  describe('the ticks', () => {
    it('stay on entries that the search hides, and come back in list order', () => {
      const data: { key: string; value: string }[] = Array.from({ length: 60 }, (_, key) => ({ key: String(key), value: `专业${key}` }));
      // The former choice comes with number keys and in the order 55, 4; the result has the list's
      // own text keys and its order.
      const ticks = open(SuperviseTypePage<(typeof data)[0]>, { title: '检查类型', data, sel: [{ key: 55 }, { key: 4 }] });
      expect(texts()).toHaveLength(50);
      type('zy7');
      // 专业17 does not match, since its initials read `zy17`.
      expect(texts()).toEqual(['专业7']);
      ticks.data[7].checked = true;
      tap('确定');
      expect((results[0] as typeof data).map(({ key }) => key)).toEqual(['4', '7', '55']);
    });

    it('can be set on what a search finds, by text or by initials', () => {
      const names = ['中东专业', ...Array.from({ length: 55 }, (_, index) => `专业${index + 1}`), '其余'];
      open(SuperviseTypePage, { title: '检查类型', data: names.map((value, key) => ({ key, value })) });
      type('专业55');
      tick('专业55');
      type('');
      expect(texts()).toEqual(names.slice(0, 50));
      type('zy');
      expect(texts()).toEqual(names.slice(1, 50));
      type('专业');
      expect(texts()).toEqual(names.slice(0, 49));
      tap('确定');
      // 中东专业 takes index 0, so 专业55 has the key 55. It lies behind the first 50 rows, and its tick
      // has to outlast the three searches that follow.
      expect(results).toEqual([[{ key: 55, value: '专业55', checked: true }]]);
    });

    // Ticks are written onto the entries themselves, so each opening gets new ones; what is ticked
    // in a second opening can then come only from `sel`.
    const content = () => [
      { key: '1', value: '土方' },
      { key: '2', value: '桩基' },
      { key: '9', value: '其它' },
    ];

    it.each([
      [
        'a former choice with the own text',
        [
          { key: 2, value: '桩基' },
          { key: 9, value: '补充' },
        ],
        ['2:桩基', '9:补充'],
      ],
      ['a former choice without it', [{ key: '1', value: '土方' }], ['1:土方']],
      ['nothing', [], []],
    ])('bring back %s', (_about, sel, choice) => {
      open(MultiPickWithOtherPage, { title: '工程内容', data: content(), sel });
      expect(texts()).toEqual(['土方', '桩基', '其它']);
      tap('确定');
      expect((results[0] as { key: string; value: string }[]).map(({ key, value }) => `${key}:${value}`)).toEqual(choice);
    });

    it('keep the own text of the row 其它 from one opening to the next', () => {
      const pairs = (choice: unknown) => (choice as { key: string; value: string }[]).map(({ key, value }) => `${key}:${value}`);
      open(MultiPickWithOtherPage, { title: '提交材料登记', data: content(), sel: [] });
      tick('土方');
      tick('桩基');
      tap('其它');
      type('补充说明');
      tap('确定');
      expect(pairs(results[0])).toEqual(['1:土方', '2:桩基', '9:补充说明']);

      const again = open(MultiPickWithOtherPage, { title: '提交材料登记', data: content(), sel: results[0] as object[] });
      // The entry with key 9 carries 补充说明 in place of 其它, and from it the page restores both the
      // tick and the text.
      expect([again.checked, again.text]).toEqual([true, '补充说明']);
      tap('其它');
      tap('确定');
      // Turning the row off leaves its entry out, whatever text was restored.
      expect(pairs(results[1])).toEqual(['1:土方', '2:桩基']);
    });

    it('of the row 其它 turn on with a tap into its field and off with a tap beside it', () => {
      const pick = open(MultiPickWithOtherPage, { data: content(), sel: [] });
      const field = all('input[type=text]')[0];
      field.click();
      // A second click into the field must not switch the row off again, as someone may click
      // there to move the cursor.
      field.click();
      expect(pick.checked).toBe(true);
      tap('其它', 'span');
      pick.sure();
      expect(results).toEqual([[]]);
    });
  });
});
