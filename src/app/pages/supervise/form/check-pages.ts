import type { LaterPage } from '@shared/open-page';

/**
 * Where the form of a check leads, beyond its own choosers. Every page gets the package as `local` and the plan as `plan`, and
 * is loaded when it is first opened; null stands for one that is still to come.
 */
export const checkPages = {
  /** Takes the plan as `item`. */
  engineering: async () => (await import('@shared/projects/project-detail.page')).ProjectDetailPage,
  /** `ProblemAddPage` */
  problems: async () => null,
  /** `ProblemDetailPage`: with `auto` it begins with the camera. */
  problem: async () => null,
  photos: async () => (await import('../scene/scene-port-v2.page')).ScenePortV2Page,
  /** `DangerLibraryListPage` */
  hazards: async () => null,
  /** `DeviceUseListPage` */
  equipment: async () => null,
  /** `OfficalAddPage`, which also takes the day of the check as `checkDate`. */
  documents: async () => null,
} satisfies Record<string, LaterPage>;
