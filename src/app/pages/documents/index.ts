export { DocumentPageListPage } from './issued/document-page-list.page';
export { LawDocumentComponent } from './issued/law-document.component';
export { DocumentPdfPage } from './pdf/document-pdf.page';
export { OfficalPreviewPdfPage } from './pdf/offical-preview-pdf.page';
