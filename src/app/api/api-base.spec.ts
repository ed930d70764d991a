/*
 * Checks what the API clients send and what they make of an answer, with Angular's testing backend
 * in place of the network. The tables hold calls as closures, because `api` is set only in
 * `beforeEach`, after the tables are built. Cases go through the registry into `ApiBase.call` and
 * `Connection`, and the recorded request is then compared or answered by hand. The host, the token
 * and the configuration are static fields shared by the clients, so they are set before every
 * test.
 */
import { HttpErrorResponse, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { ConfigStore } from '@core/config-store';
import { Connection } from '@core/connection';
import { CoreService } from '@core/core.service';
import { ApiRegistry } from './api-registry';
import type { DocumentDownloadLogRecord } from './records/document.record';
import type { PlanRecord } from './records/plan.record';

/**
 * The common prefix with its placeholder filled, so the cases that use it pass 'E' as enterprise
 * id.
 */
const E = '/api/v2/enterprise/E';
const JSON_TYPE = 'application/json';
const FORM_TYPE = 'application/x-www-form-urlencoded';

describe('the requests of the clients', () => {
  let api: ApiRegistry;
  let server: HttpTestingController;

  beforeEach(() => {
    // The order counts: `provideHttpClientTesting` replaces the backend that `provideHttpClient`
    // registers, so it has to come second.
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    // `ApiBase.request` looks up the hook 'network:request' in this static store at every call, so
    // a store must exist before a client is used.
    CoreService.config = new ConfigStore();
    // `ApiBase.url` prefers `nApi` to `CoreService.api`, so this host stands before every path in
    // the tests.
    CoreService.nApi = 'https://station';
    Connection.token = 'T';
    api = TestBed.inject(ApiRegistry);
    server = TestBed.inject(HttpTestingController);
  });

  afterEach(() => {
    // Fails the test if a request is still open that no expectation has claimed, such as an
    // unexpected second one.
    server.verify();
    // The token is static and outlives the TestBed, so it would otherwise reach the next test.
    Connection.token = null;
  });

  // The request is written as method, space and path without the host. A body of null means that
  // none was given, while '' is an empty body that was sent on purpose. The type is named only
  // where it isn't JSON.
  const requests: [about: string, call: () => Observable<unknown>, request: string, body: unknown, type?: string][] = [
    [
      'leaves null filters out and keeps the order of the others',
      () => api.businessPlan.getPlan('E', null, null, 1, 2, null, 50, 0),
      `GET ${E}/Business/Plan?PlanType=1&Status=2&Limit=50&Skip=0`,
      null,
    ],
    [
      'sends empty texts and false',
      () => api.businessPlan.getRoutines('E', '', null, false),
      `GET ${E}/Business/Plan/list?RegionId=&IsFliterFinishPlan=false`,
      null,
    ],
    ['keeps a strange id inside its own place', () => api.files.get('a/b?c#d'), 'GET /api/v2/files/a%2Fb%3Fc%23d', null],
    [
      'takes some path values in another order than the path',
      () => api.drawings.put('id', 'drawing', { a: 1 }),
      'POST /api/v2/drawings/drawing/geomertries/id',
      '{"a":1}',
    ],
    ['sends an empty body for a missing record', () => api.regions.put('E', 'R', null), `POST ${E}/regions/R`, ''],
    [
      'joins a body with a filter',
      () => api.businessPlan.postDocument('E', [], true),
      `POST ${E}/Business/Plan/Document?isFinish=true`,
      '[]',
    ],
    [
      'posts without a body',
      () => api.businessPlan.copyPlan('E', 'P', 'A,B'),
      `POST ${E}/Business/Plan/copyPlan/planId/P/engineeringId/A%2CB`,
      null,
    ],
    ['patches without a body', () => api.push.checkAllMessage(), 'PATCH /api/v2/push/Message/CheckAll', null],
    [
      'deletes with a body',
      () => api.push.deleteSceneMessage({ start: new Date(0), end: new Date(1) }),
      'DELETE /api/v2/push/Message/Scene',
      '{"start":"1970-01-01T00:00:00.000Z","end":"1970-01-01T00:00:00.001Z"}',
    ],
    [
      'relays an address as one value',
      () => api.redirect.apiV2EnterpriseByEnterpriseIdRedirectGet('E', 'a?b=1&c=2'),
      `GET ${E}/redirect?redirectUrl=a%3Fb%3D1%26c%3D2`,
      null,
    ],
    [
      'signs in with a form',
      () => api.security.token('a+/=', '密', 'rsaup', null, null),
      'POST /api/v2/token',
      'username=a%2B%2F%3D&password=%E5%AF%86&grant_type=rsaup',
      FORM_TYPE,
    ],
    [
      'publishes with a form beside the query',
      () => api.files.publish('x y', 'lg'),
      'POST /api/v2/files/Publish?userName=lg',
      'ZIP%E5%8E%8B%E7%BC%A9%E5%8C%85=x%20y',
      FORM_TYPE,
    ],
  ];

  it.each(requests)('%s', (_about, call, expected, body, type = JSON_TYPE) => {
    // The request goes out on subscription; the returned observable alone sends nothing.
    call().subscribe();
    // Matches whatever was sent, but throws unless it was exactly one request.
    const { request } = server.expectOne(() => true);
    expect(`${request.method} ${request.urlWithParams}`).toBe(expected.replace(' ', ' https://station'));
    // Bodies are compared as text, so the order of keys and the escaping count, and null differs
    // from ''.
    expect(request.body).toBe(body);
    expect(request.headers.get('Content-Type')).toBe(type);
    expect(request.headers.get('Authorization')).toBe('Bearer T');
  });

  // With both arguments missing, the message names the one listed first in the `path` object of
  // the operation, since `call` checks the entries in that order.
  it.each([
    [
      'the first argument',
      () => api.routineSupervision.getEngState(null, null),
      '当请求RoutineSupervisionApi.getEngState参数时enterpriseId为null或undefined',
    ],
    [
      'in the order of the arguments, not of the path',
      () => api.permission.getRoles(null, null),
      '当请求PermissionApi.getRoles参数时id为null或undefined',
    ],
    ['a file to publish', () => api.files.publish(null), '当请求FilesApi.publish参数时zIP压缩包为null或undefined'],
    ['an id that would climb to another operation', () => api.files._delete('..'), '.. is no value for id in /api/v2/files/{id}'],
  ])('refuses at once to go without %s', (_about, call, message) => {
    // Nobody subscribes here: the error has to come out of the call itself, before there is an
    // observable. A string given to `toThrow` need only be part of the message.
    expect(call).toThrow(message);
  });

  // Without an id this stands for a new record, which is to be sent once; `kept` has an id and may
  // be repeated, unless `postWorkFlow` is set to 1 as well.
  const task = { projectId: 'P', engineeringId: 'E', status: 1 } as const;
  const kept = { ...task, id: 'T' };

  it.each<[about: string, attempts: number, call: () => Observable<unknown>]>([
    ['a new disclosure', 1, () => api.routineSupervision.postSupervisionDisclosure('E', task)],
    ['a saved disclosure', 3, () => api.routineSupervision.postSupervisionDisclosure('E', kept)],
    ['a new state setting', 1, () => api.routineSupervision.postEngStateSetting('E', task)],
    ['a saved state setting', 3, () => api.routineSupervision.postEngStateSetting('E', kept)],
    ['the hand-off of a state setting', 1, () => api.routineSupervision.putEngState('E', 'T', { ...kept, postWorkFlow: 1 })],
    ['a new evaluation', 1, () => api.routineSupervision.postStandardizationEvaluation('E', task)],
    ['a saved evaluation', 3, () => api.routineSupervision.patchStandardizationEvaluation('E', 'T', kept)],
    ['a handed over one', 1, () => api.routineSupervision.patchStandardizationEvaluation('E', 'T', { ...kept, postWorkFlow: 1 })],
    ['copies of a plan', 1, () => api.businessPlan.copyPlan('E', 'P', 'A')],
    ['an entry in the log of downloads', 1, () => api.businessPlan.addDocumentDownloadLog('E', 'D', {} as DocumentDownloadLogRecord)],
    ['a new plan, which has its id from here', 3, () => api.businessPlan.postPlan('E', {} as PlanRecord)],
  ])('where no answer comes, the attempts for %s are %i', (_about, attempts, call) => {
    // Must come before the subscription, so that the timers started by the request are the fake
    // ones.
    vi.useFakeTimers();
    const error = vi.fn();
    call().subscribe({ error });
    // One expected attempt gets 125,000 ms and three get 375,000 ms, while the backend stays
    // silent.
    vi.advanceTimersByTime(attempts * 125_000);
    // Takes the requests off the controller's open list too, so `verify` finds nothing left
    // afterwards.
    const { length } = server.match(() => true);
    // Restored before the expectation, so that a failure doesn't leave fake timers to the next
    // test.
    vi.useRealTimers();
    expect([length, error.mock.calls.length]).toEqual([attempts, 1]);
  });

  // An empty text/html answer is null and no failure, because `read` looks for a gateway page only
  // when there is a body.
  it.each([
    ['{"a":1}', JSON_TYPE, { a: 1 }],
    ['', JSON_TYPE, null],
    ['', 'text/html', null],
    ['saved', 'text/plain', null],
  ])('reads the answer %j', (text, type, value) => {
    const next = vi.fn();
    // An id of 0 is valid: `checkParam` refuses only null and undefined.
    api.files.get(0).subscribe(next);
    server.expectOne('https://station/api/v2/files/0').flush(text, { headers: { 'Content-Type': type } });
    expect(next).toHaveBeenCalledWith(value);
  });

  it('takes the page of a gateway for a failure, not for an empty answer', () => {
    const error = vi.fn();
    api.files.query('g').subscribe({ next: () => expect.unreachable(), error });
    // `flush` answers with status 200 by default, so the error comes from the content type and the
    // body, not from the status.
    server.expectOne(() => true).flush('<html>Sign in to this network</html>', { headers: { 'Content-Type': 'text/html; charset=utf-8' } });
    expect(error).toHaveBeenCalledWith(expect.any(HttpErrorResponse));
  });

  it('names a request by its label while it runs', () => {
    const tips: unknown[] = [];
    TestBed.inject(CoreService).events.on('loading:http:progress', (progress) => tips.push(progress.tips), tips);
    api.regions.projectCompanyPatch('E', 'G', []).subscribe();
    server.expectOne(() => true).flush('');
    // The label is expected twice for a single request that is answered.
    expect(tips).toEqual(['批量更新', '批量更新']);
  });
});
