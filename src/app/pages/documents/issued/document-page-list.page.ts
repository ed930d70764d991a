/*
 * Frames a `law-document` table and passes its three fields on unchanged, loading nothing itself.
 * Setting `--top-gap` to zero removes the 40px that the table otherwise keeps above itself, and
 * the scrolling of `ion-content` is switched off.
 */
import { Component } from '@angular/core';
import type { EnforcementDocumentRecord } from '@api/records/document.record';
import type { ProjectExtend } from '@api/records/project.record';
import { PAGE } from '@shared/page';
import { ModalFrameComponent } from '@shared/pickers/modal-frame.component';
import { StackedPage } from '@shared/stacked-page';
import { LawDocumentComponent } from './law-document.component';

/** The documents that its caller hands over, as a table. */
@Component({
  selector: 'document-page-list',
  imports: [PAGE, LawDocumentComponent, ModalFrameComponent],
  styles: `
    law-document {
      --top-gap: 0;
    }
  `,
  template: `
    <modal-frame heading="文书列表" [action]="null" (back)="close()" />
    <ion-content [scrollY]="false"><law-document [data]="documents" [engineeringData]="engineeringData" [done]="done" /></ion-content>
  `,
})
export class DocumentPageListPage {
  /**
   * May stay undefined: the table accepts that and then draws its head without rows.
   */
  documents?: EnforcementDocumentRecord[];
  engineeringData?: ProjectExtend;
  done?: boolean;

  private readonly place = new StackedPage();

  close(): void {
    void this.place.close();
  }
}
