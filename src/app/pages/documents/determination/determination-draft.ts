/*
 * Holds the state of a bad-behaviour finding and turns it into a record, a preview and back. The
 * library tables become a tree of categories, libraries and items; the subjects on offer are
 * libraries of the first category. chooseSubject resets what depends on the subject, then
 * chooseItems derives clause, score and description from the chosen items. restore and toRecord
 * mirror each other, so a stored finding that is saved untouched keeps its values.
 */
import { DictionaryType } from '@api/records/dictionary.record';
import {
  type EnforcementDocumentRecord,
  EnforcementDocumentType,
  WARNING_CARD_LABELS,
  type WarningCard,
} from '@api/records/document.record';
import { type LibraryCategoryRecord, LibraryCategoryType, type LibraryRecord } from '@api/records/library.record';
import { sameId } from '@core/values/same-id';
import { dictionaryLabel } from '@offline/data-dictionary';
import type { PickNode } from '@shared/pickers';
import { LONG_TERM, type Months, readDuration, typedDuration } from '../document-texts';
import { DocumentDraft } from '../draft/document-draft';
import type { FormTables } from '../draft/form-tables';
import { Identity } from '../draft/identity';
import { type Party, employerOf, personParty, storedPerson } from '../draft/parties';
import { type ItemSelection, describe, setPath } from '../draft/problem-items';
import type { DocumentPreviewData } from '../preview/preview-rows';

/** A node of the bad-behaviour library: a category with its libraries, or a library with its items. */
export interface BehaviourNode extends Pick<LibraryRecord, 'id' | 'name' | 'flags' | 'extends'> {
  children: PickNode[];
}

type Category = BehaviourNode & { children: BehaviourNode[] };

/** The categories that hold something, each with its libraries. */
function getCate({ categories, libraries }: FormTables): Category[] {
  // Works down the tree: nested categories come first among the children, then the libraries whose
  // categoryId is this category. A library takes its targets as children, or an empty list.
  const withLibraries = ({ id, name, flags, children }: LibraryCategoryRecord): Category => {
    const own = libraries
      .filter(({ categoryId }) => sameId(categoryId, id))
      .map((library) => ({ ...library, children: library.targets ?? [] }));
    return { id, name, flags, children: [...(children ?? []).map(withLibraries), ...own] };
  };
  // Type and emptiness are tested at the top level alone; nested categories come along with their
  // parent as they are.
  return categories
    .filter(({ type }) => sameId(type, LibraryCategoryType.BadBehaviour))
    .map(withLibraries)
    .filter(({ children }) => children.length);
}

/**
 * All the given bits must be set: for 4, flags 5 pass (5 & 4 = 4) and flags 3 fail (3 & 4 = 0).
 * Missing flags count as 0.
 */
const isShow = (bits: number, flags: number | null | undefined): boolean => ((flags ?? 0) & bits) === bits;

/** A bad-behaviour finding that is made from the bad-behaviour library, with warning and grade chosen by hand. */
export class DeterminationDraft extends DocumentDraft {
  readonly type = EnforcementDocumentType.BadBehaviour;
  /**
   * Field initialisers run after the base constructor and in written order: this needs tables, and
   * the next two fields need this one.
   */
  readonly categories = getCate(this.tables);
  private readonly firstLibraries: BehaviourNode[] = this.categories[0]?.children ?? [];
  readonly subjects = this.firstLibraries.filter(({ flags }) => isShow(this.type, flags));

  override days?: number | null = 5;
  /** The people of the subject; missing until one is chosen on the form. */
  currentPt?: Party[];
  identity = new Identity();
  selProblem: ItemSelection = { item: [], level: [] };
  againstLaws?: { id?: string; name?: string };
  delScore?: number | null;
  warning?: WarningCard | null;
  /** As it was typed; or 长期, from a stored document. */
  warningTime: Months;
  grade?: number | null;

  /**
   * Joins label and duration: warning 2 with '6' reads 红色警示6个月. A missing warning adds no label.
   */
  get warningText(): string {
    return (WARNING_CARD_LABELS[this.warning ?? ''] ?? '') + typedDuration(this.warningTime);
  }

  get gradeName(): string | undefined {
    return dictionaryLabel(this.tables.dictionary, DictionaryType.DocumentGrade, this.grade);
  }

  /** The first thing that keeps it from being saved. */
  get lack(): string | undefined {
    const { idCode, idName, idNumber } = this.identity;
    // The order of the rows is the order in which the user is told. A row lacks when its value is
    // falsy, so 0 items, an empty text and undefined count alike.
    const needs: [given: unknown, lack: string][] = [
      [this.selProblem.item.length, '未选择问题项'],
      [this.againstLaws, '未选择违法条款'],
      [this.selPartner?.enterpriseName, '未选择工作单位'],
      [idCode, '未填写责任人身份证'],
      [idName, '未填写资格证书名称'],
      [idNumber, '未填写资格证书编号'],
    ];
    return needs.find(([given]) => !given)?.[1];
  }

  /**
   * The members whose enterprise type fits the subject become the people to choose from, and the
   * first is preset; with none the partner is undefined. Items are emptied because they were
   * picked for the former subject.
   */
  chooseSubject(subject: BehaviourNode): void {
    const employer = employerOf(subject.extends);
    this.selUnit = subject;
    this.currentPt = this.tables.members.filter(({ enterpriseType }) => sameId(enterpriseType, employer)).map(personParty);
    this.selPartner = this.currentPt[0];
    this.problemdes = '';
    this.selProblem = { item: [], level: [] };
  }

  /** The row above the items is their clause. */
  chooseItems(selection: ItemSelection): void {
    const [clause] = selection.level;
    this.selProblem = selection;
    this.problemdes = describe(selection.item);
    // The flags of an item are its score here: items with 3 and null give 3 + 0 = 3.
    this.delScore = selection.item.reduce((sum, { flags }) => sum + Number(flags ?? 0), 0);
    // A selection without a level leaves the clause undefined, which lack then reports.
    this.againstLaws = clause && { id: clause.id?.toString(), name: clause.name ?? undefined };
  }

  /**
   * Runs after the base has restored its part, as the fields below replace the subject and
   * partner.
   */
  override restore(stored: EnforcementDocumentRecord): void {
    super.restore(stored);
    // A record without a unit type falls to the first library. The search covers the unfiltered
    // libraries, so a subject that is no longer on offer is still found.
    this.selUnit = this.firstLibraries.find(({ id }) => !stored.unitTypeId || sameId(id, stored.unitTypeId));
    this.selPartner = storedPerson(stored, this.tables.members);
    this.identity = new Identity(stored);
    // Items are looked up under the libraries of every category, not just the first.
    this.selProblem = setPath(
      stored,
      this.categories.flatMap(({ children }) => children),
    );
    this.againstLaws = { id: stored.breachClauseId, name: stored.breachClauseDescription };
    this.delScore = stored.deductScore;
    this.warning = stored.warning;
    // 长期 is kept as it is because it is no number of months; 6个月 is read back to the months that
    // toRecord writes out again.
    this.warningTime = stored.warningTime === LONG_TERM ? LONG_TERM : readDuration(stored.warningTime);
    this.grade = stored.grade;
  }

  /**
   * Later entries win over those of the base record. The work unit is stored by name in orgCode,
   * and an empty duration becomes undefined.
   */
  override toRecord(): EnforcementDocumentRecord {
    return {
      ...super.toRecord(),
      ...this.identity.toFields(),
      orgCode: this.selPartner?.enterpriseName ?? undefined,
      problems: this.problemsOf(this.selProblem),
      breachClauseId: this.againstLaws?.id,
      breachClauseDescription: this.againstLaws?.name,
      deductScore: this.delScore,
      warning: this.warning,
      warningTime: typedDuration(this.warningTime) || undefined,
      grade: this.grade,
    };
  }

  override toPreview(): DocumentPreviewData {
    return { ...super.toPreview(), warningTime: this.warningTime };
  }
}
