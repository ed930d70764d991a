/*
 * Times key presses on a slowed-down page whose batch holds 30 items with 10 values each. The
 * station's library is enlarged before the page downloads it, and the batch is filled at full
 * speed, so that only the measured keys meet the throttled processor.
 */
import { SITE, downloadSite, openHost, siteRow } from '../../../e2e/support/measure';
import { MEASURED_SITE } from '../../../server/data/measuring';
import { type Bench, RUNS, median, ms, timeKey } from '../bench';

const [ITEMS, VALUES] = [30, 10];

/** A key in an open batch of many values, until its cell and the new verdict stand. */
export async function measure(bench: Bench): Promise<void> {
  const station = await bench.station('host');
  const library = station.data.libraries.find(({ name }) => name === '砌体验收')!;
  const [, general] = library.targets!;
  library.targets = Array.from({ length: ITEMS }, (_, number) => ({ ...general, id: general.id + number }));
  const { page, atFullSpeed } = await bench.phone(station);
  const key = (name: string) => page.locator(`keyboard-two [aria-label="${name}"]`);
  await atFullSpeed(async () => {
    await openHost(page, `checks=true&map=false&regionId=${MEASURED_SITE}0000100003&libraryId=${library.id}`);
    await downloadSite(page);
    await siteRow(page).getByRole('button', { name: SITE }).click();
    await page.locator('.cells button').first().click();
    // Ten times a digit and the next point, then the next item: 21 keys per item, 630 for the
    // batch.
    const item = [...Array(VALUES).fill(['5', '下一检查点']).flat(), '下一检查项'];
    await page.locator('keyboard-two').evaluate((keyboard, names) => {
      for (const name of names) keyboard.querySelector<HTMLElement>(`[aria-label="${name}"]`)!.click();
    }, Array(ITEMS).fill(item).flat());
    await page
      .locator('.cells button')
      .nth(ITEMS * VALUES - 1)
      .click();
  });
  const times: number[] = [];
  // Odd runs take back the digit that the run before typed, so the value doesn't grow from run to
  // run.
  for (let run = 0; run < RUNS; run++) times.push(await timeKey(key(run % 2 ? '退格' : '9')));
  console.log(`A key in a batch of ${ITEMS} items with ${VALUES} values each: ${ms(median(times))} (at most 50)`);
}
