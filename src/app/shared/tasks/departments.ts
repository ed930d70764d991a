import type { TeamRecord } from '@api/records/user.record';
import { sameId } from '@core/values/same-id';

/** The department that a task names. That of a sub-team bears both names: 综合科/技术质量组. */
export interface Department {
  id: string;
  name: string;
}

/** A department with its sub-teams. */
export interface DepartmentNode extends TeamRecord {
  children: TeamRecord[];
}

/** A department, or one of its sub-teams; neither where nothing is chosen. */
interface DepartmentChoice {
  currentTeam?: DepartmentNode;
  currentP?: TeamRecord;
}

/** The departments of the station, which is the first team without a parent. */
export function departmentTree(teams: readonly TeamRecord[] | null | undefined): DepartmentNode[] {
  const below = (team: TeamRecord) => teams?.filter(({ parentId }) => sameId(parentId, team.id)) ?? [];
  const station = teams?.find(({ parentId }) => !parentId);
  return station ? below(station).map((team) => ({ ...team, children: below(team) })) : [];
}

/** Where a team stands among the departments. One outside these two levels stands nowhere. */
export function choiceOf(departments: readonly DepartmentNode[], deptId: string | null | undefined): DepartmentChoice {
  const isWanted = ({ id }: TeamRecord) => sameId(id, deptId);
  const currentTeam = departments.find(isWanted) ?? departments.find(({ children }) => children.some(isWanted));
  return { currentTeam, currentP: currentTeam?.children.find(isWanted) };
}

export function departmentOf({ currentTeam, currentP }: DepartmentChoice): Department | undefined {
  if (!currentTeam) return undefined;
  const names = [currentTeam.name, currentP?.name].filter(Boolean);
  return { id: (currentP ?? currentTeam).id, name: names.join('/') };
}
