/*
 * Tests the matrix page by the headings and cells it renders, with a fake station in place of the
 * server. Each test registers its answers first, since `cells` creates the page and the page reads
 * at once. The texts come back in document order, with a mark on checked cells.
 */
import { TestBed } from '@angular/core/testing';
import { IonNav } from '@ionic/angular/ion-nav';
import { ApiRegistry } from '@api/api-registry';
import { AuthService } from '@auth/auth.service';
import { FakeStation } from '@testing/fake-station';
import { hearToasts } from '@testing/toasts';
import { SuperviseMatrixPage } from './supervise-matrix.page';

function cells(station: FakeStation, list = 'one'): string[] {
  TestBed.configureTestingModule({
    providers: [
      { provide: ApiRegistry, useValue: station.api },
      { provide: AuthService, useValue: { enterpriseId: 'QXBUR07' } },
      { provide: IonNav, useValue: {} },
    ],
  });
  const page = TestBed.createComponent(SuperviseMatrixPage);
  // Has to come before `detectChanges`, whose first run calls `ngOnInit` and asks the server with
  // this `engineeringId`.
  Object.assign(page.componentInstance, { engineeringId: 'E', list });
  page.detectChanges();

  const shown = [...(page.nativeElement as HTMLElement).querySelectorAll('h2, .cells > div')];
  return shown.map((cell) => cell.textContent!.trim() + (cell.matches('.checked') ? ' checked' : ''));
}

it.each([
  ['one', ['施工单位', '(2)持证情况 checked', '安全教育', '脚手架', '(1)连墙件 checked', '监理单位']],
  ['two', ['施工单位', '安全教育', '脚手架', '监理单位']],
  ['three', ['施工单位', '(2)持证情况 checked', '脚手架', '(1)连墙件 checked', '监理单位']],
] as const)('the matrix shows all items, those not yet checked, or those already checked: %s', (list, expected) => {
  const station = new FakeStation();
  const item = (id: string, name: string) => ({ id, name });
  station.answer('libraries.categories', () => [
    { id: 'X01', name: '施工单位', children: [item('X0101', '持证情况'), item('X0102', '安全教育')] },
    { id: 'X02', name: '脚手架', children: [item('X0201', '连墙件')] },
    { id: 'X03', name: '监理单位' },
  ]);
  // X0101 comes twice and shows (2), X0201 once and shows (1). X01QT matches no item of the
  // library and adds no cell.
  station.answer('businessPlan.queryCheckItem', () => ['X0101', 'X01QT', 'X0201', 'X0101'].map((checkItemId) => ({ checkItemId })));
  expect(cells(station, list)).toEqual(expected);
});

it.each([
  ['takes an answer that is null for no checks', [], ['脚手架'], []],
  ['says that it could not be read', ['businessPlan.queryCheckItem'], [], ['加载失败']],
])('the matrix %s', (_, failures, shown, told) => {
  const said = hearToasts();
  const station = new FakeStation();
  station.answer('libraries.categories', () => [{ id: 'X02', name: '脚手架' }]);
  station.answer('businessPlan.queryCheckItem', () => null);
  station.failOnce = failures;
  // `cells` runs before the comparison, so `said` already holds the toasts that the page raised
  // while it was reading.
  expect([cells(station), said]).toEqual([shown, told]);
});
