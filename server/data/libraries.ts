/*
 * Builds the catalogues from which checks and documents choose: check items, problems, responsible
 * parties, clauses and the scoring table. Constant tables are turned into records whose ids come
 * from a prefix and a position, so the order of the rows is part of the data. The shapes differ:
 * check items are nested categories, problems are targets held by libraries, and clauses reach
 * their breaches through separate link records. The results are merged into one list each of
 * libraries, categories and links.
 */
import {
  type LibraryCategoryRecord,
  type LibraryRecord,
  type LibraryTargetShipRecord,
  type TargetRecord,
  LibraryCategoryType,
} from '@api/records/library.record';
import { makeCheckTable } from './inspections';

/**
 * The file group of the library pictures: the first problem library names it in groupId, and the
 * file data stores a photo under it.
 */
export const LIBRARY_PICTURES = 'library-problem-01';

/**
 * Serves both as a tag and as the name of a top category in problemLibrary, where a row with
 * another spelling would open a new top category.
 */
const BEHAVIOUR = '行为监督';
const ENTITY = '实体监督';

/** What a check may look at, by kind and category. */
const CHECK_ITEMS: [tags: string, name: string, items: string[]][] = [
  [BEHAVIOUR, '建设单位', ['安全文明施工措施费用支付情况', '施工许可办理情况', '对参建单位的协调管理', '第三方监测委托情况']],
  [
    BEHAVIOUR,
    '施工单位',
    [
      '项目管理人员到岗履职情况',
      '安全生产责任制落实情况',
      '安全技术交底情况',
      '三级安全教育情况',
      '特种作业人员持证情况',
      '应急预案及演练情况',
    ],
  ],
  [BEHAVIOUR, '监理单位', ['监理人员到岗履职情况', '危大工程专项巡视检查', '安全隐患督促整改情况', '监理通知及报告情况']],
  [ENTITY, '脚手架', ['立杆基础及垫板', '连墙件设置', '剪刀撑设置', '脚手板铺设', '防护栏杆及密目网']],
  [ENTITY, '起重机械', ['塔式起重机附着装置', '安全限位装置', '施工升降机防坠器', '钢丝绳及吊钩']],
  [ENTITY, '临时用电', ['配电箱及开关箱', '漏电保护器', '接地与防雷', '外电线路防护']],
  [ENTITY, '基坑工程', ['基坑支护及变形监测', '临边防护', '坑边堆载', '降排水措施']],
];

/** The problems that can be registered, down to the single item. */
const PROBLEMS: [tags: string, area: string, subject: string, problems: string[]][] = [
  [BEHAVIOUR, '人员管理', '项目管理人员', ['1、项目经理未在岗履职', '2、安全员配备数量不足', '3、管理人员与备案不一致']],
  [BEHAVIOUR, '人员管理', '作业人员', ['1、特种作业人员无证上岗', '2、工人未接受三级安全教育']],
  [BEHAVIOUR, '技术管理', '专项方案', ['1、危大工程未编制专项施工方案', '2、专项方案未按规定组织专家论证', '3、未按专项方案施工']],
  [ENTITY, '高处作业', '临边洞口防护', ['1、楼层临边未设置防护栏杆', '2、电梯井口未设置防护门', '3、预留洞口未覆盖']],
  [ENTITY, '高处作业', '脚手架', ['1、连墙件缺失', '2、脚手板未满铺', '3、密目网破损未更换']],
  [ENTITY, '施工用电', '配电系统', ['1、开关箱未设漏电保护器', '2、电缆拖地浸水', '3、配电箱未上锁']],
  [ENTITY, '机械设备', '塔式起重机', ['1、力矩限制器失效', '2、附着装置螺栓松动']],
  ['其它监督', '文明施工', '扬尘控制', ['1、裸土未覆盖', '2、出入口未设车辆冲洗设施']],
];

/** Clauses that a document may cite, with the breaches to which they apply. */
const CLAUSES: [clause: string, breaches: string[]][] = [
  ['《建设工程安全生产管理条例》第二十三条', ['施工单位未配备足够的专职安全生产管理人员', '专职安全员未对现场进行监督检查']],
  ['《建设工程安全生产管理条例》第二十六条', ['危险性较大的分部分项工程未编制专项施工方案', '未按专项施工方案组织施工']],
  ['《建设工程安全生产管理条例》第二十八条', ['施工现场临边、洞口未设置安全防护设施', '危险部位未设置安全警示标志']],
  ['《建设工程安全生产管理条例》第三十五条', ['起重机械未经验收合格即投入使用', '起重机械安全装置失效仍继续使用']],
  ['《建设工程安全生产管理条例》第十四条', ['监理单位发现安全隐患未及时要求整改']],
];

/** Breaches that are unlike the others in one way each, with the ids of their clauses. */
const PARTICULAR_BREACHES: [clauses: string[], breach: string, particular: Partial<TargetRecord>][] = [
  [['C01'], '安全生产检查记录不齐全', { formula: 1 }],
  [['C04'], '起重机械基础积水且出现沉降', { formula: 2 }],
  [['C01'], '项目负责人长期不在岗履职', { formula: 4 }],
  [['C05'], '监理单位未审查专项施工方案', { tags: 'Z0102' }],
  [['C02'], '专项施工方案未经专家论证', { extend: 'FA-03' }],
  [['C03'], '安全警示标志破损未更换', { calculatePoints: null, weights: null }],
  [['C02', 'C03'], '深基坑临边未按专项方案设置防护', {}],
];

/** Who can be held responsible: 1 units, 2 persons; the tag names the kind of unit. */
const SUBJECTS: [name: string, flags: 1 | 2, subjects: [name: string, tags: string][]][] = [
  [
    '单位',
    1,
    [
      ['施工单位', '2'],
      ['监理单位', '1'],
      ['建设单位', '4'],
    ],
  ],
  [
    '个人',
    2,
    [
      ['项目经理', '2-1'],
      ['安全主任', '2-2'],
      ['安全员', '2-4'],
      ['项目总监', '1-1'],
      ['监理工程师', '1-2'],
      ['建设单位项目负责人', '4-1'],
    ],
  ],
];

/**
 * Counts from 1 with two digits: numbered('X', 0) is X01 and numbered('X01', 3) is X0104. The
 * hundredth entry would take three digits.
 */
function numbered(prefix: string, index: number): string {
  return prefix + String(index + 1).padStart(2, '0');
}

/**
 * Both levels are categories, and a child's id begins with its parent's. Tags and order number
 * stand on the parent alone.
 */
function checkItemCategories(): LibraryCategoryRecord[] {
  const type = LibraryCategoryType.CheckItem;
  return CHECK_ITEMS.map(([tags, name, items], index) => {
    const id = numbered('X', index);
    const children = items.map((item, number) => ({ id: numbered(id, number), name: item, type, parentId: id, children: [] }));
    return { id, name, type, tags, orderNo: index + 1, children };
  });
}

/**
 * The parties sit in libraries, while children stays empty. Their ids matter elsewhere: Z0102, the
 * second unit 监理单位, is the tag of a breach in PARTICULAR_BREACHES, so reordering SUBJECTS would
 * point that breach at another party.
 */
function dutySubjectCategories(): LibraryCategoryRecord[] {
  const type = LibraryCategoryType.DutySubject;
  return SUBJECTS.map(([name, flags, subjects], index) => {
    const id = numbered('Z', index);
    const libraries = subjects.map(([subject, tags], number) => ({
      id: numbered(id, number),
      name: subject,
      type,
      categoryId: id,
      tags,
      flags,
    }));
    return { id, name, type, flags, orderNo: index + 1, children: [], libraries };
  });
}

/** The problem library: class, area, subject, problem. The first two levels are categories, the third are libraries. */
function problemLibrary() {
  const type = LibraryCategoryType.Problem;
  const categories: LibraryCategoryRecord[] = [];
  // The tree grows as the rows need it. The third row finds 行为监督 as W01 and opens 技术管理 below it as
  // W0102; its library becomes L03 and its first problem L03-01.
  const libraries = PROBLEMS.map(([tags, area, subject, problems], index): LibraryRecord => {
    const root = childNamed(categories, tags, 'W');
    const category = childNamed((root.children ??= []), area, root.id);
    const id = numbered('L', index);
    const targets = problems.map((name, number) => ({
      id: numbered(`${id}-`, number),
      name,
      tags,
      libraryId: id,
      categoryId: category.id,
    }));
    return { id, name: subject, type, categoryId: category.id, groupId: index === 0 ? LIBRARY_PICTURES : null, targets };
  });
  return { categories, libraries };

  // Returns the node with this name or opens it, so rows that share an area share a category. Id
  // and order number are taken from the count of siblings before the push, so they stay unique
  // only while nodes are appended and not removed.
  function childNamed(nodes: LibraryCategoryRecord[], name: string, prefix: string): LibraryCategoryRecord {
    let node = nodes.find((one) => one.name === name);
    if (!node) nodes.push((node = { id: numbered(prefix, nodes.length), name, type, tags: name, orderNo: nodes.length + 1, children: [] }));
    return node;
  }
}

function clauseLibrary() {
  // Links between clauses and breaches. The clause libraries keep empty targets, so a breach is
  // reached through its link.
  const ships: LibraryTargetShipRecord[] = [];
  const libraries = CLAUSES.map(([name, breaches], index): LibraryRecord => {
    const id = numbered('C', index);
    for (const [number, breach] of breaches.entries()) {
      const target = breachItem(numbered(`${id}-`, number), breach, number);
      ships.push({ id: `S-${target.id}`, libraryId: id, targetId: target.id, target });
    }
    return { id, name, type: LibraryCategoryType.BreachClause, targets: [] };
  });
  // The clause ids are positions in CLAUSES: C05 is the fifth row, 第十四条. The last breach cites two
  // clauses and yields the links S-C02-CP-07 and S-C03-CP-07, which share one target object.
  for (const [index, [clauses, breach, particular]] of PARTICULAR_BREACHES.entries()) {
    // The particulars replace the standard values. Index 0 gives these breaches 4 points and
    // weight 6, except the one that sets both to null.
    const target = { ...breachItem(numbered('CP-', index), breach, 0), ...particular };
    ships.push(...clauses.map((libraryId) => ({ id: `S-${libraryId}-${target.id}`, libraryId, targetId: target.id, target })));
  }
  return { libraries, ships };
}

/** An item of the clause library, with all that a document takes over from it. */
function breachItem(id: string, name: string, index: number): TargetRecord {
  return {
    id,
    name,
    tags: '',
    formula: 1 | 2 | 4,
    calculatePoints: index === 0 ? 4 : 2,
    weights: index === 0 ? 6 : 1000,
    flags: 3,
    options: 2,
    measuringPointsStr: '2',
    measurementsNumberStr: '3',
    extend1Str: '1',
    maxRate: `S${id}`,
    warpValue: `D${id}`,
    warpOperate: `Q${id}`,
    addpointsPercent: 6,
    extend2: 3,
    singleGroup: 1,
    controlValue: '3',
  };
}

export function makeLibraries() {
  const problems = problemLibrary();
  const clauses = clauseLibrary();
  const scoring = makeCheckTable();
  // The duty subjects are not in the list of libraries; they are found only inside their
  // categories. The scoring table is split: its items go to the libraries, its sections stay below
  // the table's category.
  return {
    libraries: [...problems.libraries, ...clauses.libraries, ...scoring.items],
    categories: [...checkItemCategories(), ...problems.categories, ...dutySubjectCategories(), scoring.table],
    targetShips: clauses.ships,
  };
}
