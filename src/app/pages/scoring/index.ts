export { InspectionScorePage } from './inspection-score.page';
