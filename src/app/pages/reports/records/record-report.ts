/*
 * Describes three reports as data: a title, the columns and a request for each plan type. ask()
 * passes the query to the station's API, and asRows() brings the differing answers into one shape,
 * SupervisionRecordRow. The caller then gives each row to recordLine(), together with the fields
 * of the same entry, to get the texts for the table.
 */
import { Observable, map } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import { DisclosureStatus } from '@api/records/disclosure.record';
import { EngStateTaskStatus } from '@api/records/eng-state.record';
import type { PagedResultRecord } from '@api/records/paged-result.record';
import { PLAN_TYPE_LABELS, PlanType } from '@api/records/plan.record';
import type { SupervisionRecordRow } from '@api/records/routine.record';
import { dayText } from '@core/values/day-text';
import { disclosureRow, engStateRow } from '@shared/lists/supervision-records';
import type { ReportRange } from '../frame/report-range';
import { type ReportField, type ReportRow, listed, plainText } from '../frame/report-table';

interface RecordField extends ReportField {
  label: string;
  /**
   * Null and undefined are allowed here, because recordLine() turns them into an empty text.
   */
  of: (record: SupervisionRecordRow) => string | number | null | undefined;
}

/**
 * All three reports begin with these columns, so disclosureRow and engStateRow have to fill the
 * same properties as a check. The name uses `||`, so an empty engineering name also gives way to
 * the project's.
 */
const TASK_FIELDS: readonly RecordField[] = [
  { value: 'name', label: '工程名称', wide: true, of: (record) => record.engineeringName || record.projectName },
  { value: 'teams', label: '监督小组', of: (record) => record.supervisionGroupName },
  { value: 'people', label: '检查人员', of: (record) => record.checkPersonName },
  { value: 'day', label: '检查时间', of: (record) => dayText(record.checkTime) },
];

/** The numbers in the names of the counts are not the codes of the document types. */
const CHECK_FIELDS: readonly RecordField[] = [
  ...TASK_FIELDS,
  { value: 'problems', label: '登记问题', of: (record) => record.problemRecoredsNum },
  { value: 'warnings', label: '责令整改(预警)', of: (record) => record.documentType4 },
  { value: 'badBehaviour', label: '不良行为', of: (record) => record.documentType3 },
  { value: 'rectifications', label: '责令整改', of: (record) => record.documentType1 },
  { value: 'stoppages', label: '责令停工', of: (record) => record.documentType2 },
];

interface RecordQuery extends ReportRange {
  enterpriseId: string;
  skip: number;
  limit: number;
}

interface RecordReport {
  title: string;
  fields: readonly RecordField[];
  ask(api: ApiRegistry, query: RecordQuery): Observable<PagedResultRecord<SupervisionRecordRow>>;
}

/**
 * Checked with `satisfies` instead of a type annotation, which keeps the exact keys: `keyof typeof
 * RECORD_REPORTS` then admits just these three plan types.
 */
export const RECORD_REPORTS = {
  [PlanType.Daily]: {
    title: '监督工作记录表',
    fields: CHECK_FIELDS,
    // The type may come as a text such as '64'. It is made a number here, because the page
    // compares it strictly with a plan type and a text would never match.
    ask: (api, { enterpriseId, fromDate, toDate, skip, limit }) =>
      api.businessPlan
        .getRoutines(enterpriseId, null, null, true, fromDate, toDate, skip, limit)
        .pipe(asRows((check) => ({ ...check, type: Number(check.type) }))),
  },
  [PlanType.Disclosure]: {
    title: '监督交底记录表',
    fields: TASK_FIELDS,
    // Asks for disclosures that are done. The arguments go by position, so their order must follow
    // the API method.
    ask: (api, { enterpriseId, fromDate, toDate, skip, limit }) =>
      api.routineSupervision
        .getSupervisionDisclosure(enterpriseId, '', '', DisclosureStatus.Done, fromDate, toDate, skip, limit)
        .pipe(asRows(disclosureRow)),
  },
  [PlanType.StateSetting]: {
    title: '状态设置记录表',
    fields: TASK_FIELDS,
    // The counterpart for state settings: the tasks that were approved.
    ask: (api, { enterpriseId, fromDate, toDate, skip, limit }) =>
      api.routineSupervision
        .queryEngState(enterpriseId, '', '', '', null, EngStateTaskStatus.Approved, null, fromDate, toDate, skip, limit)
        .pipe(asRows(engStateRow)),
  },
} satisfies Record<number, RecordReport>;

/**
 * A type without a label gives an empty name. Counts go through plainText, so a zero stays '0'
 * here and does not become a dash.
 */
export function recordLine(record: SupervisionRecordRow, fields: readonly RecordField[]): ReportRow {
  return { name: PLAN_TYPE_LABELS[record.type] ?? '', cells: new Map(fields.map(({ value, of }) => [value, plainText(of(record))])) };
}

/**
 * A null page becomes no rows and a total of 0. Empty entries are dropped from the items, but the
 * total stays as the server gave it.
 */
function asRows<T>(toRow: (item: T) => SupervisionRecordRow) {
  return map((page: PagedResultRecord<T> | null) => ({ items: listed(page?.items).map(toRow), totalNum: page?.totalNum ?? 0 }));
}
