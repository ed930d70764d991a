/*
 * Loads the points that belong to the panel data, offers them for choice, and emits new panel data
 * for the chosen one. A change of `data` starts the loading again and, where there is an initial
 * point, emits that first. A click marks its point after a short delay and then emits it. Loading,
 * delays and choices are gathered in one subscription, which ends with the panel data they were
 * started for.
 */
import { Component, OnChanges, OnDestroy, SimpleChanges, inject, input, output } from '@angular/core';
import { Observable, Subscription, switchMap, timer } from 'rxjs';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { Overlays } from '@core/overlays';
import type { LocalMeasure } from '@offline/measure/local-measure';
import type { InitialSelection } from '../chooser/selection';
import type { MeasurePanelData } from '../container/panel-data';
import { findDrawingFile } from '../drawing/shown-drawing';
import { KeyboardComponent } from '../keypad/keyboard.component';
import type { MeasurePoint } from '../points/measure-point';
import { CURRENT_AFTER, PointChoice, isWorking } from '../points/point-choice';
import { type SelectionPoints, initialPoint, loadPoints } from '../points/point-loading';
import { PointSearch } from '../points/point-search';

/** The points of a room as buttons, in place of a drawing. */
@Component({
  selector: 'measure-choose-list',
  imports: [KeyboardComponent],
  templateUrl: './measure-choose-list.component.html',
  styleUrls: ['../points/point-search.scss', './measure-choose-list.component.scss'],
})
export class MeasureChooseListComponent extends PointSearch implements OnChanges, OnDestroy {
  readonly data = input.required<MeasurePanelData>();
  readonly local = input.required<LocalMeasure>();
  /**
   * Read once the points have loaded; a later change alone chooses nothing.
   */
  readonly init = input<InitialSelection>();
  readonly selected = output<MeasurePanelData>();
  readonly workingChanged = output<boolean>();

  /**
   * The point marked as current by a click. The initial point is emitted without being set here.
   */
  marker?: MeasurePoint;

  private readonly roleType = inject(AuthService).getRoleType();
  private readonly overlays = inject(Overlays);
  private readonly choice = inject(PointChoice);
  private points?: SelectionPoints;
  /** All that is under way for the present panel data. */
  private work = new Subscription();

  /**
   * Empty until the points have loaded.
   */
  protected get searched(): readonly MeasurePoint[] {
    return this.points?.markers ?? [];
  }

  ngOnChanges({ data }: SimpleChanges): void {
    // A change of `local` or `init` alone doesn't load anything.
    if (data) this.initEvent();
  }

  ngOnDestroy(): void {
    this.work.unsubscribe();
  }

  initEvent(): void {
    // Ends loading and clicks still waiting for the former data, which would otherwise write their
    // points into the new list. A closed subscription ends at once whatever is added to it, so a
    // new one is needed.
    this.work.unsubscribe();
    this.work = new Subscription();
    this.points = this.marker = undefined;
    const [local, data] = [this.local(), this.data()];
    const { drawing } = data.event;
    // Without a drawing the list stays empty and nothing is emitted.
    if (!drawing) return;
    const loaded = findDrawingFile(local, drawing).pipe(
      switchMap((file) => loadPoints(local, data, drawing, file?.uniqueId ?? '', this.roleType)),
    );
    this.follow(this.overlays.showWhile(loaded, false), (points) => {
      this.points = points;
      this.workingChanged.emit(false);
      const first = initialPoint(points, this.init());
      if (first) this.emit(first);
    });
  }

  operateClick(point: MeasurePoint): void {
    // Takes the old mark away at once, so that even a second click on the same point shows as a
    // change when the mark returns.
    if (this.marker) this.current();
    this.follow(timer(CURRENT_AFTER), () => {
      this.current(point);
      this.emit(point);
    });
  }

  /**
   * Without a point no marker matches, and the mark is taken from every one.
   */
  private current(point?: MeasurePoint): void {
    for (const one of this.searched) one.status.current = one === point;
    this.marker = point;
    this.workingChanged.emit(isWorking(this.data(), point));
  }

  private emit(point: MeasurePoint): void {
    // `points` is set here, because points can be chosen only after loading, and `initEvent`
    // cancels waiting clicks before it clears the field.
    this.follow(this.choice.emit(this.points!, point), (data) => this.selected.emit(data));
  }

  /**
   * Whatever is subscribed here ends with `work`, and its errors go to the common handler.
   */
  private follow<T>(work: Observable<T>, next: (value: T) => void): void {
    this.work.add(work.subscribe({ next, error: CoreService.error() }));
  }
}
