import { Pipe, PipeTransform } from '@angular/core';
import type { BatchRegionRecord, CoreBatchRecord } from '@api/records/batch.record';
import type { RegionRecord } from '@api/records/region.record';
import { dayText } from '@core/values/day-text';
import { math } from '@core/values/decimal';
import { sameId } from '@core/values/same-id';
import { CheckResult, PARTIES, type Party, RoleType, isBarred, roleOf } from '../check/parties';

const NOTHING = '--';

/** What a party's column says of its last check of a batch. */
export function lastCheck(summary: CoreBatchRecord, party: Party): { verdict: string; failed: boolean; rate: string; day: string } {
  const [result, rate, times] = [summary[party.result], summary[party.rate], summary[party.times]];
  const failed = sameId(result, CheckResult.Fail);
  // A count that the server has not sent at all is taken for a later check.
  const isFirst = times !== undefined && (times ?? 0) <= 1;
  const [first, later] = party === PARTIES.builder ? ['自检', '自检'] : party === PARTIES.owner ? ['抽查', '复抽'] : ['初验', '复验'];
  return {
    verdict: result ? (isFirst ? first : later) + (failed ? '不合格' : '合格') : NOTHING,
    failed,
    rate: rate ? `${Number(math.mul(rate, 100).toFixed(2))}%` : NOTHING,
    day: dayText(summary[party.date]),
  };
}

/** What is left for the user to do with a downloaded batch. */
export function titleOf(summary: CoreBatchRecord, roleType: number): string {
  const { party } = roleOf(roleType);
  if (isBarred(summary, roleType)) return '已被设置为未自检';
  if (!party || summary[party.result]) return '复验';
  return roleType === RoleType.Builder ? '自检' : '抽验';
}

/** The names of the regions that a batch covers. The chosen region itself counts only where it is the only one. */
@Pipe({ name: 'regionNames' })
export class RegionNamesPipe implements PipeTransform {
  transform(links: readonly BatchRegionRecord[] | null | undefined, regions: readonly RegionRecord[], current?: RegionRecord): string {
    const ids = new Set(links?.map(({ regionId }) => String(regionId)));
    if (ids.size > 1 && current) ids.delete(String(current.id));
    return regions
      .filter(({ id }) => ids.has(String(id)))
      .map(({ name }) => name)
      .join(',');
  }
}
