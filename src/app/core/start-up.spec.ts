import { of } from 'rxjs';
import { CoreService } from './core.service';
import { ConfigModule } from './start-up';

describe('start-up configuration', () => {
  it('lays the deployment over the application, and that over what is built in', () => {
    ConfigModule.forRoot({ api: 'https://station.example', enterpriseId: 'E', version: '1.90.0.0' }, { name: 'Other', pubKey: 'key' });
    expect([CoreService.nApi, CoreService.enterpriseId, CoreService.version]).toEqual(['https://station.example', 'E', '1.90.0.0']);
    const read = (key: string) => CoreService.config.get(key);
    expect(['name', 'pubKey', 'measure:select:region', 'check:formula:16', 'missing'].map(read)).toEqual([
      'Other',
      'key',
      272,
      1,
      undefined,
    ]);
  });

  it('gives the fallback for every false value, but only one that is not false itself', () => {
    ConfigModule.forRoot({}, { list: [1, 2] });
    const { config } = CoreService;
    expect([config.get('auth:setting:password'), config.get('auth:setting:password', true), config.get('party:name', 'x')]).toEqual([
      false,
      true,
      '甲方',
    ]);
    config.set({ list: [3], zero: 0 });
    expect([config.get('list'), config.get('zero', null), config.get('level')]).toEqual([[3], 0, 29]);
  });

  it('lets whoever listens hold a request back', () => {
    ConfigModule.forRoot({});
    const hook = CoreService.config.get<(request: unknown) => unknown>('network:request');
    const [request, held] = [of(1), of(2)];
    expect(hook(request)).toBe(request);
    CoreService.events.on('network:request', (passage) => (passage.result = held));
    expect(hook(request)).toBe(held);
    CoreService.events.un('network:request');
  });
});
