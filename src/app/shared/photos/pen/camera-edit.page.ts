/*
 * Leads from a photo to a result. Entering the view gets a picture, from `img` or from the camera,
 * and `show` keeps its record and opens it on the sketchpad. The user draws and picks items, which
 * `chosen` reads from the first column of the selection. For a new photo, `save` writes the marked
 * picture and finishes with the record and the item names.
 */
import { DatePipe } from '@angular/common';
import { Component, OnInit, inject, signal, viewChild } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import type { FileRecord } from '@api/records/file.record';
import { CoreService } from '@core/core.service';
import { tellFailure } from '@core/messages';
import { whileMoving } from '@platform/movement';
import { ColumnController, PickerPage, SelectTreeComponent } from '../../pickers';
import { CameraEditLocalMeasure } from './camera-edit-local-measure';
import { PenColoursComponent, inkOf } from './pen-colours.component';
import { PhotoSketchComponent } from './photo-sketch.component';
import { PhotoService, PhotoSource } from '../photo.service';

interface Question {
  name: string;
}

/** The marked photo, and the standard items (标准) that the photographed defect breaks. */
export interface CameraEditResult {
  /**
   * A copy of the photo's record, with the address that writing the marked picture gave.
   */
  img: FileRecord;
  sel: string;
}

/** Takes a photo of a defect, to be marked with a pen and tied to standard items. */
@Component({
  selector: 'camera-edit',
  imports: [DatePipe, PenColoursComponent, PhotoSketchComponent, SelectTreeComponent],
  templateUrl: './camera-edit.page.html',
  styleUrls: ['./photo-edit.scss', './camera-edit.page.scss'],
})
export class CameraEditPage extends PickerPage<CameraEditResult> implements OnInit {
  private readonly photos = inject(PhotoService);
  private readonly sketchpad = viewChild.required(PhotoSketchComponent);

  /** The standard items to choose from, separated by ",". */
  questions?: string;
  /** true hides the choice of items. */
  needQuestion = false;
  /** Shows `img` in place of a new photo. */
  isEdit = false;
  img?: FileRecord;

  /**
   * Built in a field initializer because `inject` needs the injection context, which a later
   * method call doesn't have.
   */
  readonly local = new CameraEditLocalMeasure(inject(ApiRegistry));

  protected items: Question[] = [];
  protected projectListSelected: Question[][] = [];
  protected readonly projectListCtrl: ColumnController<Question> = { canSelect: () => true, isMultiple: () => true };
  protected title = '';
  protected display = false;
  protected showBtn = false;
  protected readonly ready = signal(false);
  protected color = 'red';
  protected readonly inkOf = inkOf;

  ngOnInit(): void {
    // "a,b" gives two items; without `questions` the list is empty.
    this.items = this.questions?.split(',').map((name) => ({ name })) ?? [];
    this.showBtn = this.isEdit;
  }

  ionViewDidEnter(): void {
    // A cancel and a failure end alike, without a result; the photo service has already told of a
    // failure.
    if (this.isEdit && this.img) this.show(this.img);
    else this.photos.getPhoto(false, PhotoSource.Camera).subscribe({ next: (photo) => this.show(photo), error: () => this.close() });
  }

  openTree(): void {
    this.display = !this.display;
  }

  selectCancel(): void {
    this.display = false;
  }

  selectOK(): void {
    const chosen = this.chosen;
    // Two or more items show as a count, one shows by its name, none leaves the title empty.
    this.title = chosen.length > 1 ? `已选择${chosen.length}项` : (chosen[0]?.name ?? '');
    this.display = false;
  }

  selColor(name: string): void {
    this.color = name;
  }

  clear(): void {
    this.sketchpad().clear();
  }

  edit(): void {
    this.showBtn = !this.showBtn;
  }

  delete(): void {
    // The page closes only when an override of `deleted` calls the function it is handed.
    this.deleted(true, () => this.close());
  }

  /** For an owner that can delete the photo that it showed. */
  deleted(_close: boolean, _done?: () => void): void {
    // A new photo belongs to nobody yet.
  }

  save(): void {
    if (this.isEdit) this.deleted(false);
    else void whileMoving(() => this.keepPicture().catch(tellFailure('保存失败')));
  }

  private async keepPicture(): Promise<void> {
    const img = this.img!;
    const picture = await this.sketchpad().toJpeg();
    // Written under the photo's own id with `replace`, so the marked picture takes the place of
    // the plain one. The page finishes after that, so a failed write leaves it open.
    const url = await firstValueFrom(this.photos.file.writeFile(img.uniqueId, picture, { replace: true }, 'jpg'));
    // The first "^" of a name becomes "、": "a^b^c" and "空鼓" give "a、b^c<br />空鼓".
    this.finish({ img: { ...img, url }, sel: this.chosen.map(({ name }) => name.replace('^', '、')).join('<br />') });
  }

  private get chosen(): Question[] {
    return this.projectListSelected[0] ?? [];
  }

  private show(photo: FileRecord): void {
    // Kept before the picture opens, as `keepPicture` takes the id and the record from here.
    this.img = photo;
    this.sketchpad()
      .open(photo.url ?? '')
      .then(() => this.ready.set(true), CoreService.error());
  }
}
