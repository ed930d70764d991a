export { DailySuperviseReportPage } from './records/daily-supervise-report.page';
export { SecurityCheckPage } from './statistics/security-check.page';
export { SupervisionLawEnforcementPage } from './statistics/supervision-law-enforcement.page';
export { SupervisionStatsPage } from './statistics/supervision-stats.page';
