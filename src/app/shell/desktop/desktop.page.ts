import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectorRef, Component, Type, ViewEncapsulation, inject, viewChildren } from '@angular/core';
import { filter, switchMap } from 'rxjs';
import { AuthService } from '@auth/auth.service';
import { toastFailure } from '@core/messages';
import { PushService } from '@core/push.service';
import { TkIcon } from '@shared/icons/tk-icon';
import { AppCenterPage } from './app-centre';

/** What a tab may want to know: the life-cycle events of the desktop's page do not reach into its tabs. */
export interface DesktopTab {
  ionViewWillEnter?(): void;
  /** The user goes to another tab. */
  leaveTab?(): void;
}

interface Tab {
  name: string;
  title: string;
  icon: string;
  page?: Type<object>;
  load(): Promise<Type<object>>;
}

/**
 * The work desktop: everything that the user does starts from one of its tabs. The bar is made of plain buttons and the
 * tabs load when they are first opened, because every start of the application waits for this page.
 */
@Component({
  selector: 'desktop-desktop',
  imports: [NgComponentOutlet, TkIcon],
  templateUrl: './desktop.page.html',
  styleUrl: './desktop.page.scss',
  // The pages inside the tabs are placed by the desktop.
  encapsulation: ViewEncapsulation.None,
})
export class DesktopPage {
  readonly tabs: Tab[] = [
    { name: 'work', title: '工作', icon: 'tk-apps', page: AppCenterPage, load: async () => AppCenterPage },
    {
      name: 'projects',
      title: '工程',
      icon: 'tk-progress',
      load: () => import('../home-map/home-map.component').then((code) => code.AppHomePage),
    },
    { name: 'reports', title: '报表', icon: 'tk-report', load: () => import('./report-tab').then((code) => code.ReportFormPage) },
    {
      name: 'settings',
      title: '设置',
      icon: 'tk-settings',
      load: () => import('../account/settings-tab').then((code) => code.AuthSettingsPage),
    },
  ];
  selected = this.tabs[0];

  private readonly outlets = viewChildren<NgComponentOutlet<DesktopTab>>(NgComponentOutlet);
  private readonly changes = inject(ChangeDetectorRef);
  private readonly push = inject(PushService);

  constructor() {
    this.bindPush(inject(AuthService).current()?.id);
  }

  ionViewWillEnter(): void {
    this.enter();
  }

  async open(tab: Tab): Promise<void> {
    if (tab !== this.selected) this.shown()?.leaveTab?.();
    this.selected = tab;
    try {
      tab.page ??= await tab.load();
    } catch {
      if (tab === this.selected) toastFailure('加载失败');
      return;
    }
    this.changes.detectChanges();
    if (tab === this.selected) this.enter();
  }

  private enter(): void {
    this.shown()?.ionViewWillEnter?.();
  }

  private shown(): DesktopTab | null | undefined {
    return this.outlets()[this.tabs.indexOf(this.selected)]?.componentInstance;
  }

  /** Only an iPhone keeps the number on the icon after the application has been opened. */
  private bindPush(userId?: number): void {
    if (userId === undefined) return;
    this.push
      .setAlias(1, userId)
      .pipe(
        filter((alias) => !!alias && this.push.isIos()),
        switchMap(() => this.push.setBadge(0)),
        switchMap(() => this.push.setApplicationIconBadgeNumber(0)),
      )
      .subscribe({ error: () => undefined });
  }
}
