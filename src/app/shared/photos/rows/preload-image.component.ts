import { Component, input, output, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { EMPTY, catchError, defer, startWith, switchMap, tap } from 'rxjs';
import { isVideo, showable } from '@api/file-address';
import { CoreService } from '@core/core.service';

/**
 * One picture in a box of fixed proportions, with a spinner until it has loaded. The box of a lost picture shows what the element
 * holds, if anything.
 * The class "rounded-image" makes it round.
 */
@Component({
  selector: 'preload-image',
  imports: [IonSpinner],
  template: `
    @if (source(); as source) {
      <img [src]="source" [alt]="alt()" [title]="title()" (load)="onLoad(source)" (error)="state.set('lost')" />
    }
    @if (state() === 'loading') {
      <ion-spinner aria-label="加载中" />
    } @else if (state() === 'lost') {
      <ng-content />
    }
  `,
  styleUrl: './preload-image.component.scss',
  host: { '[class.img-loaded]': "state() === 'loaded'", '[style.aspect-ratio]': 'ratio().w / ratio().h' },
})
export class PreloadImageComponent {
  readonly src = input<string | null>();
  readonly ratio = input.required<{ w: number; h: number }>();
  readonly alt = input('');
  readonly title = input('');
  /** The source that the picture finally came from. */
  readonly loaded = output<string>();

  protected readonly state = signal<'loading' | 'loaded' | 'lost'>('loading');
  protected readonly source = toSignal(
    toObservable(this.src).pipe(
      tap(() => this.state.set('loading')),
      switchMap((src) =>
        defer(() => this.resolve(src ?? '')).pipe(
          startWith(''),
          catchError(() => {
            this.state.set('lost');
            return EMPTY;
          }),
        ),
      ),
    ),
  );

  protected onLoad(source: string): void {
    this.state.set('loaded');
    this.loaded.emit(source);
  }

  private async resolve(src: string): Promise<string> {
    if (!src) throw new Error('A picture without an address');
    return isVideo(src) ? CoreService.config.get<string>('video:thumb:image') : showable(src);
  }
}
