import { Component, OnDestroy, OnInit, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonNav } from '@ionic/angular/ion-nav';
import { IonNote } from '@ionic/angular/ion-note';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NEVER, Subscription } from 'rxjs';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { DeployService, UpdateStage, UpdateState } from '@core/deploy.service';
import { LocalStore } from '@core/local/local-store';
import { NetworkService, NetworkState } from '@core/network.service';
import { Overlays } from '@core/overlays';
import { openPage } from '@shared/open-page';
import { Questions } from '@shared/questions';
import type { DesktopTab } from '../desktop/desktop.page';
import { AuthProfilePage } from './auth-profile.page';

/** The user, the version, the offline data and the way out. */
@Component({
  selector: 'auth-settings-page',
  imports: [AuthProfilePage, IonButton, IonContent, IonHeader, IonIcon, IonItem, IonLabel, IonList, IonNote, IonTitle, IonToolbar],
  templateUrl: './settings-tab.html',
  styleUrl: './settings-tab.scss',
})
export class AuthSettingsPage implements DesktopTab, OnInit, OnDestroy {
  private readonly nav = inject(IonNav);
  private readonly auth = inject(AuthService);
  private readonly network = inject(NetworkService);
  private readonly deploy = inject(DeployService);
  private readonly overlays = inject(Overlays);
  private readonly questions = inject(Questions);
  private readonly store = new LocalStore();

  readonly profile = toSignal(this.auth.currentUser);
  version = CoreService.version;
  storeSize = '';
  showsProfile = false;
  /** Follows the run of the automatic update. */
  private subscribe?: Subscription;
  private measurement?: Subscription;

  ngOnInit(): void {
    this.measure();
  }

  ngOnDestroy(): void {
    this.subscribe?.unsubscribe();
    this.measurement?.unsubscribe();
  }

  ionViewWillEnter(): void {
    this.version = CoreService.version;
    if (this.network.getStates() === NetworkState.Wifi) this.checkAutomatically();
    else this.lookForNewVersion();
  }

  /** Left open, the profile would take the phone's back button from the pages of the other tabs. */
  leaveTab(): void {
    this.showsProfile = false;
  }

  closeProfile(): void {
    this.showsProfile = false;
    this.ionViewWillEnter();
  }

  openQrCode(): void {
    void openPage(this.nav, async () => (await import('./qr-code.page')).QrCodePage);
  }

  goResetPassword(): void {
    if (this.network.isOnline()) void openPage(this.nav, async () => (await import('./reset-password.page')).ResetPasswordPage);
    else void this.overlays.showToast('请在在线模式下修改密码');
  }

  versionAction(): void {
    this.deploy.update(this.overlays.confirmUpdate);
  }

  manUpdate(): Promise<void> {
    return this.ask('更新', '更新将消耗手机流量,确定更新?', () => this.checkAutomatically());
  }

  /** Starts the version that was installed meanwhile. */
  redirect(): Promise<void> {
    return this.ask('确定重启', '确定系统将自动重启，数据不会丢失，确定重启吗？', () =>
      this.deploy.redirect().subscribe({ error: CoreService.error() }),
    );
  }

  async reCheckDisk(): Promise<void> {
    if (this.storeSize) await this.ask('确定清空', '将清除所有离线数据，包括离线包及录入数据！', () => this.clear(), true);
    else this.measure();
  }

  async exitLogin(): Promise<void> {
    const signOut = () => this.wipe(() => this.auth.signOut());
    await this.questions.offer([{ text: '退出登录', role: 'destructive', handler: signOut }], '退出后将清除离线数据，是否确认退出？');
  }

  /** Ends the session, but keeps the offline data. */
  logout(): void {
    this.auth.signOut();
  }

  /** A version that needs the user's consent is only told here: the question never gets an answer. */
  private checkAutomatically(): void {
    this.subscribe?.unsubscribe();
    this.measure();
    this.subscribe = this.deploy.update(() => NEVER).subscribe((state) => (this.version = describe(state)));
  }

  /** Off the Wi-Fi an update costs the user's data volume, so they start it themselves. */
  private lookForNewVersion(): void {
    this.deploy.check().subscribe({
      next: (serveVersion) => {
        if (serveVersion && isNewer(serveVersion, CoreService.version)) this.version = `${serveVersion}(手动更新)`;
      },
      error: CoreService.error(),
    });
  }

  private clear(): void {
    this.wipe(() => {
      void this.overlays.showToast('离线缓存清空完成');
      this.measure();
    });
  }

  private wipe(then: () => void): void {
    this.store.danger_clear_all_local_data().subscribe({
      complete: then,
      error: (error: unknown) => {
        CoreService.error()(error);
        void this.overlays.showToast('离线缓存清空失败，请重试');
        this.measure();
      },
    });
  }

  private measure(): void {
    this.measurement?.unsubscribe();
    this.measurement = this.store.checkSpace().subscribe({
      next: (size) => (this.storeSize = size),
      error: () => (this.storeSize = '发生错误'),
    });
  }

  private async ask(header: string, message: string, confirmed: () => unknown, deletes = false): Promise<void> {
    if (await this.questions.confirm({ header, message, yes: '确定', deletes })) confirmed();
  }
}

function describe({ state, progress, complete, stateNumber }: UpdateState): string {
  return complete || stateNumber === UpdateStage.Installed ? state : `${state}(${progress}%)`;
}

/** Compares part by part, as many as the current version has. */
export function isNewer(version: string, current: string): boolean {
  const parts = version.split('.').map(Number);
  for (const [index, part] of current.split('.').map(Number).entries()) {
    const other = parts[index] ?? 0;
    if (other !== part) return other > part;
  }
  return false;
}
