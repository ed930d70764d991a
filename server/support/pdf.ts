import {
  PDFDocument,
  PDFHexString,
  PDFName,
  type PDFPage,
  PDFString,
  StandardFonts,
  beginText,
  endText,
  moveText,
  rgb,
  setFontAndSize,
  showText,
} from 'pdf-lib';

const FONT = 'Song';
const [WIDTH, HEIGHT] = [595, 842];
const MARGIN = 60;
const TOP = 760;
const SIZE = 12;
const LEADING = 24;
const LATIN = /^[ -~]+$/;

/** A heading and lines under it, on as many pages as they need. A line without Chinese is set in a standard font. */
export async function pdfPage(heading: string, lines: string[]): Promise<Buffer> {
  const document = await PDFDocument.create();
  const chinese = chineseFont(document);
  const latin = document.embedStandardFont(StandardFonts.Helvetica);
  const newPage = () => {
    const added = document.addPage([WIDTH, HEIGHT]);
    added.node.setFontDictionary(PDFName.of(FONT), chinese);
    return added;
  };

  let page = newPage();
  write(page, heading, TOP, 20);
  page.drawLine({ start: { x: MARGIN, y: TOP - 15 }, end: { x: WIDTH - MARGIN, y: TOP - 15 }, color: rgb(0.6, 0.6, 0.6) });
  let y = TOP - 45;
  for (const line of lines.flatMap(wrapped)) {
    if (y < MARGIN) [page, y] = [newPage(), TOP];
    if (LATIN.test(line)) page.drawText(line, { x: MARGIN, y, size: SIZE, font: latin });
    else write(page, line, y, SIZE);
    y -= LEADING;
  }
  return Buffer.from(await document.save());
}

function write(page: PDFPage, text: string, y: number, size: number): void {
  page.pushOperators(beginText(), setFontAndSize(FONT, size), moveText(MARGIN, y), showText(encoded(text)), endText());
}

/** Broken where the line ends or the margin comes; no character is wider than high. */
function wrapped(text: string): string[] {
  return text.match(new RegExp(`.{1,${Math.floor((WIDTH - 2 * MARGIN) / SIZE)}}`, 'gu')) ?? [''];
}

/** Every reader brings this font along, so that the file needs none inside. */
function chineseFont({ context }: PDFDocument) {
  const BaseFont = 'STSong-Light';
  const descriptor = context.obj({
    Type: 'FontDescriptor',
    FontName: BaseFont,
    Flags: 6,
    FontBBox: [-25, -254, 1000, 880],
    ItalicAngle: 0,
    Ascent: 880,
    Descent: -120,
    CapHeight: 880,
    StemV: 93,
  });
  const characters = context.obj({
    Type: 'Font',
    Subtype: 'CIDFontType0',
    BaseFont,
    CIDSystemInfo: { Registry: PDFString.of('Adobe'), Ordering: PDFString.of('GB1'), Supplement: 2 },
    DW: 1000,
    W: [1, 95, 500],
    FontDescriptor: context.register(descriptor),
  });
  return context.register(
    context.obj({ Type: 'Font', Subtype: 'Type0', BaseFont, Encoding: 'UniGB-UCS2-H', DescendantFonts: [context.register(characters)] }),
  );
}

/** Two bytes for each character, the high one first. */
function encoded(text: string): PDFHexString {
  return PDFHexString.of(Buffer.from(text, 'utf16le').swap16().toString('hex'));
}
