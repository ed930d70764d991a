import type { ReportCountRecord, ReportCountsRecord } from '@api/records/report.record';
import { math } from '@core/values/decimal';
import { type ReportField, type ReportRow, countText, gather, listed, plainText } from '../frame/report-table';

/** The rows from top to bottom, each with the server's number of its statistic. */
const STATISTICS = [
  ['总监督计划数', 1],
  ['监督项目数', 19],
  ['监督工程数', 2],
  ['责令整改（预警）', 3],
  ['责令整改数', 4],
  ['责令停工', 5],
  ['不良行为', 6],
  ['下发监督意见书', 7],
  ['登记问题数', 8],
  ['问题整改率', 9],
  ['首次监督', 10],
  ['监督交底', 11],
  ['日常监督', 12],
  ['专项检查', 18],
  ['飞行监督', 13],
  ['复查监督', 14],
  ['约谈记录', 15],
  ['监督频次', 16],
  ['出动人次', 17],
  ['省动态扣分', 20],
  ['红牌', 21],
  ['黄牌', 22],
  ['正常在建项目数', 23],
  ['正常在建工程数', 24],
] as const;

/** 问题整改率: the server's figure is not used, and the row stays empty. */
const RECTIFICATION_RATE = 9;
/** 飞行监督: all of them are shown as the work of one team. */
const UNANNOUNCED = 13;
const UNANNOUNCED_TEAM = '技术质量组';
/** 监督频次: the sum of a team's visits of every kind, its own 飞行监督 among them. */
const FREQUENCY = 16;
const VISITS = [10, 11, 12, 13, 14, 15, 18];

export interface TeamField extends ReportField {
  label: string;
}

/** One column for each team of the answer, and always the same rows. */
export function businessTable(answer: ReportCountsRecord | null): { tabelFields: TeamField[]; reportList: ReportRow[] } {
  const items = listed(answer?.items).filter((item) => !isOf(item, RECTIFICATION_RATE));
  const teams = gather(items, ({ id }) => id);
  const tabelFields = [...teams].map(([value, [{ name }]]) => ({ value, label: plainText(name) }));
  const collecting = tabelFields.find(({ label }) => label === UNANNOUNCED_TEAM) ?? tabelFields.at(-1);

  const reportList = STATISTICS.map(([name, statistic]) => ({
    name,
    cells: new Map(tabelFields.map(({ value }) => [value, countText(figure(value, statistic))])),
  }));
  return { tabelFields, reportList };

  function figure(teamId: string, statistic: number): string | number {
    if (statistic === FREQUENCY) return math.add(...VISITS.map((visit) => reported(teamId, visit)));
    if (statistic !== UNANNOUNCED) return reported(teamId, statistic);
    if (teamId === collecting?.value) return math.add(...items.filter((item) => isOf(item, UNANNOUNCED)).map(({ counts }) => counts));
    return reported(teamId, UNANNOUNCED) === '' ? '' : 0;
  }

  /** Of two figures for one statistic the later counts. */
  function reported(teamId: string, statistic: number): string {
    const own = teams.get(teamId)!.filter((item) => isOf(item, statistic));
    return plainText(own.at(-1)?.counts);
  }
}

const isOf = ({ dataType }: ReportCountRecord, statistic: number): boolean => Number(dataType) === statistic;
