import { Pipe, PipeTransform } from '@angular/core';
import type { Labels } from '@api/records/code-table';
import {
  CHECK_ITEM_STANDARD_LABELS,
  MATERIAL_SOURCE_LABELS,
  SELF_CORRECTION_LABELS,
  WORKER_KIND_LABELS,
} from '@api/records/routine.record';

/** The closing questions of a special check: self-correction, material and standard. */
const QUESTIONS: Readonly<Record<number, Labels | undefined>> = {
  1: SELF_CORRECTION_LABELS,
  2: MATERIAL_SOURCE_LABELS,
  4: CHECK_ITEM_STANDARD_LABELS,
};

/** The answer to a closing question of a special check in words. */
@Pipe({ name: 'checkResult' })
export class CheckResultPipe implements PipeTransform {
  transform(answer: unknown, question: unknown): string | undefined {
    return typeof answer === 'number' && typeof question === 'number' ? QUESTIONS[question]?.[answer] : undefined;
  }
}

/** The trade of a person spot check in words. */
@Pipe({ name: 'workerKind' })
export class WorkerKindPipe implements PipeTransform {
  transform(type: unknown): string | undefined {
    return typeof type === 'string' ? WORKER_KIND_LABELS[type] : undefined;
  }
}
