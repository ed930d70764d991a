import type { LaterPage } from '@shared/open-page';

/** Where the record of a check leads. Each page is loaded when it is first opened; null stands for one that is still to come. */
export const recordPages: { documents: LaterPage; pdf: LaterPage } = {
  /** `DocumentPageListPage`, with {engineeringData, documents, done} */
  documents: async () => null,
  /** `OfficalPreviewPdfPage`, with {id, type, isOpinion} */
  pdf: async () => null,
};
