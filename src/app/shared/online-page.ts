import { DestroyRef, Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, Subscription } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { toast } from '@core/messages';

/** A page that only shows what it has read, as a rule from the server. It tells nothing while another page lies over it. */
@Directive()
export abstract class OnlinePage {
  protected readonly api = inject(ApiRegistry);
  protected readonly auth = inject(AuthService);
  private readonly destroyed = inject(DestroyRef);
  private covered = false;
  private untold?: () => void;

  ionViewWillEnter(): void {
    this.covered = false;
    this.untold?.();
    this.untold = undefined;
  }

  ionViewWillLeave(): void {
    this.covered = true;
  }

  /** A failure is told: the page would pass for one that has nothing to show. */
  protected read<T>(request: Observable<T>, show: (answer: T) => void): Subscription {
    return request
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe({ next: show, error: CoreService.error(() => this.whenInFront(() => toast('加载失败'))) });
  }

  protected whenInFront(tell: () => void): void {
    if (this.covered) this.untold = tell;
    else tell();
  }
}
