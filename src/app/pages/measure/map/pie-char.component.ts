import { AfterViewInit, Component, ElementRef, OnChanges, OnDestroy, inject, input } from '@angular/core';
import { Pie } from '@shared/charts/pie';

/** The arc grows only once the ring stands. */
const FIRST_TURN_AFTER = 100;

/** A small ring whose arc tells a share, with a short text in its middle. */
@Component({
  selector: 'pie-char',
  template: `
    <div class="pie">
      <div class="div_1"></div>
      <div class="div_2"></div>
      @if (ring(); as hole) {
        <span class="hole" [style.scale]="hole"></span>
      }
      <strong>{{ text() }}</strong>
    </div>
  `,
  styleUrl: '../../../shared/charts/pie.scss',
  styles: `
    :host {
      display: block;
    }

    :host .pie {
      width: 100%;
      height: 100%;
    }

    .hole {
      background: #fff;
    }

    strong {
      font-size: 60%;
      font-weight: normal;
      white-space: nowrap;
    }
  `,
})
export class PieCharComponent implements AfterViewInit, OnChanges, OnDestroy {
  /** From 0 to 1. */
  readonly percent = input(0);
  readonly text = input('');
  /** The width of the hole as a share of the whole; null for a full disc. */
  readonly ring = input<number | null>(0.6);
  readonly animite = input(true);

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private pie?: Pie;
  private firstTurn?: ReturnType<typeof setTimeout>;

  ngAfterViewInit(): void {
    const begin = () => {
      this.pie = new Pie({ el: [], animite: this.animite() });
      this.showPie();
    };
    if (this.animite()) this.firstTurn = setTimeout(begin, FIRST_TURN_AFTER);
    else begin();
  }

  ngOnChanges(): void {
    this.showPie();
  }

  ngOnDestroy(): void {
    clearTimeout(this.firstTurn);
  }

  private showPie(): void {
    this.pie?.showPie(this.element, this.percent());
  }
}
