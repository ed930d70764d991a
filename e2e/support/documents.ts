import type { Locator, Page } from '@playwright/test';
import { chooser, line, sure } from './check';
import { formLine } from './forms';
import { back, expect, topPage } from './journey';

/** Fits every type of document and every subject, and the sample has no document about it. */
export const OPEN_EDGES = { clause: '第二十八条', item: '施工现场临边、洞口未设置安全防护设施' };

export const formInput = (page: Page, label: string): Locator => topPage(page).getByLabel(label);

export const saveButton = (page: Page): Locator => topPage(page).getByRole('button', { name: /确定(生成|修改)文书/ });

/** The rows of the list of a check's documents. */
export const issued = (page: Page): Locator => page.locator('offical-add ion-item-sliding');

/** Goes from the form of a check to the list of its documents. */
export async function openDocuments(page: Page): Promise<void> {
  await line(page, '文书发放').click();
  await expect(page.getByRole('button', { name: '发放文书' })).toBeVisible();
}

/** Goes from the list of a check's documents to the form of a new one, and chooses its subject. */
export async function beginDocument(page: Page, name: string, subject = '施工单位', tab = '单位'): Promise<void> {
  await page.getByRole('button', { name: '发放文书' }).click();
  await page.locator('ion-action-sheet').getByRole('button', { name, exact: true }).click();
  await formLine(page, '责任主体').click();
  if (tab !== '单位') await page.locator('duty-subject').getByRole('tab', { name: tab }).click();
  await page.locator('duty-subject').getByRole('button', { name: subject, exact: true }).click();
  await expect(formLine(page, '责任主体')).toContainText(subject);
}

/** Opens the problem picker on the items of a clause; gives the row of one of them. */
export async function findItem(page: Page, { clause, item } = OPEN_EDGES): Promise<Locator> {
  await formLine(page, '存在问题').click();
  await page.locator('problems-list').getByRole('button', { name: clause }).click();
  return page.locator('problems-list').getByRole('button', { name: item });
}

/** Writes what is ordered, and who signs for it. */
export async function fillOrder(page: Page): Promise<void> {
  await formLine(page, '责令整改内容').click();
  await chooser(page, '责令整改内容').getByPlaceholder('责令整改内容').fill('立即补设防护栏杆');
  await sure(chooser(page, '责令整改内容'));
  // The dialog keeps the keyboard until it has gone.
  await expect(page.locator('text-page')).toHaveCount(0);
  await formInput(page, '签收人').fill('郑国强');
  await formInput(page, '联系电话').fill('13900001111');
}

/** Saves the open form after its question, and waits until it has closed. */
export async function saveDocument(page: Page): Promise<void> {
  await saveButton(page).click();
  await sure(page.getByRole('alertdialog').filter({ hasText: '请核对责任主体相关信息，确保录入无误' }));
  await expect(page.locator('order-rectification, order-stop')).toHaveCount(0);
}

/** From the form of a check: issues an order about open edges to the builder, and comes back to that form. */
export async function issueRectificationOrder(page: Page): Promise<void> {
  await openDocuments(page);
  await issueOrder(page, '责令整改通知书');
  await back(page);
}

/** The same from the list of a check's documents, where it ends too. */
export async function issueOrder(page: Page, name: '责令整改通知书' | '责令停工通知书'): Promise<void> {
  await beginDocument(page, name);
  await (await findItem(page)).click();
  await fillOrder(page);
  await saveDocument(page);
}
