import type { Locator } from '@playwright/test';
import { expect } from './journey';

/** A marker loses a tap in its first moments on a map, and when it is drawn anew under the finger. Nothing shows when that is over. */
export async function tapUntil(effect: Locator, tap: () => Promise<void>): Promise<void> {
  await expect(async () => {
    if (!(await effect.isVisible())) await tap();
    await expect(effect).toBeVisible({ timeout: 5000 });
  }).toPass();
}
