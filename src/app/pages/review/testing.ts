import { type PlanRecord, PlanType } from '@api/records/plan.record';
import type { ProblemRecord } from '@api/records/problem.record';
import { FakeStation } from '@testing/fake-station';
import { newDevice } from '@testing/memory-files';
import { ReviewPlanStore } from './package/review-plan-store';

export const ENTERPRISE = 'QXBUR07';
const PROJECT = '990100120240001';

let planNumber = 0;

/** A review on an empty device, for unit tests. Tables know each other by their keys, so every test has a plan of its own. */
export function newReview() {
  const station = new FakeStation();
  const files = newDevice();
  const plan: PlanRecord = {
    id: `R${++planNumber}`,
    planType: PlanType.Review,
    planName: '教学楼',
    planTime: '2026-03-02',
    projectId: PROJECT,
    engineeringId: `${PROJECT}001`,
    status: 1,
  };
  station.plans = [{ ...plan }];
  const store = new ReviewPlanStore(station.api, ENTERPRISE, PlanType.Review);
  return { station, files, plan, store, local: store.packageOf(plan) };
}

export function found(id: string, more: object = {}): ProblemRecord {
  return { id, bid: 'check', sourceType: 1, status: 1, description: '立即整改', groupId: `photos of ${id}`, ...more };
}

export function issued(id: string, more: object = {}): ProblemRecord {
  return { id, bid: 'check', sourceType: 2, status: 1, ...more };
}
