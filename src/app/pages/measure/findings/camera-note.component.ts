/*
 * Gathers marked photos and a remark for one row, and keeps both the chosen questions and the
 * remark in that row's single description. Photos come from the marking page by way of take(), and
 * caption() turns what they show into plain text. The remark is stored together with the whole
 * matter as soon as it is confirmed, and put back if storing fails.
 */
import { Component, inject, input } from '@angular/core';
import { Observable, map, of } from 'rxjs';
import type { FileRecord } from '@api/records/file.record';
import { CameraEditPage, CameraEditResult } from '@shared/photos/pen/camera-edit.page';
import { Pickers } from '@shared/pickers';
import { TkIcon } from '@shared/icons/tk-icon';
import { MatterStore } from '../container/matter-store';
import type { MeasurePanelData } from '../container/panel-data';
import { type TargetInputEntry, bringIn } from '../values/value-entry';
import { withNote } from './note-text';
import { NoteComponent } from './note.component';
import { PhotoStrip } from './photo-strip';
import { storeOrUndo } from './store-or-undo';

/** A strip of marked photos, each with the questions that it shows, and with a remark on the row. */
@Component({
  selector: 'camera-note',
  imports: [TkIcon],
  styleUrl: './photo-strip.scss',
  template: `
    @if (photos.length) {
      <button type="button" class="count" [attr.aria-label]="'查看照片' + photos.length" (click)="view()">{{ photos.length }}</button>
    }
    <button type="button" aria-label="拍照" (click)="addPhoto()"><tk-icon name="tk-camera" /></button>
    <button type="button" (click)="editRemark()">备注</button>
  `,
})
export class CameraNoteComponent extends PhotoStrip {
  readonly data = input<MeasurePanelData>();
  readonly item = input.required<TargetInputEntry>();

  /**
   * An autoTake that is already set at the first showing opens no camera here; one that turns true
   * later does.
   */
  protected readonly waitsToTake = false;

  private readonly pickers = inject(Pickers);
  private readonly matters = inject(MatterStore);

  /**
   * The note page calls store itself, so a failure reaches it after the old text is back and a row
   * brought in just for this remark is out again. Without local or data, only the row in memory
   * changes.
   */
  editRemark(): void {
    const [{ value: row }, local, data] = [this.item(), this.local(), this.data()];
    const store = (remark: string) => {
      const before = row.description;
      const takeOut = local && data && bringIn(this.item(), local, data);
      row.description = withNote(before, { remark });
      return storeOrUndo(
        () => (local && data ? this.matters.store(local, data) : of(null)),
        () => {
          row.description = before;
          takeOut?.();
        },
      );
    };
    this.pickers.open(NoteComponent, { remark: row.description, store }).subscribe(() => this.needSave.emit());
  }

  /**
   * The chosen questions go to two places: into the row as sel, beside its remark, and onto the
   * photo as its own description.
   */
  protected take(): Observable<FileRecord> {
    const { target, value: row } = this.item();
    return this.pickers.open<CameraEditResult, CameraEditPage>(CameraEditPage, { questions: target.remark || undefined }).pipe(
      map(({ img, sel }) => {
        row.description = withNote(row.description, { sel });
        return { ...img, description: sel };
      }),
    );
  }

  protected override caption({ description }: FileRecord): string | undefined {
    return description?.replaceAll('<br />', '；');
  }
}
