/*
 * Joins the pieces of `tableText` and compares them with JSON made in one go, for rows whose lists
 * reach the 100 entries at which a row is taken apart.
 */
import { tableText, toText } from './row-text';

const measured = (count: number) => Array.from({ length: count }, (_, id) => ({ id, name: `"点位"\n${id}`.padEnd(200, '.') }));
const matter = (values: unknown[]) => ({ id: 'm', libraries: [{ targets: [{ values, rate: null }, { values: [] }] }] });

describe('the text of a table', () => {
  it('comes in small pieces even where one row is large, and is the same as in one go', async () => {
    const odd = { gone: undefined, 'a"b': new Date(0), list: [undefined, NaN, ...measured(100)], act: () => 0 };
    const rows = [{ id: 1 }, null, matter(measured(2000)), odd];
    const pieces = (await tableText(rows, () => true))!;
    expect(pieces.join('')).toBe(JSON.stringify(rows));
    // A piece is closed once it reaches 100,000 characters, so it exceeds that by less than its
    // last part, here an entry of some 220. The row of 2000 entries, put in whole, would give over
    // 400,000.
    expect(Math.max(...pieces.map(({ length }) => length))).toBeLessThan(110_000);
  });

  it('leaves out only the inner mention of a large row that stands inside itself', async () => {
    const tree: Record<string, unknown> = { id: 'root' };
    Object.assign(tree, { self: tree, children: measured(150).map((child) => ({ ...child, parent: tree })) });
    expect((await tableText([tree], () => true))!.join('')).toBe(`[${toText(tree)}]`);
  });

  it('skips no entry of a long list that loses another between two pieces', async () => {
    const values = measured(2000);
    const whole = JSON.stringify([matter(values)]);
    // Each pause takes one entry off the front, so a walk over the live list would miss the next.
    expect((await tableText([matter(values)], () => !!values.shift()))!.join('')).toBe(whole);
  });
});
