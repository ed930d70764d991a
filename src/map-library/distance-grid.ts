interface Point {
  x: number;
  y: number;
}

/** Cells that lie so far apart share a key, which costs a comparison and keeps the keys small integers. */
const ROW = 2 ** 15;
const KEYS = 2 ** 30 - 1;

/**
 * Finds the nearest marker or cluster at one zoom, for the cluster plugin. Its own grid keeps cells under huge indexes of
 * plain objects, which took the greater part of the time that a map of thousands of markers needs to open.
 */
export class DistanceGrid<T> {
  private readonly cells = new Map<number, { object: T; point: Point }[]>();

  constructor(private readonly cellSize: number) {}

  addObject(object: T, point: Point): void {
    const key = this.keyOf(point);
    const cell = this.cells.get(key);
    if (cell) cell.push({ object, point });
    else this.cells.set(key, [{ object, point }]);
  }

  /** Whether it was there. */
  removeObject(object: T, point: Point): boolean {
    const cell = this.cells.get(this.keyOf(point)) ?? [];
    const index = cell.findIndex((entry) => entry.object === object);
    if (index >= 0) cell.splice(index, 1);
    return index >= 0;
  }

  /** The nearest object that is no further away than the side of a cell. */
  getNearObject(point: Point): T | null {
    if (!this.cells.size) return null;
    const centre = this.keyOf(point);
    let nearest: T | null = null;
    let least = this.cellSize ** 2;
    for (let row = centre - ROW; row <= centre + ROW; row += ROW) {
      for (let key = row - 1; key <= row + 1; key++) {
        const cell = this.cells.get(key & KEYS);
        if (!cell) continue;
        for (const entry of cell) {
          const distance = (entry.point.x - point.x) ** 2 + (entry.point.y - point.y) ** 2;
          if (distance > least || (distance === least && nearest)) continue;
          least = distance;
          nearest = entry.object;
        }
      }
    }
    return nearest;
  }

  private keyOf({ x, y }: Point): number {
    return (Math.floor(y / this.cellSize) * ROW + Math.floor(x / this.cellSize)) & KEYS;
  }
}
