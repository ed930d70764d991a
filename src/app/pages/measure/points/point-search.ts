import { Directive } from '@angular/core';
import { Key, type KeyValue, editNumber } from '../keypad/number-text';
import type { MeasurePoint } from './measure-point';

/** Looks for points by what is typed on the keypad. Field and keypad carry the class `searching`: a touch beside them ends the typing. */
@Directive({ host: { '(document:click)': 'tapped($event)', '(document:touchstart)': 'tapped($event)' } })
export abstract class PointSearch {
  keyValue = '';
  showKey = false;

  protected abstract get searched(): readonly MeasurePoint[];

  filterMarker(): readonly MeasurePoint[] {
    return this.searched.filter(({ tag }) => String(tag.text ?? '').includes(this.keyValue));
  }

  openLayer(): void {
    this.showKey = !this.showKey;
  }

  onKey(key: KeyValue): void {
    if (key === Key.Confirm || key === Key.Next) this.showKey = false;
    else this.keyValue = editNumber(this.keyValue, key);
  }

  protected tapped({ target }: Event): void {
    if (!(target instanceof Element && target.closest('.searching'))) this.showKey = false;
  }
}
