/*
 * Gathers an engineering, its dictionary and its units and turns them into the rows of a register
 * sheet. On init the page takes all three from the downloaded package if there is one, otherwise
 * from the server. Both sources return the same three keys, so a single forkJoin and show serve
 * either way.
 */
import { Component, OnInit } from '@angular/core';
import { forkJoin, map } from 'rxjs';
import type { DataDictionaryRecord } from '@api/records/dictionary.record';
import type { ProjectCompanyRecord, ProjectExtend } from '@api/records/project.record';
import type { LocalTable } from '@core/local/local-table';
import { regionEnterpriseId } from '@core/values/region-enterprise';
import { sameId } from '@core/values/same-id';
import { OnlinePage } from '../online-page';
import { PAGE } from '../page';
import { type EngineeringData, SHEET, engineeringRows } from '../sheets';

/** What a downloaded plan knows of its engineering. */
interface EngineeringTables {
  project: LocalTable<ProjectExtend>;
  dataDictionary: LocalTable<DataDictionaryRecord>;
  projectCompany: LocalTable<ProjectCompanyRecord>;
}

/** The register sheet of a task's engineering. */
@Component({
  selector: 'project-datail',
  imports: [PAGE, SHEET],
  templateUrl: './project-detail.page.html',
  styleUrl: './project-detail.page.scss',
})
export class ProjectDetailPage extends OnlinePage implements OnInit {
  /**
   * The opener must set this before ngOnInit, as both sources read the engineering's id from it.
   */
  item!: { engineeringId?: string | null };
  /** The package of a downloaded plan. With it the page works without a network. */
  local?: EngineeringTables;

  readonly heading?: string;
  /**
   * Starts as a sheet without data, which stays in place until all parts have arrived.
   */
  rows = this.show({ dictionary: [], units: [] });

  ngOnInit(): void {
    const parts = this.local ? this.onDevice(this.local) : this.onServer();
    // The rows are replaced once, when all three parts have completed; a single failure leaves
    // them as they were.
    this.read(forkJoin(parts), (engineering) => (this.rows = this.show(engineering)));
  }

  private show(engineering: EngineeringData) {
    return engineeringRows(engineering, { strictGrade: true });
  }

  /**
   * The id is compared with sameId because it may be a number on one side and text on the other.
   * The units are taken unfiltered from the package.
   */
  private onDevice({ project, dataDictionary, projectCompany }: EngineeringTables) {
    return {
      data: project.find(({ id }) => sameId(id, this.item.engineeringId)),
      dictionary: dataDictionary.findAll(),
      units: projectCompany.findAll(),
    };
  }

  private onServer() {
    const { regions, enterprises } = this.api;
    // Projects and units are asked for under the region's id, the dictionary under the
    // enterprise's own.
    const region = regionEnterpriseId(this.auth.enterpriseId);
    return {
      data: regions.projectsGet(region, this.item.engineeringId).pipe(map((engineering) => engineering?.extend)),
      dictionary: enterprises.dataDictionary(this.auth.enterpriseId).pipe(map((entries) => entries ?? [])),
      units: regions.projectCompanyQuery(region, this.item.engineeringId),
    };
  }
}

/** The same sheet as the form of an evaluation opens it. */
@Component({
  selector: 'project-datail',
  imports: [PAGE, SHEET],
  templateUrl: './project-detail.page.html',
  styleUrl: './project-detail.page.scss',
})
export class EvaluationProjectDetailPage extends ProjectDetailPage {
  override readonly heading = '工程信息';
}
