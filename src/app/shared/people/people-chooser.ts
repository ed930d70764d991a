import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, catchError, map, switchMap } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import type { TeamRecord } from '@api/records/user.record';
import { AuthService } from '@auth/auth.service';
import { toastFailure } from '@core/messages';
import { Pickers, SelectListPage } from '../pickers';
import { whileInFront } from '../taps/while-in-front';
import { type MemberEntry, type MemberId, type TeamTreeNode, teamTree } from './team-tree';

/** Who is ticked when the chooser opens. */
type Chosen = (teams: readonly TeamTreeNode[]) => MemberEntry[];

/** Lets the user choose people under their teams. */
@Injectable({ providedIn: 'root' })
export class PeopleChooser {
  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly pickers = inject(Pickers);

  /** Chooses among the teams that the server has now. */
  choose(memberId: MemberId, chosen: Chosen): Observable<MemberEntry[]> {
    return this.chooseFrom(this.api.enterprises.teams(this.auth.enterpriseId), memberId, chosen);
  }

  /**
   * Gives the people in the order in which they were chosen, or nothing when the user goes back.
   * @param teams without a network those of a package: `local.teams.findAll()`
   */
  chooseFrom(teams: Observable<TeamRecord[] | null>, memberId: MemberId, chosen: Chosen): Observable<MemberEntry[]> {
    return teams.pipe(
      whileInFront(),
      catchError(() => {
        toastFailure('加载失败');
        return EMPTY;
      }),
      map((rows) => teamTree(rows, memberId)),
      switchMap((data) => this.pickers.open(SelectListPage<MemberEntry>, { data, sel: { item: chosen(data) }, title: ['科室', '人员'] })),
      map(({ item }) => item),
    );
  }
}
