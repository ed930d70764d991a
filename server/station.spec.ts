import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { inspectionId } from './data/inspections';
import { planId } from './data/plans';
import { SCHOOL, SCHOOL_BUILDING } from './data/sites';
import { startStation, type Station } from './station';
import { KeyPair } from './support/key-pair';
import { merge } from './support/merge';
import { hasBit, page } from './support/query';

describe('merge', () => {
  it('lays only what was sent over a record, also inside a nested one', () => {
    const kept = { id: '1', name: '教学楼', extend: { status: 4, address: '一号路' }, people: ['李工', '王工'] };
    expect(merge(kept, { extend: { status: 1 }, people: [], name: null })).toEqual({
      id: '1',
      name: null,
      extend: { status: 1, address: '一号路' },
      people: [],
    });
    expect(kept.extend.status).toBe(4);
  });
});

describe('page', () => {
  const rows = Array.from({ length: 101 }, (_, index) => index);

  it.each([
    [{}, 101, 0],
    [{ Limit: '1' }, 1, 0],
    [{ Skip: '100', Limit: '50' }, 1, 100],
  ])('%o gives %i rows and counts all', (query, length, first) => {
    const { items, totalNum } = page(rows, query);
    expect([items.length, items[0], totalNum]).toEqual([length, first, 101]);
  });
});

it('asks a bit filter for each of its bits', () => {
  expect([2, 4, 16].filter((type) => hasBit('6', type))).toEqual([2, 4]);
  expect(hasBit(undefined, 16)).toBe(true);
});

describe('the station', () => {
  const enterprise = '/api/v2/enterprise/QXBUR07';
  const plan = planId(1, 'filled');
  let station: Station;

  beforeAll(async () => {
    station = await startStation();
  });
  afterAll(() => station.close());

  async function send(method: string, path: string, body?: unknown, area = enterprise): Promise<Response> {
    const headers = { Authorization: `Bearer ${KeyPair.shared().makeToken(1001)}`, 'Content-Type': 'application/json' };
    return fetch(station.address + area + path, { method, headers, body: body === undefined ? undefined : JSON.stringify(body) });
  }

  // Deletions are posts on the path of the record itself: a word in that place must never be taken for an id.
  it.each([
    ['/Business/Plan/Document', []],
    ['/routineSupervision/engState/put?id=state-0001', { id: 'state-0001', status: 4 }],
  ])('POST %s deletes nothing', async (path, body) => {
    const count = () => [station.data.plans, station.data.engStates].map(({ rows }) => rows.length);
    const before = count();
    expect((await send('POST', path, body)).status).toBe(200);
    expect(count()).toEqual(before);
  });

  it('keeps the rest of a check when only its people are sent', async () => {
    const { checkTime, remark } = station.data.routines.get(plan)!;
    await send('POST', `/Business/Plan/${plan}/routine`, { checkPersonId: '1003', checkPersonName: '赵工' });
    expect(await (await send('GET', `/Business/Plan/${plan}/routine`)).json()).toMatchObject({
      id: plan,
      checkPersonId: '1003',
      checkTime,
      remark,
    });
  });

  it.each([
    ['Status=1&UserId=1001', [1, 2]],
    ['Status=1', [1, 2, 3]],
    ['Status=2&Type=1&TeamId=T0001&Skip=1&Limit=50', [5]],
    ['Status=2&TeamId=T0002', []],
  ])('lists the inspection plans of %s', async (query, numbers) => {
    const answer = await (await send('GET', `/DailySupervise?${query}`)).json();
    expect(answer).toMatchObject({ items: numbers.map((number) => ({ id: inspectionId(number) })) });
  });

  it('lets only the finish flag change the state of an inspection plan, and takes no empty one', async () => {
    const states = [];
    for (const query of ['?isFinish=false', '', '?isFinish=true', '?isFinish=false']) {
      await send('POST', `/DailySupervise/Plan${query}`, { id: 'new', status: 1 });
      states.push(station.data.inspections.get('new')?.status);
    }
    expect(states).toEqual([1, 1, 2, 2]);
    expect((await send('POST', '/DailySupervise/Plan')).status).toBe(400);
  });

  it('gives an engineering the time and progress of its finished check, and keeps what that leaves open', async () => {
    const finish = async (routine: object) => {
      await send('POST', `/Business/Plan/${plan}/routine`, routine);
      await send('PATCH', `/Business/Plan/${plan}`, { status: 2 });
      return (await send('GET', `/projects/${SCHOOL_BUILDING}`)).json();
    };
    const seen = { lastCheckTime: '2024-05-02T08:00:00', progressType: '2048' };
    expect(await finish({ checkTime: seen.lastCheckTime, graphicProgress: '2048' })).toMatchObject({
      name: '中心小学教学楼',
      extend: seen,
    });
    expect(await finish({ checkTime: null, graphicProgress: '' })).toMatchObject({ extend: seen });
  });

  it('copies a finished plan to the chosen engineerings', async () => {
    const others = station.data.projects.filter((row) => row.parentId === SCHOOL && row.id !== SCHOOL_BUILDING).map((row) => row.id);
    const known = station.data.plans.rows.length;
    await send('POST', `/Business/Plan/copyPlan/planId/${plan}/engineeringId/${encodeURIComponent(others.join(','))}`);
    expect(station.data.plans.rows.slice(known)).toMatchObject(others.map((engineeringId) => ({ engineeringId, relationPlanId: plan })));
  });

  it('replaces the groups that are sent for all drawings, and merges what is sent for one', async () => {
    const point = (id: string, group: string) => ({ id, group, uniqueId: 'plan', geometry: '-1,1' });
    const draw = (drawing: string, rows: object[]) => send('POST', `/drawings/${drawing}/geomertries/batchs`, rows, '/api/v2');
    await draw('plan', [point('a1', 'a'), point('b1', 'b'), point('c1', 'c')]);
    await draw('plan', [point('c2', 'c')]);
    await draw('all', [point('a2', 'a'), { id: null, group: 'b', geometry: null }]);
    expect(station.data.geometries.filter(({ group }) => group!.length === 1).map(({ id }) => id)).toEqual(['c1', 'c2', 'a2']);
  });

  it('answers the uploaded values, forms and targets of a batch type and a region', async () => {
    const matter = (id: string, batchType: number, regionId: string) => {
      const targets = [{ targetId: 'T', values: [{ id, regionId }] }];
      return { id, batchType, libraries: [{ regionId, targets, libraryExtends: [{ name: id }] }] };
    };
    await send('POST', '/batch/matters/batchs', [
      matter('wanted', 1, 'A01'),
      matter('other type', 2, 'A01'),
      matter('elsewhere', 1, 'B01'),
    ]);
    const read = async (rows: string) => (await send('GET', `/batch/${rows}?batchType=1&regionId=A`)).json();
    expect(await read('targetValues')).toEqual([{ id: 'wanted', regionId: 'A01' }]);
    expect(await read('libraryExtends')).toEqual([{ name: 'wanted' }]);
    expect(await read('Region/batchTargetInfo')).toEqual([{ regionId: 'A01', targetId: 'T' }]);
  });

  it('keeps what a matter was sent with when it is sent again with what is new', async () => {
    const value = (id: string, result: number, dataType = 1) => ({ id, result, dataType, values: ['8'] });
    // One place of a group may stay without a value. What is accepted by its photos never has any.
    const blank = { ...value('e', 1), values: [] };
    const accepted = { ...blank, id: 'f', groupId: 'photos' };
    const upload = (targetId: string, geomeryPointId: string, ...values: object[]) => {
      const libraries = [{ regionId: 'A01', libraryId: 'L', targets: [{ targetId, values }], libraryExtends: [{ geomeryPointId }] }];
      return send('POST', '/batch/matters/batchs', [{ id: 'again', batchType: 1, libraries }]);
    };
    await upload('T1', '301', value('a', 1), value('b', 1));
    await upload('T1', '302', value('b', 2), value('c', 1), value('finding', 4, 2), blank);
    for (let day = 0; day < 2; day++) await upload('T2', '302', value('d', 2), accepted);
    expect(station.data.matters.get('again')!.libraries).toMatchObject([
      {
        targets: [
          { targetId: 'T1', rate: 2 / 3, values: [value('a', 1), value('b', 2), value('c', 1), value('finding', 4, 2), blank] },
          { targetId: 'T2', rate: 1 / 2, values: [value('d', 2), accepted] },
        ],
        libraryExtends: [{ geomeryPointId: '301' }, { geomeryPointId: '302' }],
      },
    ]);
  });

  it('joins the form of a point field by field, and lets a finding stand under one target', async () => {
    const upload = (targetId: string, result: number, fields: object) => {
      const form = { geomeryPointId: '301', fields: Object.entries(fields).map(([name, value]) => ({ name, value })) };
      const area = { name: '面积', formula: '{长}*{宽}' };
      const libraries = [
        {
          regionId: 'A01',
          libraryId: 'L',
          targets: [{ targetId, values: [{ id: 'finding', result }] }],
          libraryExtends: [{ ...form, fields: [...form.fields, area] }],
        },
      ];
      return send('POST', '/batch/matters/batchs', [{ id: 'form', batchType: 1, libraries }]);
    };
    await upload('T1', 4, { 长: '2', 宽: '3.5', 材料: '' });
    await upload('T2', 2, { 长: undefined, 材料: '聚氨酯' });
    const kept = () => station.data.matters.get('form')!.libraries[0];
    const values = () => kept().libraryExtends[0].fields!.map(({ value }) => value);
    expect(values()).toEqual(['2', '3.5', '聚氨酯', 7]);
    expect(kept().targets.map((target) => target.values.map(({ result }) => result))).toEqual([[], [2]]);
    await upload('T2', 2, { 长: '3' });
    expect(values()).toEqual(['3', '3.5', '聚氨酯', 10.5]);
  });

  const report = 'api/v2/sourceExtension/DataSync/Business/QueryJQXReport?enterpriseId=HVQXD01001&dateSt=2024-03-01&dateEd=2024-03-13';
  it.each([
    [report, 200],
    [`${report}&more=1`, 400],
    [`http://127.0.0.1/${report}`, 400],
    [report.replace('2024-03-01', 'today'), 400],
    ['', 400],
  ])('answers the relay of "%s" with %i', async (address, status) => {
    expect((await send('GET', `/redirect?redirectUrl=${encodeURIComponent(address)}`)).status).toBe(status);
  });

  it.each([
    ['none', {}],
    ['one of somebody else', { Authorization: 'Bearer 1001.x.y' }],
  ])('answers 401 to a request with %s as token, and notes it', async (_, headers: Record<string, string>) => {
    expect((await fetch(`${station.address}/api/v2/users/profile`, { headers })).status).toBe(401);
    expect(station.requests.at(-1)?.path).toBe('/api/v2/users/profile');
  });
});
