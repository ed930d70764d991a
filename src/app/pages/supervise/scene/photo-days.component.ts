/*
 * Groups photos by their des text and draws one player for each group, with the day as a heading
 * if titled is set. Without photos a placeholder appears.
 */
import { Component, computed, input } from '@angular/core';
import type { FileRecord } from '@api/records/file.record';
import { type PhotoOwner, PlayPhotoComponent } from '@shared/photos';

/** Photos by the day on which they were taken. */
@Component({
  selector: 'photo-days',
  imports: [PlayPhotoComponent],
  template: `
    @for (day of days(); track day.name) {
      @if (titled()) {
        <h2 class="section-title">{{ day.name }}</h2>
      }
      <play-photo [source]="day.photos" [local]="local()" />
    } @empty {
      <div class="empty">
        <img src="shared/images/null.png" alt="" />
        <p>暂无照片</p>
      </div>
    }
  `,
})
export class PhotoDaysComponent {
  readonly photos = input.required<FileRecord[]>();
  readonly local = input.required<PhotoOwner>();
  readonly titled = input(false);

  /** In the order in which each day first occurs. */
  protected readonly days = computed(() => {
    // A Map keeps the place of a key that is set again: photos of days B, A, B give B with two
    // photos, then A with one.
    const days = new Map<string, FileRecord[]>();
    for (const photo of this.photos()) {
      // Photos without a day share one group, whose name is empty.
      const day = photo.des ?? '';
      days.set(day, [...(days.get(day) ?? []), photo]);
    }
    return [...days].map(([name, photos]) => ({ name, photos }));
  });
}
