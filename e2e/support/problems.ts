import type { Locator, Page } from '@playwright/test';
import { line, sure } from './check';
import { backTo, formRow, reach } from './forms';
import { expect } from './journey';
import { useCamera } from './phone';

interface Finding {
  /** Class, area and subject in the problem library. */
  path: string[];
  items: string[];
  place?: string;
  photo?: boolean;
}

export const MISSING_STAFF: Finding = {
  path: ['行为监督', '人员管理', '项目管理人员'],
  items: ['项目经理未在岗履职', '安全员配备数量不足'],
  place: '3号楼东侧',
};

/** From the check's form to its problems. */
export const openProblems = (page: Page): Promise<Locator> => reach(page, 'problem-add', () => line(page, '问题登记').click());

export const newProblem = (page: Page): Promise<Locator> =>
  reach(page, 'problem-detail', () => page.getByRole('button', { name: '新增问题' }).click());

export const saveProblem = (page: Page): Promise<Locator> => reach(page, 'problem-add', () => sure(page.locator('problem-detail')));

/** Opens the picker of the problem's form and taps its rows of these names. Gives the picker, still open. */
export async function tapInLibrary(page: Page, names: string[]): Promise<Locator> {
  await formRow(page.locator('problem-detail'), '问题描述').click();
  const picker = page.locator('problems-list');
  for (const name of names) await picker.locator('ion-content').getByRole('button', { name }).click();
  return picker;
}

export async function confirmLibrary(picker: Locator): Promise<void> {
  await picker.getByRole('button', { name: '确认' }).click();
  await expect(picker).toBeHidden();
}

/** Takes the first photo of a problem, from the choice of a source on. */
export async function shoot(page: Page): Promise<void> {
  await useCamera(page);
  await expect(page.locator('problem-detail .img-loaded')).toHaveCount(1);
}

/** Fills in the open form of a problem. */
export async function describeProblem(page: Page, { path, items, place, photo }: Finding): Promise<void> {
  const form = page.locator('problem-detail');
  if (photo) {
    await form.getByRole('button', { name: '拍照' }).click();
    await shoot(page);
  }
  if (place) await form.getByLabel('问题位置').fill(place);
  await confirmLibrary(await tapInLibrary(page, [...path, ...items]));
}

/** Registers a problem, with a photo unless the finding says otherwise. Begins and ends on the check's form. */
export async function registerProblem(page: Page, finding = MISSING_STAFF): Promise<void> {
  await openProblems(page);
  await newProblem(page);
  await describeProblem(page, { photo: true, ...finding });
  await saveProblem(page);
  await backTo(page, 'daily-supervise');
}
