import { BUILT_IN_CONFIGURATION } from './built-in-configuration';

/** Configuration by colon-separated keys: the built-in values, overlaid once by those of the deployment. */
export class ConfigStore {
  private readonly config: Record<string, unknown> = { ...BUILT_IN_CONFIGURATION };

  /** A missing or false value yields to the fallback, but only to one that is itself not false. */
  get<T = unknown>(key: string, fallback?: T): T {
    return (this.config[key] || fallback || this.config[key]) as T;
  }

  set(values: Record<string, unknown>): void {
    Object.assign(this.config, values);
  }
}
