import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { DeviceFiles } from '@platform/device-files';
import { Connection } from './connection';
import { CoreService } from './core.service';
import { LocalTable } from './local/local-table';
import { TableRestClient } from './table-rest-client';

describe('client of a table', () => {
  let client: TableRestClient;

  beforeEach(async () => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    CoreService.api = 'https://station.example';
    CoreService.File = new DeviceFiles();
    Connection.token = 'a';
    client = await TestBed.inject(CoreService).create();
    client.uri = '/notes';
  });

  it('builds addresses below its resource, or from the root', () => {
    expect(client.url('/all', { a: 1, b: null, f: { x: 1 } })).toBe('https://station.example/notes/all?a=1&f=%7B%22x%22%3A1%7D');
    expect(client.url('~/other/{id}?c=2', { a: '' }, { id: 5 })).toBe('https://station.example/other/5?c=2&a=');
    expect(() => client.url('~/other/{id}', undefined, { id: 0 })).toThrow('/other/{id} value {id} not found in  {"id":0}');
  });

  it('keeps what it reads in its named table, and sends the table whole', async () => {
    const http = TestBed.inject(HttpTestingController);
    client.local.settings.table = 'notes';
    client.local.replace([{ id: 0 }]);
    const page = firstValueFrom(client.pagedQuery({ skip: 0 }));
    http.expectOne('https://station.example/notes?skip=0').flush('[{"id":1}]', { headers: { 'x-total-count': '7' } });
    expect(await page).toEqual({ items: [{ id: 1 }], total: 7 });

    const upload = firstValueFrom(client.doUpload('https://station.example/up'));
    const sent = await vi.waitFor(() => http.expectOne({ method: 'POST', url: 'https://station.example/up' }));
    expect(sent.request.body).toEqual([{ id: 0 }, { id: 1 }]);
    sent.flush('ok');
    expect(await firstValueFrom(new LocalTable('notes').findAll())).toEqual([{ id: 0 }, { id: 1 }]);
    expect((await upload).body).toBe('ok');
  });
});
