import type { LawEnforcementCountRecord } from '@api/records/report.record';
import { dayText } from '@core/values/day-text';
import type { ReportRange } from '../frame/report-range';
import { type HeadCell, type ReportField, type ReportRow, gather, plainText } from '../frame/report-table';

const REPORT = 'api/v2/sourceExtension/DataSync/Business/QueryJQXReport?enterpriseId=HVQXD01001';

const DISTRICT = 'HV';
/** The teams as the district's server knows them, in the order of the headings. They are not the station's own. */
const SAFETY_TEAMS = ['T00NR', 'T00NS', 'T00NT', 'T00NU', 'T00NV', 'T00NW', 'T00NX', 'T00NY'];
const QUALITY_TEAMS = ['T00BC', 'T00BD', 'T00BE', 'T00BF', 'T00BG', 'T00BH', 'T00BI', 'T00BJ'];

const RED_LABELS = ['巡查项目次数', '责令整改数（含预警）', '责令停工数', '执法文书总数', '执法文书下发率'];

const key = (teamId: string | number) => `type-${teamId}`;
const over = (colspan: number, text: string): HeadCell => ({ lines: [text], colspan });
const groups = (count: number) =>
  ['一组', '二组', '三组', '四组', '五组', '六组', '七组', '八组'].slice(0, count).map((name) => over(1, name));

export const LAW_ENFORCEMENT_FIELDS: readonly ReportField[] = [DISTRICT, ...SAFETY_TEAMS, ...QUALITY_TEAMS].map((id) => ({
  value: key(id),
}));

export const LAW_ENFORCEMENT_HEAD: readonly HeadCell[][] = [
  [{ lines: ['统计'], rowspan: 3 }, over(8, '安全监督'), over(8, '质量监督')],
  [
    over(3, '安全监督一室'),
    over(3, '安全监督二室'),
    over(2, '安全监督三室'),
    over(3, '质量监督一室'),
    over(4, '质量监督二室'),
    { lines: ['综合监督组'], rowspan: 2 },
  ],
  [...groups(8), ...groups(3), ...groups(4)],
];

/** What the station's server is to fetch. It fetches whatever it is told, so nothing but two days gets into the address. */
export function reportAddress({ fromDate, toDate }: ReportRange): string {
  return `${REPORT}&dateSt=${dayText(fromDate)}&dateEd=${dayText(toDate)}`;
}

/** One row for each statistic, with the figures as they come. The answer is another server's, and may be anything. */
export function statisticRows(answer: unknown): ReportRow[] {
  return [...gather(answer as LawEnforcementCountRecord[], ({ textName }) => textName)].map(([name, items]) => ({
    name,
    isRed: RED_LABELS.includes(name),
    cells: new Map(items.filter(hasFigure).map(({ teamId, counts }) => [key(teamId), plainText(counts)])),
  }));
}

const hasFigure = ({ dataType }: LawEnforcementCountRecord): boolean => !!dataType && dataType !== '0';
