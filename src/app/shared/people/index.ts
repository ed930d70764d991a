export { participantFields, type ParticipantFields } from './participants';
export { teamTree, type MemberEntry, type StationMember, type StationTeam, type TeamTreeNode } from './team-tree';
