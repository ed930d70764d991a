import { CoreService } from '@core/core.service';
import { preparePdfRenderer } from '@platform/pdf-renderer';
import type { LaterPage } from '../open-page';

/** For a page that shows a PDF: the renderer takes longer to come up, so it sets out first. If it fails, the page asks again and tells. */
export function withRenderer<Page>(load: LaterPage<Page>): LaterPage<Page> {
  return () => {
    preparePdfRenderer().catch(CoreService.ok);
    return load();
  };
}
