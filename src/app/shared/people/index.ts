export { defaultParticipants, membersById, participantFields, storedParticipants } from './participants';
export { PeopleChooser } from './people-chooser';
export { teamNodes, teamTree, type MemberEntry, type MemberId, type TeamTreeNode } from './team-tree';
