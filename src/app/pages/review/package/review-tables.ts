import { map, switchMap } from 'rxjs';
import type { ApiRegistry } from '@api/api-registry';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import type { DocumentDecisionRecord, ProblemRecord, ProblemRecordShipRecord } from '@api/records/problem.record';
import { LocalTable } from '@core/local/local-table';
import { serverRows } from '@core/local/server-rows';
import { RunnerTask } from '@core/task-runner';
import { renewed } from '@core/values/renewed';
import { CheckTable, type UnsentMark } from '@offline/check/check-table';
import { isClosed } from '../problem.rules';

/** The problems that a review looks at, as the server has them. */
export class BusinessPlanRoutineTable extends LocalTable<ProblemRecord> {
  /** @param regionId the engineering */
  constructor(
    private readonly api: ApiRegistry,
    private readonly enterpriseId: string,
    private readonly regionId: string,
    private readonly planId?: string,
  ) {
    super(`business_plan_routine_${planId || regionId}`);
  }

  /** The task that fills the table with all open problems of the engineering. */
  download(endTime?: string | null): RunnerTask<ProblemRecord[]> {
    return { observe: this.askOpen(endTime).pipe(switchMap((rows) => this.receive(rows))) };
  }

  /** The engineering's problems that are not closed, as far as they were there at a time. */
  askOpen(endTime?: string | null) {
    return this.ask(endTime).pipe(map((rows) => rows.filter((row) => !isClosed(row))));
  }

  /** The problems that are tied to the plan, whatever their status. */
  askTied() {
    return this.ask(null, this.planId);
  }

  /** The server gives a problem once for each row that ties it to a review. */
  private ask(endTime?: string | null, planId?: string) {
    const { businessProblem } = this.api;
    return serverRows(() =>
      businessProblem.problemRecoredClose(this.enterpriseId, this.regionId, endTime, planId).pipe(map((rows) => rows ?? [])),
    ).pipe(map((rows) => renewed([], rows)));
  }
}

/** The documents behind the listed problems. */
export class ProblemDocumentTable extends LocalTable<EnforcementDocumentRecord> {
  constructor(planId: string) {
    super(`problem-document${planId}`);
  }
}

/** The decided copies of problems that were found in checks. */
export class LocalProblemRecordTable extends CheckTable<ProblemRecord> {
  constructor(api: ApiRegistry, enterpriseId: string, planId: string, unsent: UnsentMark) {
    super(`business-problem-Recored-${planId}`, unsent, (rows) => api.businessProblem.patchProblemRecoreds(enterpriseId, rows));
  }
}

/** The decisions on the problems behind documents. */
export class LocalDocumentTable extends CheckTable<DocumentDecisionRecord> {
  constructor(api: ApiRegistry, enterpriseId: string, planId: string, unsent: UnsentMark) {
    super(`business-documents${planId}`, unsent, (rows) => api.businessProblem.patchProblemDocumentRecoreds(enterpriseId, rows));
  }
}

/** What ties the decided problems to the review. */
export class ProblemRecordShipsTable extends CheckTable<ProblemRecordShipRecord> {
  constructor(api: ApiRegistry, enterpriseId: string, planId: string, unsent: UnsentMark) {
    super(`problem-recoreds-ships${planId}`, unsent, (rows) => api.businessProblem.patchProblemRecoredsShips(enterpriseId, rows));
  }
}
