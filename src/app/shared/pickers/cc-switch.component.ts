/*
 * Keeps the on/off state that `writeValue` hands it, under an empty template.
 */
import { Component, output } from '@angular/core';
import { ControlValueAccessor } from '@angular/forms';

export interface CcSwitchChange {
  originalEvent: Event;
  checked: boolean;
  element: CcSwitchComponent;
}

@Component({ selector: 'cc-switch', template: '' })
export class CcSwitchComponent implements ControlValueAccessor {
  checked = false;
  disabled = false;
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- the forms bind it by this name
  readonly onChange = output<CcSwitchChange>();

  writeValue(value: unknown): void {
    // Null, undefined, 0 and an empty string count as off; other text, even '0', counts as on.
    this.checked = !!value;
  }

  registerOnChange(): void {
    return;
  }

  registerOnTouched(): void {
    return;
  }
}
