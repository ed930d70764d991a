/*
 * Supplies the shared task list with disclosures: where the open and finished ones come from,
 * which page each opens, and how one is deleted or finished. Open tasks lead to the form, finished
 * ones to a read-only preview made from the listed row. Deleting and finishing both begin with the
 * stored disclosure and not with the row. Finishing also sends the waiting photos before the
 * status changes.
 */
import { Component } from '@angular/core';
import { Observable, concat, map, of, switchMap } from 'rxjs';
import { DisclosureStatus, type SupervisionDisclosureRecord as Disclosure } from '@api/records/disclosure.record';
import { type PagedResultRecord, itemsOf } from '@api/records/paged-result.record';
import { scenePhotoGroup } from '@offline/check/file-groups';
import { PLAN_LIST, TaskList } from '@shared/lists';
import { openPage } from '@shared/open-page';
import { UploadedPhotos } from '@shared/photos';
import { ifOpen } from '@shared/tasks';
import { CreateDisclosureTaskPage } from './create-disclosure-task.page';
import { DisclosureBasePage } from './disclosure-base.page';
import { type DisclosurePreview, DisclosureRecordPage } from './disclosure-record.page';
import { isDone, storedDisclosure } from './stored-disclosure';

/** The disclosures (监督交底) of the enterprise. */
@Component({
  selector: 'plan-list',
  imports: [PLAN_LIST],
  templateUrl: '../../shared/lists/task-list.html',
  styleUrl: '../../shared/lists/plan-list.scss',
})
export class DisclosureListPage extends TaskList<Disclosure> {
  /**
   * `api` belongs to the base class, whose constructor has run by the time this field is set.
   */
  private readonly server = this.api.routineSupervision;

  readonly title = '监督交底';

  creatPlan(): void {
    void openPage(this.nav, async () => CreateDisclosureTaskPage, { list: this });
  }

  /**
   * Renames the row's fields to those of the preview, without asking the server again.
   */
  watch({ id, projectId, engineeringId, supervisorName, supervisionDate, imageProgress, disclosureContents }: Disclosure): void {
    const data: DisclosurePreview = {
      planId: id,
      checkPersonName: supervisorName,
      checkTime: supervisionDate,
      data: { projectId, engineeringId },
      graphicProgress: { key: imageProgress },
      content: disclosureContents,
    };
    void openPage(this.nav, async () => DisclosureRecordPage, { data });
  }

  finishedOn({ supervisionDate }: Disclosure): string | null | undefined {
    return supervisionDate;
  }

  protected openForm(item: Disclosure): void {
    void openPage(this.nav, async () => DisclosureBasePage, { item });
  }

  protected openTasks(): Observable<Disclosure[]> {
    return this.server.getSupervisionDisclosure(this.auth.enterpriseId, '', '', DisclosureStatus.Open).pipe(map(itemsOf));
  }

  /**
   * Hands on the whole paged result, where `openTasks` unpacks just the items: this list is
   * fetched in pieces by `skip` and `limit`.
   */
  protected finishedTasks(skip: number, limit: number): Observable<PagedResultRecord<Disclosure>> {
    return this.server.getSupervisionDisclosure(this.auth.enterpriseId, null, null, DisclosureStatus.Done, null, null, skip, limit);
  }

  protected remove({ id }: Disclosure): Observable<unknown> {
    const { enterpriseId } = this.auth;
    return storedDisclosure(this.api, enterpriseId, id).pipe(
      ifOpen(isDone, () => this.server.deleteSupervisionDisclosure(enterpriseId, id)),
    );
  }

  /** Nobody can open the form of a finished task any more to send a photo that still waits on the device. */
  protected finish(task: Disclosure): Observable<Disclosure> {
    // `concat` turns to the second part only when the first has completed. If sending a photo
    // fails, the error ends the chain and the task stays open.
    return concat(new UploadedPhotos(this.api).sendAll(scenePhotoGroup(task)), this.close(task));
  }

  /** The whole record is sent, so it is read anew: the listed row may be older than the last save. */
  private close({ id }: Disclosure): Observable<Disclosure> {
    const { enterpriseId } = this.auth;
    return storedDisclosure(this.api, enterpriseId, id).pipe(
      switchMap((task) => {
        // A task that was finished meanwhile is given back as stored, with no second patch.
        if (isDone(task)) return of(task);
        // A copy in which only the status differs, so what was saved last goes back unchanged.
        const done = { ...task, status: DisclosureStatus.Done };
        // The caller gets the record that was sent, not the answer of the patch.
        return this.server.patchSupervisionDisclosure(enterpriseId, id, done).pipe(map(() => done));
      }),
    );
  }
}
