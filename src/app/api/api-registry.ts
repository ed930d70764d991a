/*
 * Gathers the API clients and the upload client in one root singleton, so that a caller reaches
 * them by property, as in `api.files.get(id)`. It holds no state and no logic of its own: creating
 * it resolves every field through `inject`, and a call then goes straight to the client. The
 * property names are the interface that callers depend on.
 */
import { Injectable, inject } from '@angular/core';
import { BatchsApi } from './clients/batchs.api';
import { BusinessPlanApi } from './clients/business-plan.api';
import { BusinessProblemApi } from './clients/business-problem.api';
import { BusinessPunishApi } from './clients/business-punish.api';
import { BusinessTransferApi } from './clients/business-transfer.api';
import { BusinessWorkQualityExamApi } from './clients/business-work-quality-exam.api';
import { DailySuperviseApi } from './clients/daily-supervise.api';
import { DrawingsApi } from './clients/drawings.api';
import { ElasticSearchApi } from './clients/elastic-search.api';
import { EnterpriseReportApi } from './clients/enterprise-report.api';
import { EnterprisesApi } from './clients/enterprises.api';
import { ExcelApi } from './clients/excel.api';
import { FilesApi } from './clients/files.api';
import { IdentityCardApi } from './clients/identity-card.api';
import { LibrariesApi } from './clients/libraries.api';
import { MiddleDataApi } from './clients/middle-data.api';
import { PermissionApi } from './clients/permission.api';
import { PersonnelConfigApi } from './clients/personnel-config.api';
import { PlansApi } from './clients/plans.api';
import { ProgresApi } from './clients/progres.api';
import { PushApi } from './clients/push.api';
import { QualityApi } from './clients/quality.api';
import { QXCreditApi } from './clients/qx-credit.api';
import { RedirectApi } from './clients/redirect.api';
import { RedisApi } from './clients/redis.api';
import { RegionsApi } from './clients/regions.api';
import { ReportAJApi } from './clients/report-aj.api';
import { ReportsApi } from './clients/reports.api';
import { RigthApi } from './clients/rigth.api';
import { RoutineSupervisionApi } from './clients/routine-supervision.api';
import { SecurityApi } from './clients/security.api';
import { SettingsApi } from './clients/settings.api';
import { StandardPlansApi } from './clients/standard-plans.api';
import { VersionPublishApi } from './clients/version-publish.api';
import { WorkflowApi } from './clients/workflow.api';
import { UploadClient } from './upload.client';

/**
 * All clients of the server under one roof. Whatever the first page loads injects the single client that it needs instead:
 * this registry brings all of them along.
 */
@Injectable({ providedIn: 'root' })
export class ApiRegistry {
  /**
   * `inject` works here because field initialisers run while Angular constructs the registry.
   * `BatchsApi` is provided in root, so injecting it directly gives the same instance as this
   * field.
   */
  readonly batchs = inject(BatchsApi);
  /**
   * Its paths lie below the enterprise prefix, so an enterprise id comes first in calls such as
   * `copyPlan('E', 'P', 'A,B')`.
   */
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
  /**
   * Works on /api/v2/files, outside the enterprise prefix, so `get` takes the file id alone.
   */
  readonly files = inject(FilesApi);
  readonly identityCard = inject(IdentityCardApi);
  /**
   * The property keeps a capital X after the small q; callers have to write it exactly so.
   */
  readonly qXCredit = inject(QXCreditApi);
  readonly libraries = inject(LibrariesApi);
  readonly middleData = inject(MiddleDataApi);
  readonly permission = inject(PermissionApi);
  readonly personnelConfig = inject(PersonnelConfigApi);
  readonly plans = inject(PlansApi);
  /**
   * Spelled with one s, like its class and its module; a change here has to reach the callers too.
   */
  readonly progres = inject(ProgresApi);
  readonly push = inject(PushApi);
  readonly quality = inject(QualityApi);
  /**
   * Takes the address to relay as one query value, in which ? and & are encoded.
   */
  readonly redirect = inject(RedirectApi);
  readonly redis = inject(RedisApi);
  readonly regions = inject(RegionsApi);
  readonly reportAJ = inject(ReportAJApi);
  readonly reports = inject(ReportsApi);
  /**
   * The spelling matches the class `RigthApi`, and callers use it as it stands.
   */
  readonly rigth = inject(RigthApi);
  readonly routineSupervision = inject(RoutineSupervisionApi);
  /**
   * Its `token` call sends a form instead of JSON.
   */
  readonly security = inject(SecurityApi);
  readonly settings = inject(SettingsApi);
  readonly standardPlans = inject(StandardPlansApi);
  readonly versionPublish = inject(VersionPublishApi);
  readonly workflow = inject(WorkflowApi);
  /**
   * Comes from beside this module and not from the clients folder.
   */
  readonly upload = inject(UploadClient);
}
