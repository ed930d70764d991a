/*
 * Turns a `CheckRecord` into the rows and groups of a read-only sheet: answers, check contents,
 * problems, people, documents and closing lines. Each part is a computed value over the `record`
 * input, so a new record rebuilds them all and nothing is fetched here. Data flows one way; the
 * only thing going out is the type of document that the user wants to open, which the parent has
 * to act on.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { ENFORCEMENT_DOCUMENT_LABELS, EnforcementDocumentType } from '@api/records/document.record';
import { PlanType } from '@api/records/plan.record';
import { CheckItemType } from '@api/records/routine.record';
import { dayText } from '@core/values/day-text';
import { SHEET, type SheetRow } from '@shared/sheets';
import { certificateLabels } from '../check-labels';
import { CheckResultPipe, WorkerKindPipe } from '../supervision.pipes';
import type { CheckRecord } from './check-record';
import { SheetPhotosComponent } from './sheet-photos.component';

/** Warnings are counted nowhere. */
export const COUNTED_DOCUMENTS = [
  EnforcementDocumentType.Rectification,
  EnforcementDocumentType.StopWork,
  EnforcementDocumentType.BadBehaviour,
] as const;

/**
 * The tag is what `problemFilter` looks for in a problem's `tags`, the label is only shown. A
 * problem with none of these tags is not listed.
 */
const PROBLEM_GROUPS = [
  { label: '行为监督：', tag: '行为监督' },
  { label: '实体监督：', tag: '实体监督' },
  { label: '其它类：', tag: '其它' },
];

/**
 * Created by hand because the rows are built in code and not in the template; one instance serves
 * all sheets.
 */
const answer = new CheckResultPipe();

/** What was found in a check, for reading. What it says about the engineering itself stands above, on the page. */
@Component({
  selector: 'check-sheet',
  imports: [SHEET, SheetPhotosComponent, WorkerKindPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './check-sheet.component.html',
  styleUrl: './check-sheet.component.scss',
})
export class CheckSheetComponent {
  /**
   * Pass a new `CheckRecord` when its data changes: it holds no signals, so a change inside the
   * same object does not rebuild the computed parts.
   */
  readonly record = input.required<CheckRecord>();
  /** Where the server keeps the photos of the problems: their file groups without the problem's id. */
  readonly problemPhotos = input<string>();
  /** The documents can be opened. */
  readonly opensDocuments = input(false);
  readonly openDocuments = output<EnforcementDocumentType>();

  protected readonly isSpecial = computed(() => this.record().type === PlanType.Special);

  protected readonly answers = computed((): SheetRow[] => {
    const { thisCorrection, materialSource, checkItemStandard } = this.record().routine;
    return [
      { label: '责任单位是否按要求完成自查自纠：', value: answer.transform(thisCorrection, 1) },
      { label: '责任单位是否按要求上报自查资料：', value: answer.transform(materialSource, 2) },
      { label: '现场是否符合专项检查文件要求：', value: answer.transform(checkItemStandard, 4) },
    ];
  });

  /**
   * Only a first supervision gets the extra group in front. The two groups of items stay even when
   * their `lines` are empty.
   */
  protected readonly contents = computed(() => {
    const record = this.record();
    const items = (type: CheckItemType) => record.filterData(type).map(({ checkItemName }) => checkItemName);
    return [
      ...(record.type === PlanType.First ? [{ label: '监督检查内容：', lines: record.firstContents() }] : []),
      { label: '行为监督抽查：', lines: items(CheckItemType.Behaviour) },
      { label: '实体监督抽查：', lines: items(CheckItemType.Entity) },
    ];
  });

  /**
   * Groups without problems are dropped, so no label stands over an empty list.
   */
  protected readonly problems = computed(() =>
    PROBLEM_GROUPS.map(({ label, tag }) => ({ label, problems: this.record().problemFilter(tag) })).filter(
      ({ problems }) => problems.length,
    ),
  );

  protected readonly people = computed(() =>
    (this.record().routine.personnalRandomChecks ?? []).map(({ type, person1, person2 }) => {
      // The order of the labels matters: the first belongs to `person1`, the second to `person2`.
      const [good, bad] = certificateLabels(String(type));
      return {
        type,
        rows: [
          { label: good, value: person1 },
          { label: bad, value: person2 },
        ],
      };
    }),
  );

  protected readonly documents = computed(() =>
    COUNTED_DOCUMENTS.map((type): SheetRow => {
      // Unknown and zero differ: undefined gives an empty value, 0 gives 0份 without a way to open
      // it, and 2 gives 2份, which can be opened if `opensDocuments` is set.
      const count = this.record().haveLength(type);
      return {
        label: ENFORCEMENT_DOCUMENT_LABELS[type] ?? '',
        value: count === undefined ? '' : `${count}份`,
        open: this.opensDocuments() && count ? () => this.openDocuments.emit(type) : undefined,
      };
    }),
  );

  /**
   * The time of the check is cut to its day, so 2026-03-03T12:50:00+08:00 reads as 2026-03-03.
   */
  protected readonly closing = computed((): SheetRow[] => {
    const { checkPersonName, checkTime } = this.record().routine;
    return [
      { label: '检查人员', value: checkPersonName },
      { label: '检查日期', value: dayText(checkTime) },
    ];
  });
}
