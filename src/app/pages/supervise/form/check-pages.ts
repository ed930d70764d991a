import type { LaterPage } from '@shared/open-page';
import { photoCode } from '@shared/photos';
import { approvalPages } from '../approval/approval';

/**
 * Where the form of a check leads, beyond its own choosers. Every page gets the package as `local` and the plan as `plan`, and
 * is loaded when it is first opened.
 */
export const checkPages = {
  /** Takes the plan as `item`. */
  engineering: async () => (await import('@shared/projects/project-detail.page')).ProjectDetailPage,
  problems: async () => (await import('@pages/problems/pages')).ProblemAddPage,
  /** With `auto` it begins with the camera. */
  problem: async () => (await import('@pages/problems/pages')).ProblemDetailPage,
  photos: async () => (await import('../scene/scene-port-v2.page')).ScenePortV2Page,
  hazards: async () => (await import('@pages/equipment')).DangerLibraryListPage,
  equipment: async () => (await import('@pages/equipment')).DeviceUseListPage,
  /** Also takes the day of the check as `checkDate`. */
  documents: async () => (await import('@pages/documents/pages')).OfficalAddPage,
} satisfies Record<string, LaterPage>;

/** All that a check fetches late, for whoever is about to go on site. */
export const checkCode = [
  ...Object.values(checkPages),
  // The picker of problems.
  () => import('@pages/problems'),
  // What a search by initials knows of the characters.
  () => import('@shared/search/usual-initials'),
  () => import('@shared/search/several-initials'),
  ...photoCode,
  ...Object.values(approvalPages),
];
