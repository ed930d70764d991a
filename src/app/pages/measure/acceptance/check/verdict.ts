import { type TargetValueRecord, ValueResult } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import { math } from '@core/values/decimal';
import { fallsShort } from '../../rating/pass-share';
import { isMainControl } from './check-item';

export interface BatchVerdict {
  /** 主控: no ticked main-control item has failed. */
  zk: boolean;
  /** 一般: every ticked general item passes. */
  yb: boolean;
  /** The lowest pass rate of those items, from 0 to 1. */
  ybp: number;
  /** 总体: their mean. */
  ztp: number;
  result: boolean;
}

export interface JudgedItem {
  target: TargetRecord;
  value: TargetValueRecord;
}

const USUAL_QUALIFIED_RATE = 80;

/** Gives each ticked general item its rate and result, and the batch its verdict. */
export function judge(items: readonly JudgedItem[]): BatchVerdict {
  const ticked = items.filter(({ value }) => value.values.length);
  const general = ticked.filter(({ target }) => !isMainControl(target));
  const rates = general.map(({ target, value }) => {
    const results = value.values.map(({ result }) => result);
    const share = { passes: results.filter((result) => result === ValueResult.Pass).length, count: results.length };
    const fails = results.includes(ValueResult.BurstPoint) || fallsShort(share, Number(target.qualifiedRate) || USUAL_QUALIFIED_RATE);
    value.result = fails ? ValueResult.BurstPoint : ValueResult.Pass;
    return (value.rate = share.passes / share.count);
  });
  const passes = ({ value }: JudgedItem) => value.result === ValueResult.Pass;
  const [zk, yb] = [ticked.filter(({ target }) => isMainControl(target)).every(passes), general.every(passes)];
  const ztp = rates.length ? rates.reduce((sum, rate) => sum + rate) / rates.length : 1;
  return { zk, yb, ybp: Math.min(1, ...rates), ztp, result: zk && yb };
}

/** 0.8 reads 80.00. */
export const percentText = (rate: number | null): string => math.mul(rate ?? 0, 100).toFixed(2);
