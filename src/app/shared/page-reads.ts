import { DestroyRef, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, Subscription, catchError, map } from 'rxjs';
import { tellFailure } from '@core/messages';
import { onceInFront } from '@platform/front';

/** What a page, or a part of one, reads in order to show it. A field there. */
export class PageReads {
  private readonly part = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyed = inject(DestroyRef);

  /** A failure is told: the page would pass for one that has nothing to show. */
  read<T>(request: Observable<T>, show: (answer: T) => void): Subscription {
    return this.follow(request).subscribe({ next: show, error: tellFailure('加载失败') });
  }

  /** Ends with the page. A failure waits while another page or dialog lies over it, so that it is never told there. */
  follow<T>(request: Observable<T>): Observable<T> {
    const fail = (error: unknown) => onceInFront(this.part).pipe(map(() => raise(error)));
    return request.pipe(catchError(fail), takeUntilDestroyed(this.destroyed));
  }

  whenInFront(tell: () => void): void {
    onceInFront(this.part).pipe(takeUntilDestroyed(this.destroyed)).subscribe(tell);
  }
}

function raise(error: unknown): never {
  throw error;
}
