import { PlanStatus, PlanType } from '@api/records/plan.record';
import { OpinionLetterFlag } from '@api/records/routine.record';
import { planId } from '../../../server/data/plans';
import { type Bench, signIn, timeTap } from '../bench';

/** From the tap on "PDF" until the first of several pages is drawn, when the renderer has yet to be loaded. */
export async function measure(bench: Bench): Promise<void> {
  const station = await bench.station();
  const { plans, routines } = station.data;
  const finished = planId(PlanType.Daily, 'done');
  for (const { id } of plans.filter(({ id, status }) => status === PlanStatus.Finished && id !== finished)) plans.remove(id);
  routines.save({ id: finished, isOpinion: OpinionLetterFlag.None });
  const { page, atFullSpeed } = await bench.phone(station);
  await atFullSpeed(() => signIn(page));
  await bench.ratio('First page of a PDF, after a start', 2.5, async () => {
    await atFullSpeed(async () => {
      await page.reload();
      await page.getByRole('button', { name: '日常监督' }).click();
      await page.getByRole('tab', { name: '已完成' }).click();
      await page.getByRole('button', { name: '查看详情' }).click();
      await page.locator('supervise-detail check-sheet').waitFor();
      // A tap counts once the record has come to rest over the list.
      await page.locator('ion-nav > .ion-page-hidden').nth(1).waitFor({ state: 'attached' });
    });
    return timeTap(page, 'supervise-detail ion-buttons[slot=end] ion-button', 'pdf-print canvas');
  });
}
