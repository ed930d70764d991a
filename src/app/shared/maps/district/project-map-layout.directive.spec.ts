/*
 * Tests the street map directive inside a small page that collects what its outputs emit. `open`
 * builds page and map for a list of projects and hands out the search field, a helper that types
 * into it, and the directive's map and clusters. The clock is faked, since the directive ends the
 * search's rest and adds found projects by timers, and the cases step it to each of these moments.
 */
import { Component, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Map as LeafletMap, MarkerClusterGroup } from 'leaflet';
import { ConfigStore } from '@core/config-store';
import { CoreService } from '@core/core.service';
import { PinyinService } from '../../search';
import { type MapView, ProjectMapLayoutDirective } from './project-map-layout.directive';
import type { ProjectMarkerRecord } from './project-marker';
import { prepareMaps } from '../testing';

@Component({
  imports: [ProjectMapLayoutDirective],
  template: `<div map-layout2 [markers]="markers" (onSelected)="selected.push($event?.id)" (clusterclick)="views.push($event)"></div>`,
})
class Page {
  readonly layout = viewChild.required(ProjectMapLayoutDirective);
  markers: ProjectMarkerRecord[] = [];
  selected: (string | null | undefined)[] = [];
  views: (MapView | null)[] = [];
}

const site = (id: string, name: string, latlng: [number, number] = [39.9, 116.4], show = true): ProjectMarkerRecord => {
  return { id, name, status: 1, latlng, show };
};

describe('ProjectMapLayoutDirective', () => {
  beforeEach(async () => {
    prepareMaps();
    CoreService.config = new ConfigStore();
    // Awaited before the clock is faked, so that loading the initials can't hang on a timer that
    // nobody advances.
    await TestBed.inject(PinyinService).ready;
    vi.useFakeTimers();
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  async function open(markers: ProjectMarkerRecord[]) {
    const fixture = TestBed.createComponent(Page);
    const page = fixture.componentInstance;
    page.markers = markers;
    fixture.detectChanges();
    // The directive builds its map in a promise after the first check. Advancing by 0 ms lets such
    // promises finish before the map is read below.
    await vi.advanceTimersByTimeAsync(0);
    const element: HTMLElement = fixture.nativeElement;
    const field = () => element.querySelector<HTMLInputElement>('.map-search-input');
    const type = (text: string) => {
      field()!.value = text;
      field()!.dispatchEvent(new Event('input'));
      return [...element.querySelectorAll<HTMLElement>('.map-search-list li button')];
    };
    // Read once from private fields. New `markers` would make the directive replace its cluster
    // group, and `clusters` would then be the old one.
    const { map, clusters } = page.layout() as unknown as { map: LeafletMap; clusters: MarkerClusterGroup };
    return { page, element, field, type, map, clusters };
  }

  it('keeps its view and offers no search without projects', async () => {
    const { page, field, map } = await open([]);
    // Without records `draw` returns before it makes the search or emits, and `fit` moves nothing.
    expect([field(), page.views, map.getZoom()]).toEqual([null, [], 8]);
  });

  it('shows a single project from close by', async () => {
    // The second project is hidden, so `fit` counts one position and takes zoom 13 instead of
    // fitting bounds round both.
    const { page, map } = await open([site('1', '柳湾大桥', [39, 116]), site('2', '东溪公寓', [38, 115], false)]);
    expect([map.getCenter().lat, map.getCenter().lng, map.getZoom()]).toEqual([39, 116, 13]);
    expect(page.views).toEqual([null]);
  });

  // The counts lie on both sides of the limits: below 10 is small, below 100 medium. All projects
  // share one position, so they form a single cluster.
  it.each([
    [9, 'small'],
    [10, 'medium'],
    [99, 'medium'],
    [100, 'large'],
  ])('shows %s projects in one place as a %s cluster', async (count, size) => {
    const { element } = await open(Array.from({ length: count }, (_, index) => site(String(index), `工地${index}`)));
    expect(element.querySelector(`.marker-cluster-${size}`)?.textContent).toBe(String(count));
  });

  it('searches past a project without a name', async () => {
    // The missing name becomes an empty title; the filter would otherwise fail on null before it
    // reached the second project.
    const { type } = await open([site('1', null as never), site('2', '柳湾大桥')]);
    expect(type('lw').map(({ textContent }) => textContent)).toEqual(['柳湾大桥']);
  });

  it('finds a hidden project by its initials, shows it until the next zoom, and rests a moment', async () => {
    const { page, field, type, map, clusters } = await open([
      site('1', '柳湾大桥'),
      site('2', '东溪公寓', [39, 116], false),
      site('3', '东溪公寓', [38, 115], false),
    ]);
    // Blanks are dropped from the typed text: '柳 湾' is sought as '柳湾', and 'dx gy' as 'dxgy', the
    // initials of both hidden projects.
    expect(type('柳 湾').map(({ textContent }) => textContent)).toEqual(['柳湾大桥']);
    const found = type('dx gy');
    expect(found.map(({ textContent }) => textContent)).toEqual(['东溪公寓', '东溪公寓']);
    // Drawing and typing have emitted nulls already; from here the lists hold only what the click
    // causes.
    page.selected = [];
    page.views = [];
    const before = map.getZoom();
    found[0].click();
    expect(page.views).toEqual([expect.objectContaining({ zoom: before })]);
    expect([page.selected, field()!.value, map.getZoom()]).toEqual([['2'], '', 12]);
    // A hidden project joins the clusters 100 ms after it was found, which makes two with project
    // 1. The search still rests, so typing finds nothing and emits no null.
    await vi.advanceTimersByTimeAsync(100);
    expect(clusters.getLayers()).toHaveLength(2);
    expect(type('柳')).toEqual([]);
    expect(page.selected).toEqual(['2']);

    // 100 + 400 ms end the rest of 500. Empty text then lists all three entries, hidden ones
    // included, and the null marks a new search.
    await vi.advanceTimersByTimeAsync(400);
    expect(type('')).toHaveLength(3);
    expect(page.selected).toEqual(['2', null]);
    map.setZoom(11, { animate: false });
    expect(clusters.getLayers()).toHaveLength(1);
  });
});
