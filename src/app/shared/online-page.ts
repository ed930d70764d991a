import { Directive, inject } from '@angular/core';
import { Observable, Subscription } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { AuthService } from '@auth/auth.service';
import { PageReads } from './page-reads';

/** A page that only shows what it has read, as a rule from the server. */
@Directive()
export abstract class OnlinePage {
  protected readonly api = inject(ApiRegistry);
  protected readonly auth = inject(AuthService);
  protected readonly reads = new PageReads();

  protected read<T>(request: Observable<T>, show: (answer: T) => void): Subscription {
    return this.reads.read(request, show);
  }
}
