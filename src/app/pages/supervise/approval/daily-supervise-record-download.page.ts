import { Component, OnInit, inject, viewChild } from '@angular/core';
import { Observable, filter, map } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { documentUrl } from '@api/file-address';
import type { FileRecord } from '@api/records/file.record';
import { AuthService } from '@auth/auth.service';
import { tellFailure } from '@core/messages';
import { SHEET_SIDE } from '@core/values/sheet';
import { downloadFile } from '@platform/download';
import { MapMarkersComponent } from '@shared/maps';
import { PAGE } from '@shared/page';
import { PageReads } from '@shared/page-reads';
import { StackedPage } from '@shared/stacked-page';

/** Shows the PDF that the server makes of a supervision record, and lets the user keep it. */
@Component({
  selector: 'DailySuperviseRecordDownload',
  imports: [PAGE, MapMarkersComponent],
  styles: `
    .sheet {
      height: 100%;
    }
  `,
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button aria-label="返回" (click)="close()"><ion-icon slot="icon-only" name="tk-arrow-left" aria-hidden="true" /></ion-button>
        </ion-buttons>
        <ion-title>预览</ion-title>
        <ion-buttons slot="end"><ion-button (click)="Download()">下载</ion-button></ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content [scrollY]="false"><div map-markers class="sheet" [pic]="pic" (inited)="showFirstPage()"></div></ion-content>
  `,
})
export class DailySuperviseRecordDownloadPage implements OnInit {
  /** The plan's. */
  id!: string;
  /** The address of the PDF; empty until the server has made it. */
  pic = '';

  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly place = new StackedPage();
  private readonly reads = new PageReads();
  private readonly viewer = viewChild.required(MapMarkersComponent);

  ngOnInit(): void {
    this.reads.read(this.file(), ({ address }) => (this.pic = address));
  }

  /** Asks the server anew: the record may have changed since it was opened. */
  Download(): void {
    this.file().subscribe({
      next: ({ address, name }) => downloadFile(address, name),
      error: tellFailure('下载失败'),
    });
  }

  close(): void {
    void this.place.close();
  }

  /** Without outlines the viewer would stay on the sheet's corner. */
  protected showFirstPage(): void {
    const sheet = this.viewer().map;
    if (!sheet?.bounds) return;
    const foot = Math.max(sheet.bounds.getSouth(), -SHEET_SIDE);
    sheet.map.fitBounds(sheet.library.latLngBounds([0, 0], [foot, sheet.bounds.getEast()]), { animate: false });
  }

  private file(): Observable<{ address: string; name: string }> {
    return this.api.businessPlan.getRoutineFile(this.auth.enterpriseId, this.id, 'pdf').pipe(
      filter((file): file is FileRecord => !!file),
      map(({ uniqueId, name }) => ({ address: documentUrl(uniqueId), name })),
    );
  }
}
