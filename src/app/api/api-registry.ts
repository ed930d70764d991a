import { Injectable, inject } from '@angular/core';
import { BatchsApi } from './batchs.api';
import { BusinessPlanApi } from './business-plan.api';
import { BusinessProblemApi } from './business-problem.api';
import { BusinessPunishApi } from './business-punish.api';
import { BusinessTransferApi } from './business-transfer.api';
import { BusinessWorkQualityExamApi } from './business-work-quality-exam.api';
import { DailySuperviseApi } from './daily-supervise.api';
import { DrawingsApi } from './drawings.api';
import { ElasticSearchApi } from './elastic-search.api';
import { EnterpriseReportApi } from './enterprise-report.api';
import { EnterprisesApi } from './enterprises.api';
import { ExcelApi } from './excel.api';
import { FilesApi } from './files.api';
import { IdentityCardApi } from './identity-card.api';
import { LibrariesApi } from './libraries.api';
import { MiddleDataApi } from './middle-data.api';
import { PermissionApi } from './permission.api';
import { PersonnelConfigApi } from './personnel-config.api';
import { PlansApi } from './plans.api';
import { ProgresApi } from './progres.api';
import { PushApi } from './push.api';
import { QualityApi } from './quality.api';
import { QXCreditApi } from './qx-credit.api';
import { RedirectApi } from './redirect.api';
import { RedisApi } from './redis.api';
import { RegionsApi } from './regions.api';
import { ReportAJApi } from './report-aj.api';
import { ReportsApi } from './reports.api';
import { RigthApi } from './rigth.api';
import { RoutineSupervisionApi } from './routine-supervision.api';
import { SecurityApi } from './security.api';
import { SettingsApi } from './settings.api';
import { StandardPlansApi } from './standard-plans.api';
import { UploadClient } from './upload.client';
import { VersionPublishApi } from './version-publish.api';
import { WorkflowApi } from './workflow.api';

/**
 * All clients of the server under one roof. Whatever the first page loads injects the single client that it needs instead:
 * this registry brings all of them along.
 */
@Injectable({ providedIn: 'root' })
export class ApiRegistry {
  readonly batchs = inject(BatchsApi);
  readonly businessPlan = inject(BusinessPlanApi);
  readonly businessProblem = inject(BusinessProblemApi);
  readonly businessPunish = inject(BusinessPunishApi);
  readonly businessTransfer = inject(BusinessTransferApi);
  readonly businessWorkQualityExam = inject(BusinessWorkQualityExamApi);
  readonly dailySupervise = inject(DailySuperviseApi);
  readonly drawings = inject(DrawingsApi);
  readonly elasticSearch = inject(ElasticSearchApi);
  readonly enterpriseReport = inject(EnterpriseReportApi);
  readonly enterprises = inject(EnterprisesApi);
  readonly excel = inject(ExcelApi);
  readonly files = inject(FilesApi);
  readonly identityCard = inject(IdentityCardApi);
  readonly qXCredit = inject(QXCreditApi);
  readonly libraries = inject(LibrariesApi);
  readonly middleData = inject(MiddleDataApi);
  readonly permission = inject(PermissionApi);
  readonly personnelConfig = inject(PersonnelConfigApi);
  readonly plans = inject(PlansApi);
  readonly progres = inject(ProgresApi);
  readonly push = inject(PushApi);
  readonly quality = inject(QualityApi);
  readonly redirect = inject(RedirectApi);
  readonly redis = inject(RedisApi);
  readonly regions = inject(RegionsApi);
  readonly reportAJ = inject(ReportAJApi);
  readonly reports = inject(ReportsApi);
  readonly rigth = inject(RigthApi);
  readonly routineSupervision = inject(RoutineSupervisionApi);
  readonly security = inject(SecurityApi);
  readonly settings = inject(SettingsApi);
  readonly standardPlans = inject(StandardPlansApi);
  readonly versionPublish = inject(VersionPublishApi);
  readonly workflow = inject(WorkflowApi);
  readonly upload = inject(UploadClient);
}
