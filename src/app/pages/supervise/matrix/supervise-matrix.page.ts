import { Component, OnInit } from '@angular/core';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { forkJoin } from 'rxjs';
import { LibraryCategoryType } from '@api/records/library.record';
import { OnlinePage } from '@shared/online-page';
import { PAGE } from '@shared/page';
import { checkCount, checkCounts } from '../check-labels';

interface Cell {
  id: string;
  name: string;
  /** How often the item was checked, such as (2); empty for never. */
  count: string;
}

type Filter = 'one' | 'two' | 'three';

/** Shows which items have been checked on an engineering so far, and how often. */
@Component({
  selector: 'supervise',
  imports: [PAGE, IonSegment, IonSegmentButton],
  templateUrl: './supervise-matrix.page.html',
  styleUrl: './supervise-matrix.page.scss',
})
export class SuperviseMatrixPage extends OnlinePage implements OnInit {
  engineeringId!: string;

  /** All items, those not yet checked, or those already checked. */
  list: Filter = 'one';
  data: { name: string; cells: Cell[] }[] = [];

  ngOnInit(): void {
    const { enterpriseId } = this.auth;
    const answers = forkJoin([
      this.api.libraries.categories(enterpriseId, LibraryCategoryType.CheckItem, '', '', 2),
      this.api.businessPlan.queryCheckItem(enterpriseId, this.engineeringId),
    ]);
    this.read(answers, ([categories, checked]) => {
      const counts = checkCounts(checked ?? []);
      this.data = (categories ?? []).map(({ name, children }) => ({
        name,
        cells: (children ?? []).map((item) => ({ id: item.id, name: item.name, count: checkCount(counts, item.id) })),
      }));
    });
  }

  shown(cells: Cell[]): Cell[] {
    if (this.list === 'one') return cells;
    return cells.filter(({ count }) => !!count === (this.list === 'three'));
  }
}
