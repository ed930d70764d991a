/*
 * Has the page time its own table and prints the figures that come back, with the limit of 2 only
 * as text.
 */
import { type Bench, ms } from '../bench';

export async function measure(bench: Bench): Promise<void> {
  const { page, atFullSpeed } = await bench.phone(await bench.station('bench'));
  await page.goto('/#measures');
  // `measures` reaches the window through a dynamic import, which may end after the page has
  // loaded.
  await page.waitForFunction(() => 'measures' in window);
  const table = await atFullSpeed(() => page.evaluate(() => (window as any).measures.table()));
  console.log(
    `Table of ${table.rows} rows: opened in ${ms(table.opening)}, its file read and parsed in ${ms(table.reading)}: ` +
      `${(table.opening / table.reading).toFixed(2)} times (at most 2); one row changed in ${ms(table.changing)}, ` +
      `typing held up for ${ms(table.blocked)} at the longest`,
  );
}
