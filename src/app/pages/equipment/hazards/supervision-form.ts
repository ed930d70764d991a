/*
 * Base of the pages that fill in a supervision record: it holds what the caller passes in, lets
 * supervisors be chosen and stores the result. Choosing writes straight into the record that the
 * subclass gives, and storing takes a record from it as well, so the subclass decides which object
 * is edited and when it is written.
 */
import { Directive, inject } from '@angular/core';
import type { RiskConstructionRecord, RiskSuperviseRecord } from '@api/records/equipment.record';
import type { ProjectExtend } from '@api/records/project.record';
import { AuthService } from '@auth/auth.service';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { FormPage } from '@shared/forms';
import { PeopleChooser, participantFields, storedParticipants } from '@shared/people';
import { ANSWERS, withCompletionTime } from './supervision.rules';
import { takeUp } from './taken-rows';

/** What the forms of a supervision record have in common. Neither requires anything. */
@Directive()
export abstract class SupervisionForm extends FormPage {
  protected readonly auth = inject(AuthService);
  private readonly people = inject(PeopleChooser);

  local!: SupervisionPlanPackage;
  engineering?: ProjectExtend;
  /** The hazardous work. */
  library!: RiskConstructionRecord;

  readonly answers = ANSWERS;

  /** @param stage 1 for those who checked the procedure, 2 for those who decide */
  protected chooseSupervisors(record: RiskSuperviseRecord, stage: 1 | 2): void {
    // Stage 2 gives supervisorId2 and supervisorName2. as const keeps the literal types, so that
    // record[ids] is checked.
    const [ids, names] = [`supervisorId${stage}`, `supervisorName${stage}`] as const;
    const stored = { checkPersonId: String(record[ids] ?? ''), checkPersonName: record[names] };
    this.people
      .chooseFrom(this.local.teams.findAll(), 'accountNumber', (teams) => storedParticipants(stored, teams))
      .subscribe((people) => {
        const { checkPersonId, checkPersonName } = participantFields(people);
        record[ids] = checkPersonId;
        record[names] = checkPersonName;
      });
  }

  protected storeRecord(record: RiskSuperviseRecord): void {
    // The completion day is derived last, from the decision as it stands on storing. takeUp writes
    // nothing if the result equals the row already known.
    this.store(() => takeUp(this.local.riskSupervise_up, this.local.riskSupervise_down, withCompletionTime(record)));
  }
}
