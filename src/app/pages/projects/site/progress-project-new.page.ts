/*
 * Shows a project in two tabs, its operation picture and its registered information. The start
 * asks for the picture and falls back to the information if there is none; the information is read
 * when its tab is first shown. A tap on the picture leads to a choice of engineering tabs, a live
 * video or the photos of a camera, depending on the marker. `photoQuery` holds the request for
 * camera photos, which ends when the user taps another marker, turns to the information or leaves
 * the page.
 */
import { Component, OnInit, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import dayjs from 'dayjs';
import { Subscription, defer, forkJoin } from 'rxjs';
import type { FileRecord } from '@api/records/file.record';
import type { ProjectInfoRecord } from '@api/records/project.record';
import { Overlays } from '@core/overlays';
import { regionEnterpriseId } from '@core/values/region-enterprise';
import { cameraPhotoGroups, operationPictureGroup } from '@offline/check/file-groups';
import {
  type DrawingMarkerRecord,
  MapGroupV2Component,
  type ProjectMarkerRecord,
  giveSiteIcon,
  isSitePoint,
  isVideoPoint,
} from '@shared/maps';
import { Questions } from '@shared/questions';
import { OneAtATime } from '@shared/taps/one-at-a-time';
import { whileInFront } from '@shared/taps/while-in-front';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { type PhotoViewItem, PhotoViewerService } from '@shared/photos';
import { Pickers } from '@shared/pickers';
import { SHEET, type SheetRow } from '@shared/sheets';
import { EmptyStateComponent } from '@shared/states/empty-state.component';
import { type Tab, TabBarComponent } from '@shared/lists/tab-bar.component';
import { ProgramInformationPage } from '../engineering/program-information.page';
import { ENGINEERING_TABS, EngineeringTab } from '../engineering/program-list.component';
import { OnlinePage } from '@shared/online-page';
import { ProgressVideoPage } from './progress-video.page';

const ProjectTab = { Picture: 0, Information: 1 } as const;
type ProjectTab = (typeof ProjectTab)[keyof typeof ProjectTab];

/** A project: its operation picture with cameras, video points and the outlines of its engineerings, and what is registered of it. */
@Component({
  selector: 'tk-progress-project-new',
  imports: [PAGE, SHEET, EmptyStateComponent, MapGroupV2Component, TabBarComponent],
  templateUrl: './progress-project-new.page.html',
  styleUrl: './progress-project-new.page.scss',
})
export class ProgressProjectNewPage extends OnlinePage implements OnInit {
  project!: ProjectMarkerRecord;

  switchType: ProjectTab = ProjectTab.Picture;
  /**
   * The file group of the operation picture, set in `ngOnInit` before the first query needs it.
   */
  group = '';
  /** The server has said whether there is a picture. */
  loaded = false;
  /**
   * Stays undefined when the project has no picture; `loaded` tells that apart from an answer
   * still to come.
   */
  uniqueId?: string;
  /**
   * The project's information joined with the licence number, which comes from another request.
   * Once set, it is not read again.
   */
  data?: Partial<ProjectInfoRecord> & { planLicenseNumber?: string | null };

  readonly onFilter = giveSiteIcon;
  protected readonly tabs: readonly Tab<ProjectTab>[] = [
    { name: '运营图', status: ProjectTab.Picture },
    { name: '项目信息', status: ProjectTab.Information },
  ];

  private readonly nav = inject(IonNav);
  private readonly overlays = inject(Overlays);
  private readonly pickers = inject(Pickers);
  private readonly questions = inject(Questions);
  private readonly viewer = inject(PhotoViewerService);
  /**
   * Serves both the choice of an engineering and the reading of the information, under separate
   * keys.
   */
  private readonly running = new OneAtATime();
  /** Ends when the user turns to something else: its viewer must not open over that. */
  private photoQuery?: Subscription;

  get showsInformation(): boolean {
    return this.switchType === ProjectTab.Information;
  }

  /**
   * A getter, so the rows show dashes before the answer and the values after it. `||` turns an
   * empty text into a dash as well.
   */
  get rows(): SheetRow[] {
    return [
      { label: '项目名称', value: this.data?.name || '-' },
      { label: '项目编号', value: this.data?.code || '-' },
      { label: '项目地址', value: this.data?.address || '-' },
      { label: '规划许可证号', value: this.data?.planLicenseNumber || '-' },
    ];
  }

  ngOnInit(): void {
    // Fills an empty name from the alias, and does so on the record handed in, not on a copy.
    this.project.name ||= this.project.aliasName ?? '';
    this.group = operationPictureGroup(this.project.id);
    this.initLoad();
  }

  ionViewWillLeave(): void {
    this.photoQuery?.unsubscribe();
  }

  initLoad(): void {
    this.read(this.api.files.query(this.group), (files) => {
      this.loaded = true;
      this.uniqueId = files?.[0]?.uniqueId;
      // A null answer, an empty list and a file without an id all end up here. The switch below
      // then starts the reading of the information.
      if (this.uniqueId) return;
      this.reads.whenInFront(() => void this.overlays.showToast('无项目运营图', 'bottom', 2000));
      this.switch(ProjectTab.Information);
    });
  }

  switch(tab: ProjectTab): void {
    this.switchType = tab;
    if (!this.showsInformation) return;
    // Only the way to the information ends the photo request, as the viewer would otherwise open
    // over the rows.
    this.photoQuery?.unsubscribe();
    // After a failed read `data` is still undefined, so turning to this tab again repeats the
    // request.
    if (!this.data) this.loadInformation();
  }

  onSelected(marker: DrawingMarkerRecord | null): void {
    // This comes before the unsubscribe, so a call without a placed marker leaves a running photo
    // request alone.
    if (!marker?.geoData) return;
    this.photoQuery?.unsubscribe();
    // What is no site point is taken for the outline of an engineering. `defer` holds back the
    // sheet until `run` subscribes; a direct call would open it at once. Among the site points,
    // those that are not video points count as cameras.
    if (!isSitePoint(marker))
      this.running
        .run(
          defer(() => this.offerEngineering(marker)),
          'sheet',
        )
        .subscribe();
    else if (isVideoPoint(marker)) this.pickers.open(ProgressVideoPage, { uri: String(marker.extend ?? '') }).subscribe();
    else this.showPhotos(marker);
  }

  /**
   * Puts the id into `extend`, where the outlines on the picture carry the id of their
   * engineering.
   */
  itemSelected(engineering: { id: string }): void {
    this.openEngineering({ ...engineering, extend: engineering.id }, EngineeringTab.Register);
  }

  private loadInformation(): void {
    const { enterpriseId } = this.auth;
    // `forkJoin` answers once, when both requests are complete, and fails if either does. The two
    // services take the enterprise's id in different forms.
    const answers = forkJoin([
      this.api.regions.projectsGet(regionEnterpriseId(enterpriseId), this.project.id),
      this.api.businessPlan.getProjectInfo(enterpriseId, this.project.id),
    ]);
    this.read(this.running.run(answers, 'information'), ([project, information]) => {
      // The licence number is put in last and so wins over a field of that name in the
      // information. If `information` is null the spread adds nothing, and the rows show dashes.
      this.data = { ...information, planLicenseNumber: project?.extend?.planLicenseNumber };
    });
  }

  private showPhotos(camera: DrawingMarkerRecord): void {
    this.photoQuery = this.read(this.api.files.query(cameraPhotoGroups(this.project.id), true).pipe(whileInFront()), (files) => {
      // The query covers the cameras of the whole project, so the photos of the tapped one are
      // picked out here by its id within the group. Photos without a group drop out.
      const photos = (files ?? []).filter(({ group }) => group?.includes(camera.id));
      if (photos.length) this.viewer.playPhoto(photos.map((photo) => this.whole(photo)));
      else void this.overlays.showToast('此摄像头暂无照片');
    });
  }

  private whole({ uniqueId, creationTime }: FileRecord): PhotoViewItem {
    // The `?? null` matters: dayjs reads undefined as the present moment but null as invalid. A
    // photo without a time thus gets an empty text and not today's date.
    const taken = dayjs(creationTime ?? null);
    return { url: this.api.upload.thumb(uniqueId), alt: taken.isValid() ? taken.format('YYYY年MM月DD日') : '' };
  }

  /** An outline that names no engineering leads nowhere. */
  private async offerEngineering(outline: DrawingMarkerRecord): Promise<void> {
    if (!outline.extend) return;
    // Leaves three tabs to offer. The photos are left out because the engineering's page asks for
    // them only on a switch to their tab, not when it opens.
    const tabs = ENGINEERING_TABS.filter(({ status }) => status !== EngineeringTab.Photos);
    const offers = tabs.map(({ name, status }) => ({ text: name, handler: () => this.openEngineering(outline, status) }));
    await this.questions.offer(offers, outline.aliasName ?? undefined);
  }

  private openEngineering({ extend }: Pick<DrawingMarkerRecord, 'extend'>, status: EngineeringTab): void {
    // The page opened expects its id as text, whatever `extend` holds.
    void openPage(this.nav, async () => ProgramInformationPage, { data: { extend: String(extend) }, status });
  }
}
