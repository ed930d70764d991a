import type { MeasureConfig } from '@offline/measure/local-measure';
import type { InitialSelection } from '@pages/measure';

/** What the address asks for: `?camera=true&checkfull=true&regionId=…&libraryId=…`. */
interface HostAddress {
  /** The package's switches, each by its name. */
  config: Partial<MeasureConfig>;
  checkfull: boolean;
  /** The switch that a tap on a point of the drawing turns on. */
  onPoint?: 'forms' | 'checks';
  /** The second batch entry lies over the container. */
  secondEntry: boolean;
  init?: InitialSelection;
  bid?: string;
  drawingId?: string;
}

export function readAddress(): HostAddress {
  const { regionId, libraryId, batchId, bid, drawingId, checkfull, onPoint, entry, ...switches } = Object.fromEntries(
    new URLSearchParams(location.search),
  );
  return {
    config: Object.fromEntries(Object.entries(switches).map(([name, text]) => [name, switchValue(text)])),
    checkfull: checkfull === 'true',
    onPoint: onPoint === 'forms' || onPoint === 'checks' ? onPoint : undefined,
    secondEntry: entry === '2',
    init: regionId ? { regionId, libraryId, batchId } : undefined,
    bid,
    drawingId,
  };
}

function switchValue(text: string): unknown {
  return /^(true|false|\d+)$/.test(text) ? JSON.parse(text) : text;
}

/** Of the local station's sample site. */
const BUILDING = 'QXBUR07000005000000100001';
const [FIRST_STOREY, THIRD_STOREY] = [`${BUILDING}00001`, `${BUILDING}00003`];
const [CLEAR_HEIGHT, DOORS, MASONRY] = ['M0101', 'M0103', 'M0104'];
const masonryOf = (regionId: string) => `map=false&regionId=${regionId}&libraryId=${MASONRY}`;

/** The addresses that are worth a look. */
export const LINKS: readonly [text: string, query: string][] = [
  ['默认设置', ''],
  ['拍照记录', 'camera=true'],
  ['主控项拍照与备注', 'showNoteInTogger=true&formula1TakePhoto=true'],
  ['主控项拍照', 'showCameraInTogger=true'],
  ['四级选择', 'select1=true'],
  ['完整录入', 'checkfull=true'],
  ['直接进入 1层 净高', `regionId=${FIRST_STOREY}&libraryId=${CLEAR_HEIGHT}`],
  ['直接进入 3层 门窗', `regionId=${THIRD_STOREY}&libraryId=${DOORS}`],
  ['验收表单', 'map=true&forms=false&onPoint=forms'],
  ['点位验收批', 'map=true&forms=false&onPoint=checks'],
  ['验收批', `checks=true&${masonryOf(THIRD_STOREY)}`],
  ['验收批与位置', `checks=true&position=true&${masonryOf(THIRD_STOREY)}`],
  ['已有验收批', `checks=true&${masonryOf(`${BUILDING}00002`)}`],
  ['第二种验收批', `entry=2&position=true&${masonryOf(THIRD_STOREY)}`],
];
