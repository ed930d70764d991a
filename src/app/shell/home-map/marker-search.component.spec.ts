/*
 * Tests the search box over the map: the limit on searched projects, matching by name and by
 * initials, the reset when the data changes, and the `change` output. `search` creates the
 * component with generated markers and returns a `type` helper that sets the text, runs the search
 * and gives the names found.
 */
import { TestBed } from '@angular/core/testing';
import { PinyinService } from '@shared/search';
import { MarkerSearchComponent } from './marker-search.component';

describe('MarkerSearchComponent', () => {
  // Names a marker after its index unless `names` has an entry for it, so a test spells out only
  // the projects it looks for.
  const markers = (count: number, names: Record<number, string> = {}) =>
    Array.from({ length: count }, (_, index) => ({
      id: String(index),
      name: names[index] ?? `工地${index}`,
      status: 1,
      latlng: [0, 0] as [number, number],
      show: true,
    }));

  async function search(names: Record<number, string>, count = 350) {
    const fixture = TestBed.createComponent(MarkerSearchComponent);
    // Matching by initials depends on this service, so the helper waits for it before any search.
    await TestBed.inject(PinyinService).ready;
    fixture.componentRef.setInput('data', markers(count, names));
    fixture.detectChanges();
    const { componentInstance: box } = fixture;
    const type = (text: string) => {
      box.values = text;
      box.search();
      return box.innerData.map(({ name }) => name);
    };
    return { fixture, box, type };
  }

  it('finds names and initials among the first 300 projects', async () => {
    const { box, type } = await search({ 7: '柳湾大桥', 299: '东溪公寓', 320: '柳湾水厂' });
    expect(box.innerData).toHaveLength(300);
    // 柳湾水厂 also contains the text, but its index 320 lies beyond the first 300; 东溪公寓 at 299 is the
    // last one searched.
    expect(type('柳湾')).toEqual(['柳湾大桥']);
    expect(type('dxgy')).toEqual(['东溪公寓']);
    expect(type('')).toHaveLength(300);
  });

  it('lists everything again when the projects change, whatever text stands in the field', async () => {
    const { fixture, box, type } = await search({ 0: '柳湾大桥' });
    expect(type('柳湾')).toHaveLength(1);
    // The field still holds 柳湾, which none of the 20 new names contains, so a length of 20 proves
    // that the text was not applied.
    fixture.componentRef.setInput('data', markers(20));
    fixture.detectChanges();
    expect(box.innerData).toHaveLength(20);
    fixture.componentRef.setInput('data', undefined);
    fixture.detectChanges();
    expect(box.innerData).toEqual([]);
  });

  it('reports the chosen project, and never the event of its own field', async () => {
    const { fixture } = await search({}, 3);
    const chosen: unknown[] = [];
    fixture.componentInstance.change.subscribe((marker) => chosen.push(marker.name));
    const element: HTMLElement = fixture.nativeElement;
    const outside = vi.fn();
    element.addEventListener('change', outside);
    const field = element.querySelector('input')!;
    field.dispatchEvent(new Event('focus'));
    fixture.detectChanges();
    // The event has to bubble, or it could not reach the listener on the host element and the last
    // expectation would hold whatever the component did.
    field.dispatchEvent(new Event('change', { bubbles: true }));
    element.querySelectorAll('button')[1].click();
    expect(chosen).toEqual(['工地1']);
    expect(outside).not.toHaveBeenCalled();
  });
});
