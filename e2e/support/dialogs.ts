import type { Locator, Page } from '@playwright/test';
import { expect, message } from './journey';

/** Taps a button of the question with this text. */
export async function answer(page: Page, question: string, button: string): Promise<void> {
  const dialog = page.getByRole('alertdialog').filter({ hasText: question });
  await dialog.getByRole('button', { name: button, exact: true }).click();
  await expect(dialog).toBeHidden();
}

/** Puts the dialog about a failed task away. */
export const stopRun = (page: Page): Promise<void> => answer(page, '任务中断', '取消');

/** Waits for a message and until it has gone, because the next one would be dropped while it shows. */
export async function told(page: Page, text: string): Promise<void> {
  await expect(message(page)).toContainText(text);
  await expect(message(page)).toHaveCount(0, { timeout: 10_000 });
}

/** Slides a row of a list open, and taps one of the buttons behind it. */
export async function rowAction(row: Locator, action: string): Promise<void> {
  await row.getByRole('button', { name: '更多操作' }).click();
  await row.locator('ion-item-option', { hasText: action }).click();
}

/** Turns the wheel of the days of the month, and leaves the sheet by one of its buttons. */
export async function pickDay(page: Page, field: string | Locator, button: '确定' | '取消', day?: number): Promise<void> {
  await (typeof field === 'string' ? page.getByRole('button', { name: field }) : field).click();
  const wheels = page.locator('ion-datetime.datetime-ready');
  await expect(wheels).toBeVisible();
  if (day) {
    // A tap that meets the wheel while it still turns chooses a neighbour.
    await expect(async () => {
      await wheels.locator('.day-column ion-picker-column-option', { hasText: new RegExp(`^${day}日?$`) }).click();
      await expect(wheels.locator('.day-column')).toHaveJSProperty('value', day, { timeout: 3000 });
    }).toPass();
  }
  await wheels.getByRole('button', { name: button }).click();
  await expect(wheels).toBeHidden();
}
