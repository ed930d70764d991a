/*
 * Signs in before the ratio is taken, so only the starts are timed.
 */
import { type Bench, signIn, startUp } from '../bench';

export async function measure(bench: Bench): Promise<void> {
  const { page } = await bench.phone(await bench.station());
  await signIn(page);
  await bench.ratio('Start to the desktop', 1.3, () => startUp(page, '日常监督'));
}
