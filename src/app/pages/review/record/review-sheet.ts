/*
 * Builds the rows and texts of a review's record sheet from either of two sources. One path reads
 * the tables on the device and turns to the server only where no record was saved here; the other
 * takes everything from the server. Both gather the same four things and end in `reviewSheet`,
 * which reads nothing itself and only lays out what it is given.
 */
import { Observable, defer, forkJoin, map, of, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import { DictionaryType } from '@api/records/dictionary.record';
import type { ProjectCompanyRecord, ProjectExtend } from '@api/records/project.record';
import { REVIEW_CONCLUSION_LABELS, type ReviewRoutineRecord } from '@api/records/routine.record';
import { dayText } from '@core/values/day-text';
import { regionEnterpriseId } from '@core/values/region-enterprise';
import { renewed } from '@core/values/renewed';
import { sameId } from '@core/values/same-id';
import { projectCodeLabel } from '@shared/projects/project-codes';
import { type SheetRow, unitRows, unitsOfCheck } from '@shared/sheets';
import { descriptionParts } from '@shared/sheets/document-rows';
import { Decisions } from '../decisions';
import type { ReviewPlanPackage } from '../package/review-plan-package';
import { isClosed, rowOf } from '../problem.rules';

/** What the record sheet of a review is drawn from. */
interface Review {
  engineering?: ProjectExtend | null;
  units?: ProjectCompanyRecord[] | null;
  /** Problems and documents. */
  rectified?: { problemDescription?: string | null }[];
  record?: Partial<ReviewRoutineRecord> | null;
}

interface ReviewSheet {
  /** None where the engineering is unknown. */
  engineering: SheetRow[];
  /**
   * One text for each problem or document passed in, so the length stays the same: a description
   * without names gives ''.
   */
  rectified: string[];
  remark?: string | null;
  closing: SheetRow[];
}

/**
 * Engineering, units and record may be null, but `rectified` may only be left out: the default
 * steps in for undefined, not for null. The three closing rows are there even without a record,
 * with their values missing.
 */
export function reviewSheet({ engineering, units, rectified = [], record }: Review = {}): ReviewSheet {
  return {
    engineering: engineering
      ? [
          { label: '工程名称', value: engineering.name },
          { label: '工程地址', value: engineering.address },
          { label: '形象进度', value: projectCodeLabel(engineering.progressType, DictionaryType.ImageProgress) },
          ...unitRows(units ?? []),
        ]
      : [],
    rectified: rectified.map(({ problemDescription }) => descriptionParts(problemDescription).names ?? ''),
    remark: record?.remark,
    closing: [
      { label: '复查结论', value: REVIEW_CONCLUSION_LABELS[record?.status ?? ''] },
      { label: '检查人员', value: record?.checkPersonName },
      { label: '检查日期', value: dayText(record?.checkTime) },
    ],
  };
}

/** The review as it will be sent. Decisions may have been made without a record: they go out with what the server has. */
export function sheetOnDevice(local: ReviewPlanPackage): Observable<ReviewSheet> {
  // Nothing is asked for yet. The `forkJoin` starts when the branch without a saved record
  // subscribes to it, and `defer` holds back even the call of `getRoutine` until then.
  const onServer = forkJoin({
    record: defer(() => local.api.businessPlan.getRoutine(local.enterpriseId, local.planId)),
    tied: new Decisions(local).tiedNow(),
  });
  return local.savedRoutine().pipe(
    switchMap((saved) => (saved ? of({ record: saved, tied: [] }) : onServer)),
    // Not before: the decisions are now those that will go out.
    switchMap((known) =>
      forkJoin({
        known: of(known),
        engineering: local.project.find(({ id }) => sameId(id, local.engineeringId)),
        units: local.projectCompany.findAll(),
        problems: local.localProblemRecored.findAll(),
        decided: local.localDocument.findAll(),
        documents: local.documets.findAll(),
      }),
    ),
    map(({ known: { record, tied }, problems, decided, documents, ...place }) => {
      // What is on the device outranks the server. If a tied problem is closed there but has an
      // open row here, the first filter drops the row and the last one drops the tied problem, so
      // it doesn't appear at all.
      const rectified = [
        ...problems.filter(isClosed),
        ...documents.filter(({ id }) => isClosed(rowOf(decided, id))),
        ...tied.filter((problem) => isClosed(problem) && !rowOf([...problems, ...decided], problem.id)),
      ];
      // `place` is what the destructuring leaves over, engineering and units, so those two keys
      // must keep the names that `Review` uses.
      return reviewSheet({ ...place, record, rectified });
    }),
  );
}

/** Gives everything or fails: half a record would look like a whole one. */
export function sheetOnServer(
  api: ApiRegistry,
  enterpriseId: string,
  planId: string,
  engineeringId: string | undefined,
): Observable<ReviewSheet> {
  // Each subscription asks anew. A project that isn't found gives an undefined engineering and
  // thereby no engineering rows, whereas a failed request ends the whole sheet.
  return defer(() =>
    forkJoin({
      engineering: api.regions.projectsGet(regionEnterpriseId(enterpriseId), engineeringId).pipe(map((project) => project?.extend)),
      record: api.businessPlan.getRoutine(enterpriseId, planId),
      rectified: api.businessProblem
        .problemRecoredClose(enterpriseId, engineeringId, null, planId)
        .pipe(map((problems) => renewed([], problems ?? []).filter(isClosed))),
      units: unitsOfCheck(api, enterpriseId, planId, engineeringId),
    }),
  ).pipe(map((review) => reviewSheet(review)));
}
