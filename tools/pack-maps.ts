/** Packs the map library into the one script that the application loads when a map is first opened, and lays the PDF renderer beside it. */
import { build, type Plugin } from 'esbuild';
import { copyFileSync, existsSync, mkdirSync, readdirSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { gzipSync } from 'node:zlib';
import { PbfWriter } from 'pbf';

const ROOT = join(dirname(fileURLToPath(import.meta.url)), '..');
const SOURCE = join(ROOT, 'src/map-library');
const RENDERER = join(ROOT, 'node_modules/pdfjs-dist');
const PACKED = ['public/shared/res.pbf', 'public/assets/res.pbf'].map((path) => join(ROOT, path));

/** The PDF renderer with its worker, a picture decoder, the character tables of Chinese documents, and the standard fonts. */
const RENDERER_FILES = [
  ['legacy/build/pdf.min.mjs', 'renderer.js'],
  ['legacy/build/pdf.worker.min.mjs', 'worker.js'],
  ['wasm/openjpeg_nowasm_fallback.js', 'decoders/openjpeg_nowasm_fallback.js'],
  ...readdirSync(join(RENDERER, 'cmaps'))
    .filter((name) => /^(Adobe-GB1|GB|UniGB)/.test(name))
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

function upToDate(): boolean {
  if (!PACKED.every(existsSync)) return false;
  const made = Math.min(...PACKED.map((path) => statSync(path).mtimeMs));
  const sources = [
    ...readdirSync(SOURCE).map((name) => join(SOURCE, name)),
    join(ROOT, 'src/app/platform/pdf-renderer.ts'),
    join(ROOT, 'package-lock.json'),
    fileURLToPath(import.meta.url),
  ];
  return sources.every((path) => statSync(path).mtimeMs < made);
}

async function pack(): Promise<void> {
  const { outputFiles } = await build({
    entryPoints: [join(SOURCE, 'packed.ts')],
    bundle: true,
    minify: true,
    write: false,
    format: 'iife',
    target: 'es2022',
    legalComments: 'none',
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
}

if (!upToDate()) await pack();
