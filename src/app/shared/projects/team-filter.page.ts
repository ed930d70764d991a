/*
 * Loads the teams of the signed-in enterprise, keeps the supervision teams, and lets the user tick
 * some of them. The ticks live in the rows themselves: `selected` sets them once at load, and the
 * checkboxes then change them in place. Closing hands the ticked rows and the whole list back
 * through the popover's dismissal, since a caller needs both to tell some teams from all.
 */
import { Component, OnInit, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCheckbox, PopoverController } from '@ionic/angular';
import { finalize } from 'rxjs';
import { EnterprisesApi } from '@api/clients/enterprises.api';
import type { TeamRecord } from '@api/records/user.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { PAGE } from '../page';
import { isSupervisionTeam } from './project-tree';

export interface TeamChoice {
  /** The ticked teams, in list order. */
  teams: TeamRecord[];
  /**
   * Every team that was on offer, ticked or not; empty when loading failed.
   */
  listed: TeamRecord[];
}

/** Ticks supervision teams; opens as a popover at the button that was tapped. */
@Component({
  selector: 'teamId-page',
  imports: [PAGE, FormsModule, IonCheckbox],
  styles: `
    .teams {
      max-height: 60vh;
      overflow-y: auto;
    }

    ion-button {
      margin: 8px 16px;
    }
  `,
  template: `
    <div class="teams">
      <ion-list lines="full">
        <ion-item>
          <ion-checkbox justify="space-between" [checked]="isAll()" [disabled]="!team.length" (ionChange)="all()">全部</ion-checkbox>
        </ion-item>
        @for (row of team; track row) {
          <ion-item>
            <ion-checkbox justify="space-between" [(ngModel)]="row.checked">{{ row.name }}</ion-checkbox>
          </ion-item>
        }
      </ion-list>
    </div>
    <ion-button expand="block" [disabled]="loading" (click)="close()">确 定</ion-button>
  `,
})
export class TeamIdPage implements OnInit {
  private readonly popovers = inject(PopoverController);
  private readonly enterprises = inject(EnterprisesApi);
  private readonly auth = inject(AuthService);

  /** Team ids joined by ","; the empty text ticks none, null all. */
  selected?: string | null;
  team: (TeamRecord & { checked?: boolean })[] = [];
  loading = true;

  ngOnInit(): void {
    // Read once, so `selected` must be set before the first change detection. An empty text splits
    // into one empty id and so still counts as a selection, while null leaves `ids` undefined and
    // ticks every row.
    const ids = this.selected?.split(',');
    this.enterprises
      .teams(this.auth.enterpriseId)
      .pipe(finalize(() => (this.loading = false)))
      .subscribe({
        next: (teams) => {
          // Each row is a copy, so ticking leaves the loaded records alone. Ids are compared as
          // text because `selected` is text.
          this.team = (teams ?? [])
            .filter(({ name }) => isSupervisionTeam(name))
            .map((team) => ({ ...team, checked: !ids || ids.includes(String(team.id)) }));
        },
        error: CoreService.error(),
      });
  }

  isAll(): boolean {
    // True for an empty list too, which is why the template also disables 全部 while there are no
    // rows.
    return this.team.every(({ checked }) => checked);
  }

  all(): void {
    // Decided before the loop, as the loop changes what `isAll` tells. With one of three ticked it
    // gives true and ticks the rest.
    const checked = !this.isAll();
    for (const team of this.team) team.checked = checked;
  }

  close(): void {
    const choice: TeamChoice = { teams: this.team.filter(({ checked }) => checked), listed: this.team };
    void this.popovers.dismiss(choice);
  }
}
