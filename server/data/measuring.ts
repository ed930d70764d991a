/*
 * Adds one site for measuring to data that already exists: it appends to the region tree,
 * drawings, categories and libraries it is handed, stores plans and preset points, and returns
 * partners, teams and batches as new lists. The steps build on each other: drawings need the
 * stored plan files, preset points need the ids of drawing and target, and batches need those of
 * regions and libraries. The ids are fixed, so a second call on the same data would append them
 * again.
 */
import { createHash } from 'node:crypto';
import type { CoreBatchRecord, ExtendFieldRecord } from '@api/records/batch.record';
import type { GeometryRecord } from '@api/records/geometry.record';
import type { LibraryCategoryRecord, LibraryRecord, TargetRecord } from '@api/records/library.record';
import type { ConstructionTeamRecord, RegionDrawingRecord, RegionPartnerRecord, RegionRecord } from '@api/records/region.record';
import type { Collection } from '../support/collection';
import { moment } from '../support/dates';
import type { FileStore } from '../support/file-store';
import { floorOutline, floorPlan, onSheet } from './pictures';
import { RegionType, building, region } from './regions';
import { REGION_ENTERPRISE } from './sites';

/** The site on which things are measured. Values are kept under the first 25 characters of a region's id: those of its building. */
export const MEASURED_SITE = `${REGION_ENTERPRISE}0050000001`;
/**
 * Five more digits complete the id of the building. The widths count, because values are kept
 * under a prefix of fixed length.
 */
const BUILDING = `${MEASURED_SITE}00001`;

const MEASUREMENT = 1;
const CATEGORY = 'M01';
const FLOOR_PLAN = 1;
/**
 * Set on the two targets for which PRESET_POINTS has an entry, and on no others.
 */
const HAS_PRESET_POINTS = 32;

type Target = Omit<TargetRecord, 'id'>;

/**
 * A field states only what differs; formula, values and btype get their defaults when the form is
 * turned into JSON below. The area refers to the other fields by name, so renaming 长 or 宽 means
 * changing the formula too.
 */
const WATERPROOFING_FORM: ExtendFieldRecord[] = [
  { name: '房间', type: 'text', bind: 'name' },
  { name: '做法', type: 'field', value: '两道涂膜' },
  { name: '材料', type: 'text', value: '聚氨酯', values: [{ value: '聚氨酯' }, { value: '聚合物水泥' }] },
  { name: '长', type: 'number' },
  { name: '宽', type: 'number' },
  { name: '面积', type: 'number', formula: '{长}*{宽}' },
];

/**
 * Position makes the ids: 墙面 is M0102 and its second target M010202. Where a target has two rules,
 * operators and values are split by the same bar and pair up in order: '2|16' with '30|-15,15'
 * joins 2 to 30 and 16 to -15,15.
 */
const LIBRARIES: [name: string, targets: Target[], more?: Partial<LibraryRecord>][] = [
  [
    '净高',
    [
      {
        name: '开间',
        aliasName: '开间',
        formula: 4096,
        warpOperate: '16',
        warpValue: '-10,10',
        singleGroup: 1,
        options: HAS_PRESET_POINTS,
      },
      {
        name: '层高',
        aliasName: '层高',
        formula: 128,
        warpOperate: '2|16',
        warpValue: '30|-15,15',
        singleGroup: 5,
        options: HAS_PRESET_POINTS,
      },
    ],
  ],
  [
    '墙面',
    [
      { name: '平整度', formula: 2, warpOperate: '2', warpValue: '8', maxRate: 1.5, qualifiedRate: 80 },
      { name: '空鼓', formula: 1, remark: '抹灰层空鼓,抹灰层开裂' },
    ],
  ],
  ['门窗', [{ name: '门框安装', formula: 512, extend: '户门' }], { flags: 1 }],
  [
    '砌体验收',
    [
      { name: '砂浆强度', formula: 1, checkOkDescription: '砂浆的强度等级必须符合设计要求。' },
      { name: '垂直度', formula: 2, warpOperate: '2', warpValue: '8', maxRate: 1.5, checkOkDescription: '每层墙面的垂直度偏差不大于8mm。' },
      { name: '外观', formula: 8192, checkOkDescription: '灰缝横平竖直，厚薄均匀，无通缝。' },
    ],
  ],
  [
    '防水验收',
    [
      { name: '基层处理', formula: 512, flags: 2, remark: '基层平整、干燥，阴阳角做成圆弧&&全景一张，阴角一张' },
      { name: '蓄水试验', formula: 512, flags: 1, remark: '蓄水24小时无渗漏&&水位标尺一张' },
    ],
    { flags: 1 | 8, form: JSON.stringify(WATERPROOFING_FORM.map((field) => ({ formula: '', values: [], btype: 1, ...field }))) },
  ],
];

/** The preset points of the first storey, each with its place on the plan in pixels. */
const PRESET_POINTS: [target: string, room: string, value: string, x: number, y: number][] = [
  ['开间', '主卧', '3600', 240, 250],
  ['层高', '客厅', '2900', 240, 580],
];

/**
 * The existing data, extended in place: the caller sees the additions in the same arrays and
 * stores.
 */
interface Station {
  regions: RegionRecord[];
  regionDrawings: RegionDrawingRecord[];
  categories: LibraryCategoryRecord[];
  libraries: LibraryRecord[];
  geometries: Collection<GeometryRecord>;
  files: FileStore;
}

/** Gives the station a site with drawings, libraries and preset points. It stands in the tree of regions alone, in no list of projects. */
export function addMeasuredSite({ regions: [district], regionDrawings, categories, libraries, geometries, files }: Station) {
  const house = building({ id: BUILDING, name: '1号楼' }, 0, RegionType.Floor);
  // The order number is read before the push, so the site follows the children already present.
  district.children!.push(region(MEASURED_SITE, '实测示范小区', RegionType.Project, district.children!.length, [house]));

  // The building must have at least three storeys. The first and third get a plan below; the
  // second gets none and serves for the batches.
  const [first, second, third] = house.children!;
  const [lower, upper] = [first, third].map((storey, index) => {
    const { id } = files.store({ id: `floor-plan-${index + 1}`, group: `drawings-${MEASURED_SITE}`, name: 'plan.png' }, floorPlan);
    return link(storey, id, `${storey.name}平面图`, [area()]);
  });
  // Flats have no file of their own but mark a part of their storey's plan. The first flat's
  // outline is stored as a bare feature, the others as an array of one, so the polygon text occurs
  // in both forms.
  const flats = third.children!.map((flat, index) => link(flat, upper.drawingId, flat.name, index ? [area(index)] : area(index)));
  regionDrawings.push(lower, upper, ...flats);

  const measured = LIBRARIES.map(library);
  categories.push({ id: CATEGORY, name: '实测实量', type: MEASUREMENT, children: [] });
  libraries.push(...measured);

  for (const [name, aliasName, extend, x, y] of PRESET_POINTS) {
    // Found by exact name across all libraries; a preset point whose target does not exist would
    // throw on the next line.
    const target = measured.flatMap(({ targets }) => targets!).find((one) => one.name === name)!;
    // Joins site, plan file, drawing name and target, so renaming the storey's drawing also moves
    // its points to another group.
    const group = `measure-geo-${MEASURED_SITE}-${lower.drawingId}-${lower.name}-${target.id}`;
    // Kept as bare text and not as JSON, with the second coordinate first: a pair [a, b] becomes
    // 'b,a'.
    const geometry = onSheet(x, y).reverse().join();
    geometries.save({ id: `preset-${target.id}`, uniqueId: lower.drawingId!, group, geometry, aliasName, extend });
  }

  const [masonry, waterproofing] = ['砌体验收', '防水验收'].map((wanted) => measured.find(({ name }) => name === wanted)!.id);
  // One array shared by both partners and both teams, so a change made through one of them shows
  // in all.
  const division = [masonry, waterproofing].map((libraryId) => ({ regionId: BUILDING, libraryId }));
  const regionPartners: RegionPartnerRecord[] = [
    { id: 'unit-01', name: '恒安建设有限公司', contractCode: 'HT-2026-01', regions: [BUILDING], division },
    { id: 'unit-02', name: '明泰装饰工程有限公司', contractCode: 'HT-2026-02', regions: [BUILDING], division },
  ];
  // The team's name takes one character of '一二' by position, so a further partner needs a further
  // character.
  const constructionTeams = regionPartners.map(({ id, name }, index): ConstructionTeamRecord => {
    return { id: `team-${id}`, name: `砌筑${'一二'[index]}班`, unitId: id, unitName: name, divisions: division };
  });
  // The batch on the whole second storey already has a result; the one on that storey's first flat
  // has none.
  const batchSummaries: CoreBatchRecord[] = [
    { ...firstBatch(second, masonry), superResult: '1', superResultPercent: 0.9, superTimes: 1, superDate: moment(3) },
    { ...firstBatch(second.children![0], masonry), tags: '0' },
  ];
  return { regionPartners, constructionTeams, batchSummaries };
}

/** Every device makes the same id for the same batch; this is that of the packages in `e2e/host`. */
function firstBatch({ id: regionId }: RegionRecord, libraryId: string): CoreBatchRecord {
  // The 1 that ends the hashed text is the batch number and must change together with batchNo.
  return { id: createHash('md5').update(`trial-${regionId}-${libraryId}-1`).digest('hex'), regionId, libraryId, batchNo: 1 };
}

/** A chooser finds its way to a library by ids that begin with their parent's. */
function library([name, targets, more]: (typeof LIBRARIES)[number], index: number): LibraryRecord {
  const id = `${CATEGORY}0${index + 1}`;
  return {
    id,
    name,
    type: MEASUREMENT,
    categoryId: CATEGORY,
    drawingTypesId: FLOOR_PLAN,
    targets: targets.map((target, number) => ({ id: `${id}0${number + 1}`, libraryId: id, ...target })),
    ...more,
  };
}

/**
 * The id depends on the region alone, so this scheme allows one drawing for each region.
 */
function link({ id }: RegionRecord, drawingId: string | null, name: string, outline: object): RegionDrawingRecord {
  return { id: `drawing-${id}`, regionId: id, drawingId, drawingTypeId: FLOOR_PLAN, name, polygon: JSON.stringify(outline) };
}

/**
 * Called without a number for a whole storey. Flat 0 is a real flat, so it must not be treated as
 * a missing number.
 */
function area(flat?: number): object {
  return { type: 'Feature', properties: {}, geometry: { type: 'Polygon', coordinates: [floorOutline(flat)] } };
}
