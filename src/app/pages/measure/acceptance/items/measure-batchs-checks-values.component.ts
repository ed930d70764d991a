/*
 * Shows a general item with its tolerance and cells, and reports which cell was tapped. It doesn't
 * keep the current cell itself: a tap goes out through `current`, and the choice comes back in as
 * `valueIndex`, which marks the cell and scrolls to it. A tap on the title or the tolerance
 * reports `NONE`, which stands for the item as a whole.
 */
import { Component, ElementRef, OnChanges, SimpleChanges, inject, input, output } from '@angular/core';
import type { ValuePointRecord } from '@api/records/batch.record';
import { revealSoon } from '../../fields/reveal';
import { WarpOperate } from '../../rating/codes';
import { hasValue } from '../check/check-item';
import { percentText } from '../check/verdict';
import { NONE } from '../keys/typing';
import { ItemRowComponent } from './item-row.component';
import { ItemWidget } from './item-widget';

/**
 * An operator without an entry here gets no sign in the tolerance text.
 */
const SYMBOLS: Readonly<Record<string, string | undefined>> = {
  [WarpOperate.Below]: '<',
  [WarpOperate.AtMost]: '≤',
  [WarpOperate.Above]: '>',
  [WarpOperate.AtLeast]: '≥',
};

/** A general item (一般项目) with its tolerance, and a cell for each of its values. */
@Component({
  selector: 'measure-batchs-checks-values',
  imports: [ItemRowComponent],
  styleUrl: './item.scss',
  template: `
    @let one = item();
    <item-row [owner]="this">
      @if (one.checked) {
        <button type="button" class="title" (click)="choose()">
          <span
            >{{ one.displayTitle }}<sub>({{ percentText(one.value.rate) }}%)</sub></span
          >
        </button>
      } @else {
        <s class="title">{{ one.displayTitle }}</s>
      }
    </item-row>
    @if (one.checked) {
      <button type="button" class="remark" (click)="choose()">{{ one.target.remark }}{{ tolerance }}</button>
      <div class="cells">
        @for (point of one.value.values; track point) {
          <button type="button" [class]="lookOf(point)" [attr.aria-current]="$index === valueIndex()" (click)="current.emit($index)">
            {{ textOf(point, $index) }}
          </button>
        }
      </div>
    }
  `,
})
export class MeasureBatchsChecksValuesComponent extends ItemWidget implements OnChanges {
  /** The current cell, where it is one of this item's. */
  readonly valueIndex = input(NONE);
  /** The cell that was tapped, or none for the item as a whole. */
  readonly current = output<number>();

  protected readonly percentText = percentText;
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * With `AtMost`, 8, 80 and 1.5 this gives (允许偏差(mm)≤:8;要求合格率:80%;爆点倍率:1.5). A missing value
   * leaves its place blank.
   */
  protected get tolerance(): string {
    const { warpOperate, warpValue, qualifiedRate, maxRate } = this.item().target;
    return `(允许偏差(mm)${SYMBOLS[String(warpOperate)] ?? ''}:${warpValue ?? ''};要求合格率:${qualifiedRate ?? ''}%;爆点倍率:${maxRate ?? ''})`;
  }

  /**
   * Changes of the other inputs must not scroll, nor may a cell that has just been closed.
   */
  ngOnChanges({ valueIndex }: SimpleChanges): void {
    if (valueIndex && this.valueIndex() !== NONE) this.scroll();
  }

  /**
   * `changed` goes out before `current`, and unticking the item chooses nothing.
   */
  override change(): void {
    super.change();
    if (this.item().checked) this.choose();
  }

  choose(): void {
    this.current.emit(NONE);
  }

  /**
   * The lookup is passed as a function because the template still marks the earlier cell while
   * `ngOnChanges` runs.
   */
  scroll(): void {
    revealSoon(() => this.element.querySelector('[aria-current=true]'));
  }

  /**
   * An empty cell shows its place counted from one, so index 2 reads P3.
   */
  protected textOf(point: ValuePointRecord, index: number): string {
    return hasValue(point) ? point.values.join(',') : `P${index + 1}`;
  }

  protected lookOf(point: ValuePointRecord): string {
    return hasValue(point) ? `result-${point.result}` : 'blank';
  }
}
