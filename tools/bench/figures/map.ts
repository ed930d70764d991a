import type { Station } from '../../../server/station';
import { type Bench, signIn, timeTap } from '../bench';

/** From the tap on the map's button until the first cluster shows, for the first time after a start of the app. */
export async function measure(bench: Bench): Promise<void> {
  const station = await bench.station();
  addSites(station, 3000);
  const { page } = await bench.phone(station);
  await signIn(page);
  await bench.ratio('Map of 3,000 projects, first opening', 1.5, async () => {
    await page.reload();
    await page.getByRole('tab', { name: '工程' }).click();
    await page.locator('project-tree > button').first().waitFor();
    // Nobody leaves the list sooner, and meanwhile the map library loads.
    await page.waitForTimeout(1000);
    return timeTap(page, 'ion-segment-button[value=map]', '.marker-cluster');
  });
}

function addSites({ data }: Station, count: number): void {
  const [site] = data.projects.rows;
  const part = data.projects.rows.find((row) => row.parentId === site.id)!;
  for (let number = 0; number < count; number++) {
    const id = `${site.id.slice(0, 10)}${20000 + number}`;
    const name = `工地${number}`;
    data.projects.rows.push(
      { ...site, id, name, extend: { ...site.extend!, id } },
      { ...part, id: `${id}00001`, parentId: id, extend: { ...part.extend!, parentId: id } },
    );
    const latitudeAndLongitude = `${116 + (number % 61) / 60},${39.5 + (number % 47) / 47}`;
    data.projectStatus.rows.push({ id, name, status: 1, latitudeAndLongitude });
  }
}
