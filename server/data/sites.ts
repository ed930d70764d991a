/*
 * Builds the register of sites from the tables SITES and UNITS: projects, their engineerings, the
 * units and people on these, and a status row per project. makeSites first makes the projects,
 * then the engineerings, which copy their project's data, and finally the units and members. Ids
 * come from positions in SITES, so the order of that table matters to the constants exported here.
 * Costs, areas, dates and permit numbers of an engineering are computed from a serial number,
 * which makes them vary from row to row without chance.
 */
import type {
  EngineeringMemberRecord,
  EngineeringType,
  OrgType,
  ProjectCompanyRecord,
  ProjectRecord,
  ProjectStatusRecord,
} from '@api/records/project.record';
import { Collection } from '../support/collection';
import { moment } from '../support/dates';
import { teamName } from './people';

/** The organisation that holds the projects. Ids of projects begin with it, ids of engineerings with their project's. */
export const REGION_ENTERPRISE = 'QXBUR07000';

/** The site on which most of the station's records lie. */
export const SCHOOL = projectId(1);
/**
 * The numbers are positions counted from 1, first in SITES, then in `parts`: this is
 * QXBUR070000000100001. Moving a site or a part makes such constants point elsewhere.
 */
export const SCHOOL_BUILDING = engineeringId(SCHOOL, 1);
export const SCHOOL_GYM = engineeringId(SCHOOL, 2);
/** 柳湾大桥主桥, on which no document lies yet. */
export const BRIDGE = engineeringId(projectId(12), 1);
/** 滨江花园一期, which was checked today. */
export const GARDEN_FIRST_PHASE = engineeringId(projectId(2), 1);

/** Longitude and latitude of the district's centre on the street map. */
const CENTRE = [116.41, 39.916] as const;

interface Site {
  name: string;
  /** The engineerings, each with the teams in charge. */
  parts: [name: string, teams: string][];
  /** Distance from the centre in degrees, to the east and to the north. */
  place: [number, number];
  /**
   * Becomes the status in projectStatus, where a missing value turns into 1. These codes are not
   * those of `extend.status`, in which 1 marks a terminated site.
   */
  warning?: 2 | 4;
  /** Of an engineering that is no ordinary building. */
  type?: EngineeringType;
}

const SITES: Site[] = [
  {
    name: '中心小学',
    parts: [
      ['中心小学教学楼', 'T0001'],
      ['中心小学体育馆', 'T0001'],
      ['中心小学地下车库', 'T0001,T0002'],
    ],
    place: [0, 0],
  },
  {
    name: '滨江花园',
    parts: [
      ['滨江花园一期', 'T0001'],
      ['滨江花园二期', 'T0002'],
    ],
    place: [0.002, 0.001],
    warning: 2,
  },
  { name: '临江医院扩建', parts: [['临江医院住院楼', 'T0002']], place: [0.001, -0.002] },
  {
    name: '东溪公寓',
    parts: [
      ['东溪公寓1栋', 'T0003'],
      ['东溪公寓2栋', 'T0003'],
    ],
    place: [-0.002, 0.001],
  },
  { name: '文化活动中心', parts: [['文化活动中心主楼', 'T0004']], place: [-0.001, 0.002] },
  { name: '南塘商业广场', parts: [['南塘商业广场', 'T0005']], place: [0.003, -0.001] },
  { name: '和平路地下通道', parts: [['和平路地下通道', 'T0006']], place: [-0.003, -0.001], type: '8' },
  { name: '青石幼儿园', parts: [['青石幼儿园综合楼', 'T0007']], place: [0.002, 0.003] },
  { name: '金穗大厦', parts: [['金穗大厦', 'T0008']], place: [-0.002, -0.003], warning: 2 },
  { name: '新桥农贸市场', parts: [['新桥农贸市场改造', 'T0009']], place: [0, 0.003] },
  {
    name: '云坪水厂',
    parts: [
      ['云坪水厂清水池', 'T0010'],
      ['云坪水厂泵房', 'T0010'],
    ],
    place: [0.15, 0.1],
    type: '256',
  },
  {
    name: '柳湾大桥',
    parts: [
      ['柳湾大桥主桥', 'T0001'],
      ['柳湾大桥引桥', 'T0001'],
    ],
    place: [-0.16, 0.08],
    type: '32',
  },
  {
    name: '松岗工业园',
    parts: [
      ['松岗工业园1号厂房', 'T0002'],
      ['松岗工业园2号厂房', 'T0002'],
    ],
    place: [0.02, 0.17],
  },
  { name: '白鹭湖公园', parts: [['白鹭湖公园管理用房', 'T0003']], place: [-0.05, -0.16] },
  { name: '山前边坡治理', parts: [['山前边坡治理工程', 'T0004']], place: [0.14, -0.12], type: '512' },
];

/** Who takes part in each engineering: the kind of unit, its name, and its people with the field that names each. */
const UNITS: { orgType: OrgType; orgName: string; people: { [field: string]: string } }[] = [
  {
    orgType: 1,
    orgName: 'Kesmor工程监理有限公司',
    people: { projectLeader: '周明远', professionUser: '孙立', contact: '吴晓' },
  },
  {
    orgType: 2,
    orgName: 'Havrel第三建筑工程有限公司',
    people: { projectLeader: '郑国强', securityDirector: '冯建平', professionUser: '陈海', contact: '褚亮' },
  },
  {
    orgType: 4,
    orgName: 'Kesmor区建设投资有限公司',
    people: { primaryLeader: '卫东升', contact: '蒋琳' },
  },
];

function projectId(number: number): string {
  return REGION_ENTERPRISE + String(number).padStart(5, '0');
}

function engineeringId(project: string, number: number): string {
  return project + String(number).padStart(5, '0');
}

/**
 * Longitude comes first. Six decimals also round away the remainders of adding fractions: [0.002,
 * 0.001] gives 116.412000,39.917000.
 */
function position([east, north]: [number, number]): string {
  return `${(CENTRE[0] + east).toFixed(6)},${(CENTRE[1] + north).toFixed(6)}`;
}

function projectRow(site: Site, index: number): ProjectRecord {
  const id = projectId(index + 1);
  return {
    id,
    name: site.name,
    parentId: null,
    extend: {
      id,
      parentId: null,
      name: site.name,
      code: `KS-${1000 + index}`,
      address: `Kesmor区${site.name}工地`,
      planLicenseNumber: `规许字第${2000 + index}号`,
      exportStatus: 4,
      enterpriseId: REGION_ENTERPRISE,
      status: 4,
      latitudeAndLongitude: position(site.place),
    },
  };
}

/**
 * Copies the project's extend first and overwrites what is the engineering's own; address,
 * position, status and planning licence stay those of the project. Without a type it gets '1' and
 * a floorInfo, with one the floorInfo is left undefined.
 */
function engineeringRow(project: ProjectRecord, [name, teams]: [string, string], index: number, type?: EngineeringType): ProjectRecord {
  const id = engineeringId(project.id, index + 1);
  // Unique as long as a project has at most ten engineerings. The second part of the first project
  // has 1 * 10 + 1 = 11: area 2 ** 11 = 2048, floorInfo 4 + 11 = 15 storeys, and no lastCheckTime
  // because 11 % 4 is 3.
  const serial = Number(project.id.slice(-3)) * 10 + index;
  return {
    id,
    name,
    parentId: project.id,
    extend: {
      ...project.extend,
      id,
      parentId: project.id,
      name,
      code: `${project.extend?.code}-${index + 1}`,
      workPermit: `施许字第${3000 + serial}号`,
      planProjectNumber: `计立字第${4000 + serial}号`,
      progressType: '1024',
      type: type ?? '1',
      delegateType: 1,
      area: String(2 ** (serial % 16)),
      engineeringCost: 1200 + serial * 15,
      coversAnArea: 3000 + serial * 20,
      capacitytoBuildSurface: 8000 + serial * 50,
      floorInfo: type ? undefined : `${4 + (serial % 20)}层/1栋`,
      startTime: moment(300 - (serial % 90), '00:00:00'),
      finishTime: moment(-400 - (serial % 90), '00:00:00'),
      grade: 2,
      supervisionGroupId: teams,
      supervisionGroupName: teams.split(',').map(teamName).join(','),
      lastCheckTime: serial % 4 === 3 ? null : moment(5 + (serial % 40)),
    },
  };
}

/** Rows that the server hands out and no list shows: a terminated site, one without register data, one without engineerings. */
function hiddenRows(): ProjectRecord[] {
  const site = (name: string): Site => ({ name, parts: [], place: [0.05, 0.05] });
  // Index 89 gives project 90 and index 91 below gives project 92, with 91 written out between
  // them, well behind the 15 sites of the table.
  const terminated = projectRow(site('渡口旧仓库'), 89);
  const part = engineeringRow(terminated, ['渡口旧仓库拆除', 'T0001'], 0);
  // Both rows need it: the engineering has an extend of its own, copied while the status was still
  // 4.
  for (const row of [terminated, part]) row.extend!.status = 1;
  return [terminated, part, { id: projectId(91), name: '桃源停车场', parentId: null }, projectRow(site('北塘绿地'), 91)];
}

/** A unit of one engineering, as the server lists it. */
type Unit = ProjectCompanyRecord & { engineeringId: string };
type Member = EngineeringMemberRecord & { engineeringId: string };

function unitsAndMembers(engineering: string) {
  const units: Unit[] = [];
  const members: Member[] = [];
  for (const { orgType, orgName, people } of UNITS) {
    const unit: Unit & Record<string, unknown> = {
      engineeringId: engineering,
      orgType,
      orgId: `ORG-${orgType}`,
      orgName,
      orgCode: `KS00000${orgType}X`,
      creditCode: `91990101KS000000${orgType}X`,
    };
    for (const [field, name] of Object.entries(people)) {
      // members.length runs on across the units, which keeps the ids unique, and must be read
      // before the push. The first person of the builder, after three of the unit before it, gets
      // the ending -23.
      const id = `${engineering}-${orgType}${members.length}`;
      Object.assign(unit, { [`${field}Id`]: id, [`${field}Name`]: name, [`${field}Number`]: `139${orgType}000${1000 + members.length}` });
      // The order counts: findAgainstPerson in the plans takes the first member of enterpriseType
      // 2, so the builder's project leader has to come before its other people.
      members.push({
        id,
        name,
        type: 1,
        engineeringId: engineering,
        enterpriseName: orgName,
        enterpriseType: orgType,
        identityCard: `9901011980010${orgType}${String(100 + members.length)}X`,
        certName: '安全生产考核合格证',
        certCode: `KS-${orgType}-${200 + members.length}`,
      });
    }
    units.push(unit);
  }
  // The second safety officer of the builder, of whom the register knows little.
  const newcomer: Member = {
    id: `${engineering}-2${members.length}`,
    name: '韩小林',
    type: 1,
    engineeringId: engineering,
    enterpriseType: 2,
  };
  members.push(newcomer);
  // The unit gets just an id for this person, no name or number, so the name has to be looked up
  // in members, where certificate and identity card are absent too.
  units.find(({ orgType }) => orgType === 2)!.professionUserId2 = newcomer.id;
  return { units, members };
}

export type Sites = ReturnType<typeof makeSites>;

/** The engineerings that the lists show. */
export function listedEngineerings({ projects }: Sites): ProjectRecord[] {
  // Projects fall out for want of a parentId, the terminated engineering by its status 1.
  // makePlans builds on the order and number of these rows.
  return projects.filter((row) => !!row.parentId && row.extend?.status !== 1);
}

export function makeSites() {
  const projects = SITES.map(projectRow);
  const engineerings = SITES.flatMap((site, index) =>
    site.parts.map((part, number) => engineeringRow(projects[index], part, number, site.type)),
  );
  // The hidden engineering gets no units or members, so makePlans could not issue a document for
  // it.
  const people = engineerings.map((row) => unitsAndMembers(row.id));
  // Units and members are plain arrays, which hold the people of all engineerings and are searched
  // by engineeringId. projectStatus covers the table alone, without the hidden projects.
  return {
    projects: new Collection<ProjectRecord>([...projects, ...engineerings, ...hiddenRows()]),
    projectStatus: new Collection<ProjectStatusRecord>(
      SITES.map(({ name, place, warning }, index) => ({
        id: projectId(index + 1),
        name,
        status: warning ?? 1,
        latitudeAndLongitude: position(place),
      })),
    ),
    units: people.flatMap(({ units }) => units),
    members: people.flatMap(({ members }) => members),
  };
}
