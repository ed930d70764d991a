import type { LaterPage } from '@shared/open-page';
import { withRenderer } from '@shared/pdf/with-renderer';

/** Where the record of a check leads. Each page is loaded when it is first opened. */
export const recordPages = {
  documents: async () => (await import('@pages/documents')).DocumentPageListPage,
  pdf: withRenderer(async () => (await import('@pages/documents')).OfficalPreviewPdfPage),
} satisfies Record<string, LaterPage>;
