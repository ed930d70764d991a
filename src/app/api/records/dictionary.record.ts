import type { Code } from './code-table';

/** An entry of the enterprise's data dictionary: a code of one list with its label. */
export interface DataDictionaryRecord {
  type: DictionaryType | number;
  key: Code;
  value: string;
}

/** The lists of the data dictionary. Several are asked for together by the sum of their numbers. */
export const DictionaryType = {
  ImageProgress: 2,
  EngineeringStatus: 4,
  DelegateType: 8,
  /** 监督类型, offered in documents. */
  SupervisionType: 32,
  WorkerKind: 64,
  Street: 256,
  DocumentGrade: 512,
  WarningLevel: 1024,
  EngineeringType: 2048,
  /** 工程内容 of a state setting. */
  EngineeringContent: 16384,
  /** 提交材料登记 of a state setting. */
  Material: 32768,
  /** Contents of a first supervision. */
  SupervisionContent: 65536,
  SpecialCheck: 67108864,
} as const;
export type DictionaryType = (typeof DictionaryType)[keyof typeof DictionaryType];
