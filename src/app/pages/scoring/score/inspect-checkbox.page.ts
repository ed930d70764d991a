import { Component, OnInit, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { forkJoin, map } from 'rxjs';
import { InspectionItemResult, type InspectionPlanRecord, type PlanContentRecord } from '@api/records/inspection.record';
import type { LibraryCategoryRecord, LibraryRecord } from '@api/records/library.record';
import { toast } from '@core/messages';
import { sameId } from '@core/values/same-id';
import { saveForm } from '@shared/forms/save-form';
import { PAGE } from '@shared/page';
import { PageReads } from '@shared/page-reads';
import { StackedPage } from '@shared/stacked-page';
import { type Choice, ChoiceButtonsComponent, Pickers, WriteRemarkPage } from '@shared/pickers';
import { blankResults, isScored, resultsOf } from '../inspection.rules';
import type { InspectionPlanPackage } from '../package/inspection-plan-package';
import { requirePlan } from '../package/inspection-plan-table';

/** Scores the check items of one section. It works on a copy of the plan: nothing is stored before 确定. */
@Component({
  selector: 'inspect-checkbox',
  imports: [PAGE, ChoiceButtonsComponent, FormsModule, IonCheckbox],
  templateUrl: './inspect-checkbox.page.html',
  styleUrl: './inspect-checkbox.page.scss',
})
export class InspectCheckboxPage implements OnInit {
  private readonly place = new StackedPage();
  private readonly reads = new PageReads();
  private readonly pickers = inject(Pickers);

  /** The section. */
  item!: LibraryCategoryRecord;
  local!: InspectionPlanPackage;
  /** The plan's row in the list. */
  data!: InspectionPlanRecord;

  readonly results: Choice[] = [
    { value: InspectionItemResult.Met, label: '符合' },
    { value: InspectionItemResult.NotMet, label: '不符合' },
  ];
  plan?: InspectionPlanRecord;
  planContentDtos: PlanContentRecord[] = [];
  private targets: LibraryRecord[] = [];
  /** For the items that a later download has taken out of the check table. */
  private pointsAtOpening = new Map<PlanContentRecord, number | null>();

  ngOnInit(): void {
    const { libraries, Plan } = this.local;
    const section = forkJoin([
      libraries.findAll(({ categoryId }) => sameId(categoryId, this.item.id)),
      Plan.stored().pipe(map(requirePlan)),
    ]);
    this.reads.read(section, ([targets, plan]) => {
      this.targets = targets;
      this.plan = plan;
      this.planContentDtos = isScored(plan, this.item) ? resultsOf(plan, this.item) : blankResults(this.data.id, this.item, targets);
      this.pointsAtOpening = new Map(this.planContentDtos.map((entry) => [entry, entry.shouldScore]));
    });
  }

  /** An item that does not apply has neither points nor a result. Ticked again, it gets back its points alone. */
  Selection1(entry: PlanContentRecord): void {
    const target = this.targets.find(({ id }) => sameId(id, entry.contentId));
    const points = target ? target.weights : this.pointsAtOpening.get(entry);
    entry.shouldScore = entry.isCheck ? (points ?? null) : null;
    entry.realScore = null;
  }

  check(entry: PlanContentRecord, result: number): void {
    entry.realScore = result as InspectionItemResult;
  }

  remark(entry: PlanContentRecord): void {
    this.pickers.open(WriteRemarkPage, { sel: entry.videoProblem, title: '存在问题' }).subscribe((text) => (entry.videoProblem = text));
  }

  /** Guards a score that was typed in. */
  onblurs(entry: PlanContentRecord, list: readonly PlanContentRecord[]): void {
    if (!entry.realScore || entry.realScore <= (entry.shouldScore ?? 0)) return;
    entry.realScore = list.find(({ isCheck }) => isCheck)?.realScore ?? null;
    toast('实得分不能大于应得分');
  }

  save(): void {
    const { plan } = this;
    if (!plan) return;
    const unanswered = this.planContentDtos.find(({ isCheck, realScore }) => isCheck && !realScore);
    if (unanswered) return toast(`请选择${unanswered.contentName ?? ''}`);
    // Entries that were stored before are the plan's own, and have been edited in place.
    const planContentDtos = [...(plan.planContentDtos ?? []), ...(isScored(plan, this.item) ? [] : this.planContentDtos)];
    void saveForm(
      () => this.local.Plan.enter(plan, { planContentDtos }),
      () => this.place.close(),
    );
  }
}
