import type { LibraryCategoryRecord } from '@api/records/library.record';
import type { CheckItemInputRecord, CheckItemType } from '@api/records/routine.record';
import { freeEntryId, isFreeEntry } from '@offline/check/routine.rules';

/** A check item of the library, or with an id that tells so the inspector's own words. */
export interface ChosenItem {
  id: string;
  name: string;
}

export interface CheckItem extends ChosenItem {
  checked: boolean;
}

export interface ItemCategory {
  id: string;
  name: string;
  orderNo: number;
  children: CheckItem[];
}

/** What is chosen of the check items of one kind while the choice is open. */
export class ItemChoice {
  readonly categories: ItemCategory[];
  /** Items in the inspector's own words: at most one is made for a category. */
  others: ChosenItem[];

  constructor(categories: readonly LibraryCategoryRecord[], chosen: readonly CheckItemInputRecord[], type: CheckItemType) {
    const ids = new Set(chosen.map(({ checkItemId }) => checkItemId));
    this.categories = categories.map(({ id, name, orderNo, children }) => ({
      id,
      name,
      orderNo: orderNo ?? 0,
      children: (children ?? []).map((item) => ({ id: item.id, name: item.name, checked: ids.has(item.id) })),
    }));
    this.others = chosen
      .filter((item) => item.type === type && isFreeEntry(item.checkItemId))
      .map(({ checkItemId, extend }) => ({ id: checkItemId!, name: extend ?? '' }));
  }

  isIn(category: ItemCategory): boolean {
    return category.children.some(({ checked }) => checked) || !!this.otherOf(category);
  }

  otherOf({ id }: ItemCategory): ChosenItem | undefined {
    return this.others.find((other) => other.id.startsWith(id));
  }

  addOther({ id }: ItemCategory, name: string): void {
    this.others = [...this.others, { id: freeEntryId(id), name }];
  }

  removeOther(category: ItemCategory): void {
    const other = this.otherOf(category);
    this.others = this.others.filter((one) => one !== other);
  }

  result(): ChosenItem[] {
    const items = this.categories.flatMap(({ children }) => children.filter(({ checked }) => checked));
    return [...items, ...this.others];
  }
}
