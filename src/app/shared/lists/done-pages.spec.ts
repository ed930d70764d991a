/*
 * Runs `DonePages` against a fake server that notes each request and answers through a `Subject`,
 * so a test decides when and in which order answers come. The setup has already asked for the
 * first page, so request 0 waits in every test of the group. The comparison by instants is tested
 * apart, without a server.
 */
import { Subject } from 'rxjs';
import type { PagedResultRecord } from '@api/records/paged-result.record';
import { DonePages, latestFirst, newestFirst } from './done-pages';

interface Task {
  time?: string;
}

describe('the pages of finished tasks', () => {
  let asked: { skip: number; limit: number; answer: Subject<PagedResultRecord<Task>> }[];
  let done: DonePages<Task>;
  // Emits without completing, so a request stays open until another load replaces it.
  const answer = (request: number, totalNum: number, ...times: string[]) =>
    asked[request].answer.next({ items: times.map((time) => ({ time })), totalNum });

  beforeEach(() => {
    asked = [];
    done = new DonePages<Task>(
      (skip, limit) => {
        const request = { skip, limit, answer: new Subject<PagedResultRecord<Task>>() };
        asked.push(request);
        return request.answer;
      },
      latestFirst(({ time }) => time),
    );
    done.load();
  });

  it.each([null, { items: null, totalNum: null }])('shows the answer %j as an empty page', (odd) => {
    // Fills the list first: the empty result below then proves a reset and not just the initial
    // values.
    answer(0, 60, '2026-01-01');
    done.load();
    asked[1].answer.next(odd as never);
    expect([done.rows, done.pages]).toEqual([[], []]);
  });

  it.each([
    [0, 0],
    [50, 1],
    [51, 2],
  ])('%i tasks fill %i pages', (totalNum, pages) => {
    answer(0, totalNum);
    expect(done.pages).toHaveLength(pages);
    done.previous();
    expect(asked).toHaveLength(1);
    done.next();
    // Only 51 tasks give a second page to go to, hence two requests; with 0 or 50 the first
    // request stays the only one.
    expect(asked).toHaveLength(Math.max(pages, 1));
  });

  it('show the latest task first and those without a time last', () => {
    answer(0, 3, '', '2026-05-01', '2026-06-01');
    expect(done.rows.map(({ time }) => time)).toEqual(['2026-06-01', '2026-05-01', '']);
  });

  it('show the page that was chosen last, whichever answers last', () => {
    answer(0, 150, 'first');
    done.next();
    // The page moves on before its rows arrive, so two taps lead from 0 to 2 and skip 2 * 50 = 100
    // rows.
    done.next();
    expect(asked[2]).toMatchObject({ skip: 100, limit: 50 });
    answer(2, 150, 'third');
    // The third request has unsubscribed from this one, so the late answer reaches nobody.
    answer(1, 150, 'second');
    expect(done.rows).toEqual([{ time: 'third' }]);
    expect(done.page).toBe(2);
  });

  it('stay on the page that is there when another one fails to come', () => {
    answer(0, 150, 'first');
    done.next();
    // The page became 1 when it was asked for; the error takes it back to the one last shown.
    asked[1].answer.error('offline');
    expect(done.page).toBe(0);
    expect(done.rows).toEqual([{ time: 'first' }]);
  });

  it('are asked for again only where they have failed to come', () => {
    // The first request is still under way, not failed, so nothing is asked.
    done.retry();
    expect(asked).toHaveLength(1);
    asked[0].answer.error('offline');
    done.retry();
    answer(1, 1, 'first');
    done.retry();
    expect([asked.length, done.pages]).toEqual([2, [0]]);
  });
});

it('orders tasks by their instants, whatever the zone in which they are written', () => {
  // 01:00 at +08:00 is 17:00 UTC on the day before, hence earlier than 20:00Z although its text
  // sorts higher. `null` and 'soon' give no instant; they tie at the end and keep their order.
  const times = [null, '2026-05-02T01:00:00+08:00', 'soon', '2026-05-01T20:00:00Z', '2026-04-01'];
  expect(times.sort(newestFirst((time) => time))).toEqual([
    '2026-05-01T20:00:00Z',
    '2026-05-02T01:00:00+08:00',
    '2026-04-01',
    null,
    'soon',
  ]);
});
