import { LibraryCategoryType } from '@api/records/library.record';
import { PlanStatus, PlanType } from '@api/records/plan.record';
import { scenePhotoGroup } from '@offline/check/file-groups';
import type { Station } from '../../../server/station';
import { type Bench, downloadCheck, timeTap } from '../bench';

/** From the tap on a downloaded plan until its form tells the number of photos, when all tables have yet to be read. */
export async function measure(bench: Bench): Promise<void> {
  const station = await bench.station();
  await fillPackage(station, 5000, 300);
  const { page, atFullSpeed } = await bench.phone(station);
  await atFullSpeed(() => downloadCheck(page));
  await bench.ratio('Check form, 5,000 items and 300 photos, after a start', 1, async () => {
    await page.reload();
    await page.getByRole('button', { name: '日常监督' }).click();
    await page.getByRole('button', { name: '同步' }).waitFor();
    // A tap counts once the list has come to rest over the desktop.
    await page.locator('ion-nav > .ion-page-hidden').waitFor({ state: 'attached' });
    return timeTap(page, '.downloaded button.text', 'daily-supervise', '300张照片');
  });
}

/** Leaves one plan to be checked, with as many check items in the library and photos of its site. */
async function fillPackage({ data }: Station, items: number, photos: number): Promise<void> {
  const [plan, ...others] = data.plans.filter(({ planType, status }) => planType === PlanType.Daily && status === PlanStatus.Open);
  for (const { id } of others) data.plans.remove(id);
  const [category] = data.categories.filter(({ type }) => type === LibraryCategoryType.CheckItem);
  const [item] = category.children!;
  category.children = Array.from({ length: items }, (_, number) => ({ ...item, id: category.id + number, name: `检查项目${number}` }));
  const [photo] = data.files.filter(({ name }) => !!name?.endsWith('.jpg'));
  const content = (await data.files.read(photo.uniqueId))!;
  const group = scenePhotoGroup(plan);
  for (let number = 0; number < photos; number++) data.files.store({ id: `check-${number}`, group, name: `${number}.jpg` }, content);
}
