export { CooperativePartnerPage } from './choosers/cooperative-partner.page';
export { ProjectContentPage } from './choosers/project-content.page';
export { ProgramInformationPage } from './engineering/program-information.page';
export { ProjectsListPage } from './projects-list.page';
export { ProgressProjectNewPage } from './site/progress-project-new.page';
