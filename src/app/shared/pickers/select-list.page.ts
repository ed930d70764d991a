import { Component } from '@angular/core';
import { PickerPage } from './picker-page';

/** What the tree picker reads of a node; everything else belongs to the caller and comes back untouched. */
export interface PickNode {
  id?: string | number | null;
  name?: string | null;
  children?: PickNode[] | null;
  problemId?: string | number | null;
  libraryId?: string | number | null;
}

/** Chosen leaves and the path of nodes above them. */
export interface ProblemSelection<Item = PickNode, Level = PickNode> {
  item: Item[];
  level: Level[];
  /** The user tapped a row 其它 instead of choosing. */
  other?: true;
}

/** Chooses several leaves of a tree of fixed depth, for instance people under their teams. */
@Component({ selector: 'select-list', template: '' })
export class SelectListPage<Item extends PickNode = PickNode> extends PickerPage<ProblemSelection<Item>> {
  data: PickNode[] = [];
  /** The names of the levels; their number is the depth of the tree. */
  title = ['一级分类', '检查分类', '检查内容', '问题项'];
  sel?: Partial<ProblemSelection<Item>> | null;
  filter?: { id?: string | number | null } | null;
}
