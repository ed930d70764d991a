import { CoreService } from '../core.service';

/** What a failed request carries along and nobody may read over the user's shoulder. */
const SECRET = /authorization|password|token|^headers$|^body$/i;
const BEARER = /Bearer [\w.~+/=-]+/g;

/** An error as text for the user and for the log: without headers, bodies, passwords and tokens. */
export function errorText(error: unknown): string {
  if (typeof error !== 'object' || error === null) return String(error).replace(BEARER, 'Bearer …');
  const record = fieldsOf(error);
  if (record['error'] instanceof Error) record['error'] = fieldsOf(record['error']);
  const visible: unknown = JSON.parse(CoreService.stringify(record), (key, value: unknown) => (SECRET.test(key) ? undefined : value));
  return JSON.stringify(visible).replace(BEARER, 'Bearer …');
}

/** The message of an error is no field that JSON would write. */
function fieldsOf(error: object): Record<string, unknown> {
  return error instanceof Error ? { ...error, name: error.name, message: error.message } : { ...error };
}
