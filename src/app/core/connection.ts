import { HttpClient, HttpErrorResponse, HttpResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, Observer, catchError, defer, finalize, retry, switchMap, take, tap, throwError, timeout, timer } from 'rxjs';
import { CoreService } from './core.service';
import { withinSession } from './session';

const ATTEMPTS = 3;
const PAUSE = 5000;
const TIMEOUT = 120_000;

export const RequestStatus = { Loading: 0, Success: 1, Error: 2 } as const;
export type RequestStatus = (typeof RequestStatus)[keyof typeof RequestStatus];

/** What a request is told about its own course. */
export interface CallStatus {
  status: RequestStatus;
  data?: unknown;
  arg: unknown;
  id?: unknown;
}

/** The optional last argument of every server operation. */
export interface CallOptions {
  /** false: send at once, without waiting for a sign-in, and never start one. */
  token?: boolean;
  /** Milliseconds for each attempt; 120000 where nothing is said. */
  timeout?: number;
  callback?: (status: CallStatus) => void;
  id?: unknown;
}

export interface RequestOptions {
  method: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';
  headers?: Record<string, string>;
  body?: unknown;
  /** The server may have done it although no answer came, and would do it a second time: it is never repeated here. */
  once?: boolean;
}

export type TextResponse = HttpResponse<string>;

/** Someone who waits for a sign-in: the next value lets them go on. */
export type SignInWaiter = Observer<unknown>;

/**
 * The one HTTP layer: adds the token, waits for a sign-in where there is none, repeats what timed out,
 * signs in again when the server no longer knows the token, and keeps the list of running requests.
 */
@Injectable({ providedIn: 'root' })
export class Connection {
  static token: string | null = null;
  /** Ids of the requests that run at this moment. */
  static readonly loading: string[] = [];

  private readonly http = inject(HttpClient);
  private readonly core = inject(CoreService);

  setToken(token: string | null): void {
    Connection.token = token;
  }

  createHeader(headers: Record<string, string> = {}): { headers: Record<string, string> } {
    return { headers: Connection.token ? { ...headers, Authorization: `Bearer ${Connection.token}` } : { ...headers } };
  }

  request(url: string, options: RequestOptions, call: CallOptions = {}, tips = ''): Observable<TextResponse> {
    const id = CoreService.uuid();
    const end = () => this.end(id, tips);
    const run = defer(() => {
      this.beigin(id, tips);
      return this.whileTimedOut(url, options, call).pipe(
        catchError((error: unknown) =>
          statusOf(error) === 401 && call.token !== false ? this.replay(url, options, call) : throwError(() => error),
        ),
        tap({ next: end, error: end }),
        finalize(end),
        tap({
          next: (data) => call.callback?.({ status: RequestStatus.Success, data, arg: options }),
          error: (error: unknown) => this.tellFailure(error, options, call),
        }),
      );
    });
    if (call.token === false) return run;
    return withinSession(defer(() => (Connection.token ? run : this.wait('auth:token').pipe(switchMap(() => run)))));
  }

  get(url: string, headers: Record<string, string> | null = null, token = true, timeout?: number) {
    return this.request(url, { method: 'GET', headers: headers ?? {} }, { token, timeout });
  }

  post(url: string, body: unknown, headers: Record<string, string> | null = null, token = true, timeout?: number) {
    return this.request(url, { method: 'POST', headers: headers ?? {}, body }, { token, timeout });
  }

  put(url: string, body: unknown, token = true, timeout?: number) {
    return this.request(url, { method: 'PUT', body }, { token, timeout });
  }

  patch(url: string, body: unknown, token = true, timeout?: number) {
    return this.request(url, { method: 'PATCH', body }, { token, timeout });
  }

  delete(url: string, token = true, timeout?: number) {
    return this.request(url, { method: 'DELETE' }, { token, timeout });
  }

  beigin(id: string, tips: string): void {
    Connection.loading.push(id);
    this.tellProgress('begin', tips);
  }

  end(id: string, tips: string): void {
    const index = Connection.loading.indexOf(id);
    if (index < 0) return;
    Connection.loading.splice(index, 1);
    this.tellProgress('complete', tips);
  }

  /** The request with the token of this moment. It leaves each time that the stream is subscribed to. */
  private send(url: string, options: RequestOptions, call: CallOptions): Observable<TextResponse> {
    call.callback?.({ status: RequestStatus.Loading, arg: options, id: call.id });
    const request = { body: options.body, ...this.createHeader(options.headers), observe: 'response', responseType: 'text' } as const;
    return this.http.request(options.method, url, request).pipe(timeout(call.timeout || TIMEOUT));
  }

  /** Only an attempt without any answer is repeated; an error answer, or no connection at all, is final. */
  private whileTimedOut(url: string, options: RequestOptions, call: CallOptions): Observable<TextResponse> {
    return this.send(url, options, call).pipe(
      retry({
        count: ATTEMPTS - 1,
        delay: (error, made) => {
          if (options.once || statusOf(error) !== null) return throwError(() => error);
          this.core.events.emit('error:request:timeout', { message: `第${made}次请求超时，5秒后重试……` });
          return timer(PAUSE);
        },
      }),
    );
  }

  /** Signs in again and sends the request once more. Only a second 401 opens the sign-in page. */
  private replay(url: string, options: RequestOptions, call: CallOptions): Observable<TextResponse> {
    return this.wait('auth:autologin').pipe(
      switchMap(() => this.send(url, options, call)),
      catchError((error: unknown) => {
        if (statusOf(error) === 401) this.core.events.emit('auth:autologin', null);
        return throwError(() => error);
      }),
    );
  }

  private wait(event: 'auth:token' | 'auth:autologin'): Observable<unknown> {
    return new Observable((waiter) => this.core.events.emit(event, waiter)).pipe(take(1));
  }

  private tellFailure(error: unknown, arg: RequestOptions, call: CallOptions): void {
    const status = statusOf(error);
    if (!status || status === 401) return;
    this.core.events.emit('error:httpStatus', readJson((error as HttpErrorResponse).error));
    call.callback?.({ status: RequestStatus.Error, data: error, arg });
  }

  private tellProgress(action: 'begin' | 'complete', tips: string): void {
    this.core.events.emit('loading:http:progress', { len: Connection.loading.length, action, tips });
  }
}

/** The HTTP status of a failure: 0 without a connection, null where no answer came in time. */
export function statusOf(error: unknown): number | null {
  return error instanceof HttpErrorResponse ? error.status : null;
}

/** A body as data; null where it is empty or not JSON. */
export function readJson(text: unknown): unknown {
  if (typeof text !== 'string' || !text) return null;
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}
