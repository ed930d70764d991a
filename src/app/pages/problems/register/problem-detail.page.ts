/*
 * Shows the form of one problem and stores what was entered in the check's package. The input
 * lives in a ProblemDraft, made in ngOnInit from the stored record or from defaults, and the
 * template binds to it directly. The pickers for items and days write their answers into the
 * draft, and sure() turns it into a record once it has no refusal. Both local and plan must be set
 * before ngOnInit runs.
 */
import { AfterViewInit, Component, DestroyRef, OnInit, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, forkJoin, map, shareReplay, switchMap } from 'rxjs';
import { LibraryCategoryType } from '@api/records/library.record';
import type { PlanRecord } from '@api/records/plan.record';
import type { ProblemRecord } from '@api/records/problem.record';
import { CoreService } from '@core/core.service';
import { tellFailure, toast } from '@core/messages';
import { sameId } from '@core/values/same-id';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { FORM, FormPage } from '@shared/forms';
import { PAGE } from '@shared/page';
import { ImagesCameraComponent } from '@shared/photos';
import { DaysSelectComponent, ModalFrameComponent, Pickers } from '@shared/pickers';
import { SheetSectionComponent } from '@shared/sheets';
import { whileInFront } from '@shared/taps/while-in-front';
import type { ProblemLibraryNode } from '../picker/library-list';
import { ProblemsListPage } from '../picker/problems-list.page';
import { ProblemDraft } from './problem-draft';
import { problemTree } from './problem-tree';

/** Registers one problem of a check, or edits it (问题记录表). */
@Component({
  selector: 'problem-detail',
  imports: [PAGE, FORM, DaysSelectComponent, ImagesCameraComponent, ModalFrameComponent, SheetSectionComponent],
  template: `
    <modal-frame heading="问题记录表" (back)="close()" (done)="sure()" />
    <ion-content>
      <sheet-section heading="问题附件"><images-camera [group]="draft.group" [local]="local" /></sheet-section>
      <div class="row-group">
        <text-row label="问题位置" [(text)]="draft.location" />
        <form-row label="问题描述" [note]="draft.label || '未选择'" (click)="chooseItems()" />
        <form-row label="整改时限" [note]="(draft.days ?? '') + '天'" (click)="chooseDays()" />
      </div>
      @let heading = draft.isFreeText ? '问题描述' : '补充描述';
      <sheet-section [heading]="heading"><remark-field [label]="heading" [(text)]="draft.remark" /></sheet-section>
    </ion-content>
    <days-select />
  `,
})
export class ProblemDetailPage extends FormPage implements OnInit, AfterViewInit {
  private readonly pickers = inject(Pickers);
  /**
   * Handed to takeUntilDestroyed by hand, because chooseItems() runs on a tap, outside an
   * injection context, where the operator could not inject it itself.
   */
  private readonly destroyed = inject(DestroyRef);
  private readonly camera = viewChild.required(ImagesCameraComponent);
  private readonly daysSelect = viewChild.required(DaysSelectComponent);

  local!: SupervisionPlanPackage;
  plan!: PlanRecord;
  /** The problem to edit. */
  data?: ProblemRecord;
  /** The id for a new problem. */
  id?: string;
  /** Begins with the camera, and closes if that gives no photo. */
  auto = false;

  draft!: ProblemDraft;
  /** One tree for as long as the form is open: it keeps the picker's ticks and additions. */
  private tree!: Observable<ProblemLibraryNode[]>;

  ngOnInit(): void {
    const { localLibrary } = this.local;
    // A stored problem keeps its id, a new one takes the caller's or else a fresh one. The id is
    // settled before the first rendering because the name of the photo group is built from it.
    this.draft = new ProblemDraft(this.data?.id ?? this.id ?? CoreService.uuid(), this.plan, this.data);
    // Gives a tree only when both reads have completed. The replay then hands the same node
    // objects to each later opening of the picker. A failed read is not replayed: the next
    // subscription reads again, so a tap on the row is also a retry.
    this.tree = forkJoin([
      localLibrary.categories.findAll(({ type }) => sameId(type, LibraryCategoryType.Problem), false),
      localLibrary.findAll(null, false),
    ]).pipe(
      map(([categories, libraries]) => problemTree(categories, libraries)),
      shareReplay(1),
    );
    // Starts the reading as the form opens, not at the first tap on the row.
    this.tree.subscribe({ error: CoreService.error() });
  }

  /**
   * The camera can't be started in ngOnInit: a required view query throws when it is read before
   * the view exists.
   */
  ngAfterViewInit(): void {
    if (this.auto) this.camera().addPhoto((taken) => taken || this.close());
  }

  /**
   * The selection is worked out only when the tree has arrived, since the path of a stored item is
   * looked up in it.
   */
  chooseItems(): void {
    this.tree
      .pipe(
        whileInFront(),
        switchMap((data) => this.pickers.open(ProblemsListPage<ProblemLibraryNode>, { data, sel: this.draft.selectionIn(data) })),
        takeUntilDestroyed(this.destroyed),
      )
      .subscribe({ next: (selection) => this.draft.choose(selection), error: tellFailure('加载失败') });
  }

  chooseDays(): void {
    // An answer without days, or with 0, leaves the draft's days as they were.
    this.daysSelect()
      .open(Number(this.draft.days), '整改时限')
      .subscribe(({ selected }) => (this.draft.days = selected || this.draft.days));
  }

  /**
   * A refused draft is only answered with a toast: nothing is stored and the form stays open with
   * its input.
   */
  sure(): void {
    const { refusal } = this.draft;
    if (refusal) toast(refusal);
    else this.store(() => this.local.localIssues_up.addOrUpdate(this.draft.toRecord()));
  }
}
