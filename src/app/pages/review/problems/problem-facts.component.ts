/*
 * Shows a registered problem in two blocks of rows with its photos between them, and opens its
 * place on a picture. The rows are computed from the inputs, so they follow when an input gets a
 * new value, but not when a field of the same record is changed. Tapping the position row leads
 * through goLoaction to showPosition, which reads the picture and pushes the page.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { firstValueFrom } from 'rxjs';
import type { Labels } from '@api/records/code-table';
import { type ProblemRecord, RESPONSIBILITY_UNIT_LABELS } from '@api/records/problem.record';
import { tellFailure } from '@core/messages';
import { whileMoving } from '@platform/movement';
import { openPage } from '@shared/open-page';
import { ImagesCameraComponent } from '@shared/photos';
import { SHEET, type SheetRow } from '@shared/sheets';
import type { ReviewPlanPackage } from '../package/review-plan-package';

/** The owner counts among the others here. */
const UNITS: Labels = { ...RESPONSIBILITY_UNIT_LABELS, 4: undefined };

/** A problem as it was registered in its check. */
@Component({
  selector: 'problem-facts',
  imports: [SHEET, ImagesCameraComponent],
  styles: `
    :host {
      --label-width: 5.5em;
    }

    sheet-rows + sheet-rows,
    .photos,
    .photos + sheet-rows {
      background: linear-gradient(var(--ion-item-border-color), var(--ion-item-border-color)) 16px 0 / 100% 1px no-repeat;
    }

    h3 {
      margin: 0;
      padding: 10px 16px 0;
      color: var(--muted-color);
      font-size: 16px;
      font-weight: normal;
      line-height: 1.5;
    }
  `,
  template: `
    <sheet-section heading="问题详情">
      <sheet-rows [rows]="finding()" />
      @if (problem().groupId && photoCount() !== 0) {
        <div class="photos">
          <h3>问题照片</h3>
          <images-camera [local]="local()" [group]="problem().groupId" [isView]="true" (imgsContLength)="photoCount.set($event)" />
        </div>
      }
      <sheet-rows [rows]="duty()" />
    </sheet-section>
  `,
})
export class ProblemFactsComponent {
  private readonly nav = inject(IonNav);

  readonly problem = input.required<ProblemRecord>();
  readonly local = input.required<ReviewPlanPackage>();
  /** The kind of check, in words. */
  readonly source = input<string>();
  /** The time for the rectification, in words. */
  readonly limit = input.required<string>();

  /**
   * Undefined means not counted yet. The photo block must be rendered in that state, because the
   * camera inside it is what reports the number; a count of 0 then removes the block.
   */
  protected readonly photoCount = signal<number | undefined>(undefined);

  protected readonly finding = computed((): SheetRow[] => {
    const { problemLocation, problemDescription, lat, lng } = this.problem();
    // Both coordinates must be numbers other than zero. Number() turns a missing one into NaN and
    // null into 0, and either leaves the row without mark and tap; -20 and 100 make it open the
    // picture.
    const position = Number(lat) && Number(lng) ? { mark: 'tk-location', open: () => this.goLoaction() } : {};
    return [
      { label: '问题来源', value: this.source() },
      { label: '问题位置', value: problemLocation, ...position },
      { label: '问题项', value: problemDescription },
    ];
  });

  /**
   * A unit of 2 and one of '2' find the same label, as object keys are text. The 4 that is blanked
   * in UNITS, a missing unit and an unknown one all end as 其他.
   */
  protected readonly duty = computed((): SheetRow[] => [
    { label: '责任单位', value: UNITS[this.problem().responsibilityUnit ?? ''] ?? '其他' },
    { label: '整改时限', value: this.limit() },
  ]);

  /** Shows the problem's place on the operation picture. */
  goLoaction(): void {
    // A failed read, import or push comes out here, which is why showPosition catches nothing
    // itself.
    whileMoving(() => this.showPosition()).catch(tellFailure('加载失败'));
  }

  private async showPosition(): Promise<void> {
    const { lat, lng } = this.problem();
    const { filesdownload } = this.local();
    // The first of the stored files serves as the picture; an empty table leaves it undefined.
    const [picture] = await firstValueFrom(filesdownload.findAll());
    // toLocal is only asked about a picture that exists. Without one the page still opens, with
    // the position alone.
    const fields = { data: 'a', save: { lat, lng }, pic: picture && filesdownload.toLocal(picture) };
    // The import runs at the tap, so those pages are not loaded along with this component.
    await openPage(this.nav, async () => (await import('@pages/problems')).ProblemLocationPage, fields);
  }
}
