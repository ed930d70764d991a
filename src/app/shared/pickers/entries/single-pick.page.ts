import { Component, DestroyRef, OnInit, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { addIcons } from 'ionicons';
import { checkmark } from 'ionicons/icons';
import { EMPTY, Subject, catchError, debounceTime, distinctUntilChanged, filter, switchMap } from 'rxjs';
import { EnterprisesApi } from '@api/clients/enterprises.api';
import { AuthService } from '@auth/auth.service';
import { sameId } from '@core/values/same-id';
import { PAGE } from '../../page';
import { Questions } from '../../questions';
import { PinyinFilterPipe, SearchBarComponent } from '../../search';
import { TapOnceDirective } from '../../taps/tap-once.directive';
import { ModalFrameComponent } from '../modal-frame.component';
import { askForNewEntry } from './new-entry';
import { PickerPage } from '../picker-page';

addIcons({ checkmark });

export interface PickEntry {
  key?: string | number | null;
  value?: string | null;
  /** The text that the search looks in. */
  name?: string | null;
  /** Units. */
  orgCode?: string | null;
  creditCode?: string | null;
  /** Persons. */
  identityCard?: string | null;
  enterpriseName?: string | null;
}

/** What the user typed instead of choosing an entry. */
interface TypedEntry {
  name: string;
  id: 'qt';
}

/** A certificate under which a person takes part. */
interface Qualification {
  certId: string;
  certCode: string;
  personTypeName: string;
}

const UNITS = 1;

/** Chooses one entry of a list: a tap closes the page with the entry. */
@Component({
  selector: 'visualize-progress',
  imports: [PAGE, ModalFrameComponent, PinyinFilterPipe, SearchBarComponent, TapOnceDirective],
  templateUrl: './single-pick.page.html',
  styleUrl: './single-pick.page.scss',
})
export class SinglePickPage<Entry extends PickEntry = PickEntry> extends PickerPage<Entry | TypedEntry> implements OnInit {
  private readonly questions = inject(Questions);
  private readonly enterprises = inject(EnterprisesApi);
  private readonly auth = inject(AuthService);
  private readonly destroyed = inject(DestroyRef);
  private readonly bar = viewChild(SearchBarComponent);

  title = '';
  data: Entry[] = [];
  /** The key of the present choice. */
  sel?: string | number | null;
  search = false;
  /** 1 shows the details of units, 2 those of persons; both offer 新增. */
  unityType?: number | null;

  selectedItem: Partial<Entry> = {};
  searchWord = '';
  /** The list comes from a search on the server; `oldData` is the list to go back to. */
  isOther = false;
  oldData: Entry[] = [];
  private readonly asked = new Subject<string>();

  /** The certificates of the present choice, over the list while `show` is set. */
  show = false;
  qualification: Qualification[] = [];
  qualificationItem?: Qualification;

  ngOnInit(): void {
    this.selectedItem = { key: this.sel } as Partial<Entry>;
    this.asked
      .pipe(
        debounceTime(1000),
        distinctUntilChanged(),
        filter((text) => text !== ''),
        switchMap(() => this.askServer().pipe(catchError(() => EMPTY))),
        takeUntilDestroyed(this.destroyed),
      )
      .subscribe(({ items }) => {
        if (this.isOther) this.data = items.map((record) => ({ ...record, value: record.name, key: record.id }) as PickEntry as Entry);
      });
  }

  isCurrent({ key }: Entry): boolean {
    return (key ?? null) !== null && sameId(key, this.selectedItem.key);
  }

  select(entry: Entry): void {
    this.selectedItem = entry;
    this.finish(entry);
  }

  newData(): Promise<void> {
    return askForNewEntry(this.questions, this.title, (name) => this.finish({ name, id: 'qt' }));
  }

  outs(text: string): void {
    this.searchWord = text;
    if (this.isOther) this.asked.next(text);
  }

  /** Leaves the search on the server. */
  back(): void {
    this.isOther = false;
    this.data = this.oldData;
    this.title = this.unityType === UNITS ? '责任单位' : '责任人员';
    const bar = this.bar();
    if (bar) bar.search = null;
    this.searchWord = '';
  }

  sure(): void {
    if (!this.qualificationItem) return;
    const { personTypeName: certName, certCode } = this.qualificationItem;
    this.finish(Object.assign(this.selectedItem as Entry, { certName, certCode }));
  }

  private askServer() {
    const enterprise = this.auth.enterpriseId;
    return this.unityType === UNITS
      ? this.enterprises.enterpriseQueryAllV2(enterprise, this.searchWord)
      : this.enterprises.memberQueryAll(enterprise, null, this.searchWord);
  }
}
