/*
 * Shows a labelled textarea whose content is bound both ways to `text`, and lets the parent put
 * the cursor into it.
 */
import { Component, ElementRef, input, model, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';

/** The area in which a long text is written. */
@Component({
  selector: 'text-editor',
  imports: [FormsModule],
  styles: `
    textarea {
      height: 300px;
    }
  `,
  template: `<textarea class="text-area" #field [placeholder]="placeholder()" [attr.aria-label]="label()" [(ngModel)]="text"></textarea>`,
})
export class TextEditorComponent {
  readonly label = input.required<string>();
  readonly placeholder = input.required<string>();
  readonly text = model<string | undefined>();

  private readonly field = viewChild.required<ElementRef<HTMLTextAreaElement>>('field');

  /**
   * The required view query throws before the view exists, so call this only after the first
   * rendering.
   */
  focus(): void {
    this.field().nativeElement.focus();
  }
}
