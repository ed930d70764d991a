import { Directive, input, output } from '@angular/core';
import type { CheckItem } from '../check/check-item';

/** What the widgets of both kinds of item have. They change the item in place. */
@Directive()
export abstract class ItemWidget {
  readonly item = input.required<CheckItem>();
  /** The package marks where values were found. */
  readonly positions = input(false);
  /** The entry shows the item's standard when it is asked to. */
  readonly tips = input(false);
  /** The item has been ticked, unticked or switched. */
  readonly changed = output();
  readonly position = output();
  readonly showTips = output();

  change(): void {
    this.item().checked = !this.item().checked;
    this.changed.emit();
  }
}
