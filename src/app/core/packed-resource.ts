import { gunzipSync, gzipSync } from 'fflate';
import { PbfReader } from 'pbf';

/** Reads protocol-buffers messages. */
export const PbfAdapter = {
  pbf: (bytes: Uint8Array) => new PbfReader(bytes),
  buffer: (bytes: Uint8Array) => ({ toString: (encoding = 'UTF-8') => new TextDecoder(encoding).decode(bytes) }),
};

export const GzipAdapter = {
  zip: (bytes: Uint8Array): Uint8Array => gzipSync(bytes),
  unzip: (bytes: Uint8Array): Uint8Array => gunzipSync(bytes),
};

/** A protocol-buffers message whose field 1 is an id that nothing needs. */
interface PackedResource {
  /** Field 2: the gzip of the script. */
  script?: Uint8Array;
}

/** The text of a packed script. */
export function unpackScript(bytes: Uint8Array): string {
  const packed = PbfAdapter.pbf(bytes).readFields<PackedResource>((tag, message, reader) => {
    if (tag === 2) message.script = reader.readBytes();
  }, {});
  if (!packed.script) throw new Error('The packed resource holds no script');
  return PbfAdapter.buffer(GzipAdapter.unzip(packed.script)).toString('UTF-8');
}

/** Runs a script in the page's global scope, so that what it defines is there for every part of the application. */
export function runScript(text: string): Promise<void> {
  return new Promise((resolve, reject) => {
    const address = URL.createObjectURL(new Blob([text], { type: 'text/javascript' }));
    const script = document.createElement('script');
    const fail = (event: ErrorEvent) => {
      if (event.filename === address) thrown = event.error ?? new Error(event.message);
    };
    let thrown: unknown;
    const end = (error?: unknown) => {
      window.removeEventListener('error', fail);
      URL.revokeObjectURL(address);
      script.remove();
      if (error) reject(error);
      else resolve();
    };
    window.addEventListener('error', fail);
    script.onload = () => end(thrown);
    script.onerror = () => end(new Error('The packed script could not be loaded'));
    script.src = address;
    document.head.append(script);
  });
}
