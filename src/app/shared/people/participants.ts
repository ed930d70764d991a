import type { ParticipantFields } from '../../api/records/routine.record';
import type { MemberEntry } from './team-tree';

export type { ParticipantFields };

export function participantFields(people: readonly MemberEntry[]): ParticipantFields {
  const teams = people.filter(({ teamId }) => teamId);
  return {
    checkPersonId: people.map(({ id }) => id).join(','),
    checkPersonName: people.map(({ name }) => name).join(','),
    supervisionGroupId: [...new Set(teams.map(({ teamId }) => teamId))].join(','),
    supervisionGroupName: [...new Set(teams.map(({ teamName }) => teamName))].join(','),
  };
}
