import { Component, input, output } from '@angular/core';

/** One picture with a spinner until it has loaded. */
@Component({ selector: 'preload-image', template: '' })
export class PreloadImageComponent {
  readonly src = input<string | null>();
  readonly ratio = input.required<{ w: number; h: number }>();
  readonly alt = input('');
  readonly title = input('');
  /** The source that the picture finally came from. */
  readonly loaded = output<string>();
}
