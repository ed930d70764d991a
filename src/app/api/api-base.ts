import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { CallOptions, Connection, RequestOptions, TextResponse, readJson } from '@core/connection';
import { CoreService } from '@core/core.service';
import { isGatewayPage } from '@platform/gateway-page';

/** Where most areas of the server begin. */
export const ENTERPRISE = '/api/v2/enterprise/{enterpriseId}';

/** A value in the path of an operation. A missing one is an error of the caller and is told as such. */
export type PathValue = string | number | null | undefined;
/** A filter of an operation. A missing one or null is left out; "", 0 and false are sent. */
export type QueryValue = string | number | boolean | null | undefined;

interface Operation {
  /** In the order of the method's arguments, in which they are checked. */
  path?: Record<string, PathValue>;
  query?: Record<string, QueryValue>;
  /** Present on operations that send JSON; null sends an empty body. */
  body?: unknown;
  /** Present on operations that send a form instead. */
  form?: Record<string, QueryValue>;
  /** For what the server would do anew each time, such as a record that gets its id there. After a failure, look whether it was done. */
  once?: boolean;
  /** What the user would call this request. */
  label?: string;
  options?: CallOptions;
}

/** The steps that every server operation shares. */
@Injectable()
export abstract class ApiBase {
  static readonly pathEx = /\{(\w+)\}/g;

  protected readonly talvik = inject(CoreService);
  protected readonly connection = inject(Connection);
  /** Written out, because the build shortens the names of classes. */
  protected abstract readonly className: string;

  setToken(token: string | null): void {
    this.connection.setToken(token);
  }

  getDefaultHeaders(): Record<string, string> {
    return { 'Content-Type': 'application/json' };
  }

  checkParam(operation: string, parameter: string, value: unknown): void {
    if (value === null || value === undefined) throw new Error(`当请求${operation}参数时${parameter}为null或undefined`);
  }

  /** Fills the placeholders of a path. Every value stays inside its own segment. */
  format(path: string, values?: Record<string, PathValue>): string {
    if (!values) return path;
    return path.replace(ApiBase.pathEx, (_, name: string) => {
      const text = String(values[name]);
      if (text === '.' || text === '..') throw new Error(`${text} is no value for ${name} in ${path}`);
      return encodeURIComponent(text);
    });
  }

  url(path: string, values?: Record<string, PathValue>): string {
    return (CoreService.nApi || CoreService.api) + this.format(path, values);
  }

  /** Hands a request to the connection, through the hook that may hold it back until the network is ready. */
  request(url: string, options: RequestOptions, call?: CallOptions, tips?: string): Observable<TextResponse> {
    const request = this.connection.request(url, options, call, tips);
    const hook = CoreService.config.get<((request: Observable<TextResponse>) => Observable<TextResponse>) | undefined>('network:request');
    return hook ? hook(request) : request;
  }

  protected call<T>(name: string, method: RequestOptions['method'], path: string, operation: Operation = {}): Observable<T> {
    for (const [parameter, value] of Object.entries(operation.path ?? {})) this.checkParam(`${this.className}.${name}`, parameter, value);
    const query = encodeFields(operation.query);
    const url = this.url(path, operation.path) + (query && `?${query}`);
    const options: RequestOptions = { method, headers: this.getDefaultHeaders(), once: operation.once };
    if (operation.form) {
      options.headers = { 'Content-Type': 'application/x-www-form-urlencoded' };
      options.body = encodeFields(operation.form);
    } else if ('body' in operation) {
      options.body = operation.body === null || operation.body === undefined ? '' : JSON.stringify(operation.body);
    }
    return this.request(url, options, operation.options, operation.label).pipe(map((response) => this.read<T>(response)));
  }

  /** An empty answer is null, whatever type the server gives it. */
  private read<T>(response: TextResponse): T {
    if (response.body && isGatewayPage(response.headers.get('Content-Type'))) {
      throw new HttpErrorResponse({
        ...response,
        url: response.url ?? undefined,
        error: response.body,
        statusText: 'Not an answer of the server',
      });
    }
    return readJson(response.body) as T;
  }
}

function encodeFields(fields: Record<string, QueryValue> = {}): string {
  return Object.entries(fields)
    .filter(([, value]) => value !== null && value !== undefined)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`)
    .join('&');
}
