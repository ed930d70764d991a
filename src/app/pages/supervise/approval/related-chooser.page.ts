/*
 * Lets a supervisor extend the approval of a plan to other engineerings of the same project.
 * `relatedProject` decides beforehand whether there is anything to choose, and its rows are handed
 * to the page, which lists them with a checkbox for each but the plan's own. The answer is built
 * from the ticks when the action is tapped.
 */
import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { Observable, map } from 'rxjs';
import type { PlanRecord } from '@api/records/plan.record';
import type { ProjectExtend } from '@api/records/project.record';
import { sameId } from '@core/values/same-id';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { PAGE } from '@shared/page';
import { ModalFrameComponent, PickerPage } from '@shared/pickers';
import { whileInFront } from '@shared/taps/while-in-front';
import type { Approval } from './approval';

/** Asks for which other engineerings of the project a finished plan counts too. */
@Component({
  selector: 'related-chooser',
  imports: [PAGE, FormsModule, IonCheckbox, ModalFrameComponent],
  styles: `
    .own {
      color: var(--faint-color);
    }
  `,
  template: `
    <modal-frame heading="关联工程" action="完成计划" (back)="close()" (done)="related()" />
    <ion-content>
      <p class="caption">提示：此工程已完成，并发现与此工程有关联的其它工程</p>
      <ion-list lines="full">
        @for (row of rows; track row.id) {
          <ion-item>
            @if (isOwn(row)) {
              <ion-label class="own">{{ row.name }}</ion-label>
            } @else {
              <ion-checkbox justify="space-between" [(ngModel)]="row.checked">{{ row.name }}</ion-checkbox>
            }
          </ion-item>
        }
      </ion-list>
    </ion-content>
  `,
})
export class RelatedChooserPage extends PickerPage<Approval> {
  /**
   * The checkboxes write `checked` straight into these objects, so the ticks live in the rows and
   * not in a separate selection.
   */
  rows: (ProjectExtend & { checked?: boolean })[] = [];
  /** The engineering of the plan itself. */
  ownId?: string;

  /**
   * The own engineering is shown as plain text without a checkbox. It can't be ticked here, as the
   * plan covers it anyway.
   */
  isOwn({ id }: ProjectExtend): boolean {
    return sameId(id, this.ownId);
  }

  related(): void {
    // Ticking E2 and E3 answers `{ relate: 'E2,E3' }`. With no tick the answer is `true`, the
    // approval for the plan's own engineering alone, so an empty `relate` is never sent.
    const ids = this.rows.filter(({ checked }) => checked).map(({ id }) => id);
    this.finish(ids.length ? { relate: ids.join(',') } : true);
  }
}

/** The engineerings of a plan's project, if there are others than its own to choose from. A copied plan is copied no further. */
export function relatedProject(
  local: SupervisionPlanPackage,
  projectId: string | undefined,
  { relationPlanId }: Pick<PlanRecord, 'relationPlanId'>,
): Observable<ProjectExtend[]> {
  // The rows include the plan's own engineering, so a single row means there is no other and the
  // result is empty. Three rows are all returned, and the chooser tells the own one apart. A plan
  // with a `relationPlanId` gets an empty list however many rows are found.
  return local.project
    .findAll(({ parentId }) => sameId(parentId, projectId))
    .pipe(
      whileInFront(),
      map((rows) => (rows.length > 1 && !relationPlanId ? rows : [])),
    );
}
