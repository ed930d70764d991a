import type { ParticipantFields } from '@api/records/routine.record';
import type { UserProfile } from '@api/records/user.record';
import { sameId } from '@core/values/same-id';
import type { MemberEntry, MemberId, TeamTreeNode } from './team-tree';

/** Ids and names stay side by side; every team stands once. */
export function participantFields(people: readonly MemberEntry[]): ParticipantFields {
  const teams = people.filter(({ teamId }) => teamId);
  return {
    checkPersonId: people.map(({ id }) => id).join(','),
    checkPersonName: people.map(({ name }) => name).join(','),
    supervisionGroupId: [...new Set(teams.map(({ teamId }) => teamId))].join(','),
    supervisionGroupName: [...new Set(teams.map(({ teamName }) => teamName))].join(','),
  };
}

/**
 * The people whose ids a record has, under their stored names, or where it lacks these under those of today. Each gets the first
 * team that lists them.
 */
export function storedParticipants(
  fields: Partial<Pick<ParticipantFields, 'checkPersonId' | 'checkPersonName'>> | null | undefined,
  teams: readonly TeamTreeNode[],
): MemberEntry[] {
  const names = fields?.checkPersonName?.split(',') ?? [];
  const people = (fields?.checkPersonId ?? '').split(',').map((id, index) => {
    const member = teams.flatMap(({ children }) => children).find((entry) => sameId(entry.id, id));
    return { id, name: names[index] || (member?.name ?? ''), teamId: member?.teamId, teamName: member?.teamName };
  });
  return people.filter(({ id }) => id);
}

/**
 * The members with one of the ids, in the order of the teams and each once: someone in two teams comes under one of `groupIds`,
 * else under the first that lists them. Both lists are joined by ",".
 */
export function membersById(ids: string | null | undefined, teams: readonly TeamTreeNode[], groupIds?: string | null): MemberEntry[] {
  const names = (list: string | null | undefined, id: unknown) => !!list && list.split(',').some((part) => sameId(part, id));
  const listed = teams.flatMap(({ children }) => children).filter(({ id }) => names(ids, id));
  return listed.filter((entry) => {
    const places = listed.filter(({ id }) => sameId(id, entry.id));
    return entry === (places.find(({ teamId }) => names(groupIds, teamId)) ?? places[0]);
  });
}

/**
 * Who takes part in a new task: the first of the given teams that the user belongs to, always with the user.
 * A user whose teams are not listed takes part alone.
 */
export function defaultParticipants(
  teams: readonly TeamTreeNode[],
  user: Pick<UserProfile, 'id' | 'name' | 'teams' | 'enterprise'> | null | undefined,
  memberId: MemberId,
): MemberEntry[] {
  const [first] = user?.teams ?? [];
  if (!user || !first) return [];
  const home = teams.find(({ id }) => user.teams!.some(({ teamId }) => sameId(teamId, id)));
  const people = home?.children ?? [];
  const ownId = memberId === 'id' ? user.enterprise?.mid : user.id;
  if (people.some(({ id }) => id === String(ownId))) return [...people];
  const self = memberId === 'id' ? user.enterprise?.mid : first.accountNumber;
  return [...people, { id: String(self ?? ''), name: user.name ?? '', teamId: first.teamId, teamName: first.teamName }];
}
