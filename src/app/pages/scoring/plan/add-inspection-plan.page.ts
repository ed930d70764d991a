/*
 * Serves two purposes with one page: a form that creates an inspection plan on the server, and a
 * sheet with the details of an existing one. `type` decides which, and must be set before
 * `ngOnInit`, together with `list` for a new plan or `item` for details. The dictionary is loaded
 * for both; the form also asks for the user's team, the sheet for the plan. These answers arrive
 * in no fixed order, so each has an empty or built-in value to start from. Creation runs from the
 * check for missing fields through the question to the request.
 */
import { Component, OnInit, inject } from '@angular/core';
import { IonNav } from '@ionic/angular/ion-nav';
import { Subscription, defer, filter, tap } from 'rxjs';
import { ApiRegistry } from '@api/api-registry';
import { type DataDictionaryRecord, DictionaryType } from '@api/records/dictionary.record';
import type { InspectionPlanRecord, InspectorRecord } from '@api/records/inspection.record';
import type { ProjectCompanyRecord } from '@api/records/project.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { toast } from '@core/messages';
import { regionEnterpriseId } from '@core/values/region-enterprise';
import { dictionaryEntries } from '@offline/data-dictionary';
import { FORM } from '@shared/forms';
import { OneAtATime } from '@shared/taps/one-at-a-time';
import { whileInFront } from '@shared/taps/while-in-front';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { PageReads } from '@shared/page-reads';
import { type MemberEntry, PeopleChooser, defaultParticipants, teamNodes } from '@shared/people';
import { Pickers } from '@shared/pickers';
import { Questions } from '@shared/questions';
import { type SheetRow, SheetRowsComponent } from '@shared/sheets';
import { TaskSaver } from '@shared/tasks';
import { beginPlan, begunPlan, forgetPlans, isBegun } from '@shared/tasks/begun-plans';
import { StackedPage } from '@shared/stacked-page';
import { inspectorNames } from '../inspection.rules';
import { EngineeringPickerPage } from './choosers/engineering-picker.page';
import { KeyValueChooserPage, ListKind } from './choosers/key-value-chooser.page';
import type { KeyValue } from './choosers/key-value-rows.component';
import { isRegistered, planDetails } from './plan-details';
import { CATEGORIES, PlanForm } from './plan-form';

const { ImageProgress, EngineeringStatus, DelegateType, Street, EngineeringType } = DictionaryType;
/**
 * The kinds are bit flags, so joined with | they fit in one number and one request brings all five
 * lists.
 */
const LISTS = ImageProgress | EngineeringStatus | DelegateType | Street | EngineeringType;

/**
 * `inspector` and `member` undo each other: the chooser calls the person's key `id`, the plan
 * calls it `userId`. On the way to the chooser it is made a string.
 */
const inspector = ({ id, ...person }: MemberEntry): InspectorRecord => ({ userId: id, ...person });
const member = ({ userId, ...person }: InspectorRecord): MemberEntry => ({ id: String(userId), ...person });

/** Creates an inspection plan on the server, or shows a finished one. */
@Component({
  selector: 'add-plans',
  imports: [PAGE, FORM, SheetRowsComponent],
  templateUrl: './add-inspection-plan.page.html',
  styleUrl: './add-inspection-plan.page.scss',
})
export class AddInspectionPlanPage implements OnInit {
  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly nav = inject(IonNav);
  private readonly place = new StackedPage();
  private readonly people = inject(PeopleChooser);
  private readonly pickers = inject(Pickers);
  private readonly questions = inject(Questions);
  private readonly reads = new PageReads();
  private readonly region = regionEnterpriseId(this.auth.enterpriseId);
  private readonly taps = new OneAtATime();
  /**
   * Kept apart from `taps`, so the question before creating and the choosers don't count as the
   * same action.
   */
  private readonly asking = new OneAtATime();
  readonly saver = new TaskSaver();

  type?: 'details';
  /** The name of the list that will show a new plan. */
  list!: string;
  /** The row of the plan whose details are shown. */
  item!: InspectionPlanRecord;

  readonly form = new PlanForm();
  readonly kinds = ListKind;
  /** The chooser adds the user's own entries to these two. */
  private readonly dcategory = [...CATEGORIES];
  /**
   * These hold until the dictionary arrives and replaces them, and stay if its request fails.
   */
  private projecttype: KeyValue[] = [
    { key: '1', value: '房屋' },
    { key: '2', value: '市政' },
    { key: '4', value: '其他' },
  ];
  private dictionary: DataDictionaryRecord[] = [];
  private shown: InspectionPlanRecord | null = null;
  private units: ProjectCompanyRecord[] | null = null;
  private askingUnits?: Subscription;
  private askingTeams?: Subscription;

  /**
   * Worked out at each access from the plan, the dictionary and the units, so the sheet fills up
   * as each of them arrives.
   */
  get details(): SheetRow[] {
    return planDetails(this.shown, this.dictionary, this.units);
  }

  get picksEngineering(): boolean {
    return isRegistered(this.form.data);
  }

  ngOnInit(): void {
    this.initBaseDate();
    if (this.type === 'details') this.showPlan();
    else this.teams();
  }

  addcategory(type: ListKind): void {
    const { data } = this.form;
    const isCategory = type === ListKind.Category;
    this.pickers
      .open(KeyValueChooserPage, { data: isCategory ? this.dcategory : this.projecttype, title: '请选择类别', type })
      .subscribe(({ key, value }) => {
        // Each kind fills its own pair of key and text. Picking 市政 with key 2 as a project type
        // sets `extendCode` to '2' and `machNumber` to '市政'; a category leaves both alone.
        Object.assign(data, isCategory ? { isTrdSupervise: key, isTrdSuperviseName: value } : { extendCode: key, machNumber: value });
      });
  }

  addproject(): void {
    this.pickers.open(EngineeringPickerPage, {}).subscribe((engineering) => {
      // The form gets the dictionary as it is at this moment, which is empty if it hasn't arrived.
      // The units follow later, under the id of the engineering just chosen.
      this.form.setEngineering(engineering, this.dictionary);
      this.projectCompany(engineering.id, (units) => this.form.setUnits(units));
    });
  }

  selSupply(): void {
    const choice = this.people.choose('accountNumber', () => this.form.users.map(member));
    this.taps.run(choice).subscribe((people) => {
      // The user's own team, if it is still on its way, must not take the place of these.
      this.askingTeams?.unsubscribe();
      this.form.users = people.map(inspector);
    });
  }

  joinUser(): string {
    return inspectorNames(this.form.users);
  }

  ok(): void {
    // The text names what is still lacking and is shown as it is; the question comes only when
    // there is none.
    const missing = this.form.missing();
    if (missing) return toast(missing);
    this.asking
      .run(defer(() => this.questions.confirm({ message: '是否创建任务', yes: '确定' })))
      .pipe(filter(Boolean))
      .subscribe(() => this.create());
  }

  cancel(): void {
    void this.place.close();
  }

  pdf(): void {
    const file = this.taps.run(this.api.dailySupervise.engineeringCheckTaskFile(this.region, this.item.id, 'pdf').pipe(whileInFront()));
    // Without a file no page opens, since `filter` drops an empty answer.
    this.reads.read(file.pipe(filter(Boolean)), (item) => {
      void openPage(this.nav, async () => (await import('@pages/documents')).DocumentPdfPage, { item });
    });
  }

  private create(): void {
    const { data, engineeringId, users } = this.form;
    const people = users.map(({ userId }) => userId).join();
    // Engineerings of several projects may bear one name.
    const matter = { list: this.list, site: engineeringId ?? data.name ?? '', day: data.checkDate, people };
    // A repeated attempt with the same list, site, day and people gets back the id of the first,
    // so the server can be sent the same plan instead of a second one. The id is also written into
    // the form. Changing the day, for example, makes it a different matter.
    const id = (data.id = begunPlan(matter) ?? data.id);
    // `isBegun` has to be asked before `beginPlan` receives the id, so that it tells of earlier
    // attempts and not of this one.
    const plan = this.form.toPlan(isBegun(id));
    const creation = beginPlan(id, matter, this.api.dailySupervise.postPlan(this.region, false, plan)).pipe(
      tap(() => {
        // The list shows the user's own plans alone. Kept until it has shown this one, the id could go over a second plan that is wanted.
        forgetPlans([plan]);
        toast('保存成功');
      }),
    );
    this.saver.save(creation, '创建失败');
  }

  /** Without the dictionary the texts are typed, or shown as the plan stores them. */
  private initBaseDate(): void {
    this.api.enterprises.dataDictionary(this.auth.enterpriseId, LISTS).subscribe({
      next: (entries) => {
        // An empty answer becomes an empty list, whereas a failure leaves both fields as they
        // were.
        this.dictionary = entries ?? [];
        this.projecttype = dictionaryEntries(this.dictionary, EngineeringType);
      },
      error: CoreService.error(),
    });
  }

  private teams(): void {
    // The subscription is kept so that `selSupply` can end it once people have been chosen by
    // hand.
    this.askingTeams = this.api.enterprises.teams(this.auth.enterpriseId).subscribe({
      next: (teams) => {
        this.form.users = defaultParticipants(teamNodes(teams, 'accountNumber'), this.auth.current(), 'accountNumber').map(inspector);
      },
      error: CoreService.error(),
    });
  }

  private showPlan(): void {
    this.reads.read(this.api.dailySupervise.planById(this.region, this.item.id), (plan) => {
      this.shown = plan;
      // Units are asked for only where the plan belongs to a registered engineering, whose id is
      // read from `projectId`. Otherwise `units` stays null.
      if (isRegistered(plan) && plan?.projectId) this.projectCompany(plan.projectId, (units) => (this.units = units));
    });
  }

  /** Only the engineering that was asked for last counts. */
  private projectCompany(engineeringId: string, take: (units: ProjectCompanyRecord[] | null) => void): void {
    // If engineering A is picked and then B, a slow answer for A would otherwise arrive last and
    // put A's units into B's plan.
    this.askingUnits?.unsubscribe();
    this.askingUnits = this.reads.read(this.api.regions.projectCompanyQuery(this.region, engineeringId), take);
  }
}
