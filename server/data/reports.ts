import { QUALITY_TEAM, teamName } from './people';

/** A figure as it is for one week. Texts, such as rates, are the same for every range. */
export type Figure = number | string;

/** A department or team with its statistics, from the first on. */
export interface UnitFigures {
  id: string;
  name: string;
  figures: Figure[];
}

const SECURITY: Figure[] = [12, 9, '0.75', 21, 4, 1, 2, 0, 3, 1, 6, 0, 2];
/** Where 监督频率 stands among them. */
const FREQUENCY = 2;
const BUSINESS: Figure[] = [18, 11, 2, 4, 1, 1, 9, 23, '80', 1, 2, 8, 0, 2, 1, 16, 37, 3, 6, 5, 0, 1, 5, 9];
/** Where 飞行监督 stands among them. */
const UNANNOUNCED = 12;

const DISTRICT_TEAMS = [...[...'RSTUVWXY'].map((letter) => `T00N${letter}`), ...[...'CDEFGHIJ'].map((letter) => `T00B${letter}`)];
const LAW_ENFORCEMENT: Record<string, Figure> = {
  在监项目数: 8,
  在监工程数: 14,
  巡查项目次数: 11,
  出动人次: 24,
  首次监督数: 1,
  监督交底数: 2,
  日常监督数: 7,
  专项检查数: 2,
  飞行监督数: 1,
  复查监督数: 3,
  登记问题数: 19,
  已整改问题数: 15,
  监督意见书数: 6,
  责令整改数: 3,
  '责令整改数（含预警）': 5,
  责令停工数: 1,
  不良行为认定数: 2,
  行政处罚数: 0,
  省动态扣分数: 4,
  红牌警示数: 0,
  黄牌警示数: 1,
  约谈次数: 1,
  执法文书总数: 8,
  执法文书下发率: '72.7%',
};

/** The statistics are tables of their own: they are not counted from the station's records. */
export function makeReports() {
  const teams = Array.from({ length: 10 }, (_, index) => `T${String(index + 1).padStart(4, '0')}`);
  const security = teams.map((id, index) => unit(id, SECURITY, index));
  for (const { figures } of security) figures[FREQUENCY] = String(Number(figures[1]) / Number(figures[0]));
  const business = [...teams.slice(0, 3), QUALITY_TEAM, ...teams.slice(3, 6)].map((id, index) => unit(id, BUSINESS, index));
  business[0].figures[UNANNOUNCED] = 2;
  business[1].figures[UNANNOUNCED] = 1;
  return {
    securityReport: security,
    superviseReport: business,
    lawEnforcementReport: Object.entries(LAW_ENFORCEMENT).map(([textName, figure], row) => ({
      textName,
      teams: DISTRICT_TEAMS.map((teamId, index) => ({ teamId, figure: varied(figure, row + index) })),
    })),
  };
}

function unit(id: string, figures: Figure[], index: number): UnitFigures {
  return { id, name: teamName(id), figures: figures.map((figure, statistic) => varied(figure, index * (statistic + 1))) };
}

/** Not all teams have done the same. A zero stays one. */
function varied(figure: Figure, turn: number): Figure {
  return typeof figure === 'number' && figure ? figure + [0, 2, -1, 1, 3][turn % 5] : figure;
}
