import { Component, Directive, OnInit } from '@angular/core';
import { EnforcementDocumentType } from '@api/records/document.record';
import { PAGE } from '@shared/page';
import { ModalFrameComponent } from '@shared/pickers';
import { type SheetRow, SheetRowsComponent } from '@shared/sheets';
import { StackedPage } from '@shared/stacked-page';
import { type DocumentPreviewData, type Entries, determinationRows, previewRows } from './preview-rows';

/** Shows what a form holds as the document will read, and stores nothing. */
@Directive()
abstract class Preview {
  data!: DocumentPreviewData;
  /** The types of engineering. */
  types?: Entries;

  rows: SheetRow[] = [];

  private readonly place = new StackedPage();

  /** Every document but a warning notice goes into the credit file. */
  get isPublished(): boolean {
    return this.data.type !== EnforcementDocumentType.Warning;
  }

  close(): void {
    void this.place.close();
  }
}

@Component({
  selector: 'offical-preview',
  imports: [PAGE, ModalFrameComponent, SheetRowsComponent],
  templateUrl: './preview.html',
  styleUrl: './preview.scss',
})
export class OfficalPreviewPage extends Preview implements OnInit {
  ngOnInit(): void {
    this.rows = previewRows(this.data, this.types);
  }
}

@Component({
  selector: 'offical-preview',
  imports: [PAGE, ModalFrameComponent, SheetRowsComponent],
  templateUrl: './preview.html',
  styleUrl: './preview.scss',
  // Tells it from the other preview, to which it is otherwise alike in Angular's eyes.
  host: { class: 'determination' },
})
export class BadBehaviorPreviewPage extends Preview implements OnInit {
  /** The warnings of the dictionary. */
  warning?: Entries;

  ngOnInit(): void {
    this.rows = determinationRows(this.data, this.warning, this.types);
  }
}
