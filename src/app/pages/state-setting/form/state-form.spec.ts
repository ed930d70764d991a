/*
 * Checks the two translations behind the state setting form: between the stored status fields and
 * the form's single state number, and between a whole record and the form. Both are tested as
 * round trips, since saving an unchanged task must not alter it.
 */
import type { EngStateRecord } from '@api/records/eng-state.record';
import { dayText } from '@core/values/day-text';
import { formStateOf, stateUnder, statusFields } from './form-state';
import { type StateForm, formOf, isComplete, recordOf } from './state-form';

describe('the state in the form of a state setting', () => {
  // The columns are kind, form state, setStatus and subStatus. A positive state is stored as 4
  // with the state beside it; a negative one loses its sign, so -8 becomes 8. Kind 1 also keeps
  // the signed number as its sub-state, where kind 2 has null.
  it.each([
    [1, 1, 4, 1],
    [2, 1, 4, 1],
    [1, 8, 4, 8],
    [2, -1, 1, null],
    [2, -8, 8, null],
    [1, -2, 2, -2],
    [1, 0, 0, 0],
    [null, 0, 0, null],
  ] as const)('of kind %s, %i is stored as %i and %s, and comes back', (kind, state, setStatus, subStatus) => {
    expect(statusFields(kind, state)).toEqual({ setStatus, subStatus });
    // toBe tells -0 from 0. Negating a stored 0 gives -0, which the fallback in formStateOf turns
    // into plain 0.
    expect(formStateOf({ setStatus, subStatus })).toBe(state);
  });

  // A state survives only if the new kind has a button for it. State 1 has one under both kinds.
  it.each([
    [1, -1, 0],
    [1, -8, 0],
    [2, 4, 0],
    [1, 1, 1],
    [2, 1, 1],
  ] as const)('a change to kind %i turns %i into %i', (kind, state, left) => expect(stateUnder(kind, state)).toBe(left));
});

describe('the form of a state setting', () => {
  // The key is text while the task below stores the number 16, so the lookup has to match across
  // the two types.
  const progress = [{ type: 2, key: '16', value: '主体' }];
  const untouched: EngStateRecord = { id: 'S9', projectId: 'P1', engineeringId: 'E1', status: 1 };
  const filled: EngStateRecord = {
    ...untouched,
    statusType: 2,
    setStatus: 8,
    subStatus: null,
    remark: '施工原因',
    reason: '资金未到位',
    scope: null,
    isAllDone: 0,
    progressType: 16,
    progressTypeDes: '主体',
    deptId: 'gone',
    deptName: '原监督组',
    creationTime: '2026-03-01T08:00:00',
    settingDate: '2026-03-07',
    constructFinishTime: '2026-03-05',
    content: [{ engStateSettingId: 'S9', itemType: '16', itemDes: '' }],
    material: [{ engStateSettingId: 'S9', materialType: 4, materialDes: '现场照片' }],
  };

  it('saves a stored task as it is, but open and with bare days', () => {
    // Differs from the expected record only in its status and in the time of day on settingDate.
    const stored = { ...filled, status: 8, settingDate: '2026-03-07T09:30:00' } as const;
    expect(recordOf(formOf(stored, progress), stored)).toEqual(filled);
  });

  it('opens an untouched task on today, all done, without kind or state', () => {
    const today = dayText(new Date());
    const form = formOf({ ...untouched, content: null, isAllDone: null }, progress);
    // toEqual passes over undefined fields, so kind, progress and department may be present
    // without a value. The missing setStatus becomes NaN on the way and ends as 0.
    expect(form).toEqual({ setStatus: 0, ifdo: 1, selgxContent: [], selContent: [], settingDate: today, constructFinishTime: today });
  });

  // Each change is laid over a form that is complete by itself. State -1 is the one that needs no
  // progress.
  it.each<[Partial<StateForm>, boolean]>([
    [{ statusType: null, setStatus: 0 }, true],
    [{ selMain: undefined, setStatus: -1 }, true],
    [{ selMain: undefined }, false],
    [{ selgxContent: [] }, false],
    [{ selContent: [] }, false],
    [{ dept: undefined }, false],
  ])('with %o is complete: %s', (change, complete) => expect(isComplete({ ...formOf(filled, progress), ...change })).toBe(complete));
});
