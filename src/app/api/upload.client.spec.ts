/*
 * Runs the upload client against a fake HTTP backend, so that each test plays the server's part
 * itself. The helper `upload` starts a transfer, collects what the client tells in `reports` and
 * hands back the pending request. The test then answers that request and compares the reports with
 * `record`, which the client changes in place.
 */
import { HttpEventType, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, TestRequest, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Connection } from '@core/connection';
import { CoreService } from '@core/core.service';
import type { FileRecord } from './records/file.record';
import { UploadClient } from './upload.client';

describe('UploadClient', () => {
  let client: UploadClient;
  let server: HttpTestingController;
  let record: FileRecord;
  let reports: unknown[];

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    CoreService.nApi = 'https://station';
    Connection.token = 'T';
    client = TestBed.inject(UploadClient);
    server = TestBed.inject(HttpTestingController);
    record = { id: '', uniqueId: '', group: 'scene-1', name: 'a.jpg' };
    reports = [];
  });

  // The token is a static field, so a new test bed would not reset it.
  afterEach(() => (Connection.token = null));

  // The client builds its request only on subscription, so subscribing has to come before
  // `expectOne`.
  function upload(): TestRequest {
    client.upload(record, new File(['x'], 'a.jpg')).subscribe({
      next: (report) => reports.push(report),
      error: () => reports.push('failed'),
      complete: () => reports.push('complete'),
    });
    return server.expectOne('https://station/api/v2/files');
  }

  it('sends the file with the bare token, tells its progress and completes the record', () => {
    const sending = upload();
    expect(sending.request.headers.get('Authorization')).toBe('T');
    expect([...(sending.request.body as FormData).keys()]).toEqual(['group', 'file']);
    // 1500 of 3000 bytes gives round(0.5 * 100) = 50, stored on the record and sent in the report.
    sending.event({ type: HttpEventType.UploadProgress, loaded: 1500, total: 3000 });
    expect(record.progress).toBe(50);
    sending.flush('{"id":"7","uniqueId":"u"}');
    expect(record).toMatchObject({ id: '7', url: 'https://station/api/v2/files/u/content' });
    expect(reports).toEqual([{ loaded: '1.5 KB', total: '3 KB', percent: 50 }, { loaded: '', total: 'serve', percent: 0 }, 'complete']);
  });

  it.each([
    ['a refusal', '{"error":"too large"}', 200],
    ['a failure of the server', '{"id":"7"}', 500],
  ])('reports %s as an error and leaves the record alone', (_about, answer, status) => {
    // A 200 with an `error` field and a 500 both end as a normal report followed by completion,
    // not as an error of the stream.
    upload().flush(answer, { status, statusText: 'answered' });
    expect(reports).toEqual([{ loaded: '', total: 'error', percent: 0 }, 'complete']);
    expect(record).toEqual({ id: '', uniqueId: '', group: 'scene-1', name: 'a.jpg' });
  });

  it.each([
    ['error', ['failed']],
    ['abort', [{ loaded: '', total: 'abort', percent: 0 }, 'complete']],
  ])('ends after a network event "%s"', (event, expected) => {
    // Both events arrive with status 0, so only the event's type separates an abort, which is
    // reported, from a broken connection, which is thrown on.
    upload().error(new ProgressEvent(event));
    expect(reports).toEqual(expected);
  });
});
