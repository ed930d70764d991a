import { type TargetValueRecord, type ValuePointRecord, ValueResult } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { TargetFormula } from '../../rating/codes';
import { isEntered } from '../../rating/formula-check.service';

export const hasValue = (point: ValuePointRecord | undefined): boolean => isEntered(point?.values?.[0]);

export const isMainControl = ({ formula }: TargetRecord): boolean => formula === TargetFormula.MainControl;

/** One target of an open check, with its values in the matter. It is ticked exactly while it holds a point. */
export class CheckItem {
  private putAside: ValuePointRecord[] = [];

  constructor(
    private readonly local: LocalMeasure,
    readonly target: TargetRecord,
    readonly value: TargetValueRecord,
  ) {
    value.values ??= [];
  }

  get isMainControl(): boolean {
    return isMainControl(this.target);
  }

  /** Its name is a path, which may name a step more than once. */
  get displayTitle(): string {
    return [...new Set((this.target.name ?? '').split('>'))].join('>');
  }

  get passes(): boolean {
    return this.value.result === ValueResult.Pass;
  }

  get checked(): boolean {
    return this.value.values.length > 0;
  }

  /** Unticking puts its points aside, and ticking brings them back. */
  set checked(ticked: boolean) {
    const { value } = this;
    if (!ticked) {
      if (this.checked) this.putAside = value.values;
      value.values = [];
      return;
    }
    if (!this.checked) value.values = [...this.putAside];
    if (!this.checked) this.addPoint().values = this.isMainControl ? [String(ValueResult.Pass)] : [];
    if (this.isMainControl) value.result = value.values[0].result;
  }

  addPoint(): ValuePointRecord {
    return this.local.newTargetValuePoint(this.value, '', '', '', '', '');
  }

  /** Of a main-control item, at all its positions. */
  setVerdict(passes: boolean): void {
    const result = passes ? ValueResult.Pass : ValueResult.BurstPoint;
    this.value.result = result;
    for (const point of this.value.values) Object.assign(point, { values: [String(result)], result });
  }
}
