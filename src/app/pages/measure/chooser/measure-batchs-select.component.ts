/*
 * Offers the whole category tree in a single library tab, and lets the local package have its say
 * when the region changes. Its drawing rules go on to looser matches, so a drawing may be found
 * that is not of the library's type.
 */
import { Component } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import type { LibraryNode } from '@offline/measure/selection-controllers';
import { SelectTreeComponent } from '@shared/pickers';
import { Chooser, Tab } from './chooser';
import { DrawingRule, SECTION } from './trees';

/** The chooser with three tabs: region, library, targets. */
@Component({
  selector: 'measure-batchs-select',
  imports: [IonButton, IonSpinner, SelectTreeComponent],
  templateUrl: './chooser.html',
  styleUrl: './chooser.scss',
})
export class MeasureBatchsSelectComponent extends Chooser {
  protected readonly tabs = [this.regionTab, this.libraryTab, this.targetTab];
  protected readonly firstLibraryTab = Tab.Library;
  protected readonly groupTypes = SECTION;
  /**
   * If a room has a drawing of another type and its floor one of the library's type, the second
   * rule picks the floor's before the third would take the room's own.
   */
  protected readonly drawingRules: readonly DrawingRule[] = [
    ({ own, ofType }) => own && ofType,
    ({ own, anyType, around, ofType }) => (own && anyType) || (around && ofType),
    ({ own }) => own,
    ({ around }) => around,
  ];

  protected offerCategories(roots: LibraryNode[]): void {
    this.categoriesSelected.offer(roots);
  }

  protected override dropsLibrary(typeChanged: boolean): boolean {
    // A false from the package stands; just null or undefined falls back to typeChanged.
    return this.local().whenChangeRegion(this.regionsSelected.columns, this.categoriesSelected.columns) ?? typeChanged;
  }

  /** The package may want to hear which categories the region has, and may keep the library for every region. */
  protected override needsLibrary(): boolean {
    const local = this.local();
    if (local.config.regionChanged) {
      local.regionChanged(this.regionsSelected.columns, [
        this.categoriesSelected.roots.filter((node) => this.libraryTab.ctrl.isVisible!(node)),
      ]);
    }
    return local.config.changeCategries === false ? !this.library : super.needsLibrary();
  }
}
