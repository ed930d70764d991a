import { Component, OnChanges, OnDestroy, input, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ValueResult } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { CcSwitchComponent } from '@shared/pickers';
import { TkIcon } from '@shared/icons/tk-icon';
import { type MeasurePanelData, formulaOf } from '../container/panel-data';
import { valuePhotoGroup } from '../drawing/photo-groups';
import { CameraNoteComponent } from '../findings/camera-note.component';
import { CameraPiclenComponent } from '../findings/camera-piclen.component';
import { KeyboardComponent } from '../keypad/keyboard.component';
import { Key, type KeyValue, editNumber } from '../keypad/number-text';
import type { MeasurePoint } from '../points/measure-point';
import { ROW_GROUPS, TWO_TOLERANCES, TargetFormula } from '../rating/codes';
import { isEntered } from '../rating/formula-check.service';
import { type TargetInputEntry, type ValueInputReport, bringIn, controlValue, entryAt, follow, setEntry, toggle } from './value-entry';

/** Inputs that change within this time make one rebuild. */
const REBUILD_AFTER = 50;

/** 确定 goes from target to target, or from entry to entry of a row. */
const BY_TARGET: readonly number[] = [TargetFormula.Single, TargetFormula.PointGroup, TargetFormula.Counted];
const BY_ENTRY: readonly number[] = [TargetFormula.Pair, TargetFormula.Several, TargetFormula.SeveralWithControl, TargetFormula.Deviation];

/** Takes the values of the current point: typed on the keypad, or switched for the main control. Its host rates and stores them. */
@Component({
  selector: 'measure-batchs-input',
  imports: [CameraNoteComponent, CameraPiclenComponent, CcSwitchComponent, FormsModule, KeyboardComponent, TkIcon],
  // Until the rebuild it shows the point before, at which no tap may land.
  host: { '[class.low]': 'popup()', '[inert]': '!!rebuilding' },
  templateUrl: './measure-batchs-input.component.html',
  styleUrl: './measure-batchs-input.component.scss',
})
export class MeasureBatchsInputComponent implements OnChanges, OnDestroy {
  readonly local = input.required<LocalMeasure>();
  readonly data = input<MeasurePanelData>();
  readonly marker = input<MeasurePoint>();
  /** The host shows the values at the point. */
  readonly popup = input(false);
  readonly complete = output<MeasurePoint | undefined>();
  /** null while no point is current. */
  readonly changed = output<ValueInputReport | null>();
  readonly needSave = output();

  formula: number = TargetFormula.MainControl;
  inputs: TargetInputEntry[] = [];
  targetIndex = 0;
  targetValueIndex = 0;
  valueIndex = 0;
  groupIndex = 1;
  limitValue = false;

  protected readonly TargetFormula = TargetFormula;
  protected rebuilding?: ReturnType<typeof setTimeout>;

  /** The next key begins the text anew. */
  private currentFirstClick = false;
  /** With its last value the point was stored as it has been left. */
  private isComplete = false;
  /** By target what is likely to hold at the next point too, and by target and point what was typed at that point. */
  private readonly lastValues = new Map<string, string>();

  protected get hasTargetCells(): boolean {
    return BY_TARGET.includes(this.formula);
  }

  ngOnChanges(): void {
    clearTimeout(this.rebuilding);
    this.rebuilding = setTimeout(() => this.rebuild(), REBUILD_AFTER);
  }

  ngOnDestroy(): void {
    clearTimeout(this.rebuilding);
  }

  /** Follows a new point or selection now, in place of a moment later. */
  catchUp(): void {
    if (!this.rebuilding) return;
    clearTimeout(this.rebuilding);
    this.rebuild();
  }

  onKey(key: KeyValue): void {
    if (!this.inputs.length) return;
    if (key === Key.Confirm) this.moveOn();
    else this.type(key);
  }

  setTargetIndex(index: number): void {
    const isLeft = index >= this.inputs.length;
    if (!isLeft) this.targetIndex = Math.max(index, 0);
    this.moved(isLeft);
  }

  setTargetValueIndex(index: number): void {
    const isLeft = index >= (this.inputs[this.targetIndex]?.values.length ?? 0);
    if (!isLeft) this.targetValueIndex = Math.max(index, 0);
    this.moved(isLeft);
  }

  setValueIndex(index: number, skipFilled = false): void {
    if (!this.inputs.length) return;
    const [{ target, value }] = this.inputs;
    const entries = value.values;
    // A row that may grow has no gaps.
    for (let place = entries.length - 2; !target.singleGroup && place >= 0; place--) {
      if (isEntered(entries[place])) continue;
      entries.splice(place, 1);
      if (place <= index) index--;
    }
    const last = (target.singleGroup || Infinity) - 1;
    this.valueIndex = Math.min(Math.max(index, 0), last);
    if (index > last) return this.moved(true);
    if (!isEntered(entries[this.valueIndex])) setEntry(entries, this.valueIndex, '');
    else if (skipFilled) return this.setValueIndex(index + 1);
    this.moved(false);
  }

  /** The control value of a preset point is given. */
  setLimitValue(): void {
    if (this.marker()?.tag.extend) return;
    this.limitValue = true;
    this.report();
  }

  addOrminus(step: number): void {
    this.showGroup(this.groupIndex + step);
    for (const { value } of this.inputs) value.groupIndex = this.groupIndex;
    this.needSave.emit();
  }

  change(entry: TargetInputEntry): void {
    toggle(entry);
    // Switched twice, it is as the station has it, or as a colleague has left it there since.
    entry.takeOut?.();
    entry.takeOut = entry.takeOut ? undefined : bringIn(entry, this.local(), this.data()!);
    this.needSave.emit();
  }

  /** Its photos or its note. */
  protected changedHere(entry: TargetInputEntry): void {
    bringIn(entry, this.local(), this.data()!);
    entry.takeOut = undefined;
    this.needSave.emit();
  }

  protected passes({ value }: TargetInputEntry): boolean {
    return value.result === ValueResult.Pass;
  }

  protected wantsPhoto({ value, isPhotographed }: TargetInputEntry): boolean {
    return !!this.local().config.formula1TakePhoto && value.result === ValueResult.BurstPoint && !isPhotographed;
  }

  /** Only a row that shows a photo strip has a group of photos. */
  private groupId({ target, value }: TargetInputEntry, { batch, event }: MeasurePanelData): void {
    const { bid, config } = this.local();
    if (this.formula !== TargetFormula.MainControl || !(config.showNoteInTogger || config.showCameraInTogger)) return;
    value.groupId = valuePhotoGroup(batch.batchType, bid, target.id, event.region.id, value.geomeryPointId);
  }

  private rebuild(): void {
    this.rebuilding = undefined;
    const [data, marker] = [this.data(), this.marker()];
    this.targetIndex = this.targetValueIndex = this.valueIndex = 0;
    if (data?.event.targets.length && marker) this.takeUp(data, marker);
    else {
      this.inputs = [];
      this.changed.emit(null);
    }
    if (!this.isComplete) this.needSave.emit();
  }

  private takeUp(data: MeasurePanelData, marker: MeasurePoint): void {
    this.isComplete = false;
    this.formula = formulaOf(data);
    this.inputs = data.event.targets.map((target) => {
      const remembered = this.lastValues.get(placeKey(target, marker.id)) ?? this.lastValues.get(target.id);
      return entryAt(marker, target, this.local(), data, remembered);
    });
    for (const entry of this.inputs) this.groupId(entry, data);
    this.showGroup(this.inputs.at(-1)!.value.groupIndex);
    this.currentFirstClick = true;
    this.limitValue = TWO_TOLERANCES.includes(this.formula) && !marker.tag.extend && !this.inputs.some(({ value }) => value.limitValue);
    this.report();
  }

  private showGroup(groupIndex: number): void {
    this.groupIndex = groupIndex;
    const marker = this.marker();
    if (marker) marker.tag.title = String(groupIndex);
  }

  private type(key: string): void {
    const entry = this.inputs[this.targetIndex];
    const { target, values } = entry;
    bringIn(entry, this.local(), this.data()!);
    follow(entry, this.data()!);
    const row = values[this.targetValueIndex] ?? values[0];
    const here = placeKey(target, row.geomeryPointId);
    const before = this.limitValue ? (this.lastValues.get(here) ?? (row.limitValue || '')) : (row.values[this.valueIndex] ?? '');
    const text = editNumber(String(before), key, this.currentFirstClick);
    this.currentFirstClick = this.isComplete = false;
    if (this.limitValue) for (const one of values) one.limitValue = controlValue(text);
    else setEntry(row.values, this.valueIndex, text);
    const isSecondOfPair = this.formula === TargetFormula.Pair && this.valueIndex === row.values.length - 1;
    if (this.limitValue || isSecondOfPair) for (const key of [target.id, here]) this.lastValues.set(key, text);
    this.report();
  }

  /** After the control value comes the first value. */
  private moveOn(): void {
    const after = (index: number) => (this.limitValue ? 0 : index + 1);
    if (BY_TARGET.includes(this.formula)) this.setTargetIndex(after(this.targetIndex));
    else if (BY_ENTRY.includes(this.formula)) this.setValueIndex(after(this.valueIndex), this.formula === TargetFormula.Pair);
    else if (ROW_GROUPS.includes(this.formula)) this.setTargetValueIndex(after(this.targetValueIndex));
    this.needSave.emit();
  }

  /** @param isLeft the move went beyond the last value of the point */
  private moved(isLeft: boolean): void {
    this.limitValue = false;
    this.currentFirstClick = true;
    this.isComplete = isLeft;
    if (isLeft) this.complete.emit(this.marker());
    else this.report();
  }

  private report(): void {
    const { formula, inputs, targetIndex, targetValueIndex, valueIndex, limitValue } = this;
    this.changed.emit({ formula, inputs, targetIndex, targetValueIndex, valueIndex, limitValue });
  }
}

function placeKey({ id }: TargetRecord, pointId: string): string {
  return `${id}@${pointId}`;
}
