/*
 * Draws a switch that Angular forms can use as a control. Values from the form come in through
 * `writeValue` and change only what is shown, while a tap goes through `toggle`, which flips the
 * state and reports it outwards.
 */
import { Component, forwardRef, output } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';

export interface CcSwitchChange {
  originalEvent: Event;
  checked: boolean;
  element: CcSwitchComponent;
}

/** An on/off switch for forms. */
@Component({
  selector: 'cc-switch',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => CcSwitchComponent), multi: true }],
  host: {
    role: 'switch',
    '[attr.aria-checked]': 'checked',
    '[attr.aria-disabled]': 'disabled',
    '[class.on]': 'checked',
    '[class.disabled]': 'disabled',
    '(click)': 'toggle($event)',
  },
  styleUrl: './cc-switch.component.scss',
  template: '<span></span>',
})
export class CcSwitchComponent implements ControlValueAccessor {
  checked = false;
  disabled = false;
  readonly onChange = output<CcSwitchChange>();
  /**
   * Stays undefined when no form is bound, which is why `toggle` calls it optionally.
   */
  private changed?: (checked: boolean) => void;
  private touched?: () => void;

  writeValue(value: unknown): void {
    // Null shows as off. The form isn't told, since the value came from there.
    this.checked = !!value;
  }

  registerOnChange(changed: (checked: boolean) => void): void {
    this.changed = changed;
  }

  registerOnTouched(touched: () => void): void {
    this.touched = touched;
  }

  setDisabledState(disabled: boolean): void {
    this.disabled = !!disabled;
  }

  toggle(originalEvent: Event): void {
    if (this.disabled) return;
    this.checked = !this.checked;
    this.changed?.(this.checked);
    this.touched?.();
    // Comes last, so that listeners run after the form's callbacks.
    this.onChange.emit({ originalEvent, checked: this.checked, element: this });
  }
}
