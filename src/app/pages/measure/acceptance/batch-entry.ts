import { Directive, OnChanges, OnDestroy, inject, input, output, viewChildren } from '@angular/core';
import { Subscription, defer, filter } from 'rxjs';
import type { CoreBatchRecord } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import { AuthService } from '@auth/auth.service';
import { tellFailure, toast, toastFailure } from '@core/messages';
import { sameId } from '@core/values/same-id';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { AppState } from '@platform/app-state';
import { whileMoving } from '@platform/movement';
import { saveForm } from '@shared/forms/save-form';
import { OneAtATime } from '@shared/taps/one-at-a-time';
import { Pickers } from '@shared/pickers';
import { Questions } from '@shared/questions';
import type { InitialSelection } from '../chooser/selection';
import { regionLink } from '../container/known-batch';
import type { MeasurePanelData } from '../container/panel-data';
import { positionPhotoGroup } from '../drawing/photo-groups';
import { calc } from '../fields/fields';
import { MeasureBatchsCheckForms } from '../fields/measure-batchs-check-forms.component';
import type { KeyValue } from '../keypad/number-text';
import { FormulaCheckService } from '../rating/formula-check.service';
import { discardCheck, savedCheck, storeCheck } from './check/batch-store';
import { type CheckItem, hasValue, isMainControl } from './check/check-item';
import { type OpenBatch, listBatches, openBatch } from './check/open-batch';
import { PARTIES, type Role, RoleType, isBarred, isCheckedHere } from './check/parties';
import { type BatchVerdict, judge, percentText } from './check/verdict';
import { CheckRegionsPage } from './dialogs/check-regions.page';
import { MeasureBatchsPositionPage } from './dialogs/measure-batchs-position.page';
import { isPlaced, namePositions } from './dialogs/positions';
import type { UnitChoice } from './dialogs/unit-sheet.component';
import { Typing } from './keys/typing';

/** Before the page that shows the entry. */
const BACK_PRIORITY = 2;

/** Lists the acceptance batches (验收批) of the chosen place and library, and records one role's check of one of them. */
@Directive()
export abstract class BatchEntry implements OnChanges, OnDestroy {
  readonly data = input.required<MeasurePanelData>();
  readonly local = input.required<LocalMeasure>();
  readonly init = input<InitialSelection>();
  /** true when a batch opens, false when it has been saved or discarded. */
  readonly workingChanged = output<boolean>();

  /** Missing until they have been read. */
  batchs?: CoreBatchRecord[];
  /** While there is none, the list shows. */
  open?: OpenBatch;
  typing!: Typing;
  checkedResult!: BatchVerdict;
  unitChoice?: UnitChoice;
  showsUnits = false;
  tip?: TargetRecord;
  isShowTips = false;

  /** The second entry has fewer rows, a list of its own and the tips; it takes no photos from the album. */
  protected abstract readonly isSecond: boolean;
  protected abstract readonly sources: number;
  protected abstract readonly role: Role;
  protected readonly roleType = inject(AuthService).getRoleType();
  protected readonly percentText = percentText;

  private readonly rating = inject(FormulaCheckService);
  private readonly pickers = inject(Pickers);
  private readonly questions = inject(Questions);
  private readonly appState = inject(AppState);
  private readonly fieldRows = viewChildren(MeasureBatchsCheckForms);
  private readonly asking = new OneAtATime();
  private readonly failed = tellFailure('发生错误');
  private reading?: Subscription;
  private releaseBackButton?: () => void;
  /** The batch that the page has asked for is saved or discarded. */
  private initEnded = false;

  protected get asksForSelfCheck(): boolean {
    return this.roleType === RoleType.Supervision && !this.local().config.ignoreReview;
  }

  ngOnChanges(): void {
    this.showList();
    this.initBatchs();
  }

  ngOnDestroy(): void {
    this.reading?.unsubscribe();
    this.releaseBackButton?.();
  }

  /** @param autoOpen the first batch of a place opens without a tap */
  initBatchs(autoOpen = true): void {
    this.reading?.unsubscribe();
    this.reading = listBatches(this.local(), this.data()).subscribe({
      next: (batchs) => {
        void whileMoving(() => (this.batchs = batchs));
        if (autoOpen && !batchs.length) return this.newBatch();
        const wanted = !this.initEnded && this.init()?.batchId;
        if (!wanted) return;
        const summary = batchs.find(({ id }) => sameId(id, wanted));
        if (summary) this.newBatch(summary);
        else toast('离线包中未找到抽验的验收批，请刷新离线包后操作');
      },
      error: this.failed,
    });
  }

  newBatch(summary?: CoreBatchRecord): void {
    if (summary && isBarred(summary, this.roleType)) return toastFailure('贵单位已被设置为未自检，因此此验收批无法添加自检。');
    if (summary && this.isAccepted(summary)) return toast('您已完成该批次验收');
    this.reading?.unsubscribe();
    this.reading = openBatch(this.local(), this.data(), this.role, summary).subscribe({
      next: (open) => this.show(open),
      error: this.failed,
    });
  }

  /** The main-control items, or the others. */
  itemsOf(mainControl: boolean): CheckItem[] {
    return this.open?.items.filter(({ isMainControl }) => isMainControl === mainControl) ?? [];
  }

  /** Whether the check has main-control items, or others, chosen or not. */
  protected judges(mainControl: boolean): boolean {
    const { items, others } = this.open!;
    return [...items, ...others].some(({ target }) => isMainControl(target) === mainControl);
  }

  chooseDanwei({ responsible, isReview }: OpenBatch): void {
    const { units, unit } = responsible;
    if (!isReview) this.offer({ title: '责任单位', entries: units, chosen: unit, choose: (index) => responsible.setUnit(units[index]) });
  }

  chooseBanzu({ responsible }: OpenBatch): void {
    const { teams, team } = responsible;
    this.offer({ title: '施工班组', entries: teams, chosen: team, choose: (index) => (responsible.team = teams[index]) });
  }

  chooseBatchRange({ batch, batchRang, isReview }: OpenBatch): void {
    if (!this.local().config.position || isReview) return;
    this.pickers
      .open(CheckRegionsPage, { data: batchRang, selected: batch.batchRegionShipsDto })
      .pipe(filter((parts) => parts.length > 0))
      .subscribe((parts) => (batch.batchRegionShipsDto = [this.data().event.region, ...parts].map(({ id }) => regionLink(batch, id))));
  }

  current(item: CheckItem, cell: number): void {
    this.typing.current(this.open!.items.indexOf(item), cell);
    this.checkResult();
  }

  keyborad(index: number): void {
    this.typing.keyborad(index);
    this.fieldRows()[this.typing.formIndex]?.goTo();
  }

  onKey(key: KeyValue): void {
    const field = this.typing.formIndex;
    this.typing.onKey(key);
    if (this.typing.formIndex !== field) this.fieldRows()[this.typing.formIndex]?.goTo();
    this.checkResult();
  }

  /** Works out formulas and verdict anew. A main-control item that has just failed is asked for its place. */
  checkResult(changed?: CheckItem): void {
    const { items, others, fields } = this.open!;
    if (changed) this.typing.close();
    calc(fields, this.data().libExtend?.fields);
    this.checkedResult = judge([...items, ...others]);
    if (changed?.isMainControl && changed.checked && !changed.passes && !isPlaced(changed.value.values[0])) this.showMap(changed);
  }

  showMap({ target, value, isMainControl }: CheckItem): void {
    const [local, { batch, event }] = [this.local(), this.data()];
    if (!local.config.position) return;
    namePositions(value, !isMainControl, (pointId) => positionPhotoGroup(batch.id, event.region.id, event.library.id, target.id, pointId));
    this.pickers.open(MeasureBatchsPositionPage, { value, target, isYb: !isMainControl, drawing: event.drawing, local }).subscribe();
  }

  showTips(target: TargetRecord): void {
    this.tip = target;
    this.isShowTips = true;
  }

  closeTips(): void {
    this.isShowTips = false;
  }

  submit(): void {
    const [local, open] = [this.local(), this.open!];
    if (!local.config.ignoreteam && !open.responsible.team) return toast('请选择施工班组');
    const empty = this.itemsOf(false).find(({ checked, value }) => checked && !value.values.some(hasValue));
    if (empty) {
      toast('未去勾的必须录入指标值！');
      return this.current(empty, 0);
    }
    const saved = savedCheck(open);
    if (!saved) return this.cancel();
    void saveForm(
      () => storeCheck(local, saved),
      () => this.end(),
    );
  }

  /** Takes back a check that was saved before, too: there is no other way to do so. */
  cancel(): void {
    const [local, open] = [this.local(), this.open];
    if (!open) return;
    const discarded = () => {
      this.end();
      if (this.data().marker) local.config.checks = false;
    };
    this.asking
      .run(defer(() => this.questions.confirm({ message: '是否丢弃未保存数据', yes: '丢弃', deletes: true })))
      .pipe(filter(Boolean))
      .subscribe({ next: () => saveForm(() => discardCheck(local, open), discarded), error: this.failed });
  }

  /** What is neither a general item nor a field's box closes the keyboard. */
  protected touched({ target }: Event): void {
    const element = target as Element;
    // A button that has just made way for another one was part of an item.
    if (element.isConnected && !element.closest('measure-batchs-checks-values, .box')) this.typing.close();
  }

  /** The party has done so elsewhere, and this entry leaves it at that. */
  private isAccepted(summary: CoreBatchRecord): boolean {
    return !!this.local().config.ignoreReview && !isCheckedHere(summary) && !!summary[(this.role.party ?? PARTIES.owner).date];
  }

  /** As with the list, the second tap on what has brought it must change nothing in it. */
  private show(open: OpenBatch): void {
    void whileMoving(() => (this.open = open));
    this.typing = new Typing(open.items, open.fields, this.rating);
    this.checkResult();
    this.releaseBackButton ??= this.appState.onBackButton(() => this.cancel(), BACK_PRIORITY);
    this.workingChanged.emit(true);
    if (!open.responsible.units.length)
      toastFailure(`当前部位及工序未配置${this.local().config.ignoreteam ? '施工单位' : '施工班组'}，无法录入!`);
  }

  private offer(choice: UnitChoice): void {
    this.unitChoice = choice;
    this.showsUnits = true;
  }

  private end(): void {
    this.initEnded = true;
    this.showList();
    this.initBatchs(false);
    this.workingChanged.emit(false);
  }

  private showList(): void {
    this.releaseBackButton?.();
    this.open = this.batchs = this.releaseBackButton = undefined;
    this.showsUnits = this.isShowTips = false;
  }
}
