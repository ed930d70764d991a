/*
 * Builds the station's accounts, teams and rights from two constant tables. makePeople is the
 * entry point: it copies USERS, turns TEAMS into records through makeTeams and memberOf, and
 * derives rights from team names. Teams refer to users by login name, so a name in TEAMS must
 * occur in USERS. teamName reads the same table for other data modules, without going through a
 * collection.
 */
import type { RightRecord, TeamMemberRecord, TeamRecord, UserEnterprise, UserProfile } from '@api/records/user.record';
import { Collection } from '../support/collection';

/** What the server knows of a user; the password never leaves it. */
export interface User extends UserProfile {
  password: string;
  name: string;
  enterprises: Required<UserEnterprise>[];
}

interface Team extends TeamRecord {
  members: TeamMember[];
}

interface TeamMember extends TeamMemberRecord {
  teamId: string;
}

interface Right extends RightRecord {
  id: string;
  departmentId: string;
}

export const PASSWORD = 'station-2026';
export const STATION_TEAM = 'T0100';
const DIRECTOR_TEAM = 'T000Z';
export const QUALITY_TEAM = 'T0012';

const ENTERPRISE = { id: 'QXBUR07', name: 'Havrel市Kesmor区施工安全监督站', uid: 'QXBUR07-U', type: 8 };
const ADMINISTRATOR = 2;
const LEADER = 4;
const MAY_OPEN = 8;

/** 日常监督, 监督交底, 首次监督, 专项检查, 状态设置, 复查监督, 飞行监督, 检查评分 */
const ALL_TILES = [7010000, 7020000, 7030000, 7040000, 7050000, 7060000, 7070000, 7000000];

function user(id: number, userName: string, name: string, role = 1): User {
  return {
    id,
    userName,
    password: PASSWORD,
    name,
    displayName: name,
    mobileNo: `1380000${id}`,
    emailAddress: `${userName}@station.example`,
    enterprises: [{ ...ENTERPRISE, role, mid: `m${id - 1000}` }],
  };
}

/** Somebody of another organisation than the station. */
function outsider(id: number, userName: string, name: string, enterprise: Partial<UserEnterprise>): User {
  // The later spread wins, so the fields given in `enterprise` replace the station's and the
  // others stay: account 1021 keeps role 1 and mid m21, account 1020 keeps type 8.
  const person = user(id, userName, name);
  return { ...person, enterprises: [{ ...person.enterprises[0], ...enterprise }] };
}

export const USERS = [
  user(1001, 'lg', '李工'),
  user(1002, 'wg', '王工'),
  user(1003, 'zg', '赵工'),
  user(1004, 'qg', '钱工'),
  user(1005, 'zw', '周文'),
  user(1006, 'gl', '管理员', ADMINISTRATOR),
  user(1007, 'chen', '陈站长'),
  user(1008, 'lin', '林副站长'),
  outsider(1020, 'xm', '项经理', { id: 'QXBUR07500', name: '实测示范小区项目部', uid: 'QXBUR07500-U', role: LEADER }),
  outsider(1021, 'jl', '简监理', { id: 'QXBUR07501', name: 'Kesmor工程监理有限公司', uid: 'QXBUR07501-U', type: 1 }),
  outsider(1022, 'sg', '施工长', { id: 'QXBUR07502', name: '恒安建设有限公司', uid: 'QXBUR07502-U', type: 2 }),
];

/** Who belongs where, by login name. A person may belong to several teams. */
const TEAMS: [id: string, name: string, members: string[], parentId?: string][] = [
  ['T0001', '监督一组', ['lg', 'wg']],
  ['T0002', '监督二组', ['zg', 'wg']],
  ['T0003', '监督三组', ['qg']],
  ['T0004', '监督四组', []],
  ['T0005', '监督五组', []],
  ['T0006', '监督六组', []],
  ['T0007', '监督七组', []],
  ['T0008', '监督八组', []],
  ['T0009', '监督九组', []],
  ['T0010', '监督十组', []],
  ['T0011', '综合科', ['zw']],
  [QUALITY_TEAM, '技术质量组', [], 'T0011'],
  [DIRECTOR_TEAM, '站领导', ['chen', 'lin']],
];

/**
 * Searches TEAMS alone, so the station team, which makeTeams adds by hand, gives the empty string
 * just like an unknown id.
 */
export function teamName(id: string): string {
  return TEAMS.find((team) => team[0] === id)?.[1] ?? '';
}

function makeTeams(): Team[] {
  const station: Team = { id: STATION_TEAM, name: '监督站', parentId: null, members: [] };
  const groups = TEAMS.map(([id, name, members, parentId = STATION_TEAM]) => ({
    id,
    name,
    parentId,
    members: members.map((userName) => memberOf(id, userName)),
  }));
  return [station, ...groups];
}

/**
 * Throws for a login name that is not in USERS. Somebody in two teams gets a record in each with
 * the same id: wg is m2 in both T0001 and T0002, and only teamId differs.
 */
function memberOf(teamId: string, userName: string): TeamMember {
  const { id, name, enterprises } = USERS.find((one) => one.userName === userName)!;
  return { id: enterprises[0].mid, accountNumber: id, teamId, name };
}

function right(departmentId: string, codes: number[]): Right {
  return { id: `R-${departmentId}`, departmentId, rigthJson: JSON.stringify(codes.map((id) => ({ id, power: MAY_OPEN, powerNodes: [] }))) };
}

export function makePeople() {
  // The dot stands for one character, so the pattern takes 监督一组 to 监督十组 but would miss a name with
  // two characters there, such as 监督十一组.
  const supervisors = TEAMS.filter(([, name]) => /监督.组/.test(name)).map(([id]) => right(id, ALL_TILES));
  // The clone keeps changes to stored users out of USERS, from which memberOf reads names and ids.
  return {
    users: new Collection<User>(structuredClone(USERS)),
    teams: new Collection<Team>(makeTeams()),
    rights: new Collection<Right>([...supervisors, right('T0011', [7010000]), right(DIRECTOR_TEAM, ALL_TILES), right('A0000', ALL_TILES)]),
  };
}
