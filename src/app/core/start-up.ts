import { Observable } from 'rxjs';
import { DeviceFiles } from '@platform/device-files';
import { ConfigStore } from './config-store';
import { CoreService } from './core.service';
import { Environment } from './environment';
import type { RequestPassage } from './events';

/** Where this installation lives and who it is. Every value comes from the deployment. */
export interface StartupOptions {
  api?: string;
  /** Address of the file server; without one it is the server itself. */
  file?: string;
  nApi?: string;
  /** Address of the hot-update server. */
  update?: string;
  identity?: string;
  enterpriseId?: string;
  version?: string;
  /** Home title. */
  name?: string;
  /** Base address of the map-service adapter. */
  vpn?: string;
}

/** The file that a deployment puts beside the application. */
export interface StartupFile {
  options: StartupOptions;
  configuration?: Record<string, unknown>;
}

/** What this application sets over the built-in configuration in every deployment. */
const START_UP_CONFIGURATION: Readonly<Record<string, unknown>> = {
  name: 'Varnelo',
  'auth:setting:password': false,
  'measure:select:region': 272,
  'measure:select:biz1': 31,
  'measure:point:checkextend': true,
  'DIRECTOR-TEAM': 'T000Z',
  'network:request': holdBack,
};

/** Every request passes whoever listens to "network:request", so that it can wait for the VPN. */
function holdBack<T>(request: Observable<T>): Observable<T> {
  const passage: RequestPassage = { request, result: null };
  CoreService.events.emit('network:request', passage);
  return (passage.result as Observable<T> | null) ?? request;
}

/** The installation's addresses and configuration, without a device. */
export const CoreModule = {
  forRoot(options?: StartupOptions, configuration: Record<string, unknown> = {}): void {
    if (options) {
      CoreService.api = options.api ?? CoreService.api;
      CoreService.file = options.file ?? CoreService.api;
      CoreService.nApi = options.nApi || options.api || '';
      CoreService.identity = options.identity ?? CoreService.identity;
      CoreService.enterpriseId = options.enterpriseId ?? CoreService.enterpriseId;
      CoreService.version = options.version ?? CoreService.version;
    }
    CoreService.config = new ConfigStore();
    CoreService.config.set(configuration);
  },
};

export const ConfigModule = {
  /** Called once, before the first page is built. */
  forRoot(options?: StartupOptions, configuration?: Record<string, unknown>): void {
    if (!options) return;
    CoreModule.forRoot(options, { ...START_UP_CONFIGURATION, ...configuration });
    CoreService.update = options.update ?? CoreService.update;
    CoreService.homeTitle = options.name ?? CoreService.homeTitle;
    Environment.vpn = options.vpn ?? Environment.vpn;
    CoreService.Storage = localStorage;
    CoreService.File = new DeviceFiles();
    CoreService.mobile = true;
  },
};
