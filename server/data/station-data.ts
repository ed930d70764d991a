/*
 * Builds the records that one station works on and gathers them in a single object. Sites and
 * libraries come first because plans are made from both, and files are made from the sites and the
 * plans. The shape of the returned object is also the StationData type, so a collection added here
 * is typed for its readers at once.
 */
import type { MatterRecord } from '@api/records/batch.record';
import type { DocumentDownloadLogRecord } from '@api/records/document.record';
import { Collection, type Id } from '../support/collection';
import { makeDictionary } from './dictionary';
import { makeFiles } from './files';
import { makeHazards } from './hazards';
import { makeInspections } from './inspections';
import { makeLibraries } from './libraries';
import { addMeasuredSite } from './measuring';
import { makeMessages } from './messages';
import { makePeople } from './people';
import { makePlans } from './plans';
import { makeRegions } from './regions';
import { makeReports } from './reports';
import { makeReviews } from './reviews';
import { makeSites } from './sites';
import { makeTasks } from './tasks';

/** All that a station keeps. Each station has its own. */
export type StationData = ReturnType<typeof makeStationData>;

export function makeStationData() {
  // These results are held in constants because later makers must get the same collections that
  // end up in the station, not a second set.
  const sites = makeSites();
  const libraries = makeLibraries();
  const plans = makePlans(sites, libraries);
  const files = makeFiles(sites, plans);
  const station = {
    ...makePeople(),
    ...sites,
    ...libraries,
    ...plans,
    ...makeReviews(plans),
    ...files,
    ...makeTasks(sites),
    ...makeHazards(sites),
    ...makeInspections(sites),
    ...makeRegions(sites, files.files),
    ...makeReports(),
    ...makeMessages(),
    dictionary: makeDictionary(),
    downloadLog: [] as DocumentDownloadLogRecord[],
    batches: new Collection<{ id: Id }>(),
    matters: new Collection<MatterRecord>(),
  };
  // Measuring needs the assembled station, so it runs last, and what it returns replaces members
  // of the same name.
  return { ...station, ...addMeasuredSite(station) };
}
