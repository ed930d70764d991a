import type { PDFDocumentProxy } from 'pdfjs-dist';

/** The build lays the renderer there with its worker, character tables and fonts. */
const asset = (name: string): string => new URL(`shared/pdf/${name}`, document.baseURI).href;

/** Started ahead for the next PDF. Where it doesn't come up, the renderer finds its own way. */
let spareWorker: Promise<Worker | undefined> | undefined;

/** Lets the renderer and its worker load side by side, while a PDF is still on its way. */
export async function preparePdfRenderer(): Promise<void> {
  spareWorker ??= new Promise<Worker>((ready, failed) => {
    const worker = new Worker(asset('worker.js'), { type: 'module' });
    worker.addEventListener('message', () => ready(worker), { once: true });
    worker.addEventListener('error', failed, { once: true });
  }).catch(() => undefined);
  await loadPdfRenderer();
}

/** The renderer is large: it lies apart from the application and loads when the first PDF is asked for. */
async function loadPdfRenderer(): Promise<typeof import('pdfjs-dist')> {
  const renderer = (await import(/* @vite-ignore */ asset('renderer.js'))) as typeof import('pdfjs-dist');
  renderer.GlobalWorkerOptions.workerSrc = asset('worker.js');
  return renderer;
}

/** Opens a PDF by its address or its bytes. It keeps a worker and its memory until the caller destroys it. */
export async function openPdf(source: string | ArrayBuffer): Promise<PDFDocumentProxy> {
  const renderer = await loadPdfRenderer();
  const spare = spareWorker;
  spareWorker = undefined;
  const port = await spare;
  const opening = renderer.getDocument({
    worker: port && renderer.PDFWorker.create({ port }),
    ...(typeof source === 'string' ? { url: source } : { data: source }),
    cMapUrl: asset('cmaps/'),
    standardFontDataUrl: asset('fonts/'),
    wasmUrl: asset('decoders/'),
    // The content-security policy allows neither compiled nor generated code.
    useWasm: false,
    isEvalSupported: false,
  });
  // The renderer ends only the workers that it has started itself.
  const destroy = opening.destroy.bind(opening);
  opening.destroy = () => destroy().finally(() => port?.terminate());
  try {
    return await opening.promise;
  } catch (error) {
    void opening.destroy();
    throw error;
  }
}
