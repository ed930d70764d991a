export type { MapLibrary, PathDragging, SheetFeature, SheetLoadEvent } from '../../../map-library';
export { MapService, type SheetMapHandle } from './map.service';
