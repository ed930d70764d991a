export { defaultParticipants, membersById, participantFields, storedParticipants } from './participants';
export { teamNodes, teamTree, type MemberEntry, type MemberId, type TeamTreeNode } from './team-tree';
