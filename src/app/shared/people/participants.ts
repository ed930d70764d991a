import type { MemberEntry } from './team-tree';

/** The four comma lists that name the participants of a task. */
export interface ParticipantFields {
  checkPersonId: string;
  checkPersonName: string;
  supervisionGroupId: string;
  supervisionGroupName: string;
}

export function participantFields(people: readonly MemberEntry[]): ParticipantFields {
  const teams = people.filter(({ teamId }) => teamId);
  return {
    checkPersonId: people.map(({ id }) => id).join(','),
    checkPersonName: people.map(({ name }) => name).join(','),
    supervisionGroupId: [...new Set(teams.map(({ teamId }) => teamId))].join(','),
    supervisionGroupName: [...new Set(teams.map(({ teamName }) => teamName))].join(','),
  };
}
