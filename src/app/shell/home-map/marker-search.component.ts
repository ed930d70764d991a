import { Component, ElementRef, OnChanges, inject, input, output, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { ProjectMarkerRecord } from '@shared/maps';
import { PinyinService } from '@shared/search';
import { TapOnceDirective } from '@shared/taps/tap-once.directive';

/** So many projects of the list can be searched here; the map's own search knows all. */
const SEARCHED = 300;

/** A small search box over the map that lists its projects by name. */
@Component({
  selector: 'marker-search',
  imports: [FormsModule, TapOnceDirective],
  templateUrl: './marker-search.component.html',
})
export class MarkerSearchComponent implements OnChanges {
  readonly data = input<ProjectMarkerRecord[] | null>();
  // eslint-disable-next-line @angular-eslint/no-output-native -- the field's own event of this name is kept inside
  readonly change = output<ProjectMarkerRecord>();

  values = '';
  innerData: ProjectMarkerRecord[] = [];
  isShow = false;

  private readonly initials = inject(PinyinService);
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  ngOnChanges(): void {
    this.innerData = this.searched();
  }

  search(): void {
    const text = this.values;
    this.innerData = this.searched().filter(({ name }) => !text || (name && (name.includes(text) || this.initials.isIn(name, text))));
  }

  hide(): void {
    setTimeout(() => (this.isShow = false));
  }

  choose(marker: ProjectMarkerRecord): void {
    this.field().nativeElement.blur();
    this.change.emit(marker);
  }

  private searched(): ProjectMarkerRecord[] {
    return (this.data() ?? []).slice(0, SEARCHED);
  }
}
