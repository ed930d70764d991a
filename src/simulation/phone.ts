import { HttpErrorResponse } from '@angular/common/http';
import { Capacitor } from '@capacitor/core';
import { FilesystemWeb } from '@capacitor/filesystem/dist/esm/web';
import { ConfigStore } from '@core/config-store';
import { CoreService } from '@core/core.service';
import { stopTransfers } from '@core/local/run-tasks';
import { tableKeeper } from '@core/local/table-keeper';
import { UnsentMark } from '@offline/check/check-table';
import { DeviceFiles } from '@platform/device-files';
import { Dice, Step } from './steps';

/** A promise that the app has broken. Two of one kind count as the same fault. */
export class Breach extends Error {
  constructor(
    readonly kind: string,
    detail = '',
  ) {
    super(`${kind}${detail && `: ${detail}`}`);
  }
}

/** Unwinds what the user was doing when the phone died. */
export const DIED = new Error('The phone has died');

/** Whether a request changes something at the server. */
export const isChange = (name: string): boolean => /\.(put|post|patch|upload|_?delete)/.test(name);

/** Everything that can go on without time passing has gone on. */
const rest = () => new Promise((resolve) => setImmediate(resolve));

/** Photos as they are, in place of the text in which a phone writes them. */
class PhoneFiles extends DeviceFiles {
  override async readBlob(folder: 'data' | 'file', name: string): Promise<Blob> {
    if ((await this.readText(folder, name)) === null) throw new Error('File does not exist.');
    return new Blob(['photo']);
  }

  override writeBlob(folder: 'data' | 'file', name: string): Promise<void> {
    return this.replaceText(folder, name, ['photo']);
  }
}

/** A phone on which every write and every request takes its time, and can fail, and which may die in between. */
export class Phone {
  /** Grows with every start of the app. */
  life = 0;
  isDead = false;
  step!: Step;
  dice!: Dice;
  /** What the step is about has begun: its mishaps can come. */
  private isArmed = false;
  /** Writes, and requests that change something, since then. */
  private changes = 0;
  private requests = 0;
  private breach?: Breach;
  /** The files alone outlive the phone's death. */
  private readonly files = new Map<string, string>();
  /** Files that no table named when the phone died. */
  private readonly orphans = new Set<string>();
  private readonly whenDying = new Set<() => void>();
  private readonly listening = [window, document].map((target: EventTarget) => {
    return { target, calls: vi.spyOn(target, 'addEventListener').mock.calls };
  });

  constructor() {
    localStorage.clear();
    vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
    vi.spyOn(Math, 'random').mockImplementation(() => this.dice.next());
    for (const [name, work] of Object.entries(this.fileSystem())) {
      vi.spyOn(FilesystemWeb.prototype, name as 'stat').mockImplementation(work);
    }
  }

  /** No file may keep room that others need. Only a phone that died over a photo can't clear up behind itself. */
  async checkFiles(): Promise<void> {
    // What could not be saved is tried again for a while.
    await this.pass(30_000);
    const [name] = this.unnamedFiles().filter((file) => !this.orphans.has(file));
    if (name) throw new Breach('a file stays that nothing names any more', name);
  }

  private unnamedFiles(): string[] {
    const { files } = this;
    const paths = [...files.keys(), ...Object.keys(localStorage)];
    const tables = paths.flatMap((path) => /^(?:data\/|unsaved:)(files.*?)(?:\.bin.*)?$/.exec(path)?.[1] ?? []);
    // What the app would read of each. The photos that were removed have no place any more.
    const textOf = (table: string) =>
      localStorage.getItem(`unsaved:${table}`) ?? files.get(`data/${table}.bin`) ?? files.get(`data/${table}.bin.new`);
    const listed = tables
      .filter((table) => !table.endsWith('_rm'))
      .map(textOf)
      // A phone that dies may leave half a table, which nobody can read.
      .filter((text) => text?.endsWith(']'))
      .join();
    const isListed = (path: string) => listed.includes(`"uniqueId":"${path.replace(/^file\/|\.\w+$/g, '')}"`);
    return paths.filter((path) => path.startsWith('file/') && !isListed(path));
  }

  /** Only what lies on the device is left of the last life. */
  start(): void {
    Object.assign(tableKeeper, new (tableKeeper.constructor as new () => typeof tableKeeper)());
    Object.assign(CoreService, { File: new PhoneFiles(), config: new ConfigStore(), cache: new Map(), uuidIndex: 0 });
    Object.assign(UnsentMark, { underWay: new Map() });
    this.isDead = false;
    this.life++;
  }

  async die(): Promise<void> {
    this.isDead = true;
    for (const work of this.whenDying) work();
    this.whenDying.clear();
    stopTransfers();
    // What was under way may set a last timer.
    for (let times = 2; times; times--) {
      await rest();
      vi.clearAllTimers();
    }
    for (const { target, calls } of this.listening) for (const call of calls.splice(0)) target.removeEventListener(...call);
    for (const file of this.unnamedFiles()) this.orphans.add(file);
    this.check();
  }

  begin(step: Step): void {
    this.step = { ...step };
    this.dice = new Dice(step.seed);
    this.isArmed = false;
    if (!step.aims) this.arm();
  }

  /** What the step is about begins. */
  arm(): void {
    if (this.isArmed) return;
    this.isArmed = true;
    this.changes = this.requests = 0;
  }

  /** The step has a mishap after which the app may say that something has failed. */
  get isHindered(): boolean {
    return !!this.step.full || !!this.step.fails;
  }

  /** Tells of a breach that was seen where nobody waits for an answer. */
  report(breach: Breach): void {
    this.breach ??= breach;
  }

  /** Lets time pass until the work has ended. Gives what it gives, or fails as it does. */
  async during<T>(work: () => Promise<T>): Promise<T> {
    let ended = false;
    const end = () => (ended = true);
    const result = work();
    result.then(end, end);
    await this.until(() => ended);
    return result;
  }

  async until(isTrue: () => boolean): Promise<void> {
    const start = Date.now();
    await rest();
    while (!isTrue()) {
      if (Date.now() - start > 30 * 60_000) throw new Breach('an action never ends', this.step.act);
      await this.tick();
    }
  }

  async pass(time: number): Promise<void> {
    const end = Date.now() + time;
    setTimeout(() => undefined, time);
    await this.until(() => Date.now() >= end);
  }

  /** The phone shows another application. */
  hide(): void {
    delete this.step.hides;
    window.dispatchEvent(new Event('pagehide'));
  }

  /** Asks the server, which may do its work although no answer comes, or although nobody waits for one any more. */
  async request(name: string, work: () => unknown): Promise<unknown> {
    const failure = this.failureOf(isChange(name));
    const arrives = this.unlessDead(() => (failure === 'before' ? undefined : work()));
    await this.moment();
    if (isChange(name)) this.changes++;
    const answer = arrives();
    await this.moment();
    if (failure) throw new HttpErrorResponse({ status: 0, statusText: name });
    return answer;
  }

  private async tick(): Promise<void> {
    const { dies = Infinity, hides = Infinity } = this.mishaps;
    if (this.changes >= hides) this.hide();
    if (this.changes >= dies) {
      await this.die();
      throw DIED;
    }
    if (!vi.getTimerCount()) throw new Breach('nothing goes on any more', this.step.act);
    vi.advanceTimersToNextTimer();
    await rest();
    this.check();
  }

  private check(): void {
    if (this.breach) throw this.breach;
  }

  private get mishaps(): Partial<Step> {
    return this.isArmed ? this.step : {};
  }

  private failureOf(isChange: boolean): 'before' | 'after' | undefined {
    const { fails, aims } = this.mishaps;
    if (!fails) return undefined;
    const [request, kind] = fails;
    // Those that don't count lie between the others.
    const number = isChange || !aims ? this.requests++ : this.requests - 0.5;
    if (number !== request) return number > request && kind.startsWith('offline') ? 'before' : undefined;
    return kind.endsWith('before') ? 'before' : 'after';
  }

  /** Never ends if the phone dies. */
  private moment(): Promise<void> {
    const time = this.step.slow ? this.dice.under(4000) : this.dice.under(this.dice.chance(0.1) ? 60 : 3);
    return new Promise((resolve) => {
      if (!this.isDead) setTimeout(() => !this.isDead && resolve(), time);
    });
  }

  /** If the phone dies before the work is called, it is done all the same, or not. */
  private unlessDead<T>(work: () => T, whenDying: () => unknown = work): () => T {
    const dying = () => void (async () => this.dice.chance(0.5) && whenDying())().catch(() => undefined);
    this.whenDying.add(dying);
    return () => {
      this.whenDying.delete(dying);
      return work();
    };
  }

  /** What takes the place of the phone's own. */
  private fileSystem(): Record<string, (options: any) => Promise<any>> {
    const { files } = this;
    const contentOf = (path: string) => {
      if (!files.has(path)) throw new Error('File does not exist.');
      return files.get(path)!;
    };
    const read = async (path: string) => this.moment().then(() => contentOf(path));
    const inFolder = (folder: string) => [...files.keys()].filter((path) => path.startsWith(`${folder}/`));
    return {
      readFile: async ({ path }) => ({ data: await read(path) }),
      stat: async ({ path }) => ({ type: 'file', size: (await read(path)).length }),
      readdir: async ({ path }) => {
        await this.moment();
        return { files: inFolder(path).map((name) => ({ name: name.slice(path.length + 1), type: 'file', size: 1 })) };
      },
      writeFile: ({ path, data }) => this.write(path, '', data),
      appendFile: ({ path, data }) => this.write(path, contentOf(path), data),
      deleteFile: ({ path }) => this.change(() => files.delete(path) || contentOf(path)),
      rename: async ({ from, to }) => {
        // The old file goes first: the phone may die in between.
        if (files.has(to)) await this.change(() => files.delete(to));
        await this.change(() => files.set(to, contentOf(from)).delete(from));
      },
    };
  }

  private write(path: string, present: string, added: string): Promise<void> {
    const breakOff = () => this.files.set(path, present + added.slice(0, added.length / 2));
    const finish = () => {
      const { full: [from, to] = [0, 0] } = this.mishaps;
      if (this.changes < from || this.changes >= to) return this.files.set(path, present + added);
      breakOff();
      throw new Error('No space left on device');
    };
    return this.change(this.unlessDead(finish, breakOff));
  }

  private async change(work: () => unknown): Promise<void> {
    await this.moment();
    try {
      work();
    } finally {
      this.changes++;
    }
    // It is done, and nobody knows yet.
    await this.moment();
  }
}
