/*
 * Follows the problems of an on-site check from the form and the library of problem items to the
 * list, and on to the station's records. The tests start with `goOnSite`; two of them end with a
 * sync and compare what arrived, the others stay with what the page shows. Changes to the
 * station's library have to come before `goOnSite`, because the check then works with what the
 * phone took along.
 */
import type { Page } from '@playwright/test';
import type { Station } from '../../server/station';
import { chooser, line, sure } from '../support/check';
import { rowAction } from '../support/dialogs';
import { backTo, formRow, reach } from '../support/forms';
import { expect, message, test } from '../support/journey';
import {
  MISSING_STAFF,
  confirmLibrary,
  describeProblem,
  newProblem,
  openProblems,
  saveProblem,
  shoot,
  tapInLibrary,
} from '../support/problems';
import { FRESH_PLAN, goOnSite, returnAndSync } from '../support/site';

/**
 * Reads the station at the moment of the call, so it has to follow the sync.
 */
const problemsOf = ({ data }: Station) => data.problems.filter(({ bid }) => bid === FRESH_PLAN);

/**
 * Needs the problem's form to be open. The sheet must be hidden before the return, as it would
 * otherwise lie over the button tapped next.
 */
async function chooseDays(page: Page, days: string): Promise<void> {
  await formRow(page.locator('problem-detail'), '整改时限').click();
  const sheet = chooser(page, '整改时限');
  await sheet.getByRole('button', { name: days }).click();
  await sure(sheet);
  await expect(sheet).toBeHidden();
}

test('a problem is registered without a network, and sent with its photo', async ({ page, station }) => {
  const plan = await goOnSite(page, station);
  const list = await openProblems(page);
  await expect(list).toContainText('当前无问题记录');
  const form = await newProblem(page);
  // Sent while still empty: the message has to name the missing item and the form has to stay, as
  // the next steps fill in the same one.
  await sure(form);
  await expect(message(page)).toContainText('未选择问题项');
  await describeProblem(page, { ...MISSING_STAFF, photo: true });
  await chooseDays(page, '5天');
  await reach(page, 'problem-add', () => sure(form));

  await expect(list.getByRole('heading')).toHaveText('行为监督');
  await expect(list.locator('.text > *')).toHaveText([
    '行为监督>人员管理>项目管理人员>项目经理未在岗履职；安全员配备数量不足',
    '3号楼东侧',
  ]);
  await backTo(page, 'daily-supervise');
  await expect(line(page, '问题登记')).toContainText('1个问题');
  await returnAndSync(plan);

  const problems = problemsOf(station);
  const items = [{ problemId: 'L01-01' }, { problemId: 'L01-02' }];
  // A partial comparison: 5天 has become the number 5, and the two items chosen arrive as L01-01
  // and L01-02. The missing `lat` needs its own check, since `toMatchObject` ignores further
  // properties.
  expect(problems).toMatchObject([{ responsibilityUnit: '1', rectificationTimeLimit: 5, ProblemSources: 1, status: 1, problems: items }]);
  expect(problems[0]).not.toHaveProperty('lat');
  // A photo is tied to its problem by its group alone, made of a prefix, the plan's id and the
  // problem's id.
  expect(station.data.files.filter(({ group }) => group === `normal-problem${FRESH_PLAN}${problems[0].id}`)).toHaveLength(1);
});

test('a problem of 其它监督 keeps its items when only its days change', async ({ page, station }) => {
  const plan = await goOnSite(page, station);
  const list = await openProblems(page);
  const form = await newProblem(page);
  const picker = await tapInLibrary(page, ['其它监督', '文明施工', '扬尘控制', '裸土未覆盖', '手动添加其它问题']);
  await page.locator('write-remark textarea').fill('围挡破损');
  await sure(page.locator('write-remark'));
  await confirmLibrary(picker);
  await saveProblem(page);
  await expect(list.getByRole('heading')).toHaveText('其它');

  await reach(page, 'problem-detail', () => list.getByText('围挡破损').click());
  await expect(form).toContainText('已选择2项');
  await expect(form.getByRole('heading', { name: '补充描述' })).toBeVisible();
  // An empty path opens the library without tapping anything in it, so the marks seen are those of
  // the saved problem.
  await tapInLibrary(page, []);
  // The item entered by hand is numbered 3, behind the two that the library has here.
  await expect(picker.getByRole('button', { pressed: true })).toHaveText([/1、裸土未覆盖/, /3、围挡破损/]);
  await picker.getByRole('button', { name: '取消' }).click();
  await chooseDays(page, '3天');
  await saveProblem(page);
  await backTo(page, 'daily-supervise');
  await returnAndSync(plan);

  // The item typed in by hand gets an id ending in QT, while the library's own keeps L08-01. Both
  // have to survive a save in which only the days were changed.
  const problems = [
    { problemId: 'L08-01', problemDescription: '裸土未覆盖', problemType: '其它监督' },
    { problemId: expect.stringMatching(/QT$/), problemDescription: '围挡破损', problemType: '其它监督' },
  ];
  expect(problemsOf(station)).toMatchObject([{ rectificationTimeLimit: 3, problems }]);
});

test('a long library is scrolled through and searched, and a problem is deleted again', async ({ page, station }) => {
  const library = station.data.libraries.find(({ id }) => id === 'L01')!;
  const [item] = library.targets!;
  // Makes 130 items from one, with ids L01-100 to L01-229 and names 事项1号 to 事项130号.
  library.targets = Array.from({ length: 130 }, (_, index) => ({ ...item, id: `L01-${100 + index}`, name: `事项${index + 1}号` }));
  await goOnSite(page, station);
  const list = await openProblems(page);
  await newProblem(page);
  const picker = await tapInLibrary(page, MISSING_STAFF.path);
  const last = picker.getByRole('button', { name: '130、事项130号' });
  // The last item is not in the page at first, and one scroll to the bottom may not reach it. The
  // block is repeated until the button exists.
  await expect(async () => {
    await picker.locator('ion-content').evaluate((content: HTMLIonContentElement) => content.scrollToBottom());
    expect(await last.count()).toBe(1);
  }).toPass();
  await last.click();

  await picker.getByRole('button', { name: '搜索' }).click();
  // Initials and number together: sx stands for 事项, so this finds 事项77号.
  await page.locator('problems-search input').fill('sx77');
  await page.getByRole('button', { name: '项目管理人员 > 事项77号' }).click();
  await expect(picker.getByRole('button', { name: '77、事项77号', pressed: true })).toBeInViewport();
  await confirmLibrary(picker);
  await saveProblem(page);
  // Number 130 was chosen first, yet 77 stands before it: the text follows the library's order,
  // not that of the taps.
  await expect(list).toContainText('>事项77号；事项130号');

  await rowAction(list.locator('ion-item-sliding'), '删除');
  await expect(list).toContainText('当前无问题记录');
});

test('the form that begins with the camera stays only if it gets a photo', async ({ page, station }) => {
  await goOnSite(page, station);
  // Calls the component's method directly through Angular's debug global `ng`, which exists only
  // in development builds.
  const playPhoto = () => page.locator('daily-supervise').evaluate((check) => (window as any).ng.getComponent(check).playPhoto());
  await reach(page, 'problem-detail', playPhoto);
  await page.locator('ion-action-sheet').getByText('拍照').click();
  // Giving up the camera has to lead back to the check, past the form that was opened for the
  // photo.
  await reach(page, 'daily-supervise', () => page.locator('camera-screen').getByRole('button', { name: '取消' }).click());

  await reach(page, 'problem-detail', playPhoto);
  await shoot(page);
  await describeProblem(page, MISSING_STAFF);
  await reach(page, 'daily-supervise', () => sure(page.locator('problem-detail')));
  await expect(line(page, '问题登记')).toContainText('1个问题');
});
