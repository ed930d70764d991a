import { Component, computed, input } from '@angular/core';
import { ValueResult } from '@api/records/batch.record';
import { ROW_GROUPS, TWO_TOLERANCES, TargetFormula } from '../rating/codes';
import type { MeasureBatchsInputComponent } from '../values/measure-batchs-input.component';
import type { ValueInputReport } from '../values/value-entry';

interface Cell {
  text?: string;
  edited: boolean;
  colour?: string;
  edit(): void;
}

const COLOURS = { [ValueResult.Pass]: 'pass', [ValueResult.OutOfTolerance]: 'fail', [ValueResult.BurstPoint]: 'burst' };

/** Which value stands at each place of a square of nine, as a room is measured: its corners and its centre, or round and round. */
const CORNERS = [0, -1, 1, -1, 4, -1, 3, -1, 2];
const SPIRAL = [0, 1, 2, 7, 8, 3, 6, 5, 4];

/** The values of the current point, shown at the point. A tap on one lets the panel edit it. */
@Component({
  selector: 'value-popup',
  templateUrl: './value-popup.component.html',
  styleUrl: './value-popup.component.scss',
})
export class ValuePopupComponent {
  readonly value = input.required<ValueInputReport>();
  readonly panel =
    input.required<Pick<MeasureBatchsInputComponent, 'setLimitValue' | 'setTargetIndex' | 'setTargetValueIndex' | 'setValueIndex'>>();
  /** The point brings its control value along. */
  readonly preset = input(false);

  protected readonly hasControl = computed(() => this.preset() || TWO_TOLERANCES.includes(this.value().formula));
  protected readonly isTable = computed(() => this.value().formula === TargetFormula.Deviation);

  /** Not computed once for a report: a save may rate the rows anew. */
  protected cells(): (Cell | undefined)[] {
    const { formula, inputs, limitValue, targetIndex, targetValueIndex, valueIndex } = this.value();
    const panel = this.panel();
    if (formula === TargetFormula.Counted) {
      return inputs.map(({ value }, index) => {
        return { text: value.values[0], edited: !limitValue && index === targetIndex, edit: () => panel.setTargetIndex(index) };
      });
    }
    if (ROW_GROUPS.includes(formula)) {
      const rows = inputs[0].values.map(({ values, result }, index) => {
        const edited = !limitValue && index === targetValueIndex;
        return { text: values[0], colour: COLOURS[result], edited, edit: () => panel.setTargetValueIndex(index) };
      });
      return placed(rows, rows.length === 5 ? CORNERS : rows.length >= 7 && rows.length <= 9 ? SPIRAL : null);
    }
    const entries = inputs[0].value.values;
    const isSquare = entries.length === 5;
    const cells = entries.map((text, index) => {
      return { text, edited: (isSquare || !limitValue) && index === valueIndex, edit: () => panel.setValueIndex(index) };
    });
    return placed(cells, isSquare ? CORNERS : null);
  }

  protected editControlOf(targetIndex: number): void {
    this.panel().setTargetIndex(targetIndex);
    this.panel().setLimitValue();
  }
}

function placed(cells: Cell[], places: number[] | null): (Cell | undefined)[] {
  return places?.map((index) => cells[index]) ?? cells;
}
