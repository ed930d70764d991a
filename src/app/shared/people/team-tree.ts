import type { TeamMemberRecord, TeamRecord } from '@api/records/user.record';
import { sameId } from '@core/values/same-id';

/** The two ids of a member: plans and checks name their people by `accountNumber`, disclosures and documents by `id`. */
export type MemberId = 'accountNumber' | 'id';

/** A person as listed under one team; someone in two teams is listed twice. */
export interface MemberEntry {
  id: string;
  teamId?: string;
  teamName?: string;
  name: string;
}

/** A team with its people: the rows of the chooser of people. */
export interface TeamTreeNode {
  id: string;
  name: string;
  children: MemberEntry[];
}

/** The teams in tree order, each name behind marks that draw its place in the tree. */
export function teamTree(teams: readonly TeamRecord[] | null | undefined, memberId: MemberId): TeamTreeNode[] {
  const all = teams ?? [];
  const nodes: TeamTreeNode[] = [];
  const walk = (siblings: readonly TeamRecord[], depth: number): void => {
    siblings.forEach((team, index) => {
      const mark = index === siblings.length - 1 ? '└' : '├';
      const node = teamNode(team, memberId);
      nodes.push({ ...node, name: '\u3000'.repeat(depth) + mark + node.name });
      walk(
        all.filter(({ parentId }) => sameId(parentId, team.id)),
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

/** The teams in the server's order, by their plain names. */
export function teamNodes(teams: readonly TeamRecord[] | null | undefined, memberId: MemberId): TeamTreeNode[] {
  return (teams ?? []).map((team) => teamNode(team, memberId));
}

function teamNode({ id, members, ...team }: TeamRecord, memberId: MemberId): TeamTreeNode {
  const name = team.name ?? '';
  const entry = (member: TeamMemberRecord): MemberEntry => ({
    id: String(member[memberId] ?? ''),
    teamId: id,
    teamName: name,
    name: member.name ?? '',
  });
  return { id, name, children: (members ?? []).map(entry) };
}
