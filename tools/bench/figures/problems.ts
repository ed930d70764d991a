import type { Page } from '@playwright/test';
import { LibraryCategoryType } from '@api/records/library.record';
import { PlanStatus, PlanType } from '@api/records/plan.record';
import type { Station } from '../../../server/station';
import { atRest } from '../../../e2e/support/phone';
import { type Bench, downloadCheck, median, ms, timeTap } from '../bench';

/** Each finds other rows than the one before. */
const KEYS = ['z', 'jsj', 'jsjwt499'];

/** Every run begins with a start of the app, so that the library has yet to be read and the search has never run. */
export async function measure(bench: Bench): Promise<void> {
  const station = await bench.station();
  fillLibrary(station, 5000);
  const { page, atFullSpeed } = await bench.phone(station);
  await atFullSpeed(() => downloadCheck(page));
  const keys = new Map<string, number[]>(KEYS.map((query) => [query, []]));
  await bench.ratio('Problem picker, 5,000 items', 1, async () => {
    await atFullSpeed(() => openProblems(page));
    await timeTap(page, 'problem-add ion-footer ion-button', 'problem-detail form-row', '问题描述');
    // No tap counts while the form slides in.
    await atRest(page);
    const opening = await timeTap(page, 'problem-detail form-row', 'problems-list .row', '行为监督');
    await page.getByRole('button', { name: '搜索' }).click();
    await page.locator('problems-search input').click();
    for (const [query, times] of keys) times.push(await timeKey(page, query));
    return opening;
  });
  for (const [query, times] of keys) console.log(`Search "${query}" in 5,000 problems: ${ms(median(times))} (at most 50 ms)`);
}

async function openProblems(page: Page): Promise<void> {
  await page.reload();
  await page.getByRole('button', { name: '日常监督' }).click();
  await page.locator('.downloaded button.text').click();
  await page.locator('daily-supervise').getByText('李工').waitFor();
  await page.getByRole('button', { name: '问题登记' }).click();
  await page.locator('daily-supervise.ion-page-hidden').waitFor({ state: 'attached' });
}

/** From the input until the frame with the new rows has been drawn. */
function timeKey(page: Page, query: string): Promise<number> {
  return page.locator('problems-search').evaluate(async (search, value) => {
    const before = search.textContent;
    await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
    const start = performance.now();
    Object.assign(search.querySelector('input')!, { value }).dispatchEvent(new Event('input'));
    do await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
    while (search.textContent === before);
    return performance.now() - start;
  }, query);
}

/** Leaves one plan to be checked, and shares out as many items among the libraries of problems. */
function fillLibrary({ data }: Station, items: number): void {
  const [, ...others] = data.plans.filter(({ planType, status }) => planType === PlanType.Daily && status === PlanStatus.Open);
  for (const { id } of others) data.plans.remove(id);
  const libraries = data.libraries.filter(({ type }) => type === LibraryCategoryType.Problem);
  for (const library of libraries) {
    const [item] = library.targets!;
    library.targets = Array.from({ length: items / libraries.length }, (_, number) => ({
      ...item,
      id: `${library.id}-${number}`,
      name: `${number + 1}、问题${number}未按规定落实整改`,
    }));
  }
}
