/*
 * Lists acceptance batches in two variants that share one template and differ in their columns and
 * in whether a batch tells what is left to do. The base class holds the inputs, the `selected`
 * output and the text of the action. Each subclass supplies `columns`, which pair a heading with
 * the party whose fields `lastCheck` reads, and `titled`.
 */
import { Component, Directive, inject, input, output } from '@angular/core';
import type { CoreBatchRecord } from '@api/records/batch.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { PARTIES, type Party, isCheckedHere } from '../check/parties';
import { lastCheck, titleOf } from './batch-texts';

/**
 * The heading is free text: `PARTIES.owner` stands under a different one in each list.
 */
type Column = readonly [title: string, party: Party];

/** The acceptance batches of a place, each with the last check of the parties that the list has columns for. */
@Directive()
abstract class BatchList {
  readonly items = input<readonly CoreBatchRecord[] | null>();
  readonly ignoreReview = input(false);
  readonly selected = output<CoreBatchRecord>();

  protected abstract readonly columns: readonly Column[];
  /** Whether a downloaded batch says what is left to do. */
  protected abstract readonly titled: boolean;
  protected readonly lastCheck = lastCheck;
  private readonly roleType = inject(AuthService).getRoleType();

  /**
   * A batch checked here reads 修改 in both lists, even with `ignoreReview`. That test must come
   * first, or `titleOf` would answer for it.
   */
  protected action(summary: CoreBatchRecord): string {
    if (isCheckedHere(summary)) return '修改';
    return this.titled && !this.ignoreReview() ? titleOf(summary, this.roleType) : '';
  }
}

@Component({ selector: 'measure-batchs-checks-list', templateUrl: './batch-list.html', styleUrl: './batch-list.scss' })
export class MeasureBatchsChecksListComponent extends BatchList {
  protected readonly titled = true;
  protected readonly columns: readonly Column[] = [
    ['施工自检', PARTIES.builder],
    ['监理验收', PARTIES.supervision],
    [`${CoreService.config.get('party:name', '甲方')}抽验`, PARTIES.owner],
    ['第三方抽验', PARTIES.third],
  ];
}

/**
 * With `titled` false, the action is either 修改 or empty, whatever the role.
 */
@Component({ selector: 'measure-batchs-checks-list-v2', templateUrl: './batch-list.html', styleUrl: './batch-list.scss' })
export class MeasureBatchsChecksListV2Component extends BatchList {
  protected readonly titled = false;
  protected readonly columns: readonly Column[] = [
    ['监理验收', PARTIES.supervision],
    ['项目部抽验', PARTIES.owner],
    ['工程管理部抽验', PARTIES.third],
  ];
}
