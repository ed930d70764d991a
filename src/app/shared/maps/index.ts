export type { MapLibrary, PathDragging, SheetFeature, SheetLoadEvent } from '../../../map-library';
export { CoordTransform, type LngLat } from './coord-transform';
export { CoordType, CoordUtilsService } from './coord-utils.service';
export { MapService, type SheetMapHandle } from './map.service';
export { type MapView, ProjectMapLayoutDirective } from './project-map-layout.directive';
export type { ProjectMarkerRecord } from './project-marker';
