import type { PDFDocumentProxy } from 'pdfjs-dist';

/** The build lays the renderer there with its worker, character tables and fonts. */
const asset = (name: string): string => new URL(`shared/pdf/${name}`, document.baseURI).href;

/** The renderer is large: it lies apart from the application and loads when the first PDF is asked for. */
export async function loadPdfRenderer(): Promise<typeof import('pdfjs-dist')> {
  const renderer = (await import(/* @vite-ignore */ asset('renderer.js'))) as typeof import('pdfjs-dist');
  renderer.GlobalWorkerOptions.workerSrc = asset('worker.js');
  return renderer;
}

/** Opens a PDF by its address or its bytes. It keeps a worker and its memory until the caller destroys it. */
export async function openPdf(source: string | ArrayBuffer): Promise<PDFDocumentProxy> {
  const opening = (await loadPdfRenderer()).getDocument({
    ...(typeof source === 'string' ? { url: source } : { data: source }),
    cMapUrl: asset('cmaps/'),
    standardFontDataUrl: asset('fonts/'),
    wasmUrl: asset('decoders/'),
    // The content-security policy allows neither compiled nor generated code.
    useWasm: false,
    isEvalSupported: false,
  });
  try {
    return await opening.promise;
  } catch (error) {
    void opening.destroy();
    throw error;
  }
}
