/*
 * Pins down which libraries and targets a chooser shows, which targets it disables and which it
 * marks as accepted. The cases share one path of regions, from a project through a villa to a
 * room, and vary the node or shorten the path. Tags are compared with the building on that path,
 * scope with its last region.
 */
import type { LibraryRecord, TargetRecord } from '@api/records/library.record';
import type { RegionRecord } from '@api/records/region.record';
import { ConfigStore } from '@core/config-store';
import { CoreService } from '@core/core.service';
import { LibraryCategorySelectionController, LibraryNode, LibraryTargetSelectionController, RegionPath } from './selection-controllers';

const region = (id: string, regionType: number, tags?: string): RegionRecord => ({ id, name: id, regionType, tags });
const target = (id: string, more: Partial<TargetRecord> = {}): TargetRecord => ({ id, name: id, ...more });
/**
 * The `categoryId` is what makes the controller treat the node as a library; without a `regionId`
 * or `scope`, only the target's tags can hide it.
 */
const library = (more: Partial<LibraryRecord> = {}): LibraryRecord => ({
  id: 'L',
  name: 'L',
  type: 1,
  categoryId: 'C',
  targets: [target('T', { tags: '高层,别墅' })],
  ...more,
});

const project = region('P', 1);
const villa = region('P1', 64, '别墅');
const room = region('P11', 256);
/**
 * Villa (64) and room (256) both count as buildings, but the search runs from the top, so the
 * villa's tag decides while the room is the current region.
 */
const path: RegionPath = [[project], [villa], [room]];

// The configuration is static, so a filter set in one test would otherwise still decide in the
// next.
beforeEach(() => (CoreService.config = new ConfigStore()));

describe('choice of a library', () => {
  const controller = new LibraryCategorySelectionController();
  const category = (...children: LibraryNode[]): LibraryNode => ({ id: 'C', name: 'C', type: 1, children: children as never[] });

  // Scope is a bit mask of region types: 960 | 256 stays 960, so the room is held, whereas 960 |
  // 1024 gives 1984 and 4 | 256 gives 260.
  it.each<[string, LibraryNode, RegionPath, boolean]>([
    ['a library with a target for the building', library(), path, true],
    ['none whose targets are for other buildings', library({ targets: [target('T', { tags: '高层' })] }), path, false],
    ['none without a building', library(), [[project]], false],
    ['none of another region', library({ regionId: 'P2' }), path, false],
    ['one whose scope holds the region', library({ scope: 960 }), path, true],
    ['none whose scope lacks it', library({ scope: 960 }), [[villa], [region('P12', 1024)]], false],
    ['a category with such a library below it', category(category(library())), path, true],
    ['no category without one', category(category(library({ scope: 4 }))), path, false],
  ])('shows %s', (_, node, regions, isVisible) => expect(controller.isVisible(node, regions)).toBe(isVisible));
});

describe('choice of targets', () => {
  const controller = new LibraryTargetSelectionController();

  it.each<[string, TargetRecord, RegionPath, boolean]>([
    ['every one without a building', target('T', { tags: '高层', scope: 4 }), [[project]], true],
    ['those for the building, by one of several tags', target('T', { tags: '高层,别墅' }), path, true],
    ['none for other buildings', target('T', { tags: '高层' }), path, false],
    ['none whose scope lacks the region', target('T', { scope: 4 }), path, false],
  ])('shows %s', (_, node, regions, isVisible) => expect(controller.isVisible(node, regions)).toBe(isVisible));

  it('leaves the decision to the configured filter where that decides', () => {
    const answers: Record<string, unknown> = { yes: true, no: false };
    // For "other" the filter returns undefined, which is no boolean, so tags and scope decide.
    // "yes" is shown although its tag doesn't match the villa's.
    CoreService.config.set({ 'library:select:filterTarget': ({ id }: TargetRecord) => answers[id] });
    expect(['yes', 'no', 'other'].map((id) => controller.isVisible(target(id, { tags: id === 'yes' ? '高层' : '' }), path))).toEqual([
      true,
      false,
      true,
    ]);
  });

  // The second number is the entry in `FURTHER_TARGETS` plus the first target; 64 has no entry, so
  // one stands alone.
  it.each([
    [1, 101],
    [2, 2],
    [8, 3],
    [64, 1],
  ])('of formula %i takes %i together', (formula, most) => {
    const chosen = Array.from({ length: most }, (_, index) => target(`${index}`, { formula }));
    const isDisabled = (count: number, more = formula) =>
      controller.isDisabled(target('next', { formula: more }), false, [chosen.slice(0, count)]);
    // With formula 8 these are 0, 2 and 3 chosen targets, then one chosen beside a candidate of
    // formula 4.
    expect([isDisabled(0), isDisabled(most - 1), isDisabled(most), isDisabled(1, 4)]).toEqual([false, false, true, true]);
    // A chosen target stays enabled even at the limit, so it can be deselected.
    expect(controller.isDisabled(chosen[0], true, [chosen])).toBe(false);
  });

  it('marks what was accepted in the region, unless the choice belongs to a business', () => {
    // The id joins the current region, not the building, to the target.
    const checked = [{ id: 'P11-T' }];
    expect([controller.isTag(target('T'), path, checked), controller.isTag(target('T'), path, checked, 'plan')]).toEqual([true, false]);
    expect(controller.isTag(target('T'), [], checked)).toBe(false);
  });
});
