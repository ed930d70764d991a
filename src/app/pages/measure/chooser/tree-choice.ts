/** One tab of a chooser: the columns that its tree shows, and the nodes chosen in each. */
export class TreeChoice<Row extends { name: string }> {
  roots: Row[] = [];
  /** Bound to the tree, which goes on from them by itself. */
  lists: Row[][] = [];
  columns: Row[][] = [];

  /** The tree reports a choice that it is given as if the user had made it. */
  private given?: Row[][] = this.columns;

  /** The first node of each column. */
  get path(): Row[] {
    return this.columns.map(([first]) => first).filter(Boolean);
  }

  get last(): Row | undefined {
    return this.lastColumn[0];
  }

  get lastColumn(): Row[] {
    return this.columns.at(-1) ?? [];
  }

  /** Begins anew, with nothing chosen. */
  offer(roots: Row[] = this.roots): void {
    this.roots = roots;
    this.choose([]);
  }

  /** Chooses for the user. */
  choose(columns: Row[][]): void {
    this.columns = this.given = columns;
    this.open([]);
  }

  /** Shows these columns after the first. */
  open(further: (Row[] | null | undefined)[]): void {
    this.lists = [[...this.roots], ...further.filter((list): list is Row[] => !!list?.length)];
  }

  /** Takes a report of the tree; true where the user has made it. */
  take(columns: Row[][]): boolean {
    const isTap = columns !== this.given;
    if (!isTap) this.given = undefined;
    return isTap && columns === this.columns;
  }
}

/** The names of the last column. */
export function getLastName({ lastColumn }: Pick<TreeChoice<{ name: string }>, 'lastColumn'>): string {
  return lastColumn.map(({ name }) => name).join(',');
}

/** The names along the path, run together. A path has one node in each column. */
export function getFullName({ path }: Pick<TreeChoice<{ name: string }>, 'path'>): string {
  return path.map(({ name }) => name).join('');
}
