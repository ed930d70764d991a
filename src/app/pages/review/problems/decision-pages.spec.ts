/*
 * Renders the two problem detail pages over a fresh review package and works them as a user would,
 * by tapping elements found by their text. The cases go through open, which creates the page,
 * waits until the decision bar has buttons and hands back helpers for reading and tapping. They
 * check the texts shown, what a tap leaves in the package's tables and which page is pushed. The
 * package and the nav mock are shared variables that are renewed or cleared before each case.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IonNav } from '@ionic/angular/ion-nav';
import { firstValueFrom, throwError } from 'rxjs';
import type { ProblemRecord } from '@api/records/problem.record';
import { SAVE_FAILED } from '@core/messages';
import { untilRest } from '@platform/movement';
import { PhotoService } from '@shared/photos';
import { hearToasts } from '@testing/toasts';
import { ProblemRecordsPage } from '../log/problem-records.page';
import type { ReviewPlanPackage } from '../package/review-plan-package';
import { found, issued, newReview } from '../testing';
import { MainProblemViewDetailPage } from './main-problem-view-detail.page';
import { SuperProblemViewDetailPage } from './super-problem-view-detail.page';

/**
 * Seven days from 2 March give 2026.03.09, the date expected in the rows of both pages.
 */
const LIMITED = { creationTime: '2026-03-02T10:30:00', rectificationTimeLimit: 7 };
const nav = { push: vi.fn() };
let local: ReviewPlanPackage;

beforeEach(() => {
  ({ local } = newReview());
  // The mock outlives a case. Without this a push from an earlier case could satisfy
  // toHaveBeenCalledWith in a later one.
  nav.push.mockClear();
  TestBed.configureTestingModule({
    providers: [
      { provide: IonNav, useValue: nav },
      { provide: PhotoService, useValue: {} },
    ],
  });
});

async function open<Page extends SuperProblemViewDetailPage | MainProblemViewDetailPage>(type: Type<Page>, data: ProblemRecord) {
  const fixture = TestBed.createComponent(type);
  // Both fields have to be there before the first detectChanges, because ngOnInit already reads
  // the record.
  const page = Object.assign(fixture.componentInstance, { data, local });
  const all = (selector: string) => [...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>(selector)];
  // Whitespace is dropped altogether, so label and value run together, as in 责任单位监理单位, whatever
  // the line breaks in the templates.
  const texts = (selector: string) => all(selector).map(({ textContent }) => textContent!.replace(/\s/g, ''));
  // Tries again for up to five seconds: a failing expect makes waitFor start another round, which
  // renders whatever has been read in the meantime.
  const settled = () =>
    vi.waitFor(async () => {
      await untilRest();
      fixture.changeDetectorRef.detectChanges();
      expect(all('decision-bar button')).not.toEqual([]);
    }, 5000);
  const tap = async (label: string) => {
    // Takes the first element in document order whose text contains the label. Where none matches,
    // the click throws and the case fails.
    all('button, ion-item')
      .find(({ textContent }) => textContent!.includes(label))!
      .click();
    await settled();
  };
  await settled();
  return { page, texts, tap };
}

describe('the decision on a problem', () => {
  // The plan type comes once as text and once as a number, and so does the unit, since both forms
  // have to be understood. A limit of null leaves the place before 天 empty.
  it.each([
    [{ ...LIMITED, planType: '16', responsibilityUnit: 2 }, ['问题来源飞行监督', '责任单位监理单位', '整改时限2026.03.09（7天)']],
    [{ planType: 64, responsibilityUnit: '4', rectificationTimeLimit: null }, ['问题来源', '责任单位其他', '整改时限（天)']],
  ])('shows %j', async (more, rows) => {
    const { page, texts } = await open(SuperProblemViewDetailPage, found('crack', more));
    expect(texts('.row')).toEqual(expect.arrayContaining(rows));
    expect(texts('button.row')).toEqual([]);
    expect(page.remark).toBe('立即整改');
  });

  it('tells of a write that fails, and goes on offering the decision with its feedback', async () => {
    const said = hearToasts();
    const { page, texts, tap } = await open(SuperProblemViewDetailPage, found('crack', { status: 2, compareValue: 2 }));
    const { groupId } = page;
    // The write fails as an error in the stream, not as a thrown exception, so it takes the path
    // of a real failed save.
    vi.spyOn(local.localProblemRecored, 'addOrUpdate').mockReturnValue(throwError(() => new Error('unreadable')));
    await tap('退回整改');
    // After the failure the same two offers and the same group must remain, so that the user can
    // tap again without losing the photos kept under that group.
    expect([said, texts('decision-bar button'), page.groupId]).toEqual([[SAVE_FAILED], ['退回整改', '确认整改完成'], groupId]);
  });
});

describe('the report of a rectification', () => {
  // The tables are given as functions because local is only set in beforeEach, after these rows
  // have been built.
  it.each([
    ['a problem', found, () => local.localProblemRecored, /^problem-recored-log-row-./],
    ['a document', issued, () => local.localDocument, /^row$/],
  ])('is kept for %s without a relation, and can be taken back', async (_, make, table, group) => {
    const problem = make('row', { ...LIMITED, compareValue: 8 });
    // The page gets a copy, so that nothing it changes in its record can leak into problem, from
    // which the expected row is built below.
    const { page, texts, tap } = await open(MainProblemViewDetailPage, { ...problem });
    const { groupId } = page;
    const isFound = make === found;
    expect([texts('.reached'), page.remark, groupId]).toEqual([['待整改'], '', expect.stringMatching(group)]);
    expect(texts('.row')).toContain('整改时限（7天）2026.03.09');

    page.remark = '已修补';
    await tap('提交整改');
    expect([texts('.reached'), texts('decision-bar p'), page.groupId]).toEqual([['待整改', '待验证'], ['该问题点已整改完成'], groupId]);
    // Only a found problem carries a log entry. For a document logs is undefined, which toEqual
    // treats like a missing property.
    const logs = isFound ? [expect.objectContaining({ status: 2, remark: '已修补', groupId })] : undefined;
    expect(await firstValueFrom<unknown>(table().findAll())).toEqual([
      { ...problem, status: 2, compareValue: 2, description: '已修补', logs },
    ]);
    expect(await firstValueFrom(local.problemRecoredsShips.findAll())).toEqual([]);

    await tap('撤销操作');
    // Taking back empties the remark. A document keeps its group, which is the plain row, while a
    // problem gets a new one; hence the comparison with !isFound.
    expect([texts('.reached'), page.remark, page.groupId === groupId]).toEqual([['待整改'], '', !isFound]);
    expect(await firstValueFrom<unknown>(table().findAll())).toEqual([]);
  });

  it('leads to the log, and to the position even where the package has no picture', async () => {
    const data = found('crack', { lat: -20, lng: 100, compareValue: 4 });
    const { texts, tap } = await open(MainProblemViewDetailPage, data);
    expect(texts('.reached')).toHaveLength(3);
    await tap('查看问题完整日志');
    await vi.waitFor(() => expect(nav.push).toHaveBeenCalledWith(ProblemRecordsPage, { data }));
    // The page loads this class on demand; importing the same module here yields the same class to
    // compare with.
    const { ProblemLocationPage } = await import('@pages/problems');
    await tap('问题位置');
    // The page also passes pic, which is undefined without a picture; toHaveBeenCalledWith doesn't
    // count that as a difference.
    await vi.waitFor(() => expect(nav.push).toHaveBeenCalledWith(ProblemLocationPage, { data: 'a', save: { lat: -20, lng: 100 } }));
  });
});
