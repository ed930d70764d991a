/*
 * Follows a user from the login page to the desktop and through the ways a session can end. Some
 * tests answer requests in the browser through routes; others change the station's data and
 * reload. The tiles on the desktop stand for the user's rights, so they show whose session is
 * active and what the server has granted. sentTo shows what really arrived at the station, which
 * is how the tests prove that something was not sent or was sent just once. endSessions spoils the
 * stored token, and it takes a reload before the app starts with it.
 */
import type { Page } from '@playwright/test';
import type { Station } from '../../server/station';
import { KeyPair } from '../../server/support/key-pair';
import { chooser, sure } from '../support/check';
import { rowAction } from '../support/dialogs';
import { SUPERVISOR, back, button, expect, message, signIn, submitSignIn, test } from '../support/journey';
import { hold } from '../support/requests';

const TILES = ['日常监督', '监督交底', '首次监督', '专项检查', '状态设置', '飞行监督', '复查监督', '检查评分'];

const tiles = (page: Page) => page.locator('desktop-appcenter-component-page .tiles button');
/**
 * Requests that a route answers in the browser never get to the station and are missing here.
 */
const sentTo = (station: Station, path: string) => station.requests.filter((request) => request.path === `/api/v2${path}`);
/** From now on no request of these people is answered: their session has ended. */
const endSessions = (page: Page) => page.evaluate(() => localStorage.setItem('token', 'outdated'));

/**
 * Fills the fields without submitting them, so a test can choose between the button and the Enter
 * key.
 */
async function fillIn(page: Page, { username, password } = SUPERVISOR): Promise<void> {
  await page.locator('input[name=username]').fill(username);
  await page.locator('input[name=password]').fill(password);
}

// Both codes have to read as a wrong password here, although a 401 elsewhere means an ended
// session.
for (const status of [400, 401]) {
  test(`a wrong password costs one try, the right one opens the desktop (${status})`, async ({ page, station }) => {
    const tokenRequests: string[] = [];
    await page.route('**/api/v2/token', async (route) => {
      tokenRequests.push(route.request().postData()!);
      if (tokenRequests.length === 1) await route.fulfill({ status, json: { message: 'no' } });
      else await route.continue();
    });
    await page.goto('/');
    await expect(page.getByRole('heading', { name: 'Varnelo' })).toBeVisible();
    await fillIn(page, { username: 'lg', password: '密码+1' });
    await page.getByRole('button', { name: '登录' }).click();
    await expect(message(page)).toContainText('用户名或密码错误');
    await expect(page.locator('input[name=username]')).toHaveValue('lg');
    await expect(page.locator('input[name=password]')).toHaveValue('密码+1');
    // The app must not repeat a refused sign-in by itself.
    expect(tokenRequests).toHaveLength(1);

    await page.locator('input[name=password]').fill(SUPERVISOR.password);
    await page.locator('input[name=password]').press('Enter');
    await expect(page.getByRole('tab', { name: '工作', selected: true })).toBeVisible();
    await expect(page.locator('login-page')).toBeHidden();
    expect(tokenRequests).toHaveLength(2);

    const forms = tokenRequests.map((body) => [...new URLSearchParams(body)]);
    for (const [form, password] of [
      [forms[0], '密码+1'],
      [forms[1], SUPERVISOR.password],
    ] as const) {
      // The order of the fields is checked too, since the next line tells the encrypted values
      // from the plain one by position.
      expect(form.map(([name]) => name)).toEqual(['username', 'password', 'grant_type']);
      // The first two values are encrypted and are opened with the station's key pair; the grant
      // type travels as plain text. Chinese characters and a plus sign have to survive the way
      // there and back.
      expect(form.map(([, value], index) => (index < 2 ? KeyPair.shared().decrypt(value) : value))).toEqual(['lg', password, 'rsaup']);
    }
    // The route answered the first try, so the first token request at the station is the second
    // try.
    const [first] = sentTo(station, '/token');
    expect(first.headers['authorization']).toBeUndefined();
    expect(sentTo(station, '/users/profile')[0].headers['authorization']).toMatch(/^Bearer ./);

    const kept = await page.evaluate(() => ({ ...localStorage }));
    expect(Object.keys(kept)).toEqual(expect.arrayContaining(['token', 'profile']));
    // The token and the profile may be kept, but not the password in plain text.
    expect(JSON.stringify(kept)).not.toContain(SUPERVISOR.password);
  });
}

test('an installation without the server’s key says so, and sends nothing', async ({ page, station }) => {
  await page.route('**/startup.json', async (route) => {
    const file = await (await route.fetch()).json();
    // Just this one entry differs from the served file, so the message below can be due to nothing
    // else.
    await route.fulfill({ json: { ...file, configuration: { ...file.configuration, pubKey: '' } } });
  });
  await page.goto('/');
  await fillIn(page);
  await page.getByRole('button', { name: '登录' }).click();
  await expect(message(page)).toContainText('启动配置缺少有效的 pubKey');
  expect(sentTo(station, '/token')).toEqual([]);
});

test('a known user stands at the desktop at once, and sees new rights as soon as the server tells of them', async ({ page, station }) => {
  await signIn(page);
  await expect(tiles(page)).toHaveText(TILES);
  // The first row is cut off and can't be parsed. It must not take the second row with it, whose
  // single right gives the one tile expected after the reload.
  station.data.rights.rows = [
    { id: 'R', departmentId: 'T0001', rigthJson: '[{' },
    { id: 'R2', departmentId: 'T0001', rigthJson: JSON.stringify([{ id: 7040000, power: 8 }]) },
  ];
  await page.reload();
  await expect(tiles(page)).toHaveText(['专项检查']);
  // The stored session survives the reload: the only token request is still the one from signing
  // in.
  expect(sentTo(station, '/token')).toHaveLength(1);
});

test('an administrator has the rights of all their teams', async ({ page, station }) => {
  const { teams, rights, users } = station.data;
  const administrator = users.rows.find(({ userName }) => userName === 'gl')!;
  // Makes the administrator a member of a team. The app learns of it with the reload further down.
  const enter = (teamId: string) =>
    teams.get(teamId)!.members.push({ id: administrator.enterprises[0].mid, accountNumber: administrator.id, teamId, name: '' });
  const right = (id: string, nodes: object[]) => ({ id, departmentId: 'A0000', rigthJson: JSON.stringify(nodes) });
  // Three tiles come of this. 7010000 has power 8; 7060000 has it too and counts although its
  // parent in R1 has only 1; 7070000 has 1 in R1, but the 8 in R2 counts. 7020000 stays without a
  // tile, as 7 is not enough.
  rights.rows = [
    right('R1', [
      { id: 7010000, power: 8 },
      { id: 7020000, power: 7 },
      { id: 7070000, power: 1, powerNodes: [{ id: 7060000, power: 8 }] },
    ]),
    right('R2', [{ id: 7070000, power: 8 }]),
  ];
  const askedFor = () => sentTo(station, '/enterprise/QXBUR07/rigth').at(-1)?.query;

  await signIn(page, { ...SUPERVISOR, username: 'gl' });
  await expect(tiles(page)).toHaveText(['日常监督', '飞行监督', '复查监督']);
  expect(askedFor()).toEqual({ departmentId: 'A0000' });

  for (const team of ['T0001', 'T0002']) enter(team);
  await page.reload();
  // With two teams joined, the rights of both are asked for in one request, followed by the
  // administrator's own department.
  await expect.poll(askedFor).toEqual({ departmentId: 'T0001,T0002,A0000' });
});

test('after a session has ended, its user goes on where they were, and another one begins anew', async ({ page, station }) => {
  await signIn(page);
  await page.getByRole('tab', { name: '设置' }).click();
  await expect(page.getByRole('heading', { name: '李工' })).toBeVisible();

  await endSessions(page);
  await page.reload();
  await fillIn(page);
  await page.getByRole('button', { name: '登录' }).click();
  await expect(page.locator('login-page')).toBeHidden();
  await expect(tiles(page)).toHaveText(TILES);
  // The new token must replace the spoiled one in the requests that follow the sign-in.
  expect(sentTo(station, '/users/profile').at(-1)!.headers['authorization']).not.toContain('outdated');

  await endSessions(page);
  await page.reload();
  // Now someone else signs in after the ended session. The desktop has to show this user's single
  // tile and nothing left from the user before.
  await fillIn(page, { ...SUPERVISOR, username: 'zw' });
  await page.getByRole('button', { name: '登录' }).click();
  await expect(tiles(page)).toHaveText(['日常监督']);
  await page.getByRole('tab', { name: '设置' }).click();
  await expect(page.getByRole('heading', { name: '周文' })).toBeVisible();
});

test('what one person began never goes on under the name of the next', async ({ page, station }) => {
  // Each address is refused once, and later requests go through. Otherwise the sign-in further
  // down would fail as well.
  const refuse = (address: string) => page.route(address, (route) => route.fulfill({ status: 401 }), { times: 1 });
  await signIn(page);
  await tiles(page).getByText('日常监督').click();
  await rowAction(page.locator('problem-plan-list ion-item-sliding').first(), '编辑人员');
  await expect(chooser(page, '已选人员')).toBeVisible();
  await refuse('**/routine');
  const change = await hold(page, '**/routine');
  await sure(chooser(page, '已选人员'));
  await change.begun;

  // Meanwhile a dialog finds the session ended.
  await back(page);
  await tiles(page).getByText('检查评分').click();
  await button(page, '创建任务').click();
  await button(page, '监管类别').click();
  await page.getByRole('button', { name: '区住建局管项目' }).click();
  // Refusing the projects ends the request, and refusing the token keeps the app from renewing the
  // session quietly. Together they bring up the sign-in over the open dialog.
  for (const address of ['**/token', '**/projects?*']) await refuse(address);
  await button(page, '工程名称').click();
  await submitSignIn(page, { ...SUPERVISOR, username: 'zw' });
  await expect(tiles(page)).toHaveText(['日常监督']);
  // The dialogs of the first user must not stay open for the second.
  await expect(page.locator('ion-modal')).toHaveCount(0);

  // Released only now, when another user is signed in. The held change must not be sent again in
  // that user's name, so the station may not have received any POST for it.
  change.release();
  await page.getByRole('tab', { name: '设置' }).click();
  await expect(page.getByRole('heading', { name: '周文' })).toBeVisible();
  expect(station.requests.filter(({ method, path }) => method === 'POST' && path.endsWith('/routine'))).toEqual([]);
});

test('a server that can’t be reached at the first start is told, and asked again', async ({ page }) => {
  await page.route('**/users/profile', (route) => route.fulfill({ status: 503, body: '' }));
  await page.goto('/');
  await fillIn(page);
  await page.getByRole('button', { name: '登录' }).click();
  await expect(page.getByRole('alert')).toContainText('无法连接服务器');
  await page.unroute('**/users/profile');
  // The sign-in itself had worked and only the profile was missing, so trying again leads to the
  // desktop without entering the password a second time.
  await page.getByRole('button', { name: '重试' }).click();
  await expect(tiles(page)).toHaveText(TILES);
});
