/*
 * Builds the detail page without its template and compares its rows as a map from label to value.
 * Data comes either from stubbed server calls, which are recorded in asked, or from stubbed tables
 * of a downloaded plan. The stubs answer synchronously, so the rows are final as soon as open
 * returns.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import type { ProjectCompanyRecord, ProjectExtend } from '@api/records/project.record';
import { AuthService } from '@auth/auth.service';
import { EventBus } from '@core/event-bus';
import { hearToasts } from '@testing/toasts';
import { ProjectDetailPage } from './project-detail.page';

/**
 * Key 256 stands under two types, so a lookup by key alone would find the wrong words for the
 * street. The street's own key is a number, whereas the engineering writes its area as text.
 */
const DICTIONARY = [
  { type: 4, key: '0', value: 'no state' },
  { type: 2, key: '1024', value: '主体' },
  { type: 8, key: '256', value: 'not a street' },
  { type: 256, key: 256, value: '桃源街道' },
];
/**
 * Two units share type 2; the sheet shows the first, and the safety director comes from the same
 * unit.
 */
const UNITS: ProjectCompanyRecord[] = [
  { orgId: 'a', orgType: 2, orgName: '一建', securityDirectorName: '冯工' },
  { orgId: 'b', orgType: 2, orgName: '二建' },
  { orgId: 'c', orgType: 1, orgName: '监理公司' },
];
/**
 * Status 0 has an entry in the dictionary and finishTime is no date; both are expected to show as
 * empty.
 */
const ENGINEERING: ProjectExtend = {
  id: '1200',
  name: '教学楼',
  status: 0 as never,
  progressType: '1024',
  area: '256',
  startTime: '2026-03-11T08:00:00',
  finishTime: 'soon',
};

describe('the register sheet of an engineering', () => {
  const asked: unknown[][] = [];
  const answer =
    (name: string, rows: unknown) =>
    (...args: unknown[]) => {
      asked.push([name, ...args]);
      return of(rows);
    };

  // The page is created with new, so it needs an injection context. The fields are assigned before
  // ngOnInit, which reads item and local to choose its source.
  function open(enterpriseId: string, fields: Partial<ProjectDetailPage>, api: object = {}) {
    asked.length = 0;
    TestBed.configureTestingModule({
      providers: [
        { provide: ApiRegistry, useValue: api },
        { provide: AuthService, useValue: { enterpriseId } },
        { provide: ElementRef, useValue: new ElementRef(document.body) },
      ],
    });
    TestBed.inject(EventBus);
    const page = TestBed.runInInjectionContext(() => new ProjectDetailPage());
    Object.assign(page, fields);
    page.ngOnInit();
    return Object.fromEntries(page.rows.map(({ label, value }) => [label, value ?? '']));
  }

  const server = {
    regions: { projectsGet: answer('project', { id: '1200', extend: ENGINEERING }), projectCompanyQuery: answer('units', UNITS) },
    enterprises: { dataDictionary: answer('dictionary', DICTIONARY) },
  };

  it.each([
    ['QXBUR07', 'QXBUR07000'],
    ['QXBUR08', 'QXBUR08'],
  ])('asks the region of %s for the engineering and its units', (enterpriseId, region) => {
    const sheet = open(enterpriseId, { item: { engineeringId: '1200' } }, server);
    // The dictionary is asked for with the plain enterprise id, the other two with the region id,
    // which turns QXBUR07 into QXBUR07000 and leaves QXBUR08 alone.
    expect(asked).toEqual([
      ['project', region, '1200'],
      ['dictionary', enterpriseId],
      ['units', region, '1200'],
    ]);
    expect(sheet).toMatchObject({
      工程名称: '教学楼',
      形象进度: '主体',
      工程状态: '',
      '区域/街道': '桃源街道',
      合同开工日期: '2026-03-11',
      合同竣工日期: '',
      监理单位: '监理公司',
      施工单位: '一建',
      安全主任: '冯工',
      建设单位: '',
    });
  });

  it('stays empty as a whole when one answer is missing, and says so', () => {
    // Listening starts before open, because the failure is reported while open still runs.
    const said = hearToasts();
    const broken = { ...server, enterprises: { dataDictionary: () => throwError(() => new Error('offline')) } };
    // forkJoin emits nothing once a source fails, so the rows keep their empty start even though
    // two answers arrived.
    expect(Object.values(open('E', { item: { engineeringId: '1200' } }, broken)).join('')).toBe('');
    expect(said).toEqual(['加载失败']);
  });

  it('takes answers that are null as empty', () => {
    const empty = { regions: { ...server.regions, projectsGet: () => of(null) }, enterprises: { dataDictionary: () => of(null) } };
    expect(open('E', { item: { engineeringId: '1200' } }, empty)).toMatchObject({ 工程名称: '', 施工单位: '一建' });
  });

  it.each([
    [1200, '教学楼'],
    [7, ''],
  ])('finds engineering %s in a downloaded plan, and the units in any case', (engineeringId, name) => {
    // A find without a match still emits undefined. Were it to complete without a value, forkJoin
    // would emit nothing and the units would be lost for engineering 7.
    const table = (rows: object[]) => ({ findAll: () => of(rows), find: (test: (row: object) => boolean) => of(rows.find(test)) });
    const local = { project: table([ENGINEERING]), dataDictionary: table(DICTIONARY), projectCompany: table(UNITS) };
    const sheet = open('E', { item: { engineeringId }, local } as never);
    expect(sheet).toMatchObject({ 工程名称: name, 施工单位: '一建' });
  });
});
