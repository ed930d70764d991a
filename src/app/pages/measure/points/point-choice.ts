import { Injectable, inject } from '@angular/core';
import { Observable, catchError, defer, filter, forkJoin, map, of, switchMap } from 'rxjs';
import type { ExtendFieldRecord, LibraryExtendRecord, TargetValueRecord } from '@api/records/batch.record';
import type { TargetRecord } from '@api/records/library.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import { sentFormId } from '@offline/measure/sent-matters';
import { Questions } from '@shared/questions';
import { LibraryFlag, type MeasurePanelData, formulaOf, libraryHas } from '../container/panel-data';
import { readForm } from '../fields/fields';
import { TargetFormula } from '../rating/codes';
import type { MeasurePoint } from './measure-point';
import type { SelectionPoints } from './point-loading';

/** The category of the targets that name none. */
const OTHER = '其它';

/** A point becomes the current one so long after it was asked for. */
export const CURRENT_AFTER = 10;

/** Fills the panel data for the point that the user has chosen, on the drawing or in a room's list. */
@Injectable({ providedIn: 'root' })
export class PointChoice {
  private readonly questions = inject(Questions);

  /** Gives the panel data; nothing where the user is asked for the point's category and names none. */
  emit(points: SelectionPoints, point: MeasurePoint): Observable<MeasurePanelData> {
    return this.bindLibExtend(points, point).pipe(
      switchMap(() => this.categorise(points, point)),
      map(() => handOn(points, point)),
    );
  }

  /** The form of the point: the server's, which can't be changed, else the matter's. */
  private bindLibExtend(points: SelectionPoints, point: MeasurePoint): Observable<unknown> {
    const { local, data } = points;
    if (!data.event.library.form && !libraryHas(data, LibraryFlag.Extends)) return of(null);
    return forkJoin([
      local.remoteLibraryExtend.find(({ geomeryPointId }) => sameId(geomeryPointId, point.id)),
      local.sentForms.get(sentFormId(data.matter.id, point.id)),
    ]).pipe(
      map(([remote, sent]) => {
        if (remote) {
          data.libExtend = { ...remote, online: '1' };
          point.tag.extend = remote.aliasName || point.tag.extend;
        } else if (!sameId(data.libExtend?.geomeryPointId, point.id)) {
          data.libExtend = ownExtend(points, point, sent);
          point.tag.extend ||= data.libExtend.aliasName;
          data.libExtend.aliasName = point.tag.extend || undefined;
        }
      }),
      // Without this the point would be handed on with the form of the one before.
      catchError(() => of((data.libExtend = null))),
    );
  }

  private categorise({ local, data, uniqueId }: SelectionPoints, { tag }: MeasurePoint): Observable<unknown> {
    const choices = [...new Set(data.event.targets.map(categoryOf))];
    if (tag.extend || formulaOf(data) !== TargetFormula.ExtendChoice || choices.every((choice) => choice === OTHER)) return of(null);
    return defer(() => this.ask(choices)).pipe(
      filter((extend) => extend !== undefined),
      map((extend) => {
        tag.extend = extend;
        Object.assign(tag.geo, { extend, aliasName: tag.text ?? '', uniqueId });
        if (!tag.point) local.localGeo.addOrUpdateInvoke(tag.geo);
      }),
    );
  }

  private ask(choices: string[]): Promise<string | undefined> {
    const offers = choices.map((text) => ({ text, data: text }));
    return this.questions.offer(offers, '请选择');
  }
}

/** The values of the chosen targets of one category. */
export function valuesOfCategory({ data, cacheTargets }: SelectionPoints, extend: string): TargetValueRecord[] {
  const targets = data.event.targets.filter((target) => categoryOf(target) === extend);
  return cacheTargets.filter(({ targetId }) => targets.some(({ id }) => sameId(id, targetId)));
}

/** While a point is current its entry is unfinished, unless it consists of switches. */
export function isWorking(data: MeasurePanelData, current?: MeasurePoint): boolean {
  return !!current && formulaOf(data) !== TargetFormula.MainControl;
}

function categoryOf({ extend }: TargetRecord): string {
  return extend || OTHER;
}

/**
 * @param sent the form as it went to the station on an earlier day: it goes on from there, because the station may take the new one
 * whole. Its category was that of what was accepted then.
 */
function ownExtend({ local, data }: SelectionPoints, { id, tag }: MeasurePoint, sent?: LibraryExtendRecord): LibraryExtendRecord {
  const { region, library } = data.event;
  const { libraryExtends } = local.newLibraryValue(data.matter, region, library.id);
  const known = libraryExtends.find(({ geomeryPointId }) => sameId(geomeryPointId, id));
  const begun = readForm(library.form)?.map((field) => ({ ...field, ...valueIn(sent, field) }));
  const name = tag.text || (sent?.name ?? '');
  const form = known ?? { name, geomeryPointId: id, finishedRate: tag.finishedRate, type: 1, fields: CoreService.copy(begun) };
  if (!known && begun) libraryExtends.push(form);
  if (begun) data.openedForms.set(form, { fields: begun, isConfirmed: !!known && !tag.point });
  return form;
}

function valueIn(form: LibraryExtendRecord | undefined, { name }: ExtendFieldRecord): Pick<ExtendFieldRecord, 'value'> | undefined {
  const field = form?.fields?.find((one) => one.name === name);
  return field && { value: field.value };
}

function handOn(points: SelectionPoints, point: MeasurePoint): MeasurePanelData {
  const { data } = points;
  const { extend = '' } = point.tag;
  // What begins with a whole number is a control value.
  const isCategory = !!extend && !/^\s*[-+]?\d/.test(extend);
  data.targetValues = isCategory ? valuesOfCategory(points, extend) : points.cacheTargets;
  if (isCategory && data.libExtend) {
    data.libExtend.aliasName = extend;
    data.libExtend.fields &&= data.libExtend.fields.filter(
      (field) => sameId(field.btype, 1) && (!field.extend?.length || field.extend.includes(extend)),
    );
  }
  data.marker = point;
  return data;
}
