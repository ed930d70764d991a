import type { MeasureConfig } from '@offline/measure/local-measure';
import type { InitialSelection } from '@pages/measure';

/** What the address asks for: `?camera=true&checkfull=true&regionId=…&libraryId=…`. */
export interface HostAddress {
  /** The package's switches, each by its name. */
  config: Partial<MeasureConfig>;
  checkfull: boolean;
  init?: InitialSelection;
  bid?: string;
  drawingId?: string;
}

export function readAddress(): HostAddress {
  const { regionId, libraryId, bid, drawingId, checkfull, ...switches } = Object.fromEntries(new URLSearchParams(location.search));
  return {
    config: Object.fromEntries(Object.entries(switches).map(([name, text]) => [name, switchValue(text)])),
    checkfull: checkfull === 'true',
    init: regionId ? { regionId, libraryId } : undefined,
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
const [CLEAR_HEIGHT, DOORS] = ['M0101', 'M0103'];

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
];
