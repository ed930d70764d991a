/*
 * Checks how the record sheet of a review is filled, once from the package on the device and once
 * from the server. The device cases settle which closed problems count when the tables and the
 * server's list disagree. The server case also pins the requests that are sent. Each case gets its
 * own package and station from newReview and fills them before asking for the sheet.
 */
import { firstValueFrom, lastValueFrom } from 'rxjs';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import type { ReviewRoutineRecord } from '@api/records/routine.record';
import { Decisions } from '../decisions';
import { ENTERPRISE, found, newReview } from '../testing';
import { sheetOnDevice, sheetOnServer } from './review-sheet';

it('lists from the package what was closed, problems before documents, and no engineering that it lacks', async () => {
  const { local } = newReview();
  const documents = ['closed', 'returned', 'undecided'].map((id) => ({ id, problemDescription: `${id} order+B1` }));
  local.documets.replaceInvoke(documents as EnforcementDocumentRecord[]);
  // Status 4 is closed and 1 is not. The document undecided has no row here, so it stays out as
  // well.
  local.localDocument.replaceInvoke([
    { id: 'returned', status: 1 },
    { id: 'closed', status: 4 },
  ]);
  local.localProblemRecored.replaceInvoke([
    found('a', { status: 1, problemDescription: 'returned' }),
    found('b', { status: 4, problemDescription: 'closed' }),
    found('c', { status: 4, problemDescription: null }),
  ]);
  // The problem without a description still takes its place, as an empty text. The document comes
  // last, without the code after its plus sign.
  expect(await firstValueFrom(sheetOnDevice(local))).toMatchObject({ engineering: [], rectified: ['closed', '', 'closed order'] });
});

it('lists what a colleague has closed, too, where no record was saved here', async () => {
  const { station, local } = newReview();
  const closed = (id: string) => found(id, { status: 4, problemDescription: id });
  station.answer('businessProblem.problemRecoredClose', () => [
    closed('both'),
    closed('returned here'),
    closed('colleague'),
    closed('colleague'),
    found('open'),
  ]);
  // A record saved here outweighs the server's list: returned here is closed there but not in this
  // table, so it is left out. The doubled colleague is listed once, and so is both.
  local.localProblemRecored.replaceInvoke([closed('both'), found('returned here')]);
  expect((await firstValueFrom(sheetOnDevice(local))).rectified).toEqual(['both', 'colleague']);
  // Once a routine for this plan is saved in the package, only what was closed here is expected,
  // and colleague drops out.
  local.localPutRoutine.replaceInvoke([{ id: local.planId, planId: local.planId } as ReviewRoutineRecord]);
  expect((await firstValueFrom(sheetOnDevice(local))).rectified).toEqual(['both']);
});

it('leaves out what this review had closed, and a colleague has reopened since', async () => {
  const { station, local } = newReview();
  const closed = ['reopened', 'still closed'].map((id) => found(id, { status: 4, problemDescription: id }));
  local.businessPlanRoutine.replaceInvoke(closed);
  // Has to finish before the server's answer is set below, since it takes in the earlier state, in
  // which both problems were closed.
  await lastValueFrom(new Decisions(local).mirrorClosed());
  // The server now lists reopened without the closed status, and that outweighs what was mirrored
  // before.
  station.answer('businessProblem.problemRecoredClose', () => [found('reopened'), closed[1]]);
  expect((await firstValueFrom(sheetOnDevice(local))).rectified).toEqual(['still closed']);
});

it('asks the server for the engineering and its units under the district, for the rest under the station', async () => {
  const { station } = newReview();
  station.projects = [{ id: 'E', name: '', extend: { name: '教学楼', progressType: '1024' } }];
  station.routine = { status: 2, graphicProgress: '16', checkPersonName: '李工', checkTime: '2026-03-02T10:00:00' };
  // The status is text here and still counts as closed. The problem is sent twice but listed once,
  // as 临边.
  const closed = found('b', { status: '4', problemDescription: '临边+B1' });
  station.answer('businessProblem.problemRecoredClose', () => [found('a'), closed, closed]);
  const sheet = await firstValueFrom(sheetOnServer(station.api, ENTERPRISE, 'R', 'E'));
  // Name and arguments are laid out flat, so the order of the requests is checked along with the
  // code each one is sent under.
  expect(station.requests.map(({ name, args }) => [name, ...args])).toEqual([
    ['regions.projectsGet', 'QXBUR07000', 'E'],
    ['businessPlan.getRoutine', ENTERPRISE, 'R'],
    ['businessProblem.problemRecoredClose', ENTERPRISE, 'E', null, 'R'],
    ['routineSupervision.supervisionShip', 'QXBUR07000', 'R'],
    ['regions.projectCompanyQuery', 'QXBUR07000', 'E'],
  ]);
  expect(sheet.rectified).toEqual(['临边']);
  expect(sheet.engineering).toContainEqual({ label: '形象进度', value: '主体' });
  // The values are compared in order: status 2 reads 不合格, and the time is cut down to its date.
  expect(sheet.closing.map(({ value }) => value)).toEqual(['不合格', '李工', '2026-03-02']);
});
