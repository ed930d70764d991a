/** A message of the push service. */
export interface MessageRecord {
  id: string;
  title: string;
  content: string;
  creationTime: string;
  checked: boolean;
  /** Bit 32: shown greyed out. */
  status?: number;
  extrasContent?: { ProblemLevel?: string; BatchType?: string | number; [key: string]: unknown } | null;
}
