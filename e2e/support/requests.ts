import type { Page } from '@playwright/test';
import type { RecordedRequest, Station } from '../../server/station';

/** Lets one request wait until it is released. It then takes its way, through routes that were set before, too. */
export async function hold(page: Page, address: string | RegExp): Promise<{ begun: Promise<void>; release: () => void }> {
  let release!: () => void;
  const released = new Promise<void>((resolve) => (release = resolve));
  let begin!: () => void;
  const begun = new Promise<void>((resolve) => (begin = resolve));
  let isHeld = false;
  // The route stays: once a browser has none left, it lets all go that were held.
  await page.route(address, async (route) => {
    if (!isHeld) {
      isHeld = true;
      begin();
      await released;
    }
    await route.fallback();
  });
  return { begun, release };
}

/** Answers the next such request with an error of the server, which never sees it. */
export async function refuse(page: Page, address: string): Promise<void> {
  await page.route(address, (route) => route.fulfill({ status: 500, json: { message: '服务器错误' } }), { times: 1 });
}

/** Lets the next such request reach the server, and loses the answer. */
export async function loseAnswer(page: Page, address: string | RegExp): Promise<void> {
  await page.route(address, (route) => route.fetch().then(() => route.abort()), { times: 1 });
}

/** As `refuse`, for all requests of a method to an address, until the function that it gives is called. */
export async function keepRefusing(page: Page, method: string, address: RegExp): Promise<() => void> {
  let refusing = true;
  await page.route(address, (route, request) =>
    refusing && request.method() === method ? route.fulfill({ status: 500 }) : route.fallback(),
  );
  return () => (refusing = false);
}

/** The requests that change something at an address. */
export function writes(station: Station, path: RegExp): (RecordedRequest & { body: any })[] {
  return station.requests.filter((request) => request.method !== 'GET' && path.test(request.path));
}

/** What those requests brought to an operation. */
export const bodiesSent = (station: Station, operation: string): any[] => writes(station, new RegExp(operation)).map(({ body }) => body);
