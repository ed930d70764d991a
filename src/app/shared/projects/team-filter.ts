import { Injectable, inject } from '@angular/core';
import { PopoverController } from '@ionic/angular';
import { EMPTY, Observable, defer, filter, map } from 'rxjs';
import { teamFilter } from './project-tree';
import type { TeamChoice } from './team-filter.page';

/** Lets the user narrow a project list to some supervision teams. */
@Injectable({ providedIn: 'root' })
export class TeamFilter {
  private readonly popovers = inject(PopoverController);
  private opening = false;

  /**
   * Opens the choice at the tapped button and gives the new filter for `GroupFilterPipe`. Gives nothing, and the old filter
   * stays, when the user taps beside the choice.
   */
  choose(event: Event, selected: string | null | undefined): Observable<string | null> {
    return defer(() => {
      if (this.opening) return EMPTY;
      this.opening = true;
      return this.ask(event, selected).finally(() => (this.opening = false));
    }).pipe(
      filter((choice) => choice !== undefined),
      map(({ teams, listed }) => teamFilter(teams, listed)),
    );
  }

  private async ask(event: Event, selected: string | null | undefined): Promise<TeamChoice | undefined> {
    const { TeamIdPage } = await import('./team-filter.page');
    const popover = await this.popovers.create({ component: TeamIdPage, componentProps: { selected }, event });
    await popover.present();
    return (await popover.onDidDismiss<TeamChoice>()).data;
  }
}
