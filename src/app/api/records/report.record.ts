import type { Code } from './code-table';

/** One figure of a statistic of the station. */
export interface ReportCountRecord {
  /** The department or team that the figure belongs to. */
  id: Code;
  name?: string | null;
  /** The number of the statistic, from 1. Without one the record only names its department or team. */
  dataType?: Code | null;
  counts?: number | string | null;
}

export interface ReportCountsRecord {
  items?: ReportCountRecord[] | null;
}

/** One figure of the district's law-enforcement statistics. */
export interface LawEnforcementCountRecord {
  /** The statistic in words. */
  textName?: string | null;
  /** HV for the whole district. */
  teamId: Code;
  /** Without one the record only names its statistic. */
  dataType?: Code | null;
  counts?: number | string | null;
}
