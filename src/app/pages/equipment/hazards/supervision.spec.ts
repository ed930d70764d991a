/*
 * Tests the rules as tables, and the two forms against a SupervisionPlanPackage with memory files.
 * For a form, open fills the server's table, renders the page and returns it with its text; the
 * test then acts on it, and confirm presses sure, waits for the close and reads the stored rows.
 * The spies and the package are shared variables that are cleared or rebuilt before each test.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IonNav } from '@ionic/angular/ion-nav';
import { lastValueFrom, of } from 'rxjs';
import type { MockInstance } from 'vitest';
import type { RiskSuperviseRecord } from '@api/records/equipment.record';
import { AuthService } from '@auth/auth.service';
import { dayText } from '@core/values/day-text';
import { SupervisionPlanPackage } from '@offline/check/plan-package';
import { Pickers, type SelectListPage } from '@shared/pickers';
import { StackedPage } from '@shared/stacked-page';
import { FakeStation } from '@testing/fake-station';
import { newDevice } from '@testing/memory-files';
import { AddRecordPage } from './add-record.page';
import { CheckRecordPage } from './check-record.page';
import type { SupervisionForm } from './supervision-form';
import { isOpenToDecide, resultLabel, withCompletionTime } from './supervision.rules';
import { upThenDown } from './taken-rows';

/**
 * A filing by default; the fields of a case come last and override it.
 */
const record = (fields: object) => ({ type: 1, id: 's', engineeringId: 'E', riskRelationId: 'w', ...fields }) as RiskSuperviseRecord;

// The edges are codes given as text, a type 7 read as an acceptance, an unknown conclusion2 of 3
// that hides conclusion1, and a conclusion2 of 0 that counts as undecided.
it.each([
  [{ conclusion2: 1, conclusion1: 2 }, '同意备案', false],
  [{ type: '1', conclusion2: '2', canEdit: true }, '不同意备案', true],
  [{ type: 2, conclusion2: 1 }, '验收程序合法', false],
  [{ type: 7, conclusion2: 2 }, '验收程序不合法', false],
  [{ conclusion2: 3, conclusion1: 1 }, '', false],
  [{ conclusion2: 0, conclusion1: 1 }, '程序符合要求', true],
  [{ conclusion2: null, conclusion1: 2 }, '程序不符合要求', true],
  [{}, '', true],
])('%j reads "%s", and is open to decide: %s', (fields, label, isOpen) => {
  expect([resultLabel(record(fields)), isOpenToDecide(record(fields))]).toEqual([label, isOpen]);
});

// Each record starts with 2026-01-01, so that day as the result means it was kept: for a grant
// without a date, for no decision and for an acceptance. null means that the refusal cleared it.
it.each([
  [{ conclusion2: 1, superviseDate2: '2026-05-02' }, '2026-05-02'],
  [{ conclusion2: 1 }, '2026-01-01'],
  [{ conclusion2: '2', superviseDate2: '2026-05-02' }, null],
  [{ superviseDate2: '2026-05-02' }, '2026-01-01'],
  [{ type: 2, conclusion2: 2 }, '2026-01-01'],
])('%j is complete on %s', (fields, day) => {
  expect(withCompletionTime(record({ recordCompletionTime: '2026-01-01', ...fields })).recordCompletionTime).toBe(day);
});

describe('the forms of a supervision record', () => {
  let close: MockInstance;
  const pickers = { open: vi.fn() };
  let local: SupervisionPlanPackage;
  // Raised for each test, so that the packages are made for H1, H2 and so on.
  let planNumber = 0;

  beforeEach(() => {
    // Without this, calls from an earlier test would count in toHaveBeenCalledOnce and
    // toHaveBeenCalled.
    vi.clearAllMocks();
    // There is no real stack to close here. The spy resolves at once and also tells confirm that
    // storing is over.
    close = vi.spyOn(StackedPage.prototype, 'close').mockResolvedValue();
    newDevice();
    local = new SupervisionPlanPackage(new FakeStation().api, 'QXBUR07', `H${++planNumber}`, 'P', 'E', 1);
    TestBed.configureTestingModule({
      providers: [
        { provide: IonNav, useValue: {} },
        { provide: Pickers, useValue: pickers },
        { provide: AuthService, useValue: { current: () => ({ id: 7, name: '李工' }) } },
      ],
    });
  });

  function open<Form extends SupervisionForm & { item?: RiskSuperviseRecord }>(type: Type<Form>, fields: Partial<Form>) {
    // The table gets a copy, so that what the form does to item cannot alter the server's row it
    // is compared with.
    if (fields.item) local.riskSupervise_down.replaceInvoke([{ ...fields.item }]);
    const fixture = TestBed.createComponent(type);
    // Must come before the first detectChanges, which runs ngOnInit: the forms build their working
    // record from these fields there.
    Object.assign(fixture.componentInstance, { local, library: { id: 'w', engineeringId: 'E', categoryId: 'c' } }, fields);
    fixture.detectChanges();
    return { form: fixture.componentInstance, text: (fixture.nativeElement as HTMLElement).textContent };
  }

  /** Gives the check's own rows, and all that are shown. */
  async function confirm(form: { sure(): void }): Promise<RiskSuperviseRecord[][]> {
    form.sure();
    // sure only starts the write; tables read before the close could still lack the row.
    await vi.waitFor(() => expect(close).toHaveBeenCalledOnce());
    const { riskSupervise_up: up, riskSupervise_down: down } = local;
    return Promise.all([up.findAll(), upThenDown(up, down, () => true)].map((rows) => lastValueFrom(rows)));
  }

  // The last column names a field that belongs to the other type and must be absent, not merely
  // null.
  it.each([
    [1, { conclusion1: null, supervisorId1: '7', supervisorName1: '李工', superviseDate1: dayText(new Date()) }, 'conclusion2'],
    [2, { conclusion2: null, supervisorId2: '7', supervisorName2: '李工', recordCompletionTime: dayText(new Date()) }, 'conclusion1'],
  ] as const)('store an untouched new record of type %i', async (type, fields, absent) => {
    const { form, text } = open(AddRecordPage, { type });
    expect(text).not.toMatch(/null|undefined/);
    const [up] = await confirm(form);
    expect(up).toMatchObject([{ type, engineeringId: 'E', riskRelationId: 'w', categoryId: 'c', new: true, ...fields }]);
    expect(up[0]).not.toHaveProperty(absent);
  });

  it('take a decided filing from the server, with the fields that no page shows', async () => {
    const { form, text } = open(CheckRecordPage, { item: record({ tenant: 'T', expertReviewStatus: '1' }), isEdit: true });
    // The text '1' reads as done, while the missing supervisorApprovalStatus and conclusion1 read
    // as the second answers.
    expect(text).toMatch(/监理企业审批情况未完成专家评审情况已完成结论不符合/);
    form.setStatus(2);
    // tenant is on no page, so finding it shows that the whole row is stored and not just the
    // edited fields. '7' comes from the signed-in user, and the null day from the refusal.
    const decided = { tenant: 'T', conclusion2: 2, recordCompletionTime: null, supervisorId2: '7', canEdit: true };
    // The row appears once in the merged list too, because the check's row replaces the server's
    // with the same id.
    expect(await confirm(form)).toMatchObject([[decided], [decided]]);
  });

  it('leave a settled decision as it is, and name nobody in it', async () => {
    const item = record({ conclusion2: 1 });
    const { form, text } = open(CheckRecordPage, { item, isEdit: false });
    expect(text).not.toContain('李工');
    // An empty first list shows that sure closed without writing.
    expect(await confirm(form)).toEqual([[], [item]]);
  });

  it.each([
    ['123,5', '丙,乙'],
    ['', ''],
  ])('keep the supervisors "%s" when their picker is confirmed untouched', async (supervisorId1, supervisorName1) => {
    // Integer keys are listed in ascending order, 5, 12, 123, while the stored text starts with
    // 123, so sorting by id would be noticed. A search for "12" within the text would wrongly find
    // 甲.
    const members = Object.entries({ 5: '乙', 12: '甲', 123: '丙' }).map(([id, name]) => ({ id, accountNumber: Number(id), name }));
    // Both teams have the same members, so a person found twice must still be stored once.
    local.teams.replaceInvoke(['T1', 'T2'].map((id) => ({ id, name: id, members })));
    // Answers with the preset selection, so the outcome rests on how the stored ids were matched
    // to members.
    pickers.open.mockImplementation((_, { sel }: SelectListPage) => of(sel));
    const { form } = open(AddRecordPage, { item: record({ supervisorId1, supervisorName1 }) });
    form.personSure();
    await vi.waitFor(() => expect(pickers.open).toHaveBeenCalled());
    // The check's table stays empty because the confirmed record has the same text as the server's
    // row.
    expect(await confirm(form)).toMatchObject([[], [{ supervisorId1, supervisorName1 }]]);
  });
});
