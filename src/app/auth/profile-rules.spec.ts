/*
 * Checks the pure rules on profiles, teams and rights with small hand-made records. Builder
 * functions fill in a complete record and let a case override just the properties it is about. The
 * expected ids and bit sums are written out as literals, so a change of a rule's constants shows
 * up here.
 */
import type { UserEnterprise, UserProfile, UserTeam } from '@api/records/user.record';
import { isAccountOf, powersOf, roleTypeOf, teamsOf } from './profile-rules';

/**
 * The defaults, type 8 and a seven-character id, lead to 64. A case with type 2 gets its 2 back,
 * whatever the id.
 */
const enterprise = (part: Partial<UserEnterprise>): UserEnterprise => ({ id: 'QXBUR07', name: '监督站', type: 8, role: 1, ...part });
const person = (part: Partial<UserProfile> = {}): UserProfile => ({ id: 7, userName: 'lg', ...part });
/**
 * Role 3 is 1 + 2. The administrator test looks at bit 2 alone, so the other bit does no harm.
 */
const administrator = person({ enterprises: [enterprise({ role: 3 })] });
const member = (teamId: string): UserTeam => ({ accountNumber: 7, teamId, teamName: teamId });
const team = (id: string) => ({ id, name: id });

it.each([
  [{ id: 'QXBUR07' }, 64],
  [{ id: 'QXBUR' }, 128],
  [{ id: 'QXBUR07001', role: 4 }, 16],
  [{ id: 'QXBUR07001', role: 2 }, 32],
  [{ type: 2 }, 2],
])('takes %o for role type %i', (part, roleType) => expect(roleTypeOf(enterprise(part))).toBe(roleType));

describe('teams of the user', () => {
  const stationTeams = [team('1'), team('T2')];

  // Null and an empty list differ. With null for the station's teams even an administrator ends in
  // T0000, while an empty list counts as known and gives A0000. For user 1 it is null that yields
  // no team at all, and the empty list that yields T0000.
  it.each<[string, UserProfile, UserTeam[] | null, ReturnType<typeof team>[] | null, string[]]>([
    ['keeps all memberships of a member of the station', person(), [member('X'), member('1')], stationTeams, ['X', '1']],
    ['adds the administrators to theirs', administrator, [member('T2')], stationTeams, ['T2', 'A0000']],
    ['counts an administrator without a team of the station among the administrators only', administrator, [member('X')], [], ['A0000']],
    ['counts everybody else among the outsiders', person(), [member('X')], stationTeams, ['T0000']],
    ['knows nobody as a member without the list of the station', administrator, [member('T2')], null, ['T0000']],
    ['knows nobody as a member without the memberships', administrator, null, stationTeams, ['T0000']],
    ['needs no team for the first user', person({ id: 1 }), [], null, []],
    ['but takes the first user for an outsider where the list is empty', person({ id: 1 }), [], [], ['T0000']],
  ])('%s', (_, profile, memberships, teams, expected) => {
    expect(teamsOf(profile, memberships, teams).map(({ teamId }) => teamId)).toEqual(expected);
  });
});

it('adds up the rights of all teams, whatever stands inside what, and passes over what it can’t read', () => {
  // Rights are joined by OR in order of first appearance, a parent before its nested nodes:
  // 7070000 gets 1 | 8 = 9, and 7060000 gets 8 | 2 = 10, although its id is once a number and once
  // a string.
  const records = [
    [{ id: 7070000, power: 1, powerNodes: [{ id: 7060000, power: 8 }] }],
    'no list',
    [
      { id: '7060000', power: 2 },
      { id: 7070000, power: 8 },
    ],
  ].map((nodes) => ({ rigthJson: JSON.stringify(nodes) }));
  expect(powersOf([{ rigthJson: '[{' }, ...records])).toEqual([
    { id: 7070000, power: 9 },
    { id: 7060000, power: 10 },
  ]);
});

it('knows a person by every name under which they may sign in', () => {
  const profile = person({ mobileNo: '13800001001', emailAddress: 'LG@station.example' });
  // The empty account matches nobody, because a name missing from the profile stays undefined and
  // does not become an empty string.
  expect(['lg ', 'LG', '13800001001', 'lg@station.example', 'wg', ''].map((account) => isAccountOf(profile, account))).toEqual([
    true,
    true,
    true,
    true,
    false,
    false,
  ]);
});
