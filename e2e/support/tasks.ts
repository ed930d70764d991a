import type { Locator, Page } from '@playwright/test';
import { expect, signIn, topPage } from './journey';
import { useCamera } from './phone';

/** The open or the finished rows that name an engineering, in a list of tasks that are kept on the server. */
export const taskRow = (page: Page, name = ''): Locator => topPage(page).locator('ion-list ion-item', { hasText: name });

/** The value of a line of a record sheet. */
export const sheetValue = (page: Page, label: string): Locator =>
  topPage(page).locator('sheet-rows .row', { hasText: label }).locator('.value');

export const tap = (place: Locator, name: string): Promise<void> => place.getByRole('button', { name, exact: true }).click();

/** Signs in and opens the list of a tile. */
export async function openTasks(page: Page, tile: string): Promise<void> {
  await signIn(page);
  await page.getByRole('button', { name: tile }).click();
  await expect(taskRow(page).first()).toBeVisible();
}

/** Goes from a list as far as the question that creates a task; gives the question. */
export async function chooseEngineering(page: Page, name: string): Promise<Locator> {
  await tap(topPage(page), '创建任务');
  await topPage(page).getByPlaceholder('搜索').fill(name);
  await tap(topPage(page), name);
  return page.getByRole('alertdialog');
}

/** An open row with the buttons behind it. */
export const slidingRow = (page: Page, name: string): Locator => topPage(page).locator('ion-item-sliding', { hasText: name });

/** Takes a photo on a page with the large camera button. */
export async function takePhoto(page: Page): Promise<void> {
  await tap(topPage(page), '拍照');
  await useCamera(page);
}
