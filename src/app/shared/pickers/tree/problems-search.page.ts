/*
 * Flattens the tree into one row for each child of the nodes at depth `level`, and filters these
 * rows by the typed word. A tap goes back to the tree with the row's id and finishes with the
 * matching leaves and their paths.
 */
import { Component, OnInit, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PAGE } from '../../page';
import { PinyinFilterPipe, SearchBarComponent } from '../../search';
import { PickerPage } from '../picker-page';
import { type PickNode, type ProblemSelection, findLeaf, pathsTo } from './pick-tree';

interface SearchRow extends Pick<PickNode, 'id' | 'remark'> {
  text: string;
  /** What the search looks in. */
  alisName: string;
}

/** Looks for one leaf in a whole tree, by its own name and that of the node above it. */
@Component({
  selector: 'problems-search',
  imports: [PAGE, PinyinFilterPipe, SearchBarComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <talvik-searchbar (outPut)="search($event)" />
        <ion-buttons slot="end"><ion-button (click)="close()">取消</ion-button></ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @for (row of rows | pinyinFilter: searchWord : fields; track $index) {
        <button type="button" class="plain-row" (click)="select(row)">
          <span>
            {{ row.text }}
            @if (row.remark) {
              <small>{{ row.remark }}</small>
            }
          </span>
        </button>
      }
    </ion-content>
  `,
})
export class ProblemsSearchPage extends PickerPage<ProblemSelection> implements OnInit {
  private readonly content = viewChild.required(IonContent);

  data: PickNode[] = [];
  /** The depth of the nodes whose children are searched. */
  level = 2;

  readonly fields = ['alisName'];
  rows: SearchRow[] = [];
  searchWord = '';

  ngOnInit(): void {
    // With `level` 2 each path is a root and one of its children, and the rows are the leaves at
    // depth 3. Shorter branches add none.
    this.rows = pathsTo(this.data, this.level).flatMap((path) => rowsOf(path.at(-1)!));
  }

  search(text: string): void {
    this.searchWord = text;
    void this.content().scrollToTop();
  }

  select({ id }: SearchRow): void {
    // A leaf that stands under several parents is returned once for each, and `level` holds their
    // paths end to end.
    this.finish(findLeaf(this.data, this.level, id));
  }
}

function rowsOf(parent: PickNode): SearchRow[] {
  // A missing name counts as empty, so null never shows up in the row or in the searched text.
  const above = parent.name ?? '';
  return (parent.children ?? []).map(({ id, name, remark }) => ({
    id,
    remark,
    text: `${above} > ${name ?? ''}`,
    alisName: above + (name ?? ''),
  }));
}
