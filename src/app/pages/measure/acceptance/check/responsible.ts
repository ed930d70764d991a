import { Observable, map } from 'rxjs';
import type { BatchRecord, CoreBatchRecord } from '@api/records/batch.record';
import type { ConstructionTeamRecord, DivisionRecord } from '@api/records/region.record';
import { sameId } from '@core/values/same-id';
import type { LocalMeasure } from '@offline/measure/local-measure';
import type { MeasureSelectionEvent } from '../../chooser/selection';

export interface Named {
  id: string;
  name: string;
}

type Choice = Pick<BatchRecord, 'accountabilityUnitId' | 'teamId'>;

/** The units and construction teams that may answer for a batch, and those that do. */
export class Responsible {
  readonly units: Named[];
  unit?: Named;
  team?: ConstructionTeamRecord;

  constructor(
    units: readonly Named[],
    private readonly allTeams: readonly ConstructionTeamRecord[] = [],
  ) {
    this.units = units.filter((unit, index) => units.findIndex(({ id }) => sameId(id, unit.id)) === index);
  }

  /** Those that have the work of the chosen library in the chosen region, or in one around it. */
  static read(local: LocalMeasure, { region, library }: MeasureSelectionEvent): Observable<Responsible> {
    const covers = (divisions?: DivisionRecord[] | null) =>
      divisions?.some(({ regionId, libraryId }) => !!regionId && region.id.startsWith(regionId) && sameId(libraryId, library.id));
    if (local.config.ignoreteam)
      return local.regionPartner.findAll(({ division }) => covers(division)).pipe(map((units) => new Responsible(units)));
    const unitOf = ({ unitId, unitName }: ConstructionTeamRecord) => ({ id: unitId, name: unitName });
    return local.construction.findAll(({ divisions }) => covers(divisions)).pipe(map((teams) => new Responsible(teams.map(unitOf), teams)));
  }

  /** Of the chosen unit. */
  get teams(): ConstructionTeamRecord[] {
    return this.allTeams.filter(({ unitId }) => !!this.unit && sameId(unitId, this.unit.id));
  }

  /** What the batch and its values say of them. */
  get fields(): Pick<BatchRecord, keyof Choice | 'accountabilityUnitName' | 'teamName'> {
    const { unit, team } = this;
    return {
      accountabilityUnitId: team?.unitId ?? unit?.id ?? '',
      accountabilityUnitName: team?.unitName ?? unit?.name ?? '',
      teamId: team?.id,
      teamName: team?.name,
    };
  }

  /** Those that were saved here, else those of the server's summary, else the first. */
  preselect(batch: BatchRecord, summary: CoreBatchRecord): void {
    const { accountabilityUnitId: unitId, teamId }: Choice = batch.accountabilityUnitId ? batch : summary;
    this.setUnit(unitId ? this.units.find(({ id }) => sameId(id, unitId)) : this.units[0]);
    if (teamId) this.team = this.allTeams.find(({ id }) => sameId(id, teamId));
  }

  setUnit(unit?: Named): void {
    this.unit = unit;
    [this.team] = this.teams;
  }
}
