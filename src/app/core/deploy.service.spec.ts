/*
 * Drives DeployService through whole update runs with a hand-made update client, and checks which
 * client calls a run makes and which texts it shows. A test sets `answers` for plain calls and
 * `runs` for those that report progress, then start() builds the service and states() begins a run
 * and collects its texts. The client notes each call by name in `calls`, where 'init' comes first
 * because the constructor makes it. Timers are fake, so outcomes that change after a while are
 * reached by moving the clock.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, Observable, Subject, of, throwError } from 'rxjs';
import { HotUpdate } from '@platform/hot-update';
import { DeployService, type UpdateState } from './deploy.service';
import { EventBus } from './event-bus';
import { ConfigModule } from './start-up';

describe('updates in place', () => {
  const V = '1.89.0.0';
  const restart = vi.fn();
  let calls: string[];
  let answers: Record<string, Observable<string>>;
  let runs: Record<string, Observable<string>>;

  function start(update = 'https://updates.example', available = true) {
    // Comes before the injection below: the constructor calls init(), which reads the update
    // address and the signing key at once.
    ConfigModule.forRoot({ version: V, update, identity: 'kmyp' }, { 'update:pubKey': 'key' });
    const client = {
      available,
      // The name is noted before an answer is chosen. A call without an entry in `answers`
      // succeeds with 'ok', so init needs no preparation.
      call: (name: string) => (calls.push(name), answers[name] ?? of('ok')),
      run: (name: string) => (calls.push(name), runs[name]),
    };
    TestBed.configureTestingModule({ providers: [{ provide: HotUpdate, useValue: client }] });
    TestBed.inject(EventBus).on('version:update', restart, restart, true);
    return TestBed.inject(DeployService);
  }

  /** The texts of a run, each with "…" while it lasts. */
  function states(deploy: DeployService, consent?: Observable<unknown>): string[] {
    const seen: string[] = [];
    const note = ({ state, progress, complete }: UpdateState) => seen.push(complete ? state : `${state} ${progress}…`);
    // The run starts before anyone listens. With answers that come at once, the first text seen is
    // therefore the last one of the run, and steps such as 正在检查 don't appear.
    deploy.update(consent && (() => consent)).subscribe(note);
    return seen;
  }

  beforeEach(() => {
    vi.useFakeTimers();
    restart.mockReset();
    calls = [];
    answers = {};
    runs = { download: of('50', '100'), extract: of('100') };
  });

  afterEach(() => vi.useRealTimers());

  it.each([
    [V, [V], [V]],
    ['1.88.9.9', ['已最新版本'], ['已最新版本', V]],
    ['false', ['检查失败'], ['检查失败']],
  ])('shows how a check that finds %s ends, and after a while the version again', (version, atOnce, later) => {
    answers['check'] = of(version);
    const seen = states(start());
    expect(seen).toEqual(atOnce);
    vi.advanceTimersByTime(5000);
    expect(seen).toEqual(later);
  });

  it.each([
    ['1.90.0.0', true],
    ['2.0.0.0', true],
    ['1.89.1.0', false],
    ['1.89.0.5', false],
  ])('asks before a big step (%s: %s), and takes a small one silently', (version, asks) => {
    answers['check'] = of(version);
    const consent = vi.fn(() => NEVER);
    start().update(consent);
    expect(consent).toHaveBeenCalledTimes(asks ? 1 : 0);
    expect(calls).toEqual(asks ? ['init', 'check'] : ['init', 'check', 'download', 'extract']);
  });

  it('tells how far a silent update is, asks for a restart, and looks for nothing more', () => {
    const [download, extract] = [new Subject<string>(), new Subject<string>()];
    runs = { download, extract };
    answers['check'] = of('1.89.1.0');
    const deploy = start();
    const seen = states(deploy);
    download.next('50');
    download.complete();
    extract.next('100');
    extract.complete();
    // The last text comes twice: once with the progress of 100, and again when the extraction
    // completes, which also emits the event for the restart.
    expect(seen).toEqual(['正在下载 0…', '正在下载 50…', '正在解压 0…', '1.89.1.0(重启生效) 100…', '1.89.1.0(重启生效) 100…']);
    expect(restart).toHaveBeenCalledTimes(1);
    deploy.update();
    expect(calls).toEqual(['init', 'check', 'download', 'extract']);
  });

  it.each(['download', 'extract'])('can begin anew after a failed %s', (step) => {
    answers['check'] = of('1.89.1.0');
    runs[step] = throwError(() => 'no network');
    const deploy = start();
    expect(states(deploy)).toEqual([step === 'download' ? '下载失败' : '解压失败']);
    deploy.update();
    expect(calls.filter((call) => call === 'check')).toHaveLength(2);
  });

  it('installs with the user’s consent, and can begin anew when that fails', () => {
    answers = { check: of('1.90.0.0'), install: throwError(() => 'no room') };
    const deploy = start();
    expect(
      states(
        deploy,
        throwError(() => 'cancel'),
      ),
    ).toEqual(['发现新版本']);
    expect(calls).not.toContain('install');
    expect(states(deploy, of('ok'))).toEqual(['安装失败']);
    deploy.update();
    // One check for each run: a refused consent leaves the first run complete, and the failed
    // install sets the stage back, so both let another begin.
    expect(calls.filter((call) => call === 'check')).toHaveLength(3);
  });

  it('runs one check at a time', () => {
    answers['check'] = NEVER;
    const deploy = start();
    const seen = states(deploy);
    deploy.update();
    // The second update() finds a run under way and merely publishes its state again after these
    // 100 ms.
    vi.advanceTimersByTime(100);
    expect(seen).toEqual(['正在检查 0…', '正在检查 0…']);
    expect(calls).toEqual(['init', 'check']);
  });

  it.each([
    ['no client', 'https://updates.example', false],
    ['an open line', 'http://updates.example', true],
  ])('keeps the version with %s', (_, address, available) => {
    answers['check'] = of('2.0.0.0');
    expect(states(start(address, available))).toEqual([V]);
    expect(calls).toEqual([]);
  });
});
