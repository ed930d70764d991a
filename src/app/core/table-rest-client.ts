/*
 * Turns calls on one server resource into requests through `Connection` and reads the JSON of the
 * answers. Addresses are made of the host, `uri`, filled placeholders and a query. What `get`,
 * `query`, `queryPath` and `pagedQuery` read also goes into `local`, provided that it has a table
 * name. `uri` and `isFile` must be set before a call, because the address is built when the method
 * is called, not when its result is subscribed to.
 */
import { inject } from '@angular/core';
import { Observable, map, switchMap, tap } from 'rxjs';
import { Connection, TextResponse, readJson } from './connection';
import { CoreService } from './core.service';
import { EventBus } from './event-bus';
import { DelayedStore } from './local/local-store';
import { NetworkService } from './network.service';

type Fields = Record<string, unknown>;

/** Uploads may carry a whole table. */
const UPLOAD_TIMEOUT = 90_000;

/**
 * A client of one resource of the server. Where its local table has a name, the table keeps what the client reads.
 * Made by `CoreService.create`.
 */
export class TableRestClient<T extends object = any> {
  readonly connection = inject(Connection);
  readonly events = inject(EventBus);
  readonly networkInfo = inject(NetworkService);
  /**
   * The g flag lets `replace` fill every placeholder. With `test` or `exec` this shared object
   * would carry its `lastIndex` from one call to the next.
   */
  readonly pathEx = /\{(\w+)\}/g;
  readonly host = CoreService.api;
  readonly fileHost = CoreService.file;
  readonly local = new DelayedStore<T>();
  /** true: the resource lies on the file server. */
  isFile = false;
  /** Path of the resource. */
  uri = '';

  setToken(token: string | null): void {
    this.connection.setToken(token);
  }

  /** Fills the placeholders of a path. */
  format(path: string, values?: Fields): string {
    return path.replace(this.pathEx, (placeholder, name: string) => {
      const value = values?.[name];
      // 0 and the empty text count as missing too. The error is thrown at the caller directly,
      // before there is an Observable that could carry it.
      if (!value) throw new Error(`${path} value ${placeholder} not found in  ${CoreService.stringify(values)}`);
      return encodeURIComponent(String(value));
    });
  }

  params(query: Fields): string {
    // null is an object for `typeof`, but the filter below drops it first: { a: 1, b: null, c: 'x
    // y' } gives a=1&c=x%20y.
    const text = (value: unknown) => (typeof value === 'object' ? CoreService.stringify(value) : String(value));
    return Object.entries(query)
      .filter(([, value]) => value !== null && value !== undefined)
      .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(text(value))}`)
      .join('&');
  }

  /** A path lies below the resource, unless it begins with "~". */
  url(path: string, query?: Fields, values?: Fields): string {
    // With `uri` "/plans/{planId}", path "/7" and planId 3 this is "/plans/3/7". An id is encoded
    // before it gets here, so braces in it can't pass for a placeholder.
    const whole = this.format(path.startsWith('~') ? path.slice(1) : this.uri + path, values);
    const search = query ? (whole.includes('?') ? '&' : '?') + this.params(query) : '';
    return (this.isFile ? this.fileHost : this.host) + whole + search;
  }

  get(id: string | number, query?: Fields, values?: Fields): Observable<T> {
    return this.connection.get(this.url(`/${encodeURIComponent(id)}`, query, values)).pipe(
      map(jsonOf<T>),
      tap((row) => this.keep(() => this.local.addOrUpdate(row))),
    );
  }

  request(address: string, timeout?: number): Observable<TextResponse> {
    return this.connection.get(address, null, true, timeout);
  }

  post(body: unknown, query?: Fields, values?: Fields, timeout?: number): Observable<any> {
    // An empty body is handed on as it is and not parsed.
    return this.connection
      .post(this.url('', query, values), body, null, true, timeout)
      .pipe(map((response) => (response.body ? jsonOf(response) : response.body)));
  }

  put(id: string | number, body: unknown, values?: Fields): Observable<any> {
    const address = this.url(`/${encodeURIComponent(id)}`, undefined, values);
    // Where the body parses to null or undefined, the caller gets the whole response instead.
    return this.connection.put(address, body).pipe(map((response) => jsonOf(response) ?? response));
  }

  patch(id: string | number, body: unknown, values?: Fields): Observable<any> {
    return this.connection.patch(this.url(`/${encodeURIComponent(id)}`, undefined, values), body).pipe(map(jsonOf));
  }

  delete(id: string | number, query?: Fields): Observable<TextResponse> {
    return this.connection.delete(this.url(`/${encodeURIComponent(id)}`, query));
  }

  query(query?: Fields, values?: Fields, timeout?: number): Observable<T[]> {
    return this.list('', query, values, timeout);
  }

  queryPath(path: string, query?: Fields, values?: Fields): Observable<T[]> {
    return this.list(path, query, values);
  }

  /** One page of the rows with the number of all. */
  pagedQuery(query?: Fields, values?: Fields, timeout?: number): Observable<{ items: T[]; total?: number }> {
    return this.request(this.url('', query, values), timeout).pipe(
      map((response) => {
        // The server answers in two forms: an object with `items` passes unchanged, a bare list
        // takes its total from the header. Without that header the total is NaN, not undefined.
        const body = jsonOf<any>(response);
        return body?.items ? body : { items: body, total: parseInt(response.headers.get('x-total-count') ?? '', 10) };
      }),
      tap(({ items }) => this.keep(() => this.local.append(items))),
    );
  }

  /** Sends all rows of the local table. */
  doUpload(address: string): Observable<TextResponse> {
    // `address` is used as given: neither host nor `uri` is put in front.
    return this.local.findAll().pipe(switchMap((rows) => this.connection.post(address, rows, null, true, UPLOAD_TIMEOUT)));
  }

  doClearLocal(): void {
    this.local.clear();
  }

  private list(path: string, query?: Fields, values?: Fields, timeout?: number): Observable<T[]> {
    return this.request(this.url(path, query, values), timeout).pipe(
      map(jsonOf<T[]>),
      tap((rows) => this.keep(() => this.local.append(rows))),
    );
  }

  private keep(change: () => Observable<unknown>): void {
    // `change` is a function so that the store isn't touched without a table name. The write has
    // its own subscription: readers don't wait for it, and its failure goes to the error handler
    // instead of to them.
    if (this.local.settings.table) change().subscribe({ error: CoreService.error() });
  }
}

const jsonOf = <T>(response: TextResponse): T => readJson(response.body) as T;
