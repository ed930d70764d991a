/*
 * Checks the record reports against a fake station, from the arguments of the request to the texts
 * of the finished lines. read() takes `ask` and `fields` from one entry of RECORD_REPORTS, as the
 * page does, and returns everything the cases compare.
 */
import { firstValueFrom } from 'rxjs';
import { FakeStation } from '@testing/fake-station';
import { RECORD_REPORTS, recordLine } from './record-report';

describe('the record reports', () => {
  // The keys are the numeric plan types, and each value names the operation that the fake station
  // has to answer for it.
  const OPERATIONS = {
    1: 'businessPlan.getRoutines',
    2: 'routineSupervision.getSupervisionDisclosure',
    128: 'routineSupervision.queryEngState',
  };
  const query = { enterpriseId: 'E', fromDate: '2024-03-11', toDate: '2024-03-17', skip: 200, limit: 100 };

  async function read(type: keyof typeof RECORD_REPORTS, answer: unknown) {
    const station = new FakeStation();
    station.answer(OPERATIONS[type], () => answer);
    const { ask, fields } = RECORD_REPORTS[type];
    const { items, totalNum } = await firstValueFrom(ask(station.api, query));
    // The name comes first and the cells follow in the order of the fields, because a Map keeps
    // the order of insertion.
    const lines = items.map((record) => recordLine(record, fields)).map(({ name, cells }) => [name, ...cells.values()]);
    return { args: station.requests[0].args, lines, totalNum };
  }

  // Each document count equals the number in its name, so the expected 0, 4, 3, 1, 2 shows which
  // property feeds which column.
  const counts = { problemRecoredsNum: 0, documentType1: 1, documentType2: 2, documentType3: 3, documentType4: 4 };
  // The second case covers the gaps: type 3 has no label, a null engineering name gives way to the
  // project's, and a time that is no date becomes an empty text.
  it.each([
    [
      1,
      [null, null, true],
      { type: '64', supervisionGroupName: '一组', checkPersonName: '李工', checkTime: '2024-03-12T10:00:00', ...counts },
      ['复查监督', '教学楼', '一组', '李工', '2024-03-12', '0', '4', '3', '1', '2'],
    ],
    [
      1,
      [null, null, true],
      { type: 3, engineeringName: null, projectName: '中心小学', checkPersonName: null, checkTime: '不详', documentType1: null },
      ['', '中心小学', '', '', '', '', '', '', '', ''],
    ],
    [
      2,
      ['', '', 2],
      { supervisorGroupName: '一组', supervisorName: '李工', supervisionDate: '2024-03-12' },
      ['监督交底', '教学楼', '一组', '李工', '2024-03-12'],
    ],
    [
      128,
      ['', '', '', null, 2, null],
      { supervisoryName: '一组', creationName: '李工', settingDate: '2024-03-12' },
      ['状态设置', '教学楼', '一组', '李工', '2024-03-12'],
    ],
  ] as const)('of type %i ask with %j and show %j', async (type, filters, item, line) => {
    // The default name stands before the item, so that a case can override it with null.
    expect(await read(type, { items: [{ engineeringName: '教学楼', ...item }], totalNum: 250 })).toEqual({
      args: ['E', ...filters, '2024-03-11', '2024-03-17', 200, 100],
      lines: [line],
      totalNum: 250,
    });
  });

  it.each([null, {}, { items: null }])('are empty for the answer %j', async (answer) => {
    expect(await read(2, answer)).toMatchObject({ lines: [], totalNum: 0 });
  });
});
