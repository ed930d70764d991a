/*
 * Builds the fields and target acceptances of a point from the panel data, and builds them anew
 * when an input changes. Keys go into the current field, and the formulas follow after each one.
 * Saving first counts the stored photos, asks if a target falls short, and then writes mirrored
 * fields back, confirms the targets and stores the matter. A refusal closes the form without that
 * last part.
 */
import { Component, OnChanges, inject, input, output, viewChildren } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { Observable, defer, lastValueFrom } from 'rxjs';
import type { ExtendFieldRecord } from '@api/records/batch.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { saveForm } from '@shared/forms/save-form';
import { OneAtATime } from '@shared/taps/one-at-a-time';
import { ImagesCameraComponent, PhotoSource } from '@shared/photos';
import { Questions } from '@shared/questions';
import { MatterStore } from '../container/matter-store';
import { LibraryFlag, type MeasurePanelData, libraryHas } from '../container/panel-data';
import { CoversFormDirective } from '../keypad/covers-form.directive';
import { KeyboardComponent } from '../keypad/keyboard.component';
import { Key, type KeyValue } from '../keypad/number-text';
import { calc, shownFields, takeBoundValues, takesKeys, typeInto } from './fields';
import { MeasureBatchsCheckForms } from './measure-batchs-check-forms.component';
import { PointAcceptance } from './point-acceptance';
import { SubTitleComponent } from './sub-title.component';

/** The acceptance form (验收表单) of one point: its fields, and for each target the photos by which it is accepted. */
@Component({
  selector: 'measure-batchs-forms',
  imports: [CoversFormDirective, ImagesCameraComponent, IonButton, KeyboardComponent, MeasureBatchsCheckForms, SubTitleComponent],
  host: { '(click)': 'tapped($event)' },
  templateUrl: './measure-batchs-forms.component.html',
  styleUrl: './measure-batchs-forms.component.scss',
})
export class MeasureBatchsForms implements OnChanges {
  readonly local = input.required<LocalMeasure>();
  readonly data = input.required<MeasurePanelData>();
  /** 确定 has been dealt with, and the form goes. */
  readonly onChanged = output();

  /**
   * The field objects of `libExtend` itself, picked and not copied: typing changes that record
   * before anything is saved.
   */
  acceptanceForms: ExtendFieldRecord[] = [];
  targets: PointAcceptance[] = [];
  /** The field that the keypad types into. */
  currentVal?: ExtendFieldRecord;

  protected readonly sources = PhotoSource.Camera + PhotoSource.Album;
  private readonly questions = inject(Questions);
  private readonly matters = inject(MatterStore);
  private readonly rows = viewChildren(MeasureBatchsCheckForms);
  private readonly asking = new OneAtATime();

  protected get showsShare(): boolean {
    return !!this.data().libExtend && this.hasFlag(LibraryFlag.Extends);
  }

  private get allInputs(): ExtendFieldRecord[] {
    // Mirrored fields are among these, so whoever moves through the list has to skip them.
    return this.acceptanceForms.filter((field) => field.type === 'number' && takesKeys(field));
  }

  ngOnChanges(): void {
    this.initEvent();
  }

  initEvent(): void {
    const [local, data] = [this.local(), this.data()];
    this.targets = data.event.targets.flatMap((target) => {
      const entry = data.targetValues.find(({ targetId }) => sameId(targetId, target.id));
      // A target for which the panel has no entry gets no acceptance, and so no part in the save.
      return entry ? [new PointAcceptance(local, data, target, entry)] : [];
    });
    this.currentVal = undefined;
    this.acceptanceForms = shownFields(data.libExtend, local.formType);
    // Goes before the formulas, which may name a mirrored field.
    takeBoundValues(this.acceptanceForms, data.libExtend);
    this.calc();
  }

  hasFlag(bits: number): boolean {
    return libraryHas(this.data(), bits);
  }

  isLocked({ bind }: ExtendFieldRecord): boolean {
    return !!bind || !!this.data().libExtend?.online;
  }

  showborad(field: ExtendFieldRecord): void {
    // Without a single number field the keypad stays away, even for a text box that could take
    // keys.
    if (this.isLocked(field) || !takesKeys(field) || !this.allInputs.length) return;
    this.currentVal = field;
    this.goTo();
  }

  onKey(key: KeyValue): void {
    if (!this.currentVal) return;
    if (key !== Key.Confirm) {
      typeInto(this.currentVal, key);
      return this.calc();
    }
    const { allInputs } = this;
    // Goes on to the next number field that mirrors nothing: from A, past a mirrored B, to C.
    // After the last one it is undefined, and no field is current. A current field that isn't a
    // number has index -1, so the search starts at the first.
    this.currentVal = allInputs.slice(allInputs.indexOf(this.currentVal) + 1).find(({ bind }) => !bind);
    this.goTo();
  }

  goTo(): void {
    // Found by identity, as the rows hold the very objects of `acceptanceForms`. Without a current
    // field no row matches and nothing moves.
    this.rows()
      .find((row) => row.pile() === this.currentVal)
      ?.goTo();
  }

  calc(): void {
    calc(this.acceptanceForms);
  }

  toggleSH(target: PointAcceptance): void {
    target.expanded = !target.expanded;
  }

  /** Whoever won't lose the photos that fall short leaves the form without storing anything. */
  btnSave(): void {
    // `defer` holds back the counting and the question until the subscription, so merely building
    // the call does neither.
    this.asking.run(defer(() => this.maySave())).subscribe({
      next: (yes) =>
        yes
          ? saveForm(
              () => this.save(),
              () => this.close(),
            )
          : this.close(),
      error: CoreService.error(),
    });
  }

  save(): Observable<unknown> {
    const [local, data] = [this.local(), this.data()];
    const { libExtend, marker } = data;
    // A rate that is missing or 0 leaves the marker as it is.
    if (libExtend?.finishedRate && marker) {
      marker.tag.finishedRate = libExtend.finishedRate;
      CoreService.events.emit('measure:batchs:map:rate', {});
    }
    // The way back of `takeBoundValues`: a mirrored field that has a formula brings its result
    // into the record here.
    for (const { bind, value } of this.acceptanceForms) if (bind && libExtend) libExtend[bind] = value;
    const opened = libExtend && data.openedForms.get(libExtend);
    // False only where the marker's tag has a `point`; without a marker it is true.
    if (opened) opened.isConfirmed = !marker?.tag.point;
    // Confirming may add rows to the target values, so it has to come before the store.
    for (const target of this.targets) target.confirm();
    return this.matters.store(local, data);
  }

  protected tapped({ target }: Event): void {
    // A tap on a box bubbles up to here as well; without the exception it would at once clear the
    // field it had just made current.
    if (!(target as Element).closest('.box, keyboard')) this.currentVal = undefined;
  }

  private async maySave(): Promise<boolean> {
    // All counts must be in before `fallsShort` is read, since they can change it.
    await Promise.all(this.targets.map((target) => this.countPhotos(target)));
    // The question names the first such target only, and one yes covers the others too.
    const short = this.targets.find(({ fallsShort }) => fallsShort);
    if (!short) return true;
    const message = `"${short.target.name ?? ''}" 已录入照片但未达要求，上传后将丢失照片，确定保存吗？`;
    return this.questions.confirm({ header: '温馨提示', message, yes: '确定' });
  }

  /** The strip tells a change a moment late. Where the photos can't be listed, nothing is known of them, and nothing changes. */
  private async countPhotos(target: PointAcceptance): Promise<void> {
    const photos = await lastValueFrom(this.local().files.query(target.group)).catch(() => null);
    if (photos) target.imagesLength(photos.length);
  }

  private close(): void {
    // Reached after a save and after a refusal alike, so the flag is down before the host hears of
    // it.
    this.local().config.forms = false;
    this.onChanged.emit();
  }
}
