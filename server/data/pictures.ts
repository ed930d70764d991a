import { readFileSync } from 'node:fs';
import { Picture } from '../support/picture';

/** The sheet on which drawings lie is this wide and high; the longer side of a picture fills it. */
const SHEET = 255;
const PLAN = { width: 1200, height: 900 };

/** In pixels of a picture. */
type Area = [left: number, top: number, width: number, height: number];

/** The buildings on an operation picture, in the order of the engineerings. */
const PLOTS: Area[] = [
  [160, 140, 380, 200],
  [680, 140, 320, 220],
  [240, 520, 560, 220],
];

/** The two flats on the plan of a storey. */
const FLATS: Area[] = [
  [100, 100, 500, 700],
  [600, 100, 500, 700],
];

/** A building site in daylight; each number gives another one. */
export function sitePhoto(number: number): Buffer {
  const storeys = 3 + (number % 4);
  const picture = new Picture(480, 360, 0x9cc7e8).rect(0, 270, 480, 90, 0xb9a27c);
  picture.rect(60, 270 - storeys * 45, 230, storeys * 45, [0xc9c4ba, 0xd8b48a, 0xb8c2c9][number % 3]);
  for (let storey = 0; storey < storeys; storey++) {
    for (let window = 0; window < 5; window++) picture.rect(76 + window * 43, 236 - storey * 45, 24, 22, 0x4b5d6b);
    picture.rect(60, 270 - storey * 45 - 3, 230, 3, 0x8a8478);
  }
  return picture
    .rect(372, 50, 8, 220, 0xe8b021)
    .rect(220, 58, 230, 6, 0xe8b021)
    .line([250 + (number % 5) * 20, 64], [250 + (number % 5) * 20, 120], 2, 0x444444)
    .rect(0, 316, 480, 10, 0xe4572e)
    .toPng();
}

/** The operation picture of a project: the site from above. */
export function sitePlan(): Buffer {
  const picture = new Picture(PLAN.width, PLAN.height, 0xf3f6f2).frame(40, 40, PLAN.width - 80, PLAN.height - 80, 6, 0x7a8b7a);
  picture.rect(46, 410, PLAN.width - 92, 60, 0xd9d9d9).rect(580, 46, 60, PLAN.height - 92, 0xd9d9d9);
  for (const plot of PLOTS) picture.rect(...plot, 0xdfe7f2).frame(...plot, 4, 0x4a6fa5);
  return picture.toPng();
}

/** The outline of a building on the operation picture, as it lies on the sheet. */
export function plotOutline(index: number): [number, number][] {
  return outline(PLOTS[index]);
}

/** The plan of a storey: two flats of four rooms each. */
export function floorPlan(): Buffer {
  const picture = new Picture(PLAN.width, PLAN.height, 0xffffff);
  for (const [left, top, width, height] of FLATS) {
    picture.rect(left, top, width, height, 0xf6f2ea).frame(left, top, width, height, 10, 0x4b5563);
    picture.rect(left, top + 300, width, 6, 0x6b7785).rect(left + 280, top, 6, height, 0x6b7785);
    for (const door of [190, 320]) picture.rect(left + door, top + 300, 60, 6, 0xf6f2ea);
    for (const edge of [top, top + height - 10]) picture.rect(left + 70, edge, 140, 10, 0x9cc7e8);
  }
  return picture.toPng();
}

/** The outline of a flat on the plan of a storey, or that of the whole storey. */
export function floorOutline(flat?: number): [number, number][] {
  return outline(flat === undefined ? [60, 60, PLAN.width - 120, PLAN.height - 120] : FLATS[flat]);
}

function outline([left, top, width, height]: Area): [number, number][] {
  return [
    onSheet(left, top),
    onSheet(left + width, top),
    onSheet(left + width, top + height),
    onSheet(left, top + height),
    onSheet(left, top),
  ];
}

/** A pixel of a plan as longitude and latitude of the sheet. */
export function onSheet(x: number, y: number): [number, number] {
  const scale = SHEET / Math.max(PLAN.width, PLAN.height);
  return [x * scale, -y * scale];
}

export function streetTile(): Buffer {
  return new Picture(256, 256, 0xf4f1ea)
    .rect(0, 120, 256, 10, 0xffffff)
    .rect(120, 0, 10, 256, 0xffffff)
    .rect(20, 20, 70, 60, 0xe3eadb)
    .toPng();
}

export function siteVideo(): Buffer {
  return readFileSync(new URL('camera.webm', import.meta.url));
}
