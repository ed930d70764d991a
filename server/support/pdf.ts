import { PDFDocument, PDFHexString, PDFName, PDFString, beginText, endText, moveText, rgb, setFontAndSize, showText } from 'pdf-lib';

const FONT = 'Song';
const MARGIN = 60;
const TOP = 760;

/** One page with a heading and lines under it. */
export async function pdfPage(heading: string, lines: string[]): Promise<Buffer> {
  const document = await PDFDocument.create();
  const page = document.addPage([595, 842]);
  page.node.setFontDictionary(PDFName.of(FONT), chineseFont(document));
  const write = (text: string, y: number, size: number) =>
    page.pushOperators(beginText(), setFontAndSize(FONT, size), moveText(MARGIN, y), showText(encoded(text)), endText());
  write(heading, TOP, 20);
  page.drawLine({ start: { x: MARGIN, y: TOP - 15 }, end: { x: 595 - MARGIN, y: TOP - 15 }, color: rgb(0.6, 0.6, 0.6) });
  for (const [index, line] of lines.entries()) write(line, TOP - 45 - index * 24, 12);
  return Buffer.from(await document.save());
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
