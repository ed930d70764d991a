import type { RightNode, RightRecord, TeamRecord, UserEnterprise, UserPower, UserProfile, UserTeam } from '@api/records/user.record';
import type { SessionUser } from '@core/core.service';
import { sameId } from '@core/values/same-id';

const ADMINISTRATOR = 2;
/** The role that makes a member of an organisation its leader. */
const LEADER = 4;
/** The one user who needs no team. */
const ROOT_USER = 1;
/** An enterprise of this type says by the length of its id on which level it stands. */
const BY_LEVEL = 8;

export function isAdministrator(enterprise?: UserEnterprise): boolean {
  return !!enterprise && (enterprise.role & ADMINISTRATOR) !== 0;
}

/** The kinds of organisation that the user stands for, as bits. */
export function roleTypeOf({ id, type, role }: UserEnterprise): number {
  if (type !== BY_LEVEL) return type;
  if (id.length === 5) return 128;
  if (id.length === 7) return 64;
  return role === LEADER ? 16 : 32;
}

/**
 * A member of any of the station's teams keeps all memberships. Everybody else belongs to the administrators
 * or to the people from outside.
 */
export function teamsOf(profile: UserProfile, memberships: UserTeam[] | null, stationTeams: TeamRecord[] | null): UserTeam[] {
  const administrators = isAdministrator(profile.enterprises?.[0])
    ? [{ accountNumber: profile.id, teamId: 'A0000', teamName: '管理员' }]
    : [];
  const outsiders = [{ accountNumber: profile.id, teamId: 'T0000', teamName: '站外人员' }];
  const known = Array.isArray(stationTeams) && (stationTeams.length === 0 || Array.isArray(memberships));
  if (!known) return profile.id === ROOT_USER ? [] : outsiders;
  const isMember = stationTeams.some((team) => memberships?.some(({ teamId }) => sameId(teamId, team.id)));
  if (isMember) return [...memberships!, ...administrators];
  return administrators.length ? administrators : outsiders;
}

/** What the user may do: for each right code the sum of what any of the teams may. */
export function powersOf(records: RightRecord[]): UserPower[] {
  const powers: UserPower[] = [];
  const collect = (nodes: RightNode[]) => {
    for (const { id, power, powerNodes } of nodes) {
      const known = powers.find((one) => sameId(one.id, id));
      if (known) known.power |= power;
      else powers.push({ id, power });
      collect(powerNodes ?? []);
    }
  };
  for (const { rigthJson } of records) collect(readNodes(rigthJson));
  return powers;
}

function readNodes(text: string): RightNode[] {
  try {
    const nodes: unknown = JSON.parse(text);
    return Array.isArray(nodes) ? nodes : [];
  } catch {
    return [];
  }
}

export function sessionUserOf({ id, userName, enterprise }: UserProfile): SessionUser {
  return {
    id,
    name: userName,
    enterprise: { id: enterprise?.id ?? '', name: enterprise?.name ?? '', mid: enterprise?.uid ?? '', type: enterprise?.type ?? 0 },
  };
}

/** People sign in with their login name, their mobile number or their e-mail address. */
export function isAccountOf(profile: UserProfile, account: string): boolean {
  const names = [profile.userName, profile.mobileNo, profile.mobile, profile.emailAddress, profile.email];
  const typed = account.trim().toLowerCase();
  return names.some((name) => name?.toLowerCase() === typed);
}
