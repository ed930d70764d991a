import { Component, OnChanges, inject, input, output } from '@angular/core';
import { AuthService } from '@auth/auth.service';
import { toast } from '@core/messages';
import { TkIcon } from '@shared/icons/tk-icon';
import { KeyboardComponent } from '../keypad/keyboard.component';
import { Key, KeyValue, editNumber, leadingNumber } from '../keypad/number-text';
import { valueOf } from './points-table';
import type { PresetMarker } from './preset-group';

const ROOMS = ['厨房', '主卫', '次卫', '客厅', '餐厅', '主卧', '次卧', '书房', '户门', '房门', '阳台', '过道'];

/** From this role type upwards a user belongs to the group of companies (集团). */
const GROUP_ROLE = 64;

/** The value and the room of the current preset point, changed in its row as they are entered. */
@Component({
  selector: 'measure-batchs-point-input',
  imports: [KeyboardComponent, TkIcon],
  styleUrl: './measure-batchs-point-input.component.scss',
  template: `
    @if (marker(); as marker) {
      <div class="row">
        <output aria-label="预设值" [class.blank]="!text">{{ text }}</output>
        <button type="button" aria-label="上一个房间" (click)="addOrminus(-1)"><tk-icon name="tk-arrow-left" /></button>
        <output aria-label="房间">{{ marker.point.aliasName }}</output>
        <button type="button" aria-label="下一个房间" (click)="addOrminus(1)"><tk-icon name="tk-arrow-right" /></button>
      </div>
      <keyboard (key)="onKey($event)" />
    } @else {
      <p>请选择预设工具，在图纸上进行预设点位！</p>
    }
  `,
})
export class MeasureBatchsPointInputComponent implements OnChanges {
  readonly marker = input<PresetMarker>();
  readonly complete = output<PresetMarker>();

  /** As it was typed: the point holds the number that it begins with. */
  protected text = '';

  private readonly roleType = inject(AuthService).getRoleType();
  private partIndex = 0;
  private currentFirstClick = false;

  /** The room that was shown last, which a new point takes. */
  get partName(): string {
    return ROOMS[this.partIndex];
  }

  ngOnChanges(): void {
    const point = this.marker()?.point;
    if (!point) return;
    this.text = valueOf(point);
    this.currentFirstClick = true;
    const room = ROOMS.indexOf(point.aliasName ?? '');
    if (room >= 0) this.partIndex = room;
  }

  addOrminus(step: number): void {
    const marker = this.changeable();
    if (!marker) return;
    this.partIndex = Math.min(Math.max(this.partIndex + step, 0), ROOMS.length - 1);
    marker.point.aliasName = this.partName;
  }

  onKey(key: KeyValue): void {
    const marker = this.changeable();
    if (!marker) return;
    if (key === Key.Confirm) return this.complete.emit(marker);
    this.text = editNumber(this.text, key, this.currentFirstClick);
    this.currentFirstClick = false;
    marker.point.extend = leadingNumber(this.text);
  }

  private changeable(): PresetMarker | undefined {
    const marker = this.marker();
    if (!marker?.old || this.roleType >= GROUP_ROLE) return marker;
    toast('仅集团用户可操作');
    return undefined;
  }
}
