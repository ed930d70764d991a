/*
 * Runs the search page on a small tree with missing names and children, then checks the rows for
 * several words and the result of a tap.
 */
import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { PinyinService } from '../../search';
import { ProblemsSearchPage } from './problems-search.page';

afterEach(() => vi.restoreAllMocks());

it('finds a leaf by text or initials, and returns it with the path of every node that has it', async () => {
  const dismiss = vi.fn();
  // Each typed word makes the page scroll up, which is stubbed here.
  vi.spyOn(IonContent.prototype, 'scrollToTop').mockResolvedValue();
  TestBed.configureTestingModule({ providers: [{ provide: IonModalToken, useValue: { dismiss } }] });
  await TestBed.inject(PinyinService).ready;
  const many = Array.from({ length: 60 }, (_, id) => ({ id, name: `项${id}` }));
  const first = { name: '脚手架', children: [...many, { id: 'x', name: '连墙件', remark: '黄牌' }] };
  const second = { name: null, children: [{ id: 'x', name: '连墙件' }] };
  const data = [{ children: [first, { children: null }] }, { children: null }, { children: [second] }];
  const fixture = TestBed.createComponent(ProblemsSearchPage);
  fixture.componentInstance.data = data;
  fixture.detectChanges();
  const view = fixture.nativeElement as HTMLElement;
  const rows = () => [...view.querySelectorAll<HTMLElement>('.plain-row')];
  const search = (value: string) => {
    Object.assign(view.querySelector('input')!, { value }).dispatchEvent(new Event('input'));
    fixture.detectChanges();
    return rows().map(({ textContent }) => textContent.trim());
  };

  // The tree has 62 leaves, of which 50 are listed.
  expect(rows()).toHaveLength(50);
  // 架 ends the parent's name and 连 begins the leaf's, so only the joined text matches; the second
  // 连墙件 has a parent without a name.
  expect(search('架连')).toEqual(['脚手架 > 连墙件 黄牌']);
  expect(search('lqj')).toEqual(['脚手架 > 连墙件 黄牌', '> 连墙件']);
  rows()[1].click();
  // Both leaves come back although one row was tapped, because they share the id `x`.
  expect(dismiss).toHaveBeenCalledWith({ item: [first.children[60], second.children[0]], level: [data[0], first, data[2], second] });
});
