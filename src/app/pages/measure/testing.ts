/*
 * Builds what the specs of the measuring panel start from. The order is package, selection, panel
 * data, since the last is made by the package out of the selection. The static config and files of
 * CoreService are shared state, and a new package replaces both.
 */
import type { ApiRegistry } from '@api/api-registry';
import type { ValuePointRecord } from '@api/records/batch.record';
import type { LibraryRecord, TargetRecord } from '@api/records/library.record';
import { ConfigStore } from '@core/config-store';
import { CoreService } from '@core/core.service';
import { LocalMeasure } from '@offline/measure/local-measure';
import { MemoryFiles } from '@testing/memory-files';
import type { MeasureSelectionEvent } from './chooser/selection';
import type { MeasurePanelData } from './container/panel-data';
import { type MeasurePoint, toIMapMarker } from './points/measure-point';

/**
 * Counts on through a run without a reset: site0, site1 and so on, so that no two packages share
 * this id.
 */
let packages = 0;

/** An empty package on an empty device. */
export function newPackage(): LocalMeasure {
  CoreService.config = new ConfigStore();
  CoreService.File = new MemoryFiles();
  return new LocalMeasure({} as ApiRegistry, 'E', `site${packages++}`, 1, 'trial', 1, 1);
}

/** A storey with a drawing, and targets with the ids t0, t1 and so on. */
export function selection(targets: Partial<TargetRecord>[], library: Partial<LibraryRecord> = {}): MeasureSelectionEvent {
  const region = { id: 'floor', name: '1层', regionType: 64 };
  return {
    region,
    regionPath: [region],
    library: { id: 'library', name: '墙面', type: 1, drawingTypesId: 1, ...library },
    targets: targets.map((target, index) => ({ id: `t${index}`, name: `指标${index}`, libraryId: 'library', ...target })),
    drawing: { regionId: region.id, drawingId: 'plan', name: '平面图' },
  };
}

/** Panel data that no table knows yet. */
export function panelData(local: LocalMeasure, event: MeasureSelectionEvent): MeasurePanelData {
  const { region, library, targets } = event;
  const batch = local.newBatch(region, library, targets, 64, null, 1);
  const matter = local.newMatter(batch.id, region, library, targets, 64);
  // The panel asks the package for the same target value again when it adds rows, so specs can
  // read typed rows from this list.
  const targetValues = targets.map(({ id }) => local.newTargetValue(local.newLibraryValue(matter, region, library.id), region, id));
  const nothing = { remoteValues: [], sentBefore: [], libExtend: null, openedForms: new Map(), marker: null };
  return { drawingId: 'plan', event, batch, matter, targetValues, ...nothing };
}

/**
 * Without a matterId unless `more` gives one. As `more` is spread last, it also replaces the
 * defaults.
 */
export function row(geomeryPointId: string, values: string[], more: Partial<ValuePointRecord> = {}): ValuePointRecord {
  return {
    id: CoreService.uuid(),
    geomeryPointId,
    targetId: 't0',
    values,
    result: 1,
    dataType: 1,
    groupIndex: 1,
    ...more,
  } as ValuePointRecord;
}

/**
 * Points differ by id and not by place. With `extend` the point is a preset one, whose control
 * value is given.
 */
export function point(id: string, extend?: string): MeasurePoint {
  return toIMapMarker()({ id, uniqueId: 'file', geometry: '-10,20', extend })!;
}
