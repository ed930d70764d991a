/*
 * Draws one table row for each document and opens the detail page when its type name is tapped.
 * The detail page receives the tapped record together with the engineering data and the `done`
 * mark that the host bound here. Rows are tracked by position, so records need no unique id for
 * the table to work.
 */
import { Component, inject, input } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import type { ProjectExtend } from '@api/records/project.record';
import { DayPipe } from '@shared/day.pipe';
import { openPage } from '@shared/open-page';
import { documentName } from '@shared/sheets/document-rows';
import { DocumentDetailPage } from './document-detail.page';

/** A table of the server's documents. It keeps `--top-gap` free for what its host lays over it. */
@Component({
  selector: 'law-document',
  imports: [DayPipe],
  host: { class: 'record-table' },
  styles: `
    :host {
      padding-top: var(--top-gap, 40px);
    }

    .issuer {
      width: 80px;
    }
  `,
  template: `
    <table>
      <thead>
        <tr>
          <th>文书类型</th>
          <th class="issuer">签发人</th>
          <th>责任主体</th>
          <th>签发时间</th>
        </tr>
      </thead>
      <tbody>
        @for (row of data(); track $index) {
          <tr>
            <td>
              <button type="button" (click)="goDetail(row)">{{ documentName(row.type) }}</button>
            </td>
            <td>{{ row.releaseName }}</td>
            <td>{{ row.unitTypeName }}</td>
            <td>{{ row.releaseTime | day }}</td>
          </tr>
        }
      </tbody>
    </table>
  `,
})
export class LawDocumentComponent {
  readonly data = input<readonly EnforcementDocumentRecord[] | null | undefined>([]);
  readonly engineeringData = input<Partial<ProjectExtend> | null>();
  /** The plan of the documents is being completed. */
  readonly done = input<boolean>();

  /**
   * A template reaches just the members of its class, so the imported function is held as a field.
   */
  protected readonly documentName = documentName;
  private readonly nav = inject(IonNav);

  /**
   * The input signals are read at the moment of the tap, because the detail page holds plain
   * fields. An input that is set anew later does not reach a page already open.
   */
  goDetail(data: EnforcementDocumentRecord): void {
    void openPage(this.nav, async () => DocumentDetailPage, { data, engineeringData: this.engineeringData(), done: this.done() });
  }
}
