import { Component, input, output } from '@angular/core';
import type { PickNode } from './pick-tree';

/** The nodes that were opened in a tree, then the name of the level that is shown. */
@Component({
  selector: 'path-tabs',
  styleUrl: './path-tabs.component.scss',
  template: `
    <nav>
      @for (node of path(); track node) {
        <button type="button" (click)="reopened.emit($index)">{{ plain(node.name) }}</button>
      }
      <strong>{{ titles()[path().length] }}</strong>
    </nav>
  `,
})
export class PathTabsComponent {
  readonly path = input.required<readonly PickNode[]>();
  readonly titles = input.required<readonly string[]>();
  /** The number of nodes before the one that was tapped. */
  readonly reopened = output<number>();

  /** Without the marks that draw a team's place in its tree. */
  protected plain(name: string | null | undefined): string {
    return (name ?? '').replace(/^[\s├└]+/, '');
  }
}
