import type { OrgType, ProjectCompanyRecord } from '@api/records/project.record';
import type { TeamRecord, UserTeam } from '@api/records/user.record';
import { sameId } from '@core/values/same-id';
import type { UsableProject } from '@offline/supervised-projects';

/** A project with its engineerings, and whether they are unfolded. */
export interface ProjectNode extends UsableProject {
  children: UsableProject[];
  expand?: boolean;
}

/** Projects with their engineerings in the given order; a project without any is left out. */
export function projectTree(rows: readonly UsableProject[]): ProjectNode[] {
  const engineerings = new Map<string, UsableProject[]>();
  for (const row of rows) {
    if (!row.extend.parentId) continue;
    const parentId = String(row.extend.parentId);
    const siblings = engineerings.get(parentId);
    if (siblings) siblings.push(row);
    else engineerings.set(parentId, [row]);
  }
  return rows
    .filter((row) => !row.extend.parentId)
    .map((row) => ({ ...row, children: engineerings.get(String(row.id)) ?? [] }))
    .filter((project) => project.children.length > 0);
}

/** The engineering that was checked last stands first, and its project before the other projects. */
export function lastCheckedFirst(projects: readonly ProjectNode[]): ProjectNode[] {
  return projects
    .map((project) => ({ ...project, children: [...project.children].sort(byLastCheck) }))
    .sort((a, b) => byLastCheck(a.children[0], b.children[0]));
}

/** Engineerings that were never checked follow the others, by their team. */
function byLastCheck({ extend: a }: UsableProject, { extend: b }: UsableProject): number {
  if (a.lastCheckTime || b.lastCheckTime) return compareTexts(b.lastCheckTime, a.lastCheckTime);
  return compareTexts(a.supervisionGroupId, b.supervisionGroupId);
}

function compareTexts(a: string | null | undefined, b: string | null | undefined): number {
  const [first, second] = [a ?? '', b ?? ''];
  return first === second ? 0 : first < second ? -1 : 1;
}

/** A search unfolds every project, so that the found engineerings show; clearing it folds them again. */
export function unfoldForSearch(projects: readonly ProjectNode[], search: string): void {
  for (const project of projects) project.expand = search !== '';
}

/** Tells the supervision teams (监督一组, 第一监督小组 …) from the other teams and departments. */
export const isSupervisionTeam = (name: string | null | undefined): boolean => /监督.+组/.test(name ?? '');

/** The team filter with which lists open: the user's own supervision team, or none. */
export function ownTeamFilter(teams: readonly UserTeam[] | null | undefined): string | undefined {
  return teams?.find(({ teamName }) => isSupervisionTeam(teamName))?.teamId;
}

const TEAMS_OF_THE_STATION = 8;

/**
 * The filter for the chosen teams: their ids, joined by ",". The whole station stands for no filter at all (null), so that
 * projects without a team show too; any other choice filters, even if it is complete.
 */
export function teamFilter(chosen: readonly Pick<TeamRecord, 'id'>[], listed: readonly unknown[]): string | null {
  if (chosen.length === TEAMS_OF_THE_STATION && chosen.length === listed.length) return null;
  return chosen.map(({ id }) => id).join(',');
}

/** The first unit of its kind, if the engineering has one. */
export function unitOf(units: readonly ProjectCompanyRecord[] | null | undefined, kind: OrgType): ProjectCompanyRecord | undefined {
  return units?.find(({ orgType }) => sameId(orgType, kind));
}
