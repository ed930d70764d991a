import { sameId } from '../../core/same-id';

type Id = string | number;

/** What is read of a team of the station. */
export interface StationTeam {
  id: Id;
  name?: string | null;
  parentId?: Id | null;
  members?: readonly StationMember[] | null;
}

export interface StationMember {
  id?: Id | null;
  accountNumber?: Id | null;
  name?: string | null;
}

/** A person as listed under one team; someone in two teams is listed twice. */
export interface MemberEntry {
  id: string;
  teamId?: string;
  teamName?: string;
  name: string;
}

/** A team with its people, named behind marks that draw its place in the tree. */
export interface TeamTreeNode {
  id: string;
  name: string;
  children: MemberEntry[];
}

/** The teams in tree order. `memberId` says which id of a member the records in question keep. */
export function teamTree(
  teams: readonly StationTeam[] | null | undefined,
  memberId: 'accountNumber' | 'id' = 'accountNumber',
): TeamTreeNode[] {
  const all = teams ?? [];
  const nodes: TeamTreeNode[] = [];
  const walk = (siblings: readonly StationTeam[], depth: number): void => {
    siblings.forEach((team, index) => {
      const mark = index === siblings.length - 1 ? '└' : '├';
      nodes.push({ id: String(team.id), name: '\u3000'.repeat(depth) + mark + (team.name ?? ''), children: memberEntries(team, memberId) });
      walk(
        all.filter(({ parentId }) => parentId !== undefined && parentId !== null && sameId(parentId, team.id)),
        depth + 1,
      );
    });
  };
  walk(
    all.filter(({ parentId }) => !all.some(({ id }) => sameId(id, parentId))),
    0,
  );
  return nodes;
}

function memberEntries(team: StationTeam, memberId: 'accountNumber' | 'id'): MemberEntry[] {
  return (team.members ?? []).map((member) => ({
    id: String(member[memberId] ?? ''),
    teamId: String(team.id),
    teamName: team.name ?? '',
    name: member.name ?? '',
  }));
}
