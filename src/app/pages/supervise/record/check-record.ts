import type { Code } from '@api/records/code-table';
import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import type { EnforcementDocumentRecord, EnforcementDocumentType } from '@api/records/document.record';
import type { LibraryCategoryRecord } from '@api/records/library.record';
import type { ProblemRecord } from '@api/records/problem.record';
import type { CheckItemInputRecord, CheckItemType, RoutineRecord } from '@api/records/routine.record';
import { sameId } from '@core/values/same-id';
import { checkItemLabel } from '@offline/check/routine.rules';
import { dictionaryEntries, dictionaryLabel } from '@offline/data-dictionary';

/** What is known of a check. Whatever is still missing reads as empty. */
export interface CheckSource {
  /** The type of its plan. */
  type: number;
  routine?: { [Field in keyof RoutineRecord]?: RoutineRecord[Field] | null } | null;
  /** Those whose `tags` name a group are listed under it. */
  problems?: readonly ProblemRecord[];
  documents?: readonly Pick<EnforcementDocumentRecord, 'type'>[];
  dictionary?: readonly DataDictionaryRecord[];
  /** The categories of the check items. */
  categories?: readonly Pick<LibraryCategoryRecord, 'id' | 'name'>[];
}

/** The record of a check as its sheet reads it. */
export class CheckRecord {
  readonly type: number;
  readonly routine: NonNullable<CheckSource['routine']>;

  constructor(private readonly source: CheckSource) {
    this.type = source.type;
    this.routine = source.routine ?? {};
  }

  getType(key: Code | null | undefined, type: number): string | undefined {
    return dictionaryLabel(this.source.dictionary ?? [], type, key);
  }

  /** The looked-at items of one kind, with the names under which they are shown. */
  filterData(type: CheckItemType): CheckItemInputRecord[] {
    const items = (this.routine.checkItemInputs ?? []).filter((item) => item.type === type);
    return items.map((item) => ({ ...item, checkItemName: checkItemLabel(item, this.source.categories ?? []) }));
  }

  /** A problem whose tags name two groups stands in both. */
  problemFilter(tag: string): ProblemRecord[] {
    return (this.source.problems ?? []).filter(({ tags }) => tags?.includes(tag));
  }

  /** The number of documents of a type; none while the documents are not known. */
  haveLength(type: EnforcementDocumentType): number | undefined {
    return this.source.documents?.filter((document) => document.type === type).length;
  }

  /** Every first supervision looks at all of these. */
  firstContents(): string[] {
    return dictionaryEntries(this.source.dictionary ?? [], DictionaryType.SupervisionContent).map(({ value }) => value);
  }

  /** The kinds of a special check, each in a line; what the inspector wrote about their own stands behind it. */
  specialChecks(): string {
    const lines = (this.routine.supervisorTypes ?? []).map(({ type, extendContent, extendValue }) =>
      sameId(type, 0)
        ? `其他专项检查:${extendContent ?? ''}\n专项检查文件编号：${extendValue ?? ''}`
        : this.getType(type, DictionaryType.SpecialCheck),
    );
    return lines.join('\n');
  }
}
