export { PdfFiles, type PdfFile } from './pdf-files';
export { FilePdfPrintComponent, PdfPrintComponent } from './pdf-print.component';
export { PdfSharer } from './pdf-sharer';
