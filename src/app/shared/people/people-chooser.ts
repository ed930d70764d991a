import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, catchError, map, switchMap } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { AuthService } from '@auth/auth.service';
import { toast } from '@core/messages';
import { Pickers, SelectListPage } from '../pickers';
import { type MemberEntry, type MemberId, type TeamTreeNode, teamTree } from './team-tree';

/** Lets the user choose people under their teams. */
@Injectable({ providedIn: 'root' })
export class PeopleChooser {
  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly pickers = inject(Pickers);

  /**
   * Gives the people in the order in which they were chosen, or nothing when the user goes back.
   * @param chosen who is ticked when the chooser opens
   */
  choose(memberId: MemberId, chosen: (teams: readonly TeamTreeNode[]) => MemberEntry[]): Observable<MemberEntry[]> {
    return this.api.enterprises.teams(this.auth.enterpriseId).pipe(
      catchError(() => {
        toast('加载失败');
        return EMPTY;
      }),
      map((teams) => teamTree(teams, memberId)),
      switchMap((data) => this.pickers.open(SelectListPage<MemberEntry>, { data, sel: { item: chosen(data) }, title: ['科室', '人员'] })),
      map(({ item }) => item),
    );
  }
}
