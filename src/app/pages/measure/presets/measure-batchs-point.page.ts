/*
 * Lets the user choose a target and drawing, and edit the preset points on it. A choice goes
 * through a queue: the shown group is stored, the drawing's file is found, the new group is loaded
 * and the picture shown, and only then does the group become editable. Taps and moves change that
 * group in memory, and each change is followed by a store to the device. The map, the panel and
 * the group share the same marker objects, so what the panel enters is already in the group when
 * it is stored.
 */
import { Component, DestroyRef, OnInit, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, Subject, catchError, concatMap, defer, map, of, switchMap, tap, timer } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { tellFailure, toast, toastFailure } from '@core/messages';
import { Overlays } from '@core/overlays';
import { AppState } from '@platform/app-state';
import { MapMarkerOperation, MapMarkerRecord, MapMarkersComponent } from '@shared/maps';
import { Questions } from '@shared/questions';
import { OneAtATime } from '@shared/taps/one-at-a-time';
import { PAGE } from '@shared/page';
import { StackedPage } from '@shared/stacked-page';
import { TkIcon } from '@shared/icons/tk-icon';
import { TapOnceDirective } from '@shared/taps/tap-once.directive';
import { MeasureBatchsSelectComponent } from '../chooser/measure-batchs-select.component';
import type { MeasureSelectionEvent } from '../chooser/selection';
import { readFeatures } from '../drawing/geometry-text';
import { MapRefDirective } from '../drawing/map-ref.directive';
import { MarkerHandling } from '../drawing/marker-handling';
import { MarkerListComponent } from '../drawing/marker-list.component';
import { MarkerMenuComponent } from '../drawing/marker-menu.component';
import { DRAWING_MISSING, ShownDrawing, findDrawingFile } from '../drawing/shown-drawing';
import { MeasureBatchsPointInputComponent } from './measure-batchs-point-input.component';
import { MeasurePointsLocal } from './points-package';
import { PresetGroup, PresetMarker } from './preset-group';

/** The panel sees that no point was current in between, and begins anew even at the same one. */
const CURRENT_AFTER = 10;

/** Places, names, values, moves and deletes the preset points of one project. */
@Component({
  selector: 'measure-batchs-point',
  imports: [
    PAGE,
    MapMarkersComponent,
    MapRefDirective,
    MarkerListComponent,
    MarkerMenuComponent,
    MeasureBatchsPointInputComponent,
    MeasureBatchsSelectComponent,
    TapOnceDirective,
    TkIcon,
  ],
  templateUrl: './measure-batchs-point.page.html',
  styleUrl: './measure-batchs-point.page.scss',
})
export class MeasureBatchsPointPage implements OnInit {
  /**
   * Must be set before ngOnInit, which builds the package from its id.
   */
  region!: { id: string };

  local!: MeasurePointsLocal;
  /**
   * Undefined until a picture stands, and again while another one loads. Taps then do nothing, and
   * there is nothing to store.
   */
  group?: PresetGroup;
  /** The point that the panel shows. */
  marker?: PresetMarker;
  toolbar = '';

  private readonly api = inject(ApiRegistry);
  private readonly place = new StackedPage();
  private readonly questions = inject(Questions);
  private readonly overlays = inject(Overlays);
  private readonly appState = inject(AppState);
  private readonly destroyed = inject(DestroyRef);
  private readonly roleType = inject(AuthService).getRoleType();
  private readonly chooser = viewChild.required(MeasureBatchsSelectComponent);
  private readonly map = viewChild.required(MapMarkersComponent);
  private readonly panel = viewChild.required(MeasureBatchsPointInputComponent);
  private readonly handling = new MarkerHandling<PresetMarker>(this.map);
  private readonly choices = new Subject<MeasureSelectionEvent>();
  private readonly leaving = new OneAtATime();

  protected readonly drawing = new ShownDrawing(this.map);
  protected readonly textOf = ({ point }: PresetMarker) => point.aliasName;

  ngOnInit(): void {
    this.local = new MeasurePointsLocal(this.api, CoreService.enterpriseId, this.region.id);
    // What onBackButton returns is called when the page is destroyed, which ends the registration.
    this.destroyed.onDestroy(this.appState.onBackButton(() => this.back(), 1));
    // With concatMap a second choice waits until the first has been stored and shown, so two loads
    // never mix. turnTo turns an error into false; an error that got through would end the queue
    // for all later choices.
    this.choices
      .pipe(
        concatMap((event) => this.turnTo(event)),
        takeUntilDestroyed(this.destroyed),
      )
      .subscribe();
  }

  batchsSelected(event: MeasureSelectionEvent): void {
    this.choices.next(event);
  }

  inited(loaded: boolean): void {
    this.drawing.inited(loaded);
    if (loaded) this.handling.showTools('marker_toolbar');
  }

  added(marker: PresetMarker): void {
    this.map().add(marker);
  }

  removed(marker: PresetMarker): void {
    this.map().remove(marker);
  }

  /**
   * The tap stops here, so no handler further out sees it. A second tap on the same tool puts it
   * away.
   */
  setToolbar(tool: string, tap: Event): void {
    tap.stopPropagation();
    this.toolbar = this.toolbar === tool ? '' : tool;
  }

  operate({ cmd, marker }: MapMarkerOperation): void {
    if (cmd === 'click') this.operateClick(marker);
    if (cmd !== 'move') return;
    this.group?.move(marker.id, marker.latlng);
    this.storeAtOnce();
  }

  inputsComplete(): void {
    this.operateClick();
  }

  press(marker: PresetMarker): void {
    // Role types are bits. A role type of 64 against a setting of 192 gives 64 and may edit,
    // against 63 it gives 0 and may not. Points that the server doesn't know yet are open to every
    // role.
    const mayEdit = this.roleType & CoreService.config.get<number>('measure:point:editrole');
    if (marker.old && !mayEdit) return toast(CoreService.config.get('measure:point:editrole:tips'));
    this.current();
    this.handling.press(marker, 'popup');
  }

  moveMarker(): void {
    this.handling.moveMarker();
  }

  removeMarker(): void {
    const marker = this.handling.takePressed();
    if (!marker) return;
    this.group?.remove(marker);
    // Comes after the removal, so that the panel lets go of the deleted point.
    this.current();
    this.storeAtOnce();
  }

  /** What the device refuses is told, and stays in memory until there is room. */
  back(): void {
    // The page closes whether or not the store succeeded, since exitSave answers false instead of
    // failing.
    this.leaving.run(this.exitSave().pipe(switchMap(() => this.place.close()))).subscribe();
  }

  async appCenter(): Promise<void> {
    if (!(await this.questions.confirm({ message: '是否回到工作台', yes: '是', no: '否' }))) return;
    this.leaving.run(this.exitSave().pipe(switchMap(() => this.place.closeDown()))).subscribe();
  }

  /** Whatever keeps the page from the new choice, it stays with the old group and asks for another choice. */
  private turnTo(event: MeasureSelectionEvent): Observable<unknown> {
    // A failed store gives false, and the new choice isn't even begun. An untouched group counts
    // as stored.
    return this.exitSave().pipe(
      switchMap((safe) => (safe ? this.overlays.showWhile(this.initEvent(event)) : of(false))),
      catchError(failed),
      tap((turned) => (this.chooser().isPopup ||= !turned)),
    );
  }

  /** Ends when the picture stands or has failed; false where the page keeps the group that it had. */
  private initEvent({ region, library, targets, drawing }: MeasureSelectionEvent): Observable<boolean> {
    return findDrawingFile(this.local, drawing).pipe(
      switchMap((file) => {
        this.handling.reset();
        // Nothing of the old group has been given up at this point, so it stays in use.
        if (!file) {
          toastFailure(DRAWING_MISSING);
          return of(false);
        }
        const groupId = this.local.getMeasureGeoGroup(region, library, targets[0], drawing!);
        return PresetGroup.load(this.local, groupId, file.uniqueId).pipe(
          switchMap((group) => {
            // Has to run while the old group is still there, for it clears the mark on that
            // group's markers. From the next line until the picture stands there is no group, so a
            // tap can't change points that don't belong to the picture.
            this.current();
            this.group = undefined;
            return this.drawing.show(file, readFeatures(drawing!.polygon)).pipe(tap((loaded) => (this.group = loaded ? group : undefined)));
          }),
          map(() => true),
        );
      }),
    );
  }

  /** A tap on a point, on the drawing, or without either on 确定. Each of them ends the entry at the current point. */
  private operateClick(tapped?: MapMarkerRecord): void {
    const { group } = this;
    if (!group) return;
    // This comes first, so that a point without a value is neither stored nor made current again.
    // Someone who places a point, enters nothing and taps it once more has removed it.
    group.dropUnvalued();
    this.storeAtOnce();
    this.current();
    // A tap on the point that is being moved lets the move go on. A tap elsewhere only ends it: it
    // neither places a point nor selects one.
    const dragged = this.handling.editing();
    if (dragged && dragged === tapped) return;
    this.handling.reset();
    if (dragged || !tapped) return;
    // A tap without an element adds a point if a tool is chosen, under the room that the panel
    // showed last. Without a tool it matches no marker, and no point becomes current.
    const placed = !tapped.el && this.toolbar ? group.addMarker(tapped.latlng, this.panel().partName) : undefined;
    timer(CURRENT_AFTER).subscribe(() => this.current(placed ?? tapped));
  }

  /** Without a marker, and for one that is gone, no point is current. */
  private current(wanted?: MapMarkerRecord): void {
    // Markers are compared by identity and every status is written anew, so at most one is
    // current. A marker that was dropped or belongs to an earlier group matches none.
    const markers = this.group?.markers ?? [];
    for (const marker of markers) marker.status.current = marker === wanted;
    this.marker = markers.find(({ status }) => status.current);
  }

  /** Nobody waits for it: a phone that dies costs the last value at most. */
  private storeAtOnce(): void {
    // Needs no error handler, as exitSave has already told the failure.
    this.exitSave().subscribe();
  }

  /** Whether the shown group is safe: on the device, or untouched. */
  private exitSave(): Observable<boolean> {
    // defer looks up the group at the moment of subscription and also passes on what store throws
    // directly. Both results of store become true, so false means a failure and nothing else.
    return defer(() => this.group?.store() ?? of(false)).pipe(
      map(() => true),
      catchError(failed),
    );
  }
}

/**
 * Tells the error and lets the stream go on with false, so callers can test the result instead of
 * handling errors.
 */
function failed(error: unknown): Observable<false> {
  tellFailure('发生错误')(error);
  return of(false);
}
