import { crc32, deflateSync } from 'node:zlib';

type Point = [x: number, y: number];

const SIGNATURE = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
const TRUE_COLOUR = 2;

/** A small canvas that writes itself as PNG. Colours are 0xRRGGBB. */
export class Picture {
  private readonly pixels: Buffer;

  constructor(
    readonly width: number,
    readonly height: number,
    background: number,
  ) {
    this.pixels = Buffer.alloc(width * height * 3);
    this.rect(0, 0, width, height, background);
  }

  rect(left: number, top: number, width: number, height: number, colour: number): this {
    for (let y = Math.max(0, Math.round(top)); y < Math.min(this.height, top + height); y++) {
      for (let x = Math.max(0, Math.round(left)); x < Math.min(this.width, left + width); x++) {
        this.pixels.writeUIntBE(colour, (y * this.width + x) * 3, 3);
      }
    }
    return this;
  }

  line([x1, y1]: Point, [x2, y2]: Point, thickness: number, colour: number): this {
    const steps = Math.max(Math.abs(x2 - x1), Math.abs(y2 - y1));
    for (let step = 0; step <= steps; step++) {
      const part = step / steps;
      this.rect(x1 + (x2 - x1) * part - thickness / 2, y1 + (y2 - y1) * part - thickness / 2, thickness, thickness, colour);
    }
    return this;
  }

  frame(left: number, top: number, width: number, height: number, thickness: number, colour: number): this {
    return this.rect(left, top, width, thickness, colour)
      .rect(left, top + height - thickness, width, thickness, colour)
      .rect(left, top, thickness, height, colour)
      .rect(left + width - thickness, top, thickness, height, colour);
  }

  toPng(): Buffer {
    const header = Buffer.alloc(13);
    header.writeUInt32BE(this.width, 0);
    header.writeUInt32BE(this.height, 4);
    header.set([8, TRUE_COLOUR, 0, 0, 0], 8);
    const rowLength = this.width * 3;
    const rows = Buffer.alloc((rowLength + 1) * this.height);
    for (let y = 0; y < this.height; y++) this.pixels.copy(rows, y * (rowLength + 1) + 1, y * rowLength, (y + 1) * rowLength);
    return Buffer.concat([SIGNATURE, chunk('IHDR', header), chunk('IDAT', deflateSync(rows)), chunk('IEND', Buffer.alloc(0))]);
  }
}

function chunk(name: string, data: Buffer): Buffer {
  const length = Buffer.alloc(4);
  length.writeUInt32BE(data.length);
  const content = Buffer.concat([Buffer.from(name, 'latin1'), data]);
  const checksum = Buffer.alloc(4);
  checksum.writeUInt32BE(crc32(content));
  return Buffer.concat([length, content, checksum]);
}
