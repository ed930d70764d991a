import { AfterViewInit, Component, NgZone, Type, inject, viewChild } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonNav } from '@ionic/angular/ion-nav';
import { CoreService } from '@core/core.service';
import { later } from '@core/later';
import { toastFailure } from '@core/messages';
import { PushService } from '@core/push.service';
import { AppState } from '@platform/app-state';
import { nameDialogs } from '@platform/dialog-names';
import { guardTaps, whileMoving } from '@platform/movement';
import { requestPermissions } from '@platform/permissions';
import { showScreen } from '@platform/screen';
import { registerIcons } from '@shared/icons/icons';
import { closeTopPage } from '@shared/stacked-page';
import { LoginGate } from './login-gate';
import { ScreenEvents } from './screen-events';
import { VpnGate } from './vpn-gate';
import { WorkDesktop } from './work-desktop';

const TITLE_BAR = '#1B82D2';
const FADE = 300;
/** By then the first page stands, and looking for updates disturbs nobody. */
const UPDATE_CHECK_AFTER = 3000;

/** The root of the screen: holds the navigation and starts everything that listens for the whole run. */
@Component({
  selector: 'app-root',
  imports: [IonApp, IonNav],
  template: `<ion-app><ion-nav [root]="rootPage" [swipeGesture]="false" /></ion-app>`,
})
export class AppRoot implements AfterViewInit {
  readonly rootPage: Type<unknown>;
  /** Pages that belong to the application although no control leads to them. */
  readonly pages = {
    messages: () => import('../messages/message-center.page').then((code) => code.MessageCenterPage),
    walkthrough: () => import('./walkthrough.page').then((code) => code.WalkthroughPage),
  };

  private readonly nav = viewChild.required(IonNav);
  private readonly desktop = inject(WorkDesktop);
  private readonly push = inject(PushService);
  private readonly appState = inject(AppState);
  private readonly updates = later(() => import('./updates').then((code) => code.Updates));

  constructor() {
    registerIcons();
    nameDialogs();
    inject(NgZone).runOutsideAngular(guardTaps);
    void showScreen(TITLE_BAR);
    void this.askPermissions();
    // Softens the jump from the phone's picture of the application to the application itself.
    this.appState.resumed.subscribe(() => document.body.animate({ opacity: [0.5, 1] }, FADE));
    // The gate comes first: from here on any part may send requests.
    inject(VpnGate).listen();
    inject(ScreenEvents).listen();
    inject(LoginGate).listen();
    this.startPush();
    this.desktop.show();
    this.rootPage = this.desktop.rootPage;
    setTimeout(() => this.updates.subscribe((updates) => updates.start()), UPDATE_CHECK_AFTER);
  }

  ngAfterViewInit(): void {
    const nav = this.nav();
    this.desktop.navigation = nav;
    this.appState.listenForBack();
    this.appState.onBackButton(async () => {
      if (!(await closeTopPage(nav))) this.appState.leave();
    });
  }

  /** Puts a page in place of everything that is open. */
  openPage({ component }: { component: Type<unknown> }): void {
    void whileMoving(() => this.nav().setRoot(component));
  }

  private async askPermissions(): Promise<void> {
    if ((await requestPermissions()) === 'refused') toastFailure('设备未受权应用使用相机，目前无法正常使用拍照功能！');
  }

  /** The number on the application's icon counts what came while it was away. */
  private startPush(): void {
    const done = { next: CoreService.ok, error: CoreService.error() };
    this.push.init().subscribe(done);
    this.appState.resumed.subscribe(() => {
      this.push.setBadge(0).subscribe(done);
      this.push.setApplicationIconBadgeNumber(0).subscribe(done);
    });
  }
}
