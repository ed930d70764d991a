import { Component, inject, input, output, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EMPTY, Observable, Subject, catchError, concat, concatMap, defer, lastValueFrom, of, switchMap, tap } from 'rxjs';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { tellFailure } from '@core/messages';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { whileMoving } from '@platform/movement';
import { MapService } from '@shared/maps';
import { MeasureBatchsChecksComponent } from '../acceptance/batch-entries';
import type { Chooser } from '../chooser/chooser';
import { MeasureBatchsSelect1Component } from '../chooser/measure-batchs-select-1.component';
import { MeasureBatchsSelectComponent } from '../chooser/measure-batchs-select.component';
import { type InitialSelection, type MeasureSelectionEvent, type PartialSelection, ROOM } from '../chooser/selection';
import { MeasureBatchsForms } from '../fields/measure-batchs-forms.component';
import { MeasureBatchsMapComponent } from '../map/measure-batchs-map.component';
import { MeasureChooseListComponent } from '../room/measure-choose-list.component';
import { MatterStore } from './matter-store';
import { LibraryFlag, type MeasurePanelData, libraryHas } from './panel-data';

/** The frame in which a supervisor measures: the chooser, and below it the panels that fit what was chosen. */
@Component({
  selector: 'measure-batchs',
  imports: [
    MeasureBatchsChecksComponent,
    MeasureBatchsForms,
    MeasureBatchsMapComponent,
    MeasureBatchsSelect1Component,
    MeasureBatchsSelectComponent,
    MeasureChooseListComponent,
  ],
  templateUrl: './measure-batchs.component.html',
  styleUrl: './measure-batchs.component.scss',
})
export class MeasureBatchsComponent {
  readonly local = input.required<LocalMeasure>();
  readonly bid = input<string>();
  readonly drawingId = input<string>();
  readonly init = input<InitialSelection>();
  /** A selection is accepted: the one before is stored, its own panel data is still to come. */
  readonly libSelected = output<MeasureSelectionEvent>();
  readonly preSelected = output<PartialSelection>();
  /** A point is chosen. */
  readonly selected = output<MeasurePanelData>();
  readonly valueChanged = output<MeasurePanelData>();

  data?: MeasurePanelData;
  showSearch = false;

  private readonly auth = inject(AuthService);
  private readonly matters = inject(MatterStore);
  private readonly roleType = this.auth.getRoleType();
  private readonly chooser = viewChild.required<Chooser>('chooser');
  private readonly map = viewChild(MeasureBatchsMapComponent);
  private readonly checks = viewChild(MeasureBatchsChecksComponent);
  /** The panels that report an unfinished entry. */
  private readonly workings = new Set<string>();
  /**
   * Selections and saves take turns: each must find the tables as the one before has left them. Until it has ended nothing can be
   * entered, which would belong to neither.
   */
  private readonly turns = new Subject<Observable<unknown>>();

  constructor() {
    // The map library loads while the user is still choosing; a map that misses it tries again.
    inject(MapService).get().subscribe({ error: CoreService.error() });
    this.turns
      .pipe(
        concatMap((turn) => whileMoving(() => lastValueFrom(turn, { defaultValue: null }))),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  get working(): boolean {
    return this.workings.size > 0;
  }

  /** An open batch is left only by saving or discarding it. */
  protected get locked(): boolean {
    return this.workings.has('checks');
  }

  protected get isRoom(): boolean {
    return this.data?.event.region.regionType === ROOM;
  }

  protected get showsMap(): boolean {
    return this.local().config.map ?? !this.hasFlag(LibraryFlag.Forms);
  }

  protected get showsForms(): boolean {
    return this.local().config.forms ?? this.hasFlag(LibraryFlag.Forms);
  }

  protected get showsChecks(): boolean {
    const { checks, ignoreReview } = this.local().config;
    return checks === true && !ignoreReview;
  }

  /** Where it fails, the panels keep the selection before, and the chooser opens again: its labels name the new one. */
  batchsSelected(event: MeasureSelectionEvent): void {
    this.local().whenSelected(event);
    const accepted = this.store().pipe(
      tap(() => this.libSelected.emit(event)),
      switchMap(() => this.matters.open(this.local(), event, this.roleType, this.auth.current())),
      tap((data) => this.show(data)),
    );
    this.inTurn(accepted, () => (this.chooser().isPopup = true));
  }

  /**
   * Rates and stores the open matter, or drops it where it holds nothing, and then calls `done`. A device that refuses it is told,
   * and keeps nobody here: it stays in memory until there is room. An open batch asks its own question instead.
   */
  save(done: () => void): void {
    if (this.locked) return this.checks()?.cancel();
    this.inTurn(
      concat(
        this.store().pipe(catchError(() => EMPTY)),
        defer(() => of(done())),
      ),
    );
  }

  selectRegion(id: string): void {
    this.chooser().selectRegion(id);
  }

  whenPreSelected(event: PartialSelection): void {
    this.local().preSelected(event);
    this.preSelected.emit(event);
  }

  mapSelected(data: MeasurePanelData): void {
    this.local().mapSelected(data);
    this.showSearch = false;
    this.selected.emit(data);
    // A form that the point brings comes under the finger that has tapped it.
    if (this.showsForms || this.showsChecks) void whileMoving(() => undefined);
  }

  mapValueChanged(data: MeasurePanelData): void {
    this.valueChanged.emit(data);
  }

  workingChanged(key: string, state: boolean): void {
    if (state) this.workings.add(key);
    else this.workings.delete(key);
    if (!this.working) this.onChanged();
  }

  onChanged(): void {
    this.showSearch = this.isRoom;
  }

  hasFlag(bits: number): boolean {
    return libraryHas(this.data, bits);
  }

  private show(data: MeasurePanelData): void {
    this.data = data;
    // A panel that goes with the selection can't report the end of its entry.
    this.workings.clear();
    this.onChanged();
  }

  private store(): Observable<unknown> {
    return defer(() => {
      // The save that the value panel is about to ask for would put the open matter back over the settled one.
      this.map()?.panel()?.catchUp();
      return this.data ? this.matters.store(this.local(), this.data) : of(null);
    });
  }

  private inTurn(work: Observable<unknown>, failed?: () => void): void {
    const tell = tellFailure('发生错误');
    this.turns.next(
      work.pipe(
        catchError((error: unknown) => {
          tell(error);
          failed?.();
          return EMPTY;
        }),
      ),
    );
  }
}
