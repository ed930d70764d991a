/*
 * Checks nearest search and removal in the grid by taking away each hit until nothing within reach
 * is left.
 */
import { DistanceGrid } from './distance-grid';

it.each([0, -1000, 40 * 2 ** 15, 6e7])(
  'finds the nearest object within a cell of distance, across the borders of cells near %i',
  (origin) => {
    const at = (x: number, y: number) => ({ x: origin + x, y: origin + y });
    const grid = new DistanceGrid<string>(40);
    grid.addObject('near', at(-5, -5));
    grid.addObject('further', at(20, 20));
    grid.addObject('far', at(45, 1));
    // 2 ** 15 rows times ROW is 2 ** 30, which the key mask drops; only the distance comparison
    // excludes this object.
    grid.addObject('in a cell of the same key', at(1, 1 + 40 * 2 ** 15));
    for (const [name, place] of [
      ['near', at(-5, -5)],
      ['further', at(20, 20)],
    ] as const) {
      expect(grid.getNearObject(at(1, 1))).toBe(name);
      expect([grid.removeObject(name, place), grid.removeObject(name, place)]).toEqual([true, false]);
    }
    // "far" remains, but 44 to the side exceeds the cell's 40.
    expect(grid.getNearObject(at(1, 1))).toBeNull();
  },
);
