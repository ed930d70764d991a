import { Injectable, inject } from '@angular/core';
import { PopoverController } from '@ionic/angular';
import { Observable, defer, filter, map } from 'rxjs';
import { bringIn, showDialog } from '@platform/movement';
import { teamFilter } from './project-tree';
import type { TeamChoice } from './team-filter.page';

/** Lets the user narrow a project list to some supervision teams. */
@Injectable({ providedIn: 'root' })
export class TeamFilter {
  private readonly popovers = inject(PopoverController);

  /**
   * Opens the choice at the tapped button and gives the new filter for `GroupFilterPipe`. Gives nothing, and the old filter
   * stays, when the user taps beside the choice.
   */
  choose(event: Event, selected: string | null | undefined): Observable<string | null> {
    return defer(() => this.ask(event, selected)).pipe(
      filter((choice) => choice !== undefined),
      map(({ teams, listed }) => teamFilter(teams, listed)),
    );
  }

  private async ask(event: Event, selected: string | null | undefined): Promise<TeamChoice | undefined> {
    const popover = await bringIn(() =>
      showDialog(async () => {
        const { TeamIdPage } = await import('./team-filter.page');
        return this.popovers.create({
          component: TeamIdPage,
          componentProps: { selected },
          event,
          htmlAttributes: { role: 'dialog', 'aria-label': '监督组' },
        });
      }),
    );
    return (await popover?.onDidDismiss<TeamChoice>())?.data;
  }
}
