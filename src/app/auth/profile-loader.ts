/*
 * Builds one profile from several server answers, each step adding to a copy of the result before
 * it. The person comes first, then their teams, and the rights last because they are asked for by
 * team id. An error in any step fails the whole load, so no half-filled profile is given out.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, forkJoin, map, of, switchMap } from 'rxjs';
import { EnterprisesApi } from '@api/clients/enterprises.api';
import { RigthApi } from '@api/clients/rigth.api';
import { SecurityApi } from '@api/clients/security.api';
import type { UserPower, UserProfile, UserTeam } from '@api/records/user.record';
import { CoreService } from '@core/core.service';
import { STATION } from '@core/values/region-enterprise';
import { powersOf, teamsOf } from './profile-rules';

/** Puts the profile of the signed-in user together: the person, their teams and their rights. */
@Injectable({ providedIn: 'root' })
export class ProfileLoader {
  private readonly security = inject(SecurityApi);
  private readonly enterprises = inject(EnterprisesApi);
  private readonly rights = inject(RigthApi);

  load(): Observable<UserProfile> {
    return this.person().pipe(
      switchMap((profile) => this.teams(profile).pipe(map((teams) => ({ ...profile, teams })))),
      switchMap((profile) => this.powers(profile.teams).pipe(map((powers) => ({ ...profile, powers })))),
    );
  }

  /** The user as the server describes them; without an answer nobody can go on. */
  person(): Observable<UserProfile> {
    return this.security.profile().pipe(
      map((profile) => {
        // Thrown inside `map`, this reaches the subscriber as an error of the stream.
        if (!profile) throw new Error('The server gave no profile');
        // With no enterprises, or an empty list, `enterprise` is undefined.
        return { ...profile, enterprise: profile.enterprises?.[0] };
      }),
    );
  }

  private teams(profile: UserProfile): Observable<UserTeam[]> {
    // The two lists are requested side by side, and `teamsOf` runs once both requests have
    // completed.
    return forkJoin([this.enterprises.queryMemberAllTeam(CoreService.enterpriseId), this.enterprises.teams(STATION)]).pipe(
      map(([memberships, stationTeams]) => teamsOf(profile, memberships, stationTeams)),
    );
  }

  private powers(teams: UserTeam[]): Observable<UserPower[]> {
    // Without teams there are no ids to ask for, so the answer is an empty list and no request is
    // made.
    if (!teams.length) return of([]);
    return this.rights
      .queryRigth(CoreService.enterpriseId, teams.map((team) => team.teamId).join(','))
      .pipe(map((records) => powersOf(records ?? [])));
  }
}
