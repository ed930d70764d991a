import { Injectable, Injector, inject, runInInjectionContext } from '@angular/core';
import { Observable, from, map, of, tap } from 'rxjs';
import type { DeviceFiles } from '@platform/device-files';
import type { ConfigStore } from './config-store';
import { math } from './values/decimal';
import { EventBus } from './event-bus';
import type { NetworkService } from './network.service';
import type { TableRestClient } from './table-rest-client';

/** The signed-in user in short. */
export interface SessionUser {
  id: number;
  name: string;
  enterprise: { id: string; name: string; mid: string; type: number };
}

/** The scripts that ship packed inside the application; nothing else is ever run. */
const PACKED_SCRIPTS: readonly string[] = ['shared/res.pbf', 'assets/res.pbf', 'assets/maplibre-gl.js'];

/** The one holder of the installation's settings, and the small helpers that everything uses. */
@Injectable({ providedIn: 'root' })
export class CoreService {
  /** Base address of the server. Empty means the address that the application itself came from. */
  static api = '';
  /** Base address of the file server, from which documents are shown. Empty as for `api`. */
  static file = '';
  /** Base address of the REST server. */
  static nApi = '';
  /** Address of the hot-update server. */
  static update = '';
  static version = '1.0.0';
  static identity = 'morvagroup';
  static enterpriseId = 'TALVIK';
  static homeTitle = '首页';
  /** The rows of the local tables that are in memory, by table key. */
  static cache = new Map<string, object[] | null>();
  static config: ConfigStore;
  static readonly events = new EventBus();
  static user: SessionUser | null = null;
  static mobile = false;
  static File: DeviceFiles;
  static Storage: Storage;
  static network: NetworkService | null = null;
  static uuidIndex = 0;

  static readonly math = math;

  readonly events = inject(EventBus);
  private readonly injector = inject(Injector);
  private readonly loadedScripts = new Set<string>();

  /** An id made on this device: a running number from 0 to 19, "-", and 32 hexadecimal digits of time and chance. */
  static uuid(): string {
    let time = Date.now() + performance.now();
    const digits = 'xxxxxxxxxxxx4xxxyxxxxxxxxxxxxxxx'.replace(/[xy]/g, (place) => {
      const digit = Math.floor((time + Math.random() * 16) % 16);
      time = Math.floor(time / 16);
      return (place === 'x' ? digit : (digit & 3) | 8).toString(16);
    });
    return `${CoreService.uuidIndex++ % 20}-${digits}`;
  }

  /** Compact JSON that never fails on a cycle: an object is written at its first place only. */
  static stringify(value: unknown): string {
    const written = new Set<unknown>();
    return JSON.stringify(value, (_, part: unknown) => {
      if (typeof part !== 'object' || part === null || Array.isArray(part)) return part;
      if (written.has(part)) return undefined;
      written.add(part);
      return part;
    });
  }

  /** A deep copy of plain data; an object that stands inside itself does so in the copy too. */
  static copy<T>(value: T, deep = true): T {
    return deep ? copyDeep(value, [], []) : value;
  }

  /** A failure handler for outcomes that no one waits for. */
  static error(callback?: (error: unknown) => void): (error: unknown) => void {
    return (error) => {
      callback?.(error);
      CoreService.events.emit('error:unknow', error);
    };
  }

  /** A success handler for outcomes that no one waits for. */
  static readonly ok = (): void => undefined;

  /** The query key `projectId` of the page's own address. */
  static getSearch(): string | null {
    return new URLSearchParams(location.search).get('projectId');
  }

  uuid(): string {
    return CoreService.uuid();
  }

  /** Reads a file of the application itself, by its path relative to the start page. */
  request(path: string, ok: (bytes: Uint8Array) => void, fail: (error: unknown) => void = CoreService.error()): void {
    this.read(path).then(ok, fail);
  }

  /** Loads and runs a script that ships with the application, once a run. */
  require(path: string, packed = true): Observable<true> {
    if (this.loadedScripts.has(path)) return of(true);
    return from(this.load(path, packed)).pipe(
      tap(() => this.loadedScripts.add(path)),
      map(() => true),
    );
  }

  /** A client of one resource of the server, with a local table for what it reads. */
  async create(): Promise<TableRestClient> {
    const { TableRestClient } = await import('./table-rest-client');
    const client = runInInjectionContext(this.injector, () => new TableRestClient());
    CoreService.network = client.networkInfo;
    return client;
  }

  private async load(path: string, packed: boolean): Promise<void> {
    if (!PACKED_SCRIPTS.includes(path)) throw new Error(`${path} is not a script of this application`);
    const bytes = await this.read(path);
    const { runScript, unpackScript } = await import('./packed-resource');
    await runScript(packed ? unpackScript(bytes) : new TextDecoder().decode(bytes));
  }

  private async read(path: string): Promise<Uint8Array> {
    const address = new URL(path, document.baseURI);
    if (address.origin !== location.origin) throw new Error(`${path} lies outside this application`);
    const response = await fetch(address);
    if (response.status !== 200) throw new Error(`${path}: ${response.status}`);
    return new Uint8Array(await response.arrayBuffer());
  }
}

/** `around` and `copies`: the objects in which the value stands, and their copies. */
function copyDeep<T>(value: T, around: unknown[], copies: unknown[]): T {
  if (typeof value !== 'object' || value === null) return value;
  if (value instanceof Date) return new Date(value) as T;
  const known = around.indexOf(value);
  if (known >= 0) return copies[known] as T;
  const copy = (Array.isArray(value) ? value.slice() : plainObject(value)) as any;
  around.push(value);
  copies.push(copy);
  if (Array.isArray(copy)) copy.forEach((part, index) => (copy[index] = copyDeep(part, around, copies)));
  else for (const key in copy) if (typeof copy[key] === 'object') copy[key] = copyDeep(copy[key], around, copies);
  around.pop();
  copies.pop();
  return copy;
}

/** Objects of a class lose it, but not what they inherit. */
function plainObject(value: object): object {
  if (Object.getPrototypeOf(value) === Object.prototype) return { ...value };
  const copy: Record<string, unknown> = {};
  for (const key in value) copy[key] = (value as Record<string, unknown>)[key];
  return copy;
}
