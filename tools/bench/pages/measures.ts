import { ChangeDetectorRef, Injector, runInInjectionContext } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { CoreService } from '@core/core.service';
import { EventBus } from '@core/event-bus';
import { LocalTable } from '@core/local/local-table';
import { ConfigModule } from '@core/start-up';
import { PinyinFilterPipe, PinyinService } from '@shared/search';

const ROWS = 50_000;
const NAMES = 10_000;
const WORDS = ['中心', '小学', '教学楼', '住宅', '小区', '医院', '综合楼', '地下室', '滨江', '花园', '体育馆', '安置房'];

const since = (start: number) => performance.now() - start;

/** A table as a long check leaves it: opened, then one row changed while someone types. */
async function table() {
  const rows = Array.from({ length: ROWS }, (_, id) => ({ id, name: `检查项目${id}`, region: `99010012024${id % 97}`, value: id / 7 }));
  await CoreService.File.writeBlob('data', 'bench.bin', new Blob([JSON.stringify(rows)]));

  let start = performance.now();
  const file = JSON.parse((await CoreService.File.readText('data', 'bench.bin')) ?? '') as unknown[];
  const reading = since(start);

  const store = new LocalTable<{ id: number; name: string }>('bench');
  start = performance.now();
  const opened = await firstValueFrom(store.findAll(undefined, false));
  const opening = since(start);

  const blocked = longestPause(4000);
  start = performance.now();
  await firstValueFrom(store.patch(ROWS / 2, { name: '已修改' }));
  const changing = since(start);
  return { rows: opened.length === file.length ? ROWS : 0, reading, opening, changing, blocked: await blocked };
}

/** The longest time within some milliseconds in which the page could not have answered a key. */
function longestPause(duration: number): Promise<number> {
  return new Promise((resolve) => {
    const start = performance.now();
    let last = start;
    let longest = 0;
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => {
      longest = Math.max(longest, since(last));
      last = performance.now();
      if (since(start) < duration) port2.postMessage(null);
      else resolve(longest);
    };
    port2.postMessage(null);
  });
}

/** Someone types initials over a long list of names, letter by letter. */
async function search() {
  // Names that come out of a server's answer, as in the app: such texts are read faster than those that were just put together.
  const answer = JSON.stringify(
    Array.from({ length: NAMES }, (_, id) => ({ name: `${WORDS[id % 12]}${WORDS[(id >> 2) % 12]}${WORDS[(id >> 5) % 12]}${id}` })),
  );
  const names = JSON.parse(answer) as { name: string }[];
  const view = { provide: ChangeDetectorRef, useValue: { markForCheck: () => undefined } };
  const injector = Injector.create({ providers: [view, { provide: PinyinService }] });
  const filter = runInInjectionContext(injector, () => new PinyinFilterPipe());
  await injector.get(PinyinService).ready;
  return ['z', 'zx', 'zxx', 'zxxz', '不在其中', 'qqqq'].map((query) => {
    const start = performance.now();
    const found = filter.transform(names, query).length;
    return { query, found, keystroke: since(start) };
  });
}

new EventBus();
ConfigModule.forRoot({});

export const measures = { table, search };
