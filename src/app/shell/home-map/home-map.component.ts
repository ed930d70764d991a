/*
 * Loads the supervised projects with their warning levels and keeps them in two forms, a tree for
 * the list and markers for the map. Entering the tab, a refresh and a change of user all end in
 * `load`, which replaces both forms from one pair of answers. Tapping a marker opens its project
 * or, for a group, narrows the map to the projects of that group. Views left on the way into
 * clusters are kept on two stacks, so that the user can step back through them.
 */
import { Component, DestroyRef, OnInit, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonNav } from '@ionic/angular/ion-nav';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { Subscription, distinctUntilChanged, forkJoin, map, skip, tap } from 'rxjs';
import { BusinessPlanApi } from '@api/clients/business-plan.api';
import { RegionsApi } from '@api/clients/regions.api';
import { ProjectWarning } from '@api/records/project.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { toast } from '@core/messages';
import { regionEnterpriseId } from '@core/values/region-enterprise';
import { type UsableProject, supervisedProjects } from '@offline/supervised-projects';
import { MapService, MapView, ProjectMapLayoutDirective, ProjectMarkerRecord } from '@shared/maps';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { PageReads } from '@shared/page-reads';
import { ProjectNode, lastCheckedFirst, ownTeamFilter, projectTree } from '@shared/projects/project-tree';
import { ProjectTreeComponent } from '@shared/projects/project-tree.component';
import { TeamFilter } from '@shared/projects/team-filter';
import { BusyMarkComponent } from '@shared/states/busy-mark.component';
import { EmptyStateComponent } from '@shared/states/empty-state.component';
import type { DesktopTab } from '../desktop/desktop.page';
import { MarkerSearchComponent } from './marker-search.component';
import { isGroup, projectMarkers, showGroup } from './project-markers';

/** The projects under supervision, as a list with their engineerings and as a map of warning levels. */
@Component({
  selector: 'app-home',
  imports: [
    PAGE,
    BusyMarkComponent,
    EmptyStateComponent,
    IonSegment,
    IonSegmentButton,
    MarkerSearchComponent,
    ProjectMapLayoutDirective,
    ProjectTreeComponent,
  ],
  templateUrl: './home-map.component.html',
  styleUrl: './home-map.component.scss',
})
export class AppHomePage implements DesktopTab, OnInit {
  readonly levels = [
    { status: ProjectWarning.Normal, title: '正常施工项目', colour: '#449a7b' },
    { status: ProjectWarning.Yellow, title: '黄色预警项目', colour: '#ff9500' },
    { status: ProjectWarning.Red, title: '红色预警项目', colour: '#ff453b' },
  ];
  /**
   * These are texts because `showGroup` compares them with the status turned into a string.
   */
  readonly selectedLayers = ['1', '2', '4'];

  projectList: ProjectNode[] = [];
  /**
   * Undefined until a load has succeeded, and again when there is no user; the readers below allow
   * for that.
   */
  markers?: ProjectMarkerRecord[];
  /** true: the map; false: the list. */
  mapStyle = false;
  /** Ids of supervision teams, joined by ","; empty or null for no filter. */
  teamId: string | null = '';
  /** The group of projects that the map shows alone. */
  company?: ProjectMarkerRecord;
  /** A load has ended, well or not. */
  loaded = false;
  mapLoaded = false;
  /** The server has said what there is. */
  private known = false;
  /** The views that the user left by going into a cluster, of the whole map and of a group. */
  private prevs: MapView[] = [];
  /**
   * Kept apart from `prevs` so that stepping back inside a group does not use up the views of the
   * whole map.
   */
  private prevsItems: MapView[] = [];
  private loading?: Subscription;

  private readonly auth = inject(AuthService);
  private readonly nav = inject(IonNav);
  private readonly plans = inject(BusinessPlanApi);
  private readonly regions = inject(RegionsApi);
  private readonly teams = inject(TeamFilter);
  private readonly reads = new PageReads();
  private readonly destroyed = inject(DestroyRef);
  private readonly maps = inject(MapService);
  private readonly map = viewChild(ProjectMapLayoutDirective);

  ngOnInit(): void {
    // A new record of the same user causes no reload, since only the id is compared. The first id
    // is skipped because entering the tab does the first load.
    this.auth.currentUser
      .pipe(
        map((user) => user?.id),
        distinctUntilChanged(),
        skip(1),
        takeUntilDestroyed(this.destroyed),
      )
      .subscribe(() => this.load());
  }

  ionViewWillEnter(): void {
    this.load();
  }

  get isloading(): boolean {
    // The list needs only a finished load, whereas the map must also be ready itself.
    return !this.loaded || (this.mapStyle && !this.mapLoaded);
  }

  get isEmpty(): boolean {
    // After a failed first load `loaded` is true but `known` is still false, so a failure is not
    // presented as an empty list.
    return this.known && !this.projectList.length;
  }

  refresh(): void {
    this.map()?.refresh();
    this.load();
  }

  filterTeams(event: Event): void {
    this.teams.choose(event, this.teamId).subscribe((teamId) => (this.teamId = teamId));
  }

  /** How many projects have the warning level, shown on the map or not. */
  setNum(status: number): number {
    return this.markers?.filter((marker) => marker.status === status).length ?? 0;
  }

  goLevel(level: number, title: string): void {
    // Filters by status alone, so the list has as many projects as `setNum` counts, including
    // markers that are hidden at the moment.
    const data = this.markers?.filter(({ status }) => status === level);
    void openPage(this.nav, async () => (await import('@pages/projects')).ProjectsListPage, { data, title });
  }

  goEngineering(row: UsableProject): void {
    // A copy: the tree's row needs its own `extend` for the team filter.
    const data = { ...row, extend: row.id };
    void openPage(this.nav, async () => (await import('@pages/projects')).ProgramInformationPage, { data, status: 0 });
  }

  showMarker(marker: ProjectMarkerRecord | null): void {
    if (marker) this.goCompany(marker);
  }

  clusterclick(view: MapView | null): void {
    // A view means that the user is going deeper and is stored; null means a step back. After
    // storing A and then B, the first null shows B, the second A, and a third changes nothing
    // because the stack is empty.
    const views = this.company ? this.prevsItems : this.prevs;
    if (view) {
      views.push(view);
      return;
    }
    const last = views.pop();
    if (last) this.map()?.show(last);
  }

  private goCompany(marker: ProjectMarkerRecord): void {
    if (!isGroup(marker)) {
      void openPage(this.nav, async () => (await import('@pages/projects')).ProgressProjectNewPage, { project: marker });
      return;
    }
    // Null means that no project of the group has one of the selected levels. Returning then
    // leaves the markers and `company` as they were, so the map does not go blank.
    const markers = showGroup(this.markers ?? [], marker, this.selectedLayers);
    if (!markers) {
      toast('暂无项目');
      return;
    }
    // The markers are a new array of copies with other `show` flags. Setting `company` also
    // switches `clusterclick` to the stack for groups.
    this.markers = markers;
    this.company = marker;
  }

  private load(): void {
    // Stops a load that is still running, so that its late answer cannot overwrite that of the
    // newer one.
    this.loading?.unsubscribe();
    const user = this.auth.current();
    if (!user) {
      this.markers = this.company = undefined;
      this.prevs = [];
      this.prevsItems = [];
      return;
    }
    // When the user's own teams give no filter (null or undefined), the filter chosen earlier
    // stays.
    this.teamId = ownTeamFilter(user.teams) ?? this.teamId;
    const enterpriseId = this.auth.enterpriseId;
    // `forkJoin` answers once both requests have completed and fails if either does, so the tree
    // and the markers are never built from half the data.
    const answers = forkJoin([this.plans.getProjectStatus(enterpriseId), supervisedProjects(this.regions, enterpriseId)]);
    // Runs on success and on failure alike; otherwise an error would leave `isloading` true for
    // good after the first attempt.
    const ended = () => (this.loaded = true);
    this.loading = this.reads.read(answers.pipe(tap({ next: ended, error: ended })), ([statuses, rows]) => {
      // Rows of other enterprises are dropped before the tree is built, and since the markers are
      // made from the same `projects`, they are missing from the map too.
      const projects = projectTree(rows.filter(({ extend }) => extend.enterpriseId === regionEnterpriseId(enterpriseId)));
      // Must be read before `projectList` is replaced. A project that was unfolded stays so after
      // a reload, and one that is new to the list starts folded.
      const unfolded = new Set(this.projectList.filter(({ expand }) => expand).map(({ id }) => id));
      this.projectList = lastCheckedFirst(projects).map((project) => ({ ...project, expand: unfolded.has(project.id) }));
      // Gives each marker `show: true`, so flags set earlier by `showGroup` do not survive a
      // reload.
      this.markers = projectMarkers(projects, statuses);
      this.known = true;
      // The map library is large: it loads while the list is read. The map itself tells when that fails.
      this.maps.get().subscribe({ error: CoreService.ok });
    });
  }
}
