/*
 * Holds the form in which an evaluation gets its department, level and date, and sends it to the
 * server. `ngOnInit` makes the working copy and loads the departments, and the handlers then read
 * and write that copy. `gotosubmit` checks what is required, then reads the stored evaluation
 * anew, so that its present status decides whether the save goes out.
 */
import { Component, OnInit, inject, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonNav } from '@ionic/angular/ion-nav';
import { ApiRegistry } from '@api/api-registry';
import { EVALUATION_LEVEL_LABELS, EvaluationLevel, type StandardizationEvaluationRecord } from '@api/records/evaluation.record';
import { AuthService } from '@auth/auth.service';
import { CoreService } from '@core/core.service';
import { dayText } from '@core/values/day-text';
import { toast } from '@core/messages';
import { FORM } from '@shared/forms';
import { openPage } from '@shared/open-page';
import { PAGE } from '@shared/page';
import { PageReads } from '@shared/page-reads';
import { ChoiceButtonsComponent } from '@shared/pickers';
import { EvaluationProjectDetailPage } from '@shared/projects/project-detail.page';
import { BusyMarkComponent } from '@shared/states/busy-mark.component';
import { DepartmentSheetComponent, EngineeringStripComponent, TaskSaver, ifOpen } from '@shared/tasks';
import { type Department, type DepartmentNode, choiceOf, departmentOf, departmentTree } from '@shared/tasks/departments';
import { EvaluationRecordPage } from './evaluation-record.page';
import { isFinished } from './evaluation.rules';
import { storedEvaluation } from './stored-evaluation';

/** The form of an open evaluation. */
@Component({
  selector: 'evaluation-detail-setting',
  imports: [PAGE, BusyMarkComponent, ChoiceButtonsComponent, DepartmentSheetComponent, EngineeringStripComponent, FORM, FormsModule],
  templateUrl: './evaluation-detail-setting.page.html',
  styleUrl: '../../shared/tasks/task-form.scss',
})
export class EvaluationDetailSettingPage implements OnInit {
  private readonly api = inject(ApiRegistry);
  private readonly auth = inject(AuthService);
  private readonly nav = inject(IonNav);
  private readonly reads = new PageReads();
  private readonly departmentSheet = viewChild.required(DepartmentSheetComponent);
  /**
   * The id is given as a function because `saveData` is set in `ngOnInit`, after this field has
   * been created.
   */
  readonly saver = new TaskSaver(() => this.saveData.id);

  item!: StandardizationEvaluationRecord;

  /**
   * The labels come from the table that `levelLabel` reads, so the form and the record sheet name
   * a level alike.
   */
  readonly levels = Object.values(EvaluationLevel).map((value) => ({ value, label: EVALUATION_LEVEL_LABELS[value]! }));
  /** The page's own copy, into which every control writes. */
  saveData!: StandardizationEvaluationRecord;
  teams: DepartmentNode[] = [];

  ngOnInit(): void {
    // The date is cut to its day, and today stands in for one that is missing or can't be read.
    // The copy is shallow: nested objects are still shared with `item`.
    this.saveData = { ...this.item, evaluationDate: dayText(this.item.evaluationDate) || dayText(new Date()) };
    this.reads.read(this.api.enterprises.teams(this.auth.enterpriseId), (teams) => {
      this.teams = departmentTree(teams);
      // The name is refreshed from the loaded tree. A department that isn't found there keeps the
      // name stored with the evaluation.
      const known = departmentOf(choiceOf(this.teams, this.saveData.deptId));
      if (known) this.saveData.deptName = known.name;
    });
  }

  projectDetail(): void {
    void openPage(this.nav, async () => EvaluationProjectDetailPage, { item: this.saveData });
  }

  goDepartment(): void {
    this.departmentSheet().open(this.saveData.deptId);
  }

  setDepartment(department: Department | undefined): void {
    // Clearing the department empties its name too, and `gotosubmit` then refuses to send.
    this.saveData.deptId = department?.id ?? '';
    this.saveData.deptName = department?.name ?? '';
  }

  previewRecord(): void {
    // The preview gets the form as it stands, unsaved changes included, in an object of its own.
    void openPage(this.nav, async () => EvaluationRecordPage, { data: { ...this.saveData } });
  }

  gotosubmit(): void {
    const { saveData } = this;
    if (!saveData.deptName || !saveData.level) return toast('填写完整信息');
    // Passed on as a function, so the request isn't made before `ifOpen` calls it. It carries the
    // whole working copy, not just the changed fields.
    const save = () => this.api.routineSupervision.patchStandardizationEvaluation(CoreService.enterpriseId, saveData.id, saveData);
    this.saver.save(storedEvaluation(this.api, saveData.id).pipe(ifOpen(isFinished, save)));
  }
}
