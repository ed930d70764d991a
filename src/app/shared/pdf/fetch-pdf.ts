import type { PDFDocumentProxy } from 'pdfjs-dist';
import { FileTransfer } from '@platform/file-transfer';
import { preparePdfRenderer, openPdf } from '@platform/pdf-renderer';

/** Opens the PDF at an address, which is asked without the token. Unlike the renderer's own download, this one ends when the line is dead. */
export async function fetchPdf(address: string): Promise<PDFDocumentProxy> {
  const [content] = await Promise.all([FileTransfer.download(address, {}), preparePdfRenderer()]);
  return openPdf(await content.arrayBuffer());
}
