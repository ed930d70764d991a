import type { PlanRecord } from '@api/records/plan.record';
import { type ProblemItem, type ProblemRecord, ProblemStatus, RESPONSIBILITY_UNIT_LABELS } from '@api/records/problem.record';
import { type ProblemSelection, findLeaf } from '@shared/pickers';
import { type ProblemLibraryNode, isHandAdded } from '../picker/library-list';

type Selection = ProblemSelection<ProblemLibraryNode, ProblemLibraryNode>;

const OTHER = '其它';
const CONSTRUCTION_UNIT = '1';
const USUAL_DAYS = 7;
/** Category, sub-category, library. */
const LIBRARY_DEPTH = 3;

/** A problem while its form is open. */
export class ProblemDraft {
  location?: string | null;
  days: ProblemRecord['rectificationTimeLimit'] = USUAL_DAYS;
  remark?: string | null = '';
  /** What stands in the row of the library's items. */
  label = '';
  /** The remark is the problem itself, and no items of the library describe it. */
  isFreeText = false;

  private unit?: string = CONSTRUCTION_UNIT;
  private position: Pick<ProblemRecord, 'lat' | 'lng'> = {};
  private text = '';
  private tags?: string | null;
  /** Until the picker has answered, the stored items of an edited problem. */
  private items: ProblemLibraryNode[] = [];
  private path?: ProblemLibraryNode[];

  constructor(
    private readonly id: string,
    private readonly plan: Pick<PlanRecord, 'id' | 'engineeringId'>,
    stored?: ProblemRecord,
  ) {
    if (stored) this.takeOver(stored);
  }

  /** The file group of the photos. */
  get group(): string {
    return `normal-problem${this.plan.id}${this.id}`;
  }

  /** Why the problem can't be stored yet. */
  get refusal(): string | undefined {
    if (this.isFreeText) return this.remark ? undefined : '请填写问题描述';
    return this.items.length ? undefined : '未选择问题项';
  }

  /** Where the picker begins: at the last choice, else at the first stored item. */
  selectionIn(tree: readonly ProblemLibraryNode[]): Selection {
    return { item: this.items, level: this.path ?? this.storedPath(tree) };
  }

  choose({ item, level }: Selection): void {
    const names = (nodes: ProblemLibraryNode[]) => nodes.map(({ name }) => name ?? '');
    this.isFreeText = false;
    this.text = `${names(level).join('>')}>${names(item).join('；')}`;
    this.label = countLabel(item);
    this.items = item;
    this.path = level;
    this.tags = item[0]?.tags;
  }

  /** Takes the place of the stored record as a whole. */
  toRecord(): ProblemRecord {
    return {
      id: this.id,
      bid: this.plan.id,
      problemLocation: this.location,
      responsibilityUnit: this.unit,
      rectificationTimeLimit: this.days,
      description: this.remark,
      groupId: this.group,
      ...this.position,
      problemDescription: this.isFreeText ? `${this.text.split('>')[0]}>${this.remark}` : this.text,
      ProblemSources: 1,
      tags: this.tags,
      problems: this.isFreeText ? [this.toItem({ name: this.remark, tags: OTHER })] : this.items.map((item) => this.toItem(item)),
      status: ProblemStatus.ToRectify,
      engineeringId: this.plan.engineeringId,
    };
  }

  /** No library holds an item that was added by hand: only the problem's text tells where that was. */
  private storedPath(tree: readonly ProblemLibraryNode[]): ProblemLibraryNode[] {
    const [first] = this.items;
    if (!first?.problemId) return [];
    return isHandAdded(first) ? namedPath(tree, this.text) : findLeaf(tree, LIBRARY_DEPTH, first.problemId).level;
  }

  private toItem(item: ProblemLibraryNode): ProblemItem {
    return {
      bid: this.id,
      problemId: String(item.id ?? item.problemId ?? ''),
      problemDescription: item.name ?? item.problemDescription ?? '',
      problemType: item.tags ?? item.problemType ?? '',
    };
  }

  private takeOver(stored: ProblemRecord): void {
    const unit = stored.responsibilityUnit;
    this.unit = unit && RESPONSIBILITY_UNIT_LABELS[unit] ? String(unit) : unit;
    this.location = stored.problemLocation;
    this.days = stored.rectificationTimeLimit;
    this.remark = stored.description;
    this.position = { lat: stored.lat ?? null, lng: stored.lng ?? null };
    this.text = stored.problemDescription ?? '';
    this.tags = stored.tags;
    this.items = stored.problems ?? [];
    this.label = countLabel(this.items) || this.text;
    // The class 其它监督 has items of the library too.
    this.isFreeText = !!stored.tags?.startsWith(OTHER) && !this.items.some(({ problemId }) => problemId);
  }
}

/** The branches whose names a problem's text begins with. */
function namedPath(nodes: readonly ProblemLibraryNode[], text: string): ProblemLibraryNode[] {
  const node = nodes.find(({ name, children }) => children && text.startsWith(`${name ?? ''}>`));
  return node ? [node, ...namedPath(node.children!, text.slice(`${node.name ?? ''}>`.length))] : [];
}

function countLabel({ length }: readonly unknown[]): string {
  return length ? `已选择${length}项` : '';
}
