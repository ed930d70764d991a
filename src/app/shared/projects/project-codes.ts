import { Pipe, PipeTransform } from '@angular/core';
import type { Labels } from '@api/records/code-table';
import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import {
  DELEGATE_TYPE_LABELS,
  ENGINEERING_STATUS_LABELS,
  ENGINEERING_TYPE_LABELS,
  IMAGE_PROGRESS_LABELS,
  PROJECT_GRADE_LABELS,
} from '@api/records/project.record';
import { CoreService } from '@core/core.service';
import { dictionaryLabel } from '@offline/data-dictionary';

/** The grade is the one list of codes that the data dictionary lacks; the others have their number there. */
export const PROJECT_GRADE = 1;

/** How records write the codes of a list. A code that comes in the other form has no label. */
type Form = 'number' | 'string' | 'any';

interface CodeList {
  label: (code: string) => string | undefined;
  form: Form;
  strictForm: Form;
}

const LISTS: Readonly<Record<number, CodeList | undefined>> = {
  [PROJECT_GRADE]: { label: fixed(PROJECT_GRADE_LABELS), form: 'any', strictForm: 'number' },
  [DictionaryType.ImageProgress]: { label: fixed(IMAGE_PROGRESS_LABELS), form: 'string', strictForm: 'string' },
  [DictionaryType.EngineeringStatus]: { label: fixed(ENGINEERING_STATUS_LABELS), form: 'number', strictForm: 'number' },
  [DictionaryType.DelegateType]: {
    label: (code) => (code === '4' ? installed(DictionaryType.DelegateType, code) : fixed(DELEGATE_TYPE_LABELS)(code)),
    form: 'number',
    strictForm: 'number',
  },
  [DictionaryType.Street]: {
    label: (code) => (STREETS.includes(code) ? installed(DictionaryType.Street, code) : undefined),
    form: 'string',
    strictForm: 'string',
  },
  [DictionaryType.EngineeringType]: { label: fixed(ENGINEERING_TYPE_LABELS), form: 'any', strictForm: 'number' },
};

/** One bit for each of the sixteen sub-districts. */
const STREETS = Array.from({ length: 16 }, (_, bit) => String(2 ** bit));

function fixed(labels: Labels): CodeList['label'] {
  return (code) => (Object.hasOwn(labels, code) ? labels[code] : undefined);
}

/** Words that belong to the installation stand in its data dictionary, as far as a downloaded plan has brought it along. */
function installed(type: number, code: string): string | undefined {
  const dictionary = CoreService.cache.get('dataDictionary') as DataDictionaryRecord[] | null | undefined;
  return dictionaryLabel(dictionary ?? [], type, code) || undefined;
}

export function projectCodeLabel(value: unknown, category: number, strict = false): string | undefined {
  const list = LISTS[category];
  if (!list || (typeof value !== 'number' && typeof value !== 'string')) return undefined;
  const form = strict ? list.strictForm : list.form;
  return form === 'any' || form === typeof value ? list.label(String(value)) : undefined;
}

/** The words for a code of a project: its grade, progress, state, kind of commission, street or type. */
@Pipe({ name: 'projectCode' })
export class ProjectCodePipe implements PipeTransform {
  transform(value: unknown, category: number): string | undefined {
    return projectCodeLabel(value, category);
  }
}

/** The same for records that write grade and type as numbers only. */
@Pipe({ name: 'projectCodeStrict' })
export class ProjectCodeStrictPipe implements PipeTransform {
  transform(value: unknown, category: number): string | undefined {
    return projectCodeLabel(value, category, true);
  }
}
