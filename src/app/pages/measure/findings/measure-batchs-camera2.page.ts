import { Component, OnInit, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { type Observable, of, switchMap } from 'rxjs';
import type { ValuePointRecord, ValueResult } from '@api/records/batch.record';
import type { RegionPartnerRecord } from '@api/records/region.record';
import { CoreService } from '@core/core.service';
import { sameId } from '@core/values/same-id';
import type { LocalMeasure } from '@offline/measure/local-measure';
import { saveForm } from '@shared/forms/save-form';
import { PAGE } from '@shared/page';
import { ImagesCameraComponent, PhotoSource } from '@shared/photos';
import { DaysSelectComponent, PickerPage } from '@shared/pickers';
import { GROUPING_LEVEL } from '../chooser/trees';
import type { MeasurePanelData } from '../container/panel-data';
import { EntryFrameComponent } from './entry-frame.component';
import { CameraPoint, FindingKind, answersFor, findingAt, newFinding, sentFinding } from './finding';
import { storeOrUndo } from './store-or-undo';

/** The bits of the package's `cameraFlags`. */
const Choice = { RecordType: 1, ChangeType: 2 } as const;

const USUAL_DAYS = '15';

/** The finding at a camera point. Closes with true once it is on the device, and with false where the first photo fails. */
@Component({
  selector: 'measure-batchs-camera2',
  imports: [PAGE, DaysSelectComponent, EntryFrameComponent, FormsModule, ImagesCameraComponent, IonSelect, IonSelectOption],
  templateUrl: './measure-batchs-camera2.page.html',
  styleUrl: './measure-batchs-camera2.page.scss',
})
export class MeasureBatchsCamera2Page extends PickerPage<boolean> implements OnInit {
  local!: LocalMeasure;
  marker!: CameraPoint;
  data!: MeasurePanelData;
  /** Stores the matter as it is, and the point only where the matter holds its record. */
  store!: () => Observable<unknown>;

  title = '';
  regionName = '';
  record!: ValuePointRecord;
  units: RegionPartnerRecord[] = [];

  targetId = '';
  /** 记录类型: 1 for an excellent practice, 0 for a problem. */
  danger = 0;
  /** 整改类型 */
  danger1: ValueResult = FindingKind.Mandatory;
  singleUnit?: RegionPartnerRecord;
  timeLimit: unknown = USUAL_DAYS;
  description = '';

  protected readonly Choice = Choice;
  protected readonly FindingKind = FindingKind;
  protected readonly sources = PhotoSource.Camera | PhotoSource.Album;

  private readonly grid = viewChild.required(ImagesCameraComponent);
  private readonly days = viewChild.required(DaysSelectComponent);
  private counted = false;
  /** What the station has, where it was opened from there. Without a change it is not sent again. */
  private sentState?: string;

  get kind(): ValueResult {
    return this.danger ? FindingKind.Excellent : this.danger1;
  }

  ngOnInit(): void {
    const { region, regionPath } = this.data.event;
    const sent = sentFinding(this.data, this.local.batchType, this.marker);
    const known = findingAt(this.data, this.marker) ?? sent;
    this.record = known ?? newFinding(this.data, this.local.batchType, this.marker);
    // The photo that it began with went to the station, too.
    this.counted = !!sent;
    this.title = known ? '查看记录' : '新增记录';
    this.regionName = regionPath.map(({ name, regionType }) => (regionType === GROUPING_LEVEL ? '' : name)).join('');

    const { targetId, recordType = 0, timeLimit, description, accountabilityUnitId: unitId } = this.record;
    this.targetId = targetId;
    this.danger = recordType & FindingKind.Excellent;
    this.danger1 = !recordType || recordType & FindingKind.Mandatory ? FindingKind.Mandatory : FindingKind.Optional;
    this.timeLimit = timeLimit || USUAL_DAYS;
    this.description = description ?? '';
    // What the page proposes in place of a missing unit or time is a change.
    if (sent && known === sent) this.sentState = [this.kind, targetId, this.description, timeLimit, unitId].join('|');
    this.local.regionPartner
      .findAll((unit) => answersFor(unit, region))
      .subscribe({
        next: (units) => {
          this.units = units;
          this.singleUnit = unitId ? units.find(({ id }) => sameId(id, unitId)) : units[0];
        },
        error: CoreService.error(),
      });
  }

  offers(choice: number): boolean {
    return !!(this.local.config.cameraFlags & choice);
  }

  /** A finding begins with its photo. */
  photosCounted(count: number): void {
    if (!this.counted && !count) this.grid().addPhoto((taken) => taken || this.finish(false));
    this.counted = true;
  }

  chooseDays(): void {
    this.days()
      .open(Number(this.timeLimit), '选择时限')
      .subscribe(({ selected }) => (this.timeLimit = selected ?? this.timeLimit));
  }

  sure(): void {
    void saveForm(
      () => (this.sentState === this.state() ? this.writeWithPhotos() : this.write()),
      () => this.finish(true),
    );
  }

  private state(): string {
    const { kind, targetId, description, timeLimit, singleUnit } = this;
    return [kind, targetId, description, timeLimit, singleUnit?.id ?? this.record.accountabilityUnitId].join('|');
  }

  /** A photo may be new, and goes out with its record. The grid tells of it a moment late. */
  private writeWithPhotos(): Observable<unknown> {
    const photos = this.local.files.findAll(({ group }) => group === this.record.groupId, false);
    return photos.pipe(switchMap(({ length }) => (length ? this.write() : of(null))));
  }

  /** A unit that the record names stays, even where the package knows it no more. */
  private write(): Observable<unknown> {
    const { record, kind, targetId, description, timeLimit, singleUnit } = this;
    const before = { ...record };
    Object.assign(record, { result: kind, recordType: kind, targetId, description, timeLimit });
    record.accountabilityUnitId = singleUnit?.id ?? record.accountabilityUnitId ?? '';
    record.accountabilityUnitName = singleUnit?.name ?? record.accountabilityUnitName ?? '';
    const { values } = this.data.targetValues[0];
    const isNew = !findingAt(this.data, this.marker);
    if (isNew) values.push(record);
    return storeOrUndo(this.store, () => {
      if (isNew) values.splice(values.indexOf(record), 1);
      for (const field of Object.keys(record)) Reflect.deleteProperty(record, field);
      Object.assign(record, before);
    });
  }
}
