/*
 * Checks how flat project rows become a sorted tree and how team filters are made. The tree tests
 * pass raw records through usableProjects first, so they cover that selection together with
 * projectTree and lastCheckedFirst.
 */
import type { ProjectExtend, ProjectRecord } from '@api/records/project.record';
import { usableProjects } from '@offline/supervised-projects';
import { lastCheckedFirst, ownTeamFilter, projectTree, teamFilter } from './project-tree';

/**
 * Usable by default; the fields in extend are spread last and can override both states.
 */
const row = (id: string, extend: ProjectExtend = {}): ProjectRecord => ({
  id,
  name: id,
  extend: { exportStatus: 4, status: 4, ...extend },
});
/**
 * Writes a project as its id followed by those of its children, so order and nesting compare as
 * plain text.
 */
const shape = (projects: { id: string; children: { id: string }[] }[]) =>
  projects.map(({ id, children }) => [id, ...children.map((child) => child.id)].join(' '));

describe('the project tree', () => {
  it('hangs the usable engineerings under the usable projects', () => {
    const rows = [
      row('E2', { parentId: 'P1' }),
      row('P1', { parentId: null }),
      row('E1', { parentId: 'P1', exportStatus: 12 }),
      row('not exported', { parentId: 'P1', exportStatus: 8 }),
      row('terminated', { parentId: 'P1', status: 1 }),
      { id: 'unregistered', name: '', parentId: 'P1' },
      row('without engineerings'),
      row('terminated project', { status: 1 }),
      row('orphan', { parentId: 'terminated project' }),
      row('7'),
      row('E7', { parentId: 7 as unknown as string }),
    ];
    // E2 stays before E1 as in the input. The orphan goes because its project was dropped, and the
    // numeric parent 7 still finds the project '7'.
    expect(shape(projectTree(usableProjects(rows)))).toEqual(['P1 E2 E1', '7 E7']);
    expect(usableProjects(null)).toEqual([]);
  });

  it('puts the latest check first, then the engineerings without one by their team', () => {
    const rows = usableProjects([
      row('A'),
      row('A1', { parentId: 'A', supervisionGroupId: 'T2' }),
      row('A2', { parentId: 'A', supervisionGroupId: 'T1' }),
      row('B'),
      row('B1', { parentId: 'B', supervisionGroupId: 'T0' }),
      row('B2', { parentId: 'B', lastCheckTime: '2024-05-01T08:00:00' }),
      row('C'),
      row('C1', { parentId: 'C', lastCheckTime: '2024-05-02T08:00:00', supervisionGroupId: 'T9' }),
      row('C2', { parentId: 'C', lastCheckTime: '2024-06-01T08:00:00' }),
      row('D'),
      row('D1', { parentId: 'D' }),
    ]);
    // C leads with its check in June, before B with May. D and A have no check, so the team
    // decides: the missing team of D1 counts as empty text and sorts before T1 of A2.
    expect(shape(lastCheckedFirst(projectTree(rows)))).toEqual(['C C2 C1', 'B B2 B1', 'D D1', 'A A2 A1']);
  });
});

describe('the team filter', () => {
  const teams = (count: number) => Array.from({ length: count }, (_, index) => ({ id: `T${index}` }));

  it.each([
    ['all eight', 8, 8, null],
    ['eight of ten', 8, 10, 'T0,T1,T2,T3,T4,T5,T6,T7'],
    ['both of two', 2, 2, 'T0,T1'],
    ['none', 0, 8, ''],
  ])('%s', (_about, chosen, listed, filter) => {
    // Only eight chosen of eight listed lifts the filter; two of two still gives both ids.
    expect(teamFilter(teams(chosen), teams(listed))).toBe(filter);
  });

  it("opens with the user's first supervision team", () => {
    const member = (teamId: string, teamName: string) => ({ accountNumber: 1, teamId, teamName });
    // 监督组 has nothing between 监督 and 组 and does not count as a supervision team, so T1 is the
    // first match, ahead of T2.
    expect(ownTeamFilter([member('A0000', '管理员'), member('T0', '监督组'), member('T1', '第一监督小组'), member('T2', '监督二组')])).toBe(
      'T1',
    );
    expect(ownTeamFilter([member('T0000', '站外人员')])).toBeUndefined();
    expect(ownTeamFilter(undefined)).toBeUndefined();
  });
});
