/*
 * Renders the two log pages and checks the text and line marks of their steps. A FakeStation
 * answers the server's calls for ProblemRecordsPage, while ProblemViewlogPage is only given
 * fields. Both go through open(), which returns the steps as lists of their paragraphs. The
 * overlays answer from a list that is set up anew for each test.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IonNav } from '@ionic/angular/ion-nav';
import { ApiRegistry } from '@api/api-registry';
import { AuthService } from '@auth/auth.service';
import { EventBus } from '@core/event-bus';
import { FakeStation } from '@testing/fake-station';
import { StackedPage } from '@shared/stacked-page';
import { answeredOverlays } from '@testing/overlays';
import { hearToasts } from '@testing/toasts';
import { ProblemRecordsPage } from './problem-records.page';
import { ProblemViewlogPage } from './problem-viewlog.page';

const LOG = 'businessProblem.getProblemRecoredsLogs';
let station: FakeStation;

beforeEach(() => {
  station = new FakeStation();
  // Asked twice, the reader first declines and then agrees; the test of appCenter() relies on this
  // order.
  const answers = ['cancel', 'confirm'];
  TestBed.configureTestingModule({
    providers: [
      { provide: IonNav, useValue: {} },
      { provide: AuthService, useValue: { enterpriseId: 'E' } },
      { provide: ApiRegistry, useValue: station.api },
      answeredOverlays(vi.fn(), () => answers),
    ],
  });
});

/**
 * The fields are set before the first detectChanges(), since that runs ngOnInit(), which reads
 * data. The steps are collected once, right after it, and don't follow later changes.
 */
function open<Page extends object>(type: Type<Page>, fields: Partial<Page>) {
  const fixture = TestBed.createComponent(type);
  const page = Object.assign(fixture.componentInstance, fields);
  fixture.detectChanges();
  const screen = fixture.nativeElement as HTMLElement;
  // The template breaks name and action over several lines, so runs of white space are folded into
  // one blank.
  const lines = (step: Element) => [...step.querySelectorAll('p')].map(({ textContent }) => textContent!.trim().replace(/\s+/g, ' '));
  return { page, screen, steps: [...screen.querySelectorAll('li')].map(lines) };
}

describe("a problem's log", () => {
  const data = { id: 'crack', bid: 'check' };
  const step = (status: number, day: number, creatorUserName: string, remark = '') => ({
    status,
    creationTime: `2026-03-0${day}T09:05:00`,
    creatorUserName,
    remark,
  });

  it('shows one registration, and the steps in the order of their times', () => {
    // Two entries have status 1. The last in the list, of 李工 on day 1, stays and that of 赵工 goes.
    // The two of day 3 have equal times and keep the server's order; status 64 has no label, so
    // only the name is shown.
    station.answer(LOG, () => [step(8, 3, '王工', '不到位'), step(1, 2, '赵工'), step(64, 3, '钱工'), step(1, 1, '李工')]);
    expect(open(ProblemRecordsPage, { data }).steps).toEqual([
      ['2026-03-01 09:05', '李工 创建问题', '上传照片：'],
      ['2026-03-03 09:05', '王工 退回整改', '上传照片：', '备注：不到位'],
      ['2026-03-03 09:05', '钱工', '上传照片：'],
    ]);
    expect(station.requests[0].args).toEqual(['E', 'check', 'crack']);
  });

  it('tells when it cannot be loaded, and leads to the desktop only on a yes', async () => {
    const said = hearToasts();
    const left = vi.fn();
    // The page creates its StackedPage itself, out of reach of the injector, so the prototype is
    // spied on.
    const root = vi.spyOn(StackedPage.prototype, 'closeDown').mockResolvedValue(true);
    TestBed.inject(EventBus).on('offline:changed:measure', left, {}, true);
    station.failOnce = [LOG];
    const { page, screen } = open(ProblemRecordsPage, { data, tag: 'review' });
    expect([said, screen.querySelector('ion-spinner')]).toEqual([['加载失败'], null]);
    // The first call is declined and the second confirmed, so one event and one closeDown() are
    // expected from both together.
    await page.appCenter();
    await page.appCenter();
    expect([left.mock.calls.map(([datum]) => datum), root.mock.calls.length]).toEqual([[{ tag: 'review' }], 1]);
  });
});

describe("the log of a measurement's problem", () => {
  // The combination for which measured values are shown; the last case below changes tag_Formula
  // to 1 and thereby loses them.
  const MEASURED = { batchType: 1, dataType: 1, tag_Formula: 2 };
  const item = (...values: number[]) => ({ rectifyRecords: [{ values }] });

  it('begins with a placeholder, and says so where it is empty', () => {
    // The default step is a close at the present time, so only the year's pattern can be compared.
    // The lone dash joins an absent name and an absent enterprise.
    expect(open(ProblemViewlogPage, {}).steps).toEqual([[expect.stringMatching(/^\d{4}-/), '- 关闭问题']]);
    expect(open(ProblemViewlogPage, { recordList: [] }).screen.textContent).toContain('暂无数据');
  });

  // With one item the step's own 7,8 are shown, not the item's 1. With several, each gives its
  // values for the same step: 1,2 and nothing and 3 become 1,2//3, the gap keeping the place of
  // the item without records.
  it.each([
    ['its own values for one item', { items: [item(1)] }, '', ['录入测量值：7,8']],
    ['those of each of several', { items: [item(1, 2), {}, item(3)] }, '', ['录入测量值：1,2//3']],
    ['none without an item', {}, '复测', ['备注：复测']],
    [
      'none of a main-control target, nor a remark that holds data',
      { items: [item(1)], data: { ...MEASURED, tag_Formula: 1 } },
      '{"a":1}',
      [],
    ],
  ])('shows %s', (_, fields, remark, lines) => {
    const recordList = [{ status: 1, creatorUserName: '孙经理', enterpriseName: '三建', values: [7, 8], remark }];
    // The first line is empty because the entry has no creationTime.
    expect(open(ProblemViewlogPage, { data: MEASURED, recordList, ...fields }).steps).toEqual([['', '孙经理-三建 提交整改', ...lines]]);
  });

  it('ends its line at a close and at the last step', () => {
    // 1024 leads on, 4 is a close and ends the line, 2 leads on again, and 1 ends it as the last
    // step.
    const { screen } = open(ProblemViewlogPage, { recordList: [1024, 4, 2, 1].map((status) => ({ status })) });
    expect([...screen.querySelectorAll('li')].map(({ classList }) => classList.contains('goes-on'))).toEqual([true, false, true, false]);
  });
});
