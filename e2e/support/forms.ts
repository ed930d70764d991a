import type { Locator, Page } from '@playwright/test';
import { expect, topPage } from './journey';

/** The rows of a form that lead to a choice, by their label. */
export const formRow = (place: Locator, label: string): Locator => place.locator('form-row', { hasText: label });

/** As `formRow`, in the form on top. */
export const formLine = (page: Page, label: string): Locator => formRow(topPage(page), label);

/** Does what leads to another page of the stack, and waits until that has come to rest. Gives the page. */
export async function reach(page: Page, selector: string, step: () => Promise<unknown>): Promise<Locator> {
  await step();
  const shown = page.locator('ion-nav > .ion-page:not(.ion-page-hidden)');
  await expect(shown.and(page.locator(selector))).toBeVisible();
  await expect(shown).toHaveCount(1);
  return page.locator(selector);
}

/** Leaves the page on top by its back arrow, for the one below. */
export function backTo(page: Page, selector: string): Promise<Locator> {
  return reach(page, selector, () => topPage(page).locator('ion-buttons[slot=start] > *').click());
}
