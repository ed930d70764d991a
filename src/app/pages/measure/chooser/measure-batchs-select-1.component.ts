/*
 * Puts a tab for the first category level before the library tab. A choice there, made through the
 * tab or through selectCategories, decides what categoriesSelected has to offer, so the library
 * tab depends on categoriesSelected1. The roots go to the first tab alone; the second is filled by
 * offerLibraries.
 */
import { Component } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { of } from 'rxjs';
import { LibraryNode, isLibrary } from '@offline/measure/selection-controllers';
import { SelectTreeComponent } from '@shared/pickers';
import { Chooser, ChooserTab, Tab } from './chooser';
import { TreeChoice, getLastName } from './tree-choice';
import { DrawingRule, GROUPING_LEVEL, SECTION, libraryPathTo, nodesIn } from './trees';

/** The chooser with four tabs: the first level of the categories has one of its own. */
@Component({
  selector: 'measure-batchs-select-1',
  imports: [IonButton, IonSpinner, SelectTreeComponent],
  templateUrl: './chooser.html',
  styleUrl: './chooser.scss',
})
export class MeasureBatchsSelect1Component extends Chooser {
  readonly categoriesSelected1 = new TreeChoice<LibraryNode>();

  private readonly categoryTab: ChooserTab = {
    index: Tab.Category,
    choice: this.categoriesSelected1,
    ctrl: { ...this.libraryTab.ctrl, getChildren: () => of(null) },
    label: () => getLastName(this.categoriesSelected1) || '分类',
    chosen: () => {
      this.offerLibraries();
      this.resetTargets();
      this.selectedIndex = Tab.Library;
    },
  };

  protected readonly tabs = [this.regionTab, this.categoryTab, this.libraryTab, this.targetTab];
  protected readonly firstLibraryTab = Tab.Category;
  protected readonly groupTypes = GROUPING_LEVEL | SECTION;
  /**
   * Rules are tried in order: for region 'floor-room', its own drawing of the library's type comes
   * before one of 'floor'. A drawing that fails ofType is not taken at all.
   */
  protected readonly drawingRules: readonly DrawingRule[] = [({ own, ofType }) => own && ofType, ({ around, ofType }) => around && ofType];

  override selectCategories(id: string): void {
    const [category] = libraryPathTo(id, this.categoriesSelected1.roots);
    this.categoriesSelected1.choose(category ? [[category]] : []);
    // Has to come before the call to super: offer() ends by clearing the choice in
    // categoriesSelected, and would wipe anything chosen there by then.
    this.offerLibraries();
    super.selectCategories(id);
  }

  protected offerCategories(roots: LibraryNode[]): void {
    this.categoriesSelected1.offer(roots);
  }

  /** Where the first level holds libraries already, the chosen one stands alone in the next tab. */
  private offerLibraries(): void {
    this.categoriesSelected.offer(this.categoriesSelected1.path.flatMap((node) => (isLibrary(node) ? [node] : nodesIn(node))));
  }
}
