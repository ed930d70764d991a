/*
 * Checks which heading and tiles `AppCenterPage` renders for a given enterprise and list of
 * rights. Each table row goes through `shown`, which builds the page, gives it a user and joins
 * the texts of headings and buttons with blanks, so one string tests both choice and order.
 * `IonNav` and `Connection` are empty objects, because no tile is tapped.
 */
import { TestBed } from '@angular/core/testing';
import { IonNav } from '@ionic/angular/ion-nav';
import type { UserEnterprise, UserPower } from '@api/records/user.record';
import { AuthService } from '@auth/auth.service';
import { Connection } from '@core/connection';
import { CoreService } from '@core/core.service';
import { AppCenterPage } from './app-centre';

describe('app centre', () => {
  // 7060000 stands before 7070000 here but their tiles appear the other way round, which shows
  // that the order comes from the page and not from the rights.
  const ALL = [7010000, 7020000, 7030000, 7040000, 7050000, 7060000, 7070000, 7000000].map((id) => ({ id, power: 8 }));

  /** What the page shows to a user of an enterprise with these rights. */
  function shown(enterprise: Partial<UserEnterprise>, powers: UserPower[]): string {
    TestBed.configureTestingModule({
      providers: [
        { provide: IonNav, useValue: {} },
        { provide: Connection, useValue: {} },
      ],
    });
    const fixture = TestBed.createComponent(AppCenterPage);
    // The user arrives after the component exists, so the result depends on the page reacting to
    // `currentUser`. `enterprise` is spread last to let a row override the id or type.
    AuthService.user = { id: 7, userName: 'lg', powers, enterprise: { id: 'QXBUR07', name: '', type: 8, role: 2, ...enterprise } };
    TestBed.inject(AuthService).currentUser.next(AuthService.user);
    fixture.detectChanges();
    const parts: NodeListOf<HTMLElement> = fixture.nativeElement.querySelectorAll('h2, button');
    return [...parts].map((part) => part.textContent.trim()).join(' ');
  }

  afterEach(() => {
    // The event handlers and the user hang on the classes themselves and would outlive the
    // injector of one test.
    for (const key of ['auth:token', 'auth:autologin'] as const) CoreService.events.un(key);
    AuthService.user = undefined;
  });

  it.each<[string, Partial<UserEnterprise>, UserPower[], string]>([
    ['all tiles in their order', {}, ALL, '安监执法 日常监督 监督交底 首次监督 专项检查 状态设置 飞行监督 复查监督 检查评分'],
    [
      'only those with the right bit',
      {},
      [
        { id: 7020000, power: 7 },
        { id: 7010000, power: 15 },
      ],
      '安监执法 日常监督',
    ],
    ['none for a right code that is a text', {}, [{ id: '7010000' as unknown as number, power: 8 }], '安监执法'],
    ['the tiles to the people of the station', { id: 'QXBUR07001' }, ALL.slice(0, 1), '安监执法 日常监督'],
    ['the tiles to every kind of supervisor', { type: 24 }, ALL.slice(0, 1), '安监执法 日常监督'],
    ['nothing to another station', { id: 'QXBUR07002' }, ALL, ''],
    ['nothing to another kind of organisation', { type: 2 }, ALL, ''],
  ])('shows %s', (_, enterprise, powers, text) => expect(shown(enterprise, powers)).toBe(text));
});
