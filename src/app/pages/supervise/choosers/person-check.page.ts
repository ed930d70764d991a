/*
 * Keeps a list of rows, one for each trade that was sampled, to which trades are added from the
 * dictionary and from which rows are deleted. A list that already has rows is changed directly, so
 * the opener's array changes before sure is called, and edited tells the opener of added and
 * deleted rows. An empty list is replaced by a new one that reaches the opener only through sure.
 */
import { Component, Injector, OnInit, afterNextRender, inject, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonModal } from '@ionic/angular/ion-modal';
import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import type { PersonCheckRecord } from '@api/records/routine.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import type { SupervisionPlanPackage } from '@offline/check/plan-package';
import { PAGE } from '@shared/page';
import { ModalFrameComponent, PickerPage } from '@shared/pickers';
import { PROMOTER, certificateLabels } from '../check-labels';
import { WorkerKindPipe } from '../supervision.pipes';

/** Notes what a sample of the workers showed, trade by trade. */
@Component({
  selector: 'person-check',
  imports: [PAGE, FormsModule, IonModal, ModalFrameComponent, WorkerKindPipe],
  templateUrl: './person-check.page.html',
  styleUrl: './person-check.page.scss',
})
export class PersonCheckPage extends PickerPage<PersonCheckRecord[]> implements OnInit {
  local!: SupervisionPlanPackage;
  /** A list with rows is edited in place. */
  sel: PersonCheckRecord[] = [];
  supervisionId = '';
  /** Told of every change of the list that was given. */
  edited: () => void = () => undefined;

  selectPerson: PersonCheckRecord[] = [];
  /** The trades to choose from, over the list while `show` is set. */
  person: DataDictionaryRecord[] = [];
  show = false;

  private readonly content = viewChild.required(IonContent);
  private readonly injector = inject(Injector);

  ngOnInit(): void {
    // The same array, not a copy, when there are rows. With none, the list begins with one row for
    // the promoters.
    this.selectPerson = this.sel.length ? this.sel : [this.newRow(PROMOTER)];
    this.local.dataDictionary
      .findAll(({ type }) => sameId(type, DictionaryType.WorkerKind))
      .subscribe({ next: (kinds) => (this.person = kinds), error: CoreService.error() });
  }

  labels({ type }: PersonCheckRecord): readonly [string, string] {
    return certificateLabels(type);
  }

  addPerson(): void {
    this.show = true;
  }

  noselect(): void {
    this.show = false;
  }

  select({ key }: DataDictionaryRecord): void {
    // The key is stored as text. A trade that is already in the list gets a further row, as
    // nothing here looks for duplicates.
    this.selectPerson.push(this.newRow(String(key)));
    this.show = false;
    this.edited();
    // The new row must be drawn before the end of the list can be scrolled to. A tap runs outside
    // an injection context, hence the explicit injector.
    afterNextRender(() => void this.content().scrollToBottom(), { injector: this.injector });
  }

  delete(index: number): void {
    // Goes by position, since two rows may have the same trade. It splices in place because a new
    // array would cut the tie to the opener's list.
    this.selectPerson.splice(index, 1);
    this.edited();
  }

  sure(): void {
    this.finish(this.selectPerson);
  }

  private newRow(type: string): PersonCheckRecord {
    return { type, person1: '', person2: '', supervisionId: this.supervisionId };
  }
}
