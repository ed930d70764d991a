/*
 * Checks the arithmetic, the filling in of formulas and the acceptance of a target by its photos.
 * Most acceptance tests feed photo counts straight to a `PointAcceptance` and look at the rows
 * this leaves in the target's values. The last one goes through the form component, where the
 * stored files are counted again before saving.
 */
import { TestBed } from '@angular/core/testing';
import { Observable, of, throwError } from 'rxjs';
import type { ExtendFieldRecord } from '@api/records/batch.record';
import type { FileRecord } from '@api/records/file.record';
import { Questions } from '@shared/questions';
import { settledMatter } from '../container/matter.rules';
import { newPackage, panelData, point, row, selection } from '../testing';
import { evaluate } from './arithmetic';
import { calc } from './fields';
import { MeasureBatchsForms } from './measure-batchs-forms.component';
import { PointAcceptance } from './point-acceptance';

// In the third case -3 times 3 over 2 is -4.5, and 1 minus that is 5.5. The texts in the list
// below must give undefined and not throw, among them a placeholder that was never filled in.
it.each([
  ['2*3.5', 7],
  ['0.1+.2', 0.3],
  ['1 - -3. * (2+1) / +2', 5.5],
  ['8-2-1', 5],
  ...['', '2*', '(1', '1)', '1 2', '1/0', '1/(1/0)', '{长}', '1e3', 'alert(1)', '.'].map((text) => [text, undefined]),
] as [string, number | undefined][])('evaluates "%s"', (text, value) => expect(evaluate(text)).toBe(value));

it('fills in placeholders letter for letter, from the shown fields first', () => {
  const fields: ExtendFieldRecord[] = [
    { name: 'double', formula: '{area}+{area}' },
    { name: 'a($+', value: '2' },
    { name: 'area', formula: '{a($+}*{hidden}' },
    { name: 'empty' },
    { name: 'none', formula: '2*{empty}', value: 1 },
  ];
  // Both lists know `a($+`; the shown field's 2 wins over the 9, so area is 2*3.5 = 7. Its name is
  // full of signs that mean something in a regular expression, and must still be matched as plain
  // text.
  calc(fields, [
    { name: 'a($+', value: 9 },
    { name: 'hidden', value: 3.5 },
  ]);
  // `double` stands before `area`, so the first round finds it empty and only the second gives 7+7
  // = 14. The 1 that `none` began with is gone, because "2*" has no value.
  expect(fields.map(({ value }) => value)).toEqual([14, '2', 7, undefined, undefined]);
});

it('accepts a target at a point while it has its photos, and keeps what was accepted before', () => {
  const local = newPackage();
  const data = { ...panelData(local, selection([{}, { flags: 2 }, { flags: 1 }])), marker: point('here') };
  const [earlier, entry] = data.targetValues;
  earlier.values.push(row('here', [], { groupId: 'photos' }));
  entry.values.push(row('elsewhere', [], { groupId: 'photos' }));
  // The panel no longer lists the earlier target, yet its row has to stay in the settled matter.
  data.targetValues = data.targetValues.slice(1);
  const acceptance = new PointAcceptance(local, data, data.event.targets[1], entry);
  // Lists the point ids per target. A target without rows doesn't appear, which is why the length
  // below grows from 2 to 3.
  const stored = () =>
    settledMatter(data, false).libraries[0].targets.map(({ values }) => values.map(({ geomeryPointId }) => geomeryPointId));

  // The second count finds the target accepted already and must not add a second row.
  for (const count of [2, 3]) acceptance.imagesLength(count);
  expect(stored()).toEqual([['here'], ['elsewhere', 'here']]);
  // The group has the shape that `formPhotoGroup` builds: model, region, target and point.
  expect(entry.values[1]).toMatchObject({ groupId: 'trial-att-floor-t1-here', lat: '-10', lng: '20', result: 1 });
  // Withdraws the row of this point only; the one from elsewhere stays.
  acceptance.imagesLength(1);
  expect([acceptance.fallsShort, stored()]).toEqual([true, [['here'], ['elsewhere']]]);

  // For this target a count of zero accepts nothing by itself; it takes the confirmation.
  const unasked = new PointAcceptance(local, data, { id: 't2', name: '' }, data.targetValues[1]);
  unasked.imagesLength(0);
  expect(stored()).toHaveLength(2);
  unasked.confirm();
  expect(stored()).toHaveLength(3);
});

describe('a target that was accepted before', () => {
  /** Opens its form; the acceptance is in the matter, or was sent by the same or another matter. */
  function reopen(flags: number, before: 'here' | 'sent' | 'sent by another') {
    const local = newPackage();
    const data = { ...panelData(local, selection([{ flags }])), marker: point('p') };
    const [entry] = data.targetValues;
    const known = row('p', [], { id: 'first', groupId: 'photos', libraryId: 'library', regionId: 'floor' });
    // A row that was sent is known from `remoteValues` alone, so the entry starts without rows.
    if (before === 'here') entry.values.push(known);
    else data.remoteValues = [{ ...known, matterId: before === 'sent' ? data.matter.id : 'other' }];
    return { acceptance: new PointAcceptance(local, data, data.event.targets[0], entry), ids: () => entry.values.map(({ id }) => id) };
  }

  it.each([
    ['here', ['first']],
    ['sent', []],
  ] as const)('stays so until its photos are counted, and when they have been sent (%s)', (before, confirmed) => {
    const { acceptance, ids } = reopen(2, before);
    // Confirmed before any count: the acceptance stands, but a row that was sent is not copied
    // into the matter.
    acceptance.confirm();
    expect([acceptance.accepted, ids()]).toEqual([true, confirmed]);
    // The count never reaches 2 here, so its fall from 1 to 0 takes nothing back. The row that was
    // sent is now in the entry too, under its old id.
    for (const count of [0, 1, 0]) acceptance.imagesLength(count);
    expect([acceptance.accepted, acceptance.fallsShort, ids()]).toEqual([true, false, ['first']]);
  });

  it.each([
    ['loses that with', 'here', [false, []]],
    ['keeps that without, once it is with the station,', 'sent', [true, ['first']]],
  ] as const)('%s a photo that is deleted', (_, before, outcome) => {
    const { acceptance, ids } = reopen(2, before);
    // From enough to too few: this is the fall that counts as a deletion.
    for (const count of [2, 1]) acceptance.imagesLength(count);
    expect([acceptance.accepted, ids()]).toEqual(outcome);
  });

  it('is not sent again when it is confirmed again, while another role has a row of its own', () => {
    const [own, other] = [reopen(0, 'sent'), reopen(0, 'sent by another')];
    for (const { acceptance } of [own, other]) {
      acceptance.imagesLength(0);
      expect(acceptance.disable).toBe(true);
    }
    // Counting alone stores no row for either of them.
    expect([own.ids(), other.ids()]).toEqual([[], []]);
    for (const { acceptance } of [own, other]) acceptance.confirm();
    expect(own.ids()).toEqual([]);
    // The row of the other matter is not taken over: confirming makes one with a new id.
    expect(other.ids()).toEqual([expect.not.stringMatching('first')]);
  });

  it.each([
    ['the photos that are listed', of([{}]), []],
    ['what was known, where they can’t be listed', throwError(() => new Error('unreadable')), ['first']],
  ])('is confirmed by %s, not by what its strip is yet to tell', async (_, listing, ids) => {
    // With an empty template no photo strip is drawn, so the counts come only from this test and
    // from the listing.
    TestBed.overrideComponent(MeasureBatchsForms, { set: { template: '', imports: [] } });
    // Says yes to the question about photos that fall short; a no would close the form without
    // saving.
    TestBed.overrideProvider(Questions, { useValue: { confirm: async () => true } });
    const local = newPackage();
    const data = { ...panelData(local, selection([{ flags: 2 }])), marker: point('p') };
    data.targetValues[0].values.push(row('p', [], { id: 'first', groupId: 'photos' }));
    vi.spyOn(local.files, 'query').mockReturnValue(listing as Observable<FileRecord[]>);
    const fixture = TestBed.createComponent(MeasureBatchsForms);
    fixture.componentRef.setInput('local', local);
    fixture.componentRef.setInput('data', data);
    fixture.detectChanges();
    // The strip's count of 2 is out of date: one listed photo overrules it and the row goes, while
    // a listing that fails leaves it standing.
    fixture.componentInstance.targets[0].imagesLength(2);
    // Subscribed before the save starts, as an output doesn't repeat what it has emitted.
    const closed = new Promise<void>((resolve) => fixture.componentInstance.onChanged.subscribe(resolve));
    fixture.componentInstance.btnSave();
    await closed;
    expect(data.targetValues[0].values.map(({ id }) => id)).toEqual(ids);
  });
});
