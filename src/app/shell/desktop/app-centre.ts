import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonNav } from '@ionic/angular/ion-nav';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { PlanType } from '@api/records/plan.record';
import { AuthService } from '@auth/auth.service';
import { STATION } from '@core/values/region-enterprise';
import { openPage } from '@shared/open-page';
import { TkIcon } from '@shared/icons/tk-icon';

/** The kinds of organisation that supervise, as bits. */
const SUPERVISORS = 248;
const MAY_OPEN = 8;

interface Tile {
  label: string;
  icon: string;
  colour: string;
  /** The right code that opens it. */
  power: number;
  open: () => void;
}

/** The tasks that the user may open. */
@Component({
  selector: 'desktop-appcenter-component-page',
  imports: [IonContent, IonHeader, IonTitle, IonToolbar, TkIcon],
  templateUrl: './app-centre.html',
  styleUrl: './app-centre.scss',
})
export class AppCenterPage {
  private readonly nav = inject(IonNav);
  private readonly auth = inject(AuthService);
  private readonly user = toSignal(this.auth.currentUser);

  private readonly all: readonly Tile[] = [
    { label: '日常监督', icon: 'tk-helmet-c', colour: '#1b82d2', power: 7010000, open: () => this.dj(1) },
    { label: '监督交底', icon: 'tk-archives', colour: '#2a9d8f', power: 7020000, open: () => this.disclosure() },
    { label: '首次监督', icon: 'tk-check-c', colour: '#4c6fd1', power: 7030000, open: () => this.dj(4) },
    { label: '专项检查', icon: 'tk-handlens-c', colour: '#d9822b', power: 7040000, open: () => this.dj(32) },
    { label: '状态设置', icon: 'tk-assign', colour: '#7a62c9', power: 7050000, open: () => this.stateSet() },
    { label: '飞行监督', icon: 'tk-home-c', colour: '#c7504b', power: 7070000, open: () => this.dj(16) },
    { label: '复查监督', icon: 'tk-record-c', colour: '#3d8f5a', power: 7060000, open: () => this.problem() },
    { label: '检查评分', icon: 'tk-record-c', colour: '#a8791a', power: 7000000, open: () => this.inspectionscore() },
  ];
  readonly tiles = computed(() => (this.user() ? this.all.filter((tile) => this.hasPower(tile.power, MAY_OPEN)) : []));
  /** Only the people of the station, and of the enterprise above it, enforce the law. */
  readonly isSupervisor = computed(() => !!this.user() && this.isAj() && this.hasAnyRole(SUPERVISORS));

  /** The plans of one type. */
  dj(type: PlanType): void {
    void openPage(this.nav, async () => (await import('@pages/plans')).SupervisionPlanListPage, { type });
  }

  /** The inspection plans, which are scored against a check table. */
  inspectionscore(): void {
    void openPage(this.nav, async () => (await import('@pages/scoring')).InspectionScorePage);
  }

  /** The plans of reviews. */
  problem(): void {
    void openPage(this.nav, async () => (await import('@pages/review')).ReviewPlanListPage);
  }

  disclosure(): void {
    void openPage(this.nav, async () => (await import('@pages/disclosure')).DisclosureListPage, { type: 2 });
  }

  stateSet(): void {
    void openPage(this.nav, async () => (await import('@pages/state-setting')).StateSettingListPage, { type: 4 });
  }

  /** The preset points of the measurements. */
  measurePoint(): void {
    void openPage(this.nav, async () => (await import('@pages/measure')).MeasureBatchsPointListPage);
  }

  /** The standardisation evaluations. */
  standardKp(): void {
    void openPage(this.nav, async () => (await import('@pages/evaluations')).EvaluationListPage, { type: 256 });
  }

  /** The business plans of the station. */
  bizPlan(): void {
    void openPage(this.nav, async () => (await import('@pages/plans')).BizPlanListPage, { type: 128 });
  }

  private hasPower(code: number, bits: number): boolean {
    return this.auth.hasPower(code, bits);
  }

  /** Whether the user stands for no other kinds of organisation than those of the mask. */
  private hasAnyRole(mask: number): boolean {
    return (this.auth.getRoleType() | mask) === mask;
  }

  /** 安监: the supervision station. */
  private isAj(): boolean {
    return this.is(STATION);
  }

  /** Whether the user belongs to an organisation or to one above it: its id begins with theirs. */
  private is(id: string): boolean {
    return !!this.auth.enterpriseId && id.startsWith(this.auth.enterpriseId);
  }
}
