import type { Observable } from 'rxjs';
import type { SignInWaiter } from './connection';
import type { DeployService } from './deploy.service';
import type { Notice } from './messages';
import type { NetworkService } from './network.service';
import type { TaskRunError } from './task-runner';

/** A request on its way out. Whoever wants to hold it back sets `result`, which is then sent in its place. */
export interface RequestPassage {
  request: Observable<unknown>;
  result: Observable<unknown> | null;
}

/** Every event of the application, with its datum. */
export interface AppEvents {
  'auth:autologin': SignInWaiter | null;
  'auth:logined': { username: string };
  'auth:loginpage': SignInWaiter | null;
  'auth:token': SignInWaiter;
  'error:file': string;
  'error:httpStatus': unknown;
  'error:request:timeout': { message: string };
  'error:toast': { message: string };
  'error:unknow': unknown;
  'jpush:onOpenNotification': Event;
  'jpush:onReceiveMessage': Event;
  'jpush:onReceiveNotification': Event;
  'jpush:onTagsWithAlias': Event;
  'loading:http:progress': { len: number; action: 'begin' | 'complete'; tips: string };
  'measure:batchs:map:rate': object;
  'message:toast': Notice;
  'msg:readed': object;
  'network:changed': NetworkService;
  'network:request': RequestPassage;
  'offline:changed:measure': { tag?: string };
  'offline:refresh': object;
  'select-item:select': { id?: string | number | null } | null;
  selectSupply: { name: string };
  'task:run:error': TaskRunError;
  'version:update': { message: string; deploy: DeployService };
}

export type EventName = keyof AppEvents;

type Beginnings<Name> = Name extends `${infer Head}:${infer Rest}` ? Head | `${Head}:${Beginnings<Rest>}` : Name;

/** What a handler may be registered under: the name of an event, or its first words. */
export type EventKey = Beginnings<EventName>;

/** What a handler of the key may be given. */
export type Heard<Key extends EventKey> = AppEvents[Extract<EventName, Key | `${Key}:${string}`>];
