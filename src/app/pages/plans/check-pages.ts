import type { Type } from '@angular/core';

/** A page of the on-site check, as far as it exists. */
export async function checkPage(name: 'DailySupervisePage' | 'SuperviseDetailPage'): Promise<Type<unknown> | undefined> {
  const pages: Record<string, unknown> = await import('../supervise/pages');
  return pages[name] as Type<unknown> | undefined;
}
