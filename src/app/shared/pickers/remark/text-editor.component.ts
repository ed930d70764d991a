import { Component, ElementRef, input, model, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';

/** The area in which a long text is written. */
@Component({
  selector: 'text-editor',
  imports: [FormsModule],
  styles: `
    textarea {
      display: block;
      width: 100%;
      height: 300px;
      padding: 12px 16px;
      border: 0;
      outline: 0;
      background: var(--ion-item-background);
      color: inherit;
      font: inherit;
      font-size: 16px;
      line-height: 1.5;
      resize: none;
    }
  `,
  template: `<textarea #field [placeholder]="placeholder()" [attr.aria-label]="label()" [(ngModel)]="text"></textarea>`,
})
export class TextEditorComponent {
  readonly label = input.required<string>();
  readonly placeholder = input.required<string>();
  readonly text = model<string | undefined>();

  private readonly field = viewChild.required<ElementRef<HTMLTextAreaElement>>('field');

  focus(): void {
    this.field().nativeElement.focus();
  }
}
