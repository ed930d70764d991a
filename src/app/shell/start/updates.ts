import { Injectable, inject } from '@angular/core';
import { DeployService } from '@core/deploy.service';
import { Overlays } from '@core/overlays';

/** Looks once a run whether there is a new version, and asks before it installs one. */
@Injectable({ providedIn: 'root' })
export class Updates {
  private readonly deploy = inject(DeployService);
  private readonly overlays = inject(Overlays);

  start(): void {
    this.deploy.update(this.overlays.confirmUpdate);
  }
}
