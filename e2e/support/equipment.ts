/*
 * Steers a check's machines and hazardous works. The steps that change pages run through `reach`,
 * which taps and then waits until the wanted page alone is showing, so the next step can start at
 * once. Each step assumes its starting page: the check's form for both lists, the list for a
 * single machine.
 */
import type { Locator, Page } from '@playwright/test';
import { line, sure } from './check';
import { backTo, reach } from './forms';

/** From the check's form to its machines. */
export const openMachines = (page: Page): Promise<Locator> => reach(page, 'device-use-list', () => line(page, '设备使用登记').click());

/**
 * The name matches as a substring, so give a number that no other row contains: a click on two
 * matches throws.
 */
export const machineNumber = (page: Page, name: string): Locator => page.locator('device-use-list').getByRole('button', { name });

export const openMachine = (page: Page, number: string): Promise<Locator> =>
  reach(page, 'device-use-detail', () => machineNumber(page, number).click());

/**
 * Confirming the detail page leads back to the list, not to the check's form.
 */
export const saveMachine = (page: Page): Promise<Locator> => reach(page, 'device-use-list', () => sure(page.locator('device-use-detail')));

/** Writes a remark on a machine. Begins and ends on the check's form. */
export async function noteMachine(page: Page, number: string, remark: string): Promise<void> {
  await openMachines(page);
  await (await openMachine(page, number)).getByLabel('备注').fill(remark);
  await saveMachine(page);
  await backTo(page, 'daily-supervise');
}

/** From the check's form to its hazardous works. */
export const openHazards = (page: Page): Promise<Locator> =>
  reach(page, 'danger-library-list', () => line(page, '危险性较大的分部分项').click());

export const openHazard = (page: Page, name: string): Promise<Locator> =>
  reach(page, 'library-detail', () => page.getByRole('button', { name }).click());

export const newFiling = (page: Page): Promise<Locator> =>
  reach(page, 'add-record', () => page.getByRole('button', { name: '添加监督信息' }).click());

export const saveSupervision = (form: Locator): Promise<Locator> => reach(form.page(), 'library-detail', () => sure(form));
