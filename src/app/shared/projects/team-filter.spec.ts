/*
 * Tests the popover page and the service that opens it, each apart from the other. The page runs
 * on a faked teams request and is read through its rows; the service runs on a faked popover that
 * is dismissed with a prepared choice. Both share the `popovers` double, so a test sets or reads
 * just the call it needs.
 */
import { TestBed } from '@angular/core/testing';
import { PopoverController } from '@ionic/angular';
import { of, throwError } from 'rxjs';
import { EnterprisesApi } from '@api/clients/enterprises.api';
import { AuthService } from '@auth/auth.service';
import { EventBus } from '@core/event-bus';
import { TeamFilter } from './team-filter';
import { type TeamChoice, TeamIdPage } from './team-filter.page';

describe('the choice of teams', () => {
  // The position gives the id, T0 to T4. T0 and T2 are no supervision teams and must drop out.
  const names = ['办公室', '监督一组', '监督组', '第一监督小组', '监督三组'];
  const teams = vi.fn();
  const popovers = { create: vi.fn(), dismiss: vi.fn() };

  beforeEach(() => {
    // Set anew for each test, so the failing request of one test doesn't reach the next.
    teams.mockReturnValue(of(names.map((name, index) => ({ id: `T${index}`, name }))));
    TestBed.configureTestingModule({
      providers: [
        { provide: PopoverController, useValue: popovers },
        { provide: EnterprisesApi, useValue: { teams } },
        { provide: AuthService, useValue: { enterpriseId: 'E1' } },
      ],
    });
    TestBed.inject(EventBus);
  });

  function open(selected?: string | null) {
    const fixture = TestBed.createComponent(TeamIdPage);
    // Must come before `detectChanges`, which runs `ngOnInit`. The faked request answers at once,
    // so the rows are there on return.
    fixture.componentInstance.selected = selected;
    fixture.detectChanges();
    return fixture.componentInstance;
  }
  const ticked = (page: TeamIdPage) => page.team.filter(({ checked }) => checked).map(({ id }) => id);

  // In the last case T0 exists but isn't listed and T9 is unknown; both are passed over without an
  // error.
  it.each([
    ['', []],
    [null, ['T1', 'T3', 'T4']],
    [undefined, ['T1', 'T3', 'T4']],
    ['T3,T0,T9', ['T3']],
  ])('lists the supervision teams and ticks them as "%s" says', (selected, ids) => {
    const page = open(selected);
    expect(page.team.map(({ id }) => id)).toEqual(['T1', 'T3', 'T4']);
    expect(ticked(page)).toEqual(ids);
  });

  it('ticks all, and none when all are ticked', () => {
    const page = open('T3');
    page.all();
    expect([page.isAll(), ticked(page)]).toEqual([true, ['T1', 'T3', 'T4']]);
    page.all();
    expect(ticked(page)).toEqual([]);
  });

  it('lists nothing when the teams cannot be had', () => {
    teams.mockReturnValue(throwError(() => 'offline'));
    const page = open('T3');
    page.close();
    // `lastCall` holds the arguments of the call, hence the array around the one choice.
    expect(popovers.dismiss.mock.lastCall).toEqual([{ teams: [], listed: [] }]);
  });

  const rows = (count: number) => Array.from({ length: count }, (_, index) => ({ id: `T${index}`, name: '' }));
  // The last column holds all filters given until completion: `[]` means none was given, `[null]`
  // that the filter null was. Eight ticked teams give ids when ten were listed but null when eight
  // were. Two empty lists are equally long and still must not give null.
  it.each<[string, TeamChoice | undefined, (string | null)[]]>([
    ['some teams', { teams: rows(2), listed: rows(10) }, ['T0,T1']],
    ['eight of ten', { teams: rows(8), listed: rows(10) }, ['T0,T1,T2,T3,T4,T5,T6,T7']],
    ['the whole station', { teams: rows(8), listed: rows(8) }, [null]],
    ['no team', { teams: [], listed: rows(8) }, ['']],
    ['a tap beside the choice', undefined, []],
    ['a list that could not be loaded', { teams: [], listed: [] }, ['']],
  ])('gives the new filter for %s', async (_about, data, expected) => {
    popovers.create.mockResolvedValue({ present: () => Promise.resolve(), onDidDismiss: () => Promise.resolve({ data }) });
    const filters: (string | null)[] = [];
    // The page is imported on demand, so the answer comes later; the test waits for completion,
    // which also comes when no filter is given.
    await new Promise<void>((complete) =>
      TestBed.inject(TeamFilter)
        .choose(new Event('click'), 'T1')
        .subscribe({ next: (filter) => filters.push(filter), complete }),
    );
    expect(filters).toEqual(expected);
  });
});
