/*
 * Checks how team records become the rows of the chooser, and how participants are written to a
 * record, read back and preset for a new task. One shared list of teams holds the awkward cases,
 * and the tree built from it by `accountNumber` feeds the participant tests. `ids` shortens people
 * to `id@team`, so that their order and the team chosen for them are compared together.
 */
import type { TeamRecord, UserTeam } from '@api/records/user.record';
import { defaultParticipants, membersById, participantFields, storedParticipants, teamNodes, teamTree } from '.';

const li = { id: 'm1', accountNumber: 1001, name: '李工' };
const wang = { id: 'm2', accountNumber: 1002, name: '王工' };
const zhao = { id: 'm3', accountNumber: 1003, name: '赵工' };
/**
 * T2 stands before its parent, and 王工 is in two teams. X names a parent that isn't listed, so it
 * becomes a root. C1 and C2 are each other's parent: neither is a root, so the walk never reaches
 * them, and seven records give five rows.
 */
const teams: TeamRecord[] = [
  { id: 'T2', name: '监督二组', parentId: 'S', members: [zhao, wang] },
  { id: 'S', name: '监督站' },
  { id: 'T1', name: '监督一组', parentId: 'S', members: [li, wang] },
  { id: 'T11', name: '资料室', parentId: 'T1', members: null },
  { id: 'X', name: '外协', parentId: 'gone' },
  { id: 'C1', name: '环', parentId: 'C2' },
  { id: 'C2', name: '环', parentId: 'C1' },
];
const tree = teamTree(teams, 'accountNumber');
const ids = (people: { id: string; teamId?: string }[]) => people.map(({ id, teamId }) => `${id}@${teamId}`);

describe('the team tree', () => {
  it('lists every team below its parent, drawn with marks', () => {
    // One wide space for each level, then └ for the last among its siblings and ├ for the others.
    // 资料室 lies two levels down and is the only child of T1.
    expect(tree.map(({ name }) => name)).toEqual(['├监督站', '\u3000├监督二组', '\u3000└监督一组', '\u3000\u3000└资料室', '└外协']);
    expect(tree[2]).toMatchObject({
      id: 'T1',
      children: [
        { id: '1001', teamId: 'T1', teamName: '监督一组', name: '李工' },
        { id: '1002', teamId: 'T1', teamName: '监督一组', name: '王工' },
      ],
    });
    expect(ids(teamTree(teams, 'id')[2].children)).toEqual(['m1@T1', 'm2@T1']);
    expect(teamTree(null, 'id')).toEqual([]);
    expect(teamTree([{ id: 'T', name: null }], 'id')[0].name).toBe('└');
  });

  it('takes a number and its text for the same id', () => {
    // Compared strictly, 5 and '5' would differ, and both teams would become roots: ├a and └b.
    const mixed = [
      { id: 5, name: 'a' },
      { id: '6', name: 'b', parentId: '5' },
    ] as unknown as TeamRecord[];
    expect(teamTree(mixed, 'id').map(({ name }) => name)).toEqual(['└a', '\u3000└b']);
  });
});

describe('participants', () => {
  it('keep ids and names side by side and every team once', () => {
    const person = (id: string, name: string, team?: string) => ({ id, name, teamId: team, teamName: team && `${team}组` });
    // Both people called 甲 stay, because names belong to ids by position. Team B comes first as it
    // is met first, and the person without a team adds nothing to the team lists.
    expect(participantFields([person('1', '甲', 'B'), person('2', '乙', 'A'), person('3', '甲', 'B'), person('4', '丁')])).toEqual({
      checkPersonId: '1,2,3,4',
      checkPersonName: '甲,乙,甲,丁',
      supervisionGroupId: 'B,A',
      supervisionGroupName: 'B组,A组',
    });
    expect(Object.values(participantFields([]))).toEqual(['', '', '', '']);
  });

  it('are found again from the stored texts', () => {
    // The stored name wins over today's 王工, and T2 is the first team in the tree that lists 1002.
    // The guest is in no team but is kept.
    expect(storedParticipants({ checkPersonId: '1002,9', checkPersonName: '老王,客人' }, tree)).toEqual([
      { id: '1002', name: '老王', teamId: 'T2', teamName: '监督二组' },
      { id: '9', name: '客人', teamId: undefined, teamName: undefined },
    ]);
    expect(storedParticipants({ checkPersonId: '1002', checkPersonName: '' }, tree)).toMatchObject([{ id: '1002', name: '王工' }]);
    expect(storedParticipants({ checkPersonId: '', checkPersonName: '赵工' }, tree)).toEqual([]);
    expect(ids(membersById('1002,1001', tree))).toEqual(['1002@T2', '1001@T1']);
    // T9 matches no team, but T1 does, so 1002 is taken from there instead of T2. That puts it
    // behind 1001: the order is that of the tree, not of the ids asked for.
    expect(ids(membersById('1002,1001', tree, 'T9,T1'))).toEqual(['1001@T1', '1002@T1']);
    expect(membersById('', tree)).toEqual([]);
  });

  const inTeam = (teamId: string): UserTeam => ({ accountNumber: 1001, teamId, teamName: teamId });
  const user = (...own: string[]) => ({
    id: 1001,
    name: '李工',
    teams: own.map(inTeam),
    enterprise: { id: 'E', name: '', type: 8, role: 0, mid: 'm1' },
  });

  // In the second case T2 is found first because the tree is searched in its own order. The user
  // isn't listed there and is added at the end, under the first of the own teams, T1.
  it.each([
    ['with the own team', user('T1'), ['1001@T1', '1002@T1']],
    ['with the first team of the tree, whatever the order of the own ones', user('T1', 'T2'), ['1003@T2', '1002@T2', '1001@T1']],
    ['alone, when the tree lacks the own team', user('T0000'), ['1001@T0000']],
    ['with nobody, when the user is in no team', user(), []],
    ['with nobody, when no one is signed in', null, []],
  ])('start %s', (_about, profile, people) => {
    expect(ids(defaultParticipants(tree, profile, 'accountNumber'))).toEqual(people);
  });

  it('start by member id where a record asks for it', () => {
    // The user is now known by `mid`, m1, and not by the account number 1001.
    expect(ids(defaultParticipants(teamNodes(teams, 'id'), user('T1', 'T2'), 'id'))).toEqual(['m3@T2', 'm2@T2', 'm1@T1']);
  });
});
