import { Injectable, inject } from '@angular/core';
import { BehaviorSubject, Observable, filter, of, throwError } from 'rxjs';
import { HotUpdate, type HotUpdateCall } from '@platform/hot-update';
import { CoreService } from './core.service';
import { EventBus } from './event-bus';

const CHANNEL = 'dev';
/** How long an outcome stands before the version itself shows again. */
const OUTCOME_STANDS = 5000;

export const UpdateStage = { Checking: 0, Downloading: 1, Unpacking: 2, Installed: 3 } as const;

/** How far an update is, for the user. */
export interface UpdateState {
  stateNumber: (typeof UpdateStage)[keyof typeof UpdateStage];
  state: string;
  /** In percent. */
  progress: string;
  /** The run has ended, so that another one may begin. */
  complete: boolean;
}

/** Asks the user: a value means yes, a failure no, and without an answer the run waits. */
export type Confirmation = (service: DeployService, version: string, current: string) => Observable<unknown>;

/**
 * Keeps the application's own pages up to date. A small step of the version comes silently and takes effect at the
 * next start; a big one is installed only when the user agrees.
 */
@Injectable({ providedIn: 'root' })
export class DeployService {
  private readonly client = inject(HotUpdate);
  private readonly events = inject(EventBus);
  private readonly states = new BehaviorSubject<UpdateState | null>(null);
  /** The latest state to every newcomer, and each later one. */
  readonly updater = this.states.pipe(filter((state) => state !== null));
  private outcome?: ReturnType<typeof setTimeout>;

  constructor() {
    // Whichever page asks first: the client must know its server by then.
    this.init().subscribe({ next: CoreService.ok, error: CoreService.error() });
  }

  /** The latest state; none before the first run. */
  get result(): UpdateState | null {
    return this.states.value;
  }

  init(): Observable<string | undefined> {
    return this.ask('init', { server: CoreService.update, publicKey: signingKey() });
  }

  /** The newest version on the server, or "false". */
  check(): Observable<string | undefined> {
    return this.ask('check', { channel: CHANNEL });
  }

  download(): Observable<string | undefined> {
    return this.usable ? this.client.run('download', target(), 'true') : of(undefined);
  }

  extract(): Observable<string | undefined> {
    return this.usable ? this.client.run('extract', target(), 'done') : of(undefined);
  }

  install(): Observable<string | undefined> {
    return this.ask('install');
  }

  getMetadata(argument: unknown): Observable<string | undefined> {
    return this.ask('getMetadata', { argument });
  }

  parseUpdate(argument: unknown): Observable<string | undefined> {
    return this.ask('parseUpdate', { argument });
  }

  /** Restarts into the installed version. */
  redirect(): Observable<string> {
    return this.demand('redirect');
  }

  info(): Observable<string> {
    return this.demand('info');
  }

  getVersions(): Observable<string> {
    return this.demand('getVersions');
  }

  deleteVersion(argument: unknown): Observable<string> {
    return this.demand('deleteVersion', { argument });
  }

  /** The first parts of a version as one number; each part counts with three digits. */
  toVersion(version: string, parts: number): number {
    const digits = Array.from({ length: parts }, (_, index) => (version.split('.')[index] ?? '').padStart(3, '0').slice(-3));
    return Number(`1${digits.join('')}`);
  }

  /** Looks for a new version and sees to it. While a run lasts, or waits for the restart, it is only told again. */
  update(confirmation?: Confirmation): Observable<UpdateState> {
    if (this.result && (!this.result.complete || this.result.stateNumber === UpdateStage.Installed)) {
      setTimeout(() => this.publish({}), 100);
      return this.updater;
    }
    clearTimeout(this.outcome);
    this.publish({ stateNumber: UpdateStage.Checking, state: '正在检查', progress: '0', complete: false });
    this.check().subscribe({
      next: (version) => this.judge(version, confirmation),
      error: () => {
        this.publish({ state: '检查失败', complete: true });
        this.showVersionSoon();
      },
    });
    return this.updater;
  }

  private judge(version: string | undefined, confirmation?: Confirmation): void {
    const current = CoreService.version;
    if (version === 'false') {
      this.publish({ state: '检查失败', stateNumber: UpdateStage.Downloading, progress: '0', complete: true });
    } else if (!version || version === current) {
      this.publish({ state: current, progress: '100', complete: true });
    } else if (this.toVersion(version, 2) > this.toVersion(current, 2)) {
      this.publish({ state: '发现新版本', progress: '100', complete: true });
      confirmation?.(this, version, current).subscribe({ next: () => this.installNow(), error: CoreService.error() });
    } else if (this.toVersion(version, 4) > this.toVersion(current, 4)) {
      this.fetch(version);
    } else {
      this.publish({ state: '已最新版本', progress: '100', complete: true });
      this.showVersionSoon();
    }
  }

  private installNow(): void {
    this.publish({ state: '等待安装', stateNumber: UpdateStage.Installed, progress: '100', complete: false });
    this.install().subscribe({
      error: (error: unknown) => {
        // Otherwise nothing would be looked for until the next start.
        this.publish({ state: '安装失败', stateNumber: UpdateStage.Checking, complete: true });
        CoreService.error()(error);
      },
    });
  }

  private fetch(version: string): void {
    this.publish({ state: '正在下载', stateNumber: UpdateStage.Downloading, progress: '0' });
    this.download().subscribe({
      next: (progress) => this.publish({ progress }),
      error: () => this.publish({ state: '下载失败', complete: true }),
      complete: () => this.unpack(version),
    });
  }

  private unpack(version: string): void {
    const ready = { state: `${version}(重启生效)`, stateNumber: UpdateStage.Installed };
    this.publish({ state: '正在解压', stateNumber: UpdateStage.Unpacking, progress: '0' });
    this.extract().subscribe({
      next: (progress) => this.publish({ progress, ...(Number(progress) === 100 && ready) }),
      error: () => this.publish({ state: '解压失败', stateNumber: UpdateStage.Unpacking, complete: true }),
      complete: () => {
        this.publish(ready);
        if (this.toVersion(version, 3) > this.toVersion(CoreService.version, 3)) {
          this.events.emit('version:update', { message: `已更新新版本${version},重启生效`, deploy: this });
        }
      },
    });
  }

  private publish(change: Partial<UpdateState>): void {
    this.states.next({ ...this.result!, ...change });
  }

  private showVersionSoon(): void {
    this.outcome = setTimeout(() => this.publish({ state: CoreService.version, progress: '100', complete: true }), OUTCOME_STANDS);
  }

  /** New code comes only over a safe line and from a known signer; elsewhere there are no updates. */
  private get usable(): boolean {
    return this.client.available && CoreService.update.startsWith('https://') && !!signingKey();
  }

  private ask(name: HotUpdateCall, options: object = {}): Observable<string | undefined> {
    return this.usable ? this.client.call(name, { ...target(), ...options }) : of(undefined);
  }

  private demand(name: HotUpdateCall, options: object = {}): Observable<string> {
    if (!this.usable) return throwError(() => new Error('There is no update client'));
    return this.client.call(name, { ...target(), ...options });
  }
}

const target = () => ({ appId: CoreService.identity });
const signingKey = () => CoreService.config.get<string | undefined>('update:pubKey');
