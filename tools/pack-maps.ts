/** Packs the map library into the one script that the application loads when a map is first opened, and lays the PDF renderer beside it. */
import { build, type Plugin } from 'esbuild';
import { copyFileSync, mkdirSync, readFileSync, readdirSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { gzipSync } from 'node:zlib';
import { PbfWriter } from 'pbf';

const ROOT = join(dirname(fileURLToPath(import.meta.url)), '..');
const LIBRARIES = join(ROOT, 'node_modules');
const RENDERER = join(LIBRARIES, 'pdfjs-dist');
const PACKED = ['public/shared/res.pbf', 'public/assets/res.pbf'].map((path) => join(ROOT, path));

/** The PDF renderer with its worker, a picture decoder, the character tables of Chinese documents, the standard fonts, and their licences. */
const RENDERER_FILES = [
  ['LICENSE', 'LICENSE'],
  ['legacy/build/pdf.min.mjs', 'renderer.js'],
  ['legacy/build/pdf.worker.min.mjs', 'worker.js'],
  ...['openjpeg_nowasm_fallback.js', 'LICENSE_OPENJPEG', 'LICENSE_PDFJS_OPENJPEG'].map((name) => [`wasm/${name}`, `decoders/${name}`]),
  ...readdirSync(join(RENDERER, 'cmaps'))
    .filter((name) => /^(Adobe-GB1|GB|UniGB|LICENSE)/.test(name))
    .map((name) => [`cmaps/${name}`, `cmaps/${name}`]),
  ...readdirSync(join(RENDERER, 'standard_fonts')).map((name) => [`standard_fonts/${name}`, `fonts/${name}`]),
];

/** Brings a stylesheet, with all that it imports, into the script as text. */
const stylesAsText: Plugin = {
  name: 'styles-as-text',
  setup({ onLoad }) {
    onLoad({ filter: /\.css$/ }, async ({ path }) => {
      // The pictures belong to controls that no map of the application shows.
      const { outputFiles } = await build({
        entryPoints: [path],
        bundle: true,
        minify: true,
        write: false,
        loader: { '.png': 'empty', '.svg': 'empty' },
      });
      return { contents: outputFiles[0].text, loader: 'text' };
    });
  },
};

/** What the makers of the map's libraries want to stay with them. The drawing tools say it only at the head of their source. */
const notices = [
  ...['leaflet/LICENSE', 'leaflet.markercluster/MIT-LICENCE.txt'].map((path) => readFileSync(join(LIBRARIES, path), 'utf8')),
  readFileSync(join(LIBRARIES, 'leaflet-draw/dist/leaflet.draw-src.js'), 'utf8').split(/\/\*|\*\//)[1],
];

const { outputFiles } = await build({
  entryPoints: [join(ROOT, 'src/map-library/packed.ts')],
  bundle: true,
  minify: true,
  write: false,
  format: 'iife',
  target: 'es2022',
  legalComments: 'none',
  banner: { js: `/*\n${notices.join('\n')}*/` },
  plugins: [stylesAsText],
});
const message = new PbfWriter();
message.writeVarintField(1, 1);
message.writeBytesField(2, gzipSync(outputFiles[0].contents));
const packed = message.finish();
for (const [from, to] of RENDERER_FILES) {
  const target = join(ROOT, 'public/shared/pdf', to);
  mkdirSync(dirname(target), { recursive: true });
  copyFileSync(join(RENDERER, from), target);
}
for (const path of PACKED) {
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, packed);
}
console.log(`Map library: ${(outputFiles[0].contents.length / 1024).toFixed(0)} KB, packed ${(packed.length / 1024).toFixed(0)} KB`);
