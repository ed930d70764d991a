import { Component, input, output } from '@angular/core';
import { IonModal } from '@ionic/angular/ion-modal';
import type { TeamRecord } from '@api/records/user.record';
import { type Department, type DepartmentNode, choiceOf, departmentOf } from './departments';

/** A bottom sheet for a department or one of its sub-teams. A page places it in its template and calls `open`. */
@Component({
  selector: 'department-sheet',
  imports: [IonModal],
  templateUrl: './department-sheet.component.html',
  styleUrl: './department-sheet.component.scss',
})
export class DepartmentSheetComponent {
  readonly teams = input.required<readonly DepartmentNode[]>();
  /** No department, where the sheet is confirmed with nothing highlighted. */
  readonly chosen = output<Department | undefined>();

  show = false;
  currentTempTeam?: DepartmentNode;
  currentTempP?: TeamRecord;

  open(deptId: string | null | undefined): void {
    const { currentTeam, currentP } = choiceOf(this.teams(), deptId);
    this.currentTempTeam = currentTeam;
    this.currentTempP = currentP;
    this.show = true;
  }

  /** The present choice may lie further down. */
  reveal({ target }: Event): void {
    (target as Element).querySelectorAll('[aria-checked=true]').forEach((entry) => entry.scrollIntoView({ block: 'nearest' }));
  }

  setTeam(team: DepartmentNode): void {
    this.currentTempTeam = team;
    this.currentTempP = undefined;
  }

  setP(subTeam: TeamRecord): void {
    this.currentTempP = subTeam;
  }

  cancel(): void {
    this.show = false;
  }

  personSure(): void {
    this.show = false;
    this.chosen.emit(departmentOf({ currentTeam: this.currentTempTeam, currentP: this.currentTempP }));
  }
}
