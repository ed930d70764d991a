import { type ExtendFieldRecord, ValueResult } from '@api/records/batch.record';
import { takesKeys, typeInto } from '../../fields/fields';
import { Key, type KeyValue, editNumber } from '../../keypad/number-text';
import { TargetFormula } from '../../rating/codes';
import type { FormulaCheckService } from '../../rating/formula-check.service';
import { type CheckItem, hasValue } from '../check/check-item';

/** The keys that only the keyboards of an acceptance have. 下一检查项 is `Key.Confirm`, 下一检查点 `Key.Next`. */
export const CheckKey = { Qualified: 'qualified', UnQualified: 'unQualified', Hide: 'hide' } as const;

export const NONE = -1;

/** Which cell of a general item, or which field, of an open check is current, and what each key does there. */
export class Typing {
  targetIndex = NONE;
  valueIndex = NONE;
  formIndex = NONE;
  /** The item whose empty cells go with the next 下一检查项. */
  private prevIndex = NONE;
  /** The next key begins the text anew. */
  private currentFirstClick = false;

  constructor(
    private readonly items: readonly CheckItem[],
    private readonly fields: readonly ExtendFieldRecord[],
    private readonly rating: FormulaCheckService,
  ) {}

  get keyboard(): 'numbers' | 'logic' | null {
    if (this.formIndex !== NONE) return 'numbers';
    if (this.targetIndex === NONE) return null;
    return this.items[this.targetIndex].target.formula === TargetFormula.Logical ? 'logic' : 'numbers';
  }

  /** Without a cell, the item's first empty one, or a new one. What is current already is closed. */
  current(index: number, cell = NONE): void {
    this.formIndex = NONE;
    if (index === NONE || (index === this.targetIndex && (cell === NONE || cell === this.valueIndex))) return this.close();
    const item = this.items[index];
    if (item.isMainControl) return;
    const { values } = item.value;
    const firstEmpty = values.findIndex((point) => !hasValue(point));
    this.targetIndex = this.prevIndex = index;
    this.moveTo(cell !== NONE ? cell : firstEmpty !== NONE ? firstEmpty : values.length);
  }

  keyborad(index: number): void {
    this.close();
    if (this.fields[index] && takesKeys(this.fields[index])) this.formIndex = index;
  }

  close(): void {
    this.targetIndex = this.valueIndex = this.formIndex = NONE;
  }

  onKey(key: KeyValue): void {
    if (key === CheckKey.Hide) this.close();
    else if (this.formIndex !== NONE) this.keyInField(key);
    else if (this.targetIndex !== NONE) this.keyInCell(key);
  }

  logicSet(key: typeof CheckKey.Qualified | typeof CheckKey.UnQualified): void {
    const [text, result] = key === CheckKey.Qualified ? ['合格', ValueResult.Pass] : ['不合格', ValueResult.OutOfTolerance];
    Object.assign(this.items[this.targetIndex].value.values[this.valueIndex], { values: [text], result });
  }

  private keyInField(key: KeyValue): void {
    if (key === Key.Confirm) this.keyborad(this.fields.findIndex((field, index) => index > this.formIndex && takesKeys(field)));
    else if (key !== Key.Next) typeInto(this.fields[this.formIndex], key, this.takeFirstClick());
  }

  private keyInCell(key: KeyValue): void {
    if (key === Key.Confirm) return this.nextItem();
    if (key === CheckKey.Qualified || key === CheckKey.UnQualified) return this.logicSet(key);
    const { target, value } = this.items[this.targetIndex];
    const point = value.values[this.valueIndex];
    if (key === Key.Next) return this.moveTo(this.valueIndex + Number(hasValue(point)));
    point.values = [editNumber(point.values?.[0] ?? '', key, this.takeFirstClick())];
    const all = this.items.map((item) => item.value);
    // Some formulas judge the values of an item by each other, so a key may change the result of them all.
    for (const one of value.values) {
      one.result = ValueResult.Pass;
      // The rating drops a point that has too few texts for its formula: from a copy of the list, so that the cell stays.
      if (hasValue(one)) this.rating.setResult(one, target, { values: [...value.values] }, false, all);
    }
  }

  private nextItem(): void {
    const left = this.targetIndex;
    const done = this.items[this.prevIndex]?.value;
    if (done) done.values = done.values.filter(hasValue);
    const following = (test: (item: CheckItem) => boolean) =>
      this.items.findIndex((item, index) => index > left && !item.isMainControl && test(item));
    this.current(following(({ checked }) => checked));
    this.prevIndex = following(() => true);
  }

  private moveTo(cell: number): void {
    const item = this.items[this.targetIndex];
    this.valueIndex = cell;
    this.currentFirstClick = true;
    if (!item.value.values[cell]) item.addPoint();
  }

  private takeFirstClick(): boolean {
    const first = this.currentFirstClick;
    this.currentFirstClick = false;
    return first;
  }
}
