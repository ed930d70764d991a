import {
  Component,
  Directive,
  ElementRef,
  NgZone,
  Signal,
  ViewEncapsulation,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { finalize, last, switchMap } from 'rxjs';
import { documentUrl } from '@api/file-address';
import { CoreService } from '@core/core.service';
import { toastFailure } from '@core/messages';
import { Printer } from '@platform/printer';
import { PageReads } from '../page-reads';
import { BusyMarkComponent } from '../states/busy-mark.component';
import { fetchPdf } from './fetch-pdf';
import { showPages } from './page-column';
import { printJob } from './print-pdf';

/** Shows a PDF and prints it. It fills the area in which it stands. */
@Directive()
abstract class PdfView {
  /** The address of the document. */
  abstract readonly pic: Signal<string | undefined>;

  protected readonly state = signal<'empty' | 'loading' | 'shown' | 'failed'>('empty');
  /** The number of print jobs that are being made. */
  protected readonly printing = signal(0);

  private readonly reads = new PageReads();
  private readonly printer = inject(Printer);
  private readonly zone = inject(NgZone);
  private readonly area = viewChild.required<ElementRef<HTMLElement>>('area');

  constructor() {
    effect((onCleanup) => {
      const address = this.pic();
      this.state.set(address ? 'loading' : 'empty');
      if (!address) return;
      const pages = showPages(() => fetchPdf(address), this.area().nativeElement);
      // The renderer's many small steps and the fingers' moves change nothing that Angular shows.
      const showing = this.zone.runOutsideAngular(() =>
        pages.subscribe({ next: () => this.state.set('shown'), error: CoreService.error(() => this.fail()) }),
      );
      onCleanup(() => showing.unsubscribe());
    });
  }

  print(): void {
    const address = this.pic();
    if (!address) return;
    this.printing.update((count) => count + 1);
    printJob(() => fetchPdf(address))
      .pipe(
        finalize(() => this.printing.update((count) => count - 1)),
        last(),
        switchMap((job) => this.printer.print(job)),
      )
      .subscribe({ error: CoreService.error() });
  }

  private fail(): void {
    this.state.set('failed');
    this.reads.whenInFront(() => toastFailure('加载失败'));
  }
}

/** The PDF at an address. */
@Component({
  selector: 'pdf-print',
  imports: [BusyMarkComponent],
  templateUrl: './pdf-print.component.html',
  styleUrl: './pdf-print.component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PdfPrintComponent extends PdfView {
  readonly pic = input<string>();
}

/** A PDF of the file store. An empty id leaves the document that was shown before. */
@Component({
  selector: 'pdf-print',
  imports: [BusyMarkComponent],
  templateUrl: './pdf-print.component.html',
  styleUrl: './pdf-print.component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class FilePdfPrintComponent extends PdfView {
  readonly uniqueId = input<string>();
  readonly pic = linkedSignal<string | undefined, string | undefined>({
    source: this.uniqueId,
    computation: (id, before) => (id ? documentUrl(id) : before?.value),
  });
}
