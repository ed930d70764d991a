import { type Bench, RUNS, median, ms } from '../bench';

/** Each run has a page of its own: the first letters that are typed in an app take longest. */
export async function measure(bench: Bench): Promise<void> {
  const station = await bench.station('bench');
  const times = new Map<string, number[]>();
  for (let run = 0; run < RUNS; run++) {
    const { page } = await bench.phone(station);
    await page.goto('/#measures');
    await page.waitForFunction(() => 'measures' in window);
    for (const { query, found, keystroke } of await page.evaluate(() => (window as any).measures.search())) {
      const search = `Search "${query}" in 10,000 names, ${found} found`;
      times.set(search, [...(times.get(search) ?? []), keystroke]);
    }
    await page.context().close();
  }
  for (const [search, keystrokes] of times) console.log(`${search}: ${ms(median(keystrokes))} (less than 16 ms)`);
}
