import { Component, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import type { ProjectExtend } from '@api/records/project.record';
import { PAGE } from '@shared/page';
import { LawDocumentComponent } from './law-document.component';

/** The documents that its caller hands over, as a table. */
@Component({
  selector: 'document-page-list',
  imports: [PAGE, LawDocumentComponent],
  styles: `
    law-document {
      --top-gap: 0;
    }
  `,
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button aria-label="返回" (click)="close()"><ion-icon slot="icon-only" name="tk-arrow-left" aria-hidden="true" /></ion-button>
        </ion-buttons>
        <ion-title>文书列表</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content [scrollY]="false"><law-document [data]="documents" [engineeringData]="engineeringData" [done]="done" /></ion-content>
  `,
})
export class DocumentPageListPage {
  documents?: EnforcementDocumentRecord[];
  engineeringData?: ProjectExtend;
  done?: boolean;

  private readonly nav = inject(IonNav);

  close(): void {
    void this.nav.pop();
  }
}
