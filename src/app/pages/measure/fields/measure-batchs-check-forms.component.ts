/*
 * Shows one field in the shape its record asks for: a computed result, a button that opens
 * choices, plain text, or a box to type into. A chosen value is written straight into the host's
 * record and then announced, whereas a tap on the box only asks the host to make the field
 * current.
 */
import { Component, ElementRef, inject, input, output } from '@angular/core';
import type { ExtendFieldRecord } from '@api/records/batch.record';
import { TkIcon } from '@shared/icons/tk-icon';
import { Questions } from '@shared/questions';
import { revealSoon } from './reveal';

/** One field of a form (基本信息). Its host owns the keypad, and works out the formulas. */
@Component({
  selector: 'measure-batchs-check-forms',
  imports: [TkIcon],
  styleUrl: './measure-batchs-check-forms.component.scss',
  template: `
    @let field = pile();
    @let spoken = field.name + ' ' + (field.value ?? '');
    <span class="name">{{ field.name }}</span>
    @if (field.formula) {
      <output [attr.aria-label]="field.name">{{ result }}</output>
    } @else if (field.values?.length) {
      <button type="button" class="choice" [attr.aria-label]="spoken" [disabled]="locked()" (click)="selected()">
        {{ field.value }}<tk-icon name="tk-arrow-right" />
      </button>
    } @else if (field.type === 'field') {
      <span>{{ field.value }}</span>
    } @else {
      <button
        type="button"
        class="box"
        [class.locked]="locked() && field.type === 'number'"
        [attr.aria-label]="spoken"
        [attr.aria-current]="active()"
        (click)="current.emit()"
      >
        {{ field.value }}
      </button>
    }
  `,
})
export class MeasureBatchsCheckForms {
  readonly pile = input.required<ExtendFieldRecord>();
  /** The keypad types into it. */
  readonly active = input(false);
  /**
   * Disables the choices only. A locked box can still be tapped and emits `current`, so the host
   * has to refuse it.
   */
  readonly locked = input(false);
  /** Its box was tapped, or its choices are opened. */
  readonly current = output();
  /**
   * Emitted once the new value is in the record, so the host can work out its formulas from it.
   */
  readonly chosen = output();

  private readonly questions = inject(Questions);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Holds off a second tap while the choices are open.
   */
  private asking = false;

  protected get result(): string {
    // Rounds for display only, the record keeps its digits: 1234.567 shows as 1,234.57, and a
    // formula without a value as 0.
    return Number(this.pile().value ?? 0).toLocaleString('en-US', { maximumFractionDigits: 2 });
  }

  async selected(): Promise<void> {
    if (this.asking) return;
    this.asking = true;
    this.current.emit();
    const field = this.pile();
    const choices = (field.values ?? []).map(({ value }) => ({ text: value, data: value }));
    const data = await this.questions.offer(choices, field.name ?? '');
    this.asking = false;
    // Nothing was chosen: the old value stays and `chosen` is not emitted.
    if (data === undefined) return;
    field.value = data;
    this.chosen.emit();
  }

  goTo(): void {
    revealSoon(() => this.element);
  }
}
