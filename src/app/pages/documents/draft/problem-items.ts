import { DictionaryType } from '@api/records/dictionary.record';
import { type EnforcementDocumentRecord, WarningCard, deductionsOf } from '@api/records/document.record';
import { LibraryCategoryType, type TargetRecord } from '@api/records/library.record';
import { sameId } from '@core/values/same-id';
import { dictionaryEntries } from '@offline/data-dictionary';
import type { PickNode } from '@shared/pickers';
import { writeDuration } from '../document-texts';
import type { FormTables } from './form-tables';

/** A clause with the problem items that breach it. */
export interface Clause {
  id: string;
  name: string;
  children: TargetRecord[];
}

/** An item of a selection. Of one that a stored document names, only the id may be known. */
export type ChosenItem = Pick<TargetRecord, 'id'> & Partial<TargetRecord>;

export interface ItemSelection {
  item: ChosenItem[];
  level: PickNode[];
}

/** What a document takes from its problem item. */
export const ITEM_FIELDS = [
  'warning',
  'warningTime',
  'deductScore',
  'grade',
  'breachClauseId',
  'breachClauseDescription',
  'singleGroup',
  'screStandard',
  'provinceSysCode',
  'citySysCode',
  'districtSysCode',
  'provinceSysdeduct',
  'citySysdeduct',
  'districtSysdeduct',
  'termValidity',
  'districtTermValidity',
] as const;
export type ItemFields = Pick<EnforcementDocumentRecord, (typeof ITEM_FIELDS)[number]>;

const CARD_MARKS: Readonly<Record<number, string | undefined>> = { [WarningCard.Red]: '红牌', [WarningCard.Yellow]: '黄牌' };

function clauseLibraries({ libraries }: Pick<FormTables, 'libraries'>) {
  return libraries.filter(({ type }) => sameId(type, LibraryCategoryType.BreachClause));
}

/** The clauses that have items, each with all of them. */
export function getCate(tables: Pick<FormTables, 'libraries' | 'ships'>): Clause[] {
  const clauses = new Map(clauseLibraries(tables).map(({ id, name }): [string, Clause] => [String(id), { id, name, children: [] }]));
  for (const { libraryId, target } of tables.ships) if (target) clauses.get(String(libraryId))?.children.push(target);
  return [...clauses.values()].filter(({ children }) => children.length);
}

/** The clauses and items that a document of this type may cite against this subject. Each item tells what it entails. */
export function offeredClauses(clauses: readonly Clause[], type: number, subjectId: string): Clause[] {
  const suits = ({ formula, tags }: TargetRecord) => (Number(formula) & type) === type && (!tags || tags.includes(subjectId));
  return clauses
    .map((clause) => ({ ...clause, children: clause.children.filter(suits).map((item) => ({ ...item, remark: remarkOf(item) })) }))
    .filter(({ children }) => children.length);
}

function remarkOf(item: TargetRecord): string {
  const { provinceSysdeduct, citySysdeduct, districtSysdeduct } = deductionsOf(item);
  return [
    CARD_MARKS[item.calculatePoints ?? 0],
    provinceSysdeduct && `省扣分：${provinceSysdeduct}`,
    citySysdeduct && `市扣分：${citySysdeduct}`,
    districtSysdeduct && `区扣分：${districtSysdeduct}`,
  ]
    .filter(Boolean)
    .join(',');
}

export function describe(items: readonly ChosenItem[]): string {
  return `${items.map(({ name }) => name).join(',')}+${items.map(({ extend }) => extend).join(',')}`;
}

/** The library keeps what documents need in fields that are named for measurements. */
export function itemFields(item: ChosenItem, tables: Pick<FormTables, 'libraries' | 'ships' | 'dictionary'>): ItemFields {
  const links = tables.ships.filter(({ targetId }) => sameId(targetId, item.id));
  const clauses = clauseLibraries(tables).filter(({ id }) => links.some(({ libraryId }) => sameId(libraryId, id)));
  const grade = dictionaryEntries(tables.dictionary, DictionaryType.DocumentGrade).find(({ key }) => sameId(key, item.options));
  return {
    warning: item.calculatePoints as WarningCard | null | undefined,
    warningTime: writeDuration(item.weights),
    deductScore: item.flags,
    grade: grade && Number(grade.key),
    breachClauseId: clauses.map(({ id }) => id).join(','),
    breachClauseDescription: clauses.map(({ name }) => name).join(','),
    ...passedOn(item),
    ...deductionsOf(item),
  };
}

/** What no page shows, and the server gets as the library has it now. */
export function passedOn({ singleGroup, controlValue }: ChosenItem): ItemFields {
  return { singleGroup, screStandard: controlValue };
}

/** The items of a stored document, with the libraries that hold the first one. */
export function setPath({ problems }: EnforcementDocumentRecord, libraries: readonly PickNode[]): ItemSelection {
  const item = (problems ?? []).map(({ problemId }) => ({ id: problemId }));
  return { item, level: item.length ? libraries.filter(({ children }) => children?.some(({ id }) => sameId(id, item[0].id))) : [] };
}
