import type { Layer, Polyline } from 'leaflet';
import type { DrawingOptions, MapLibrary, SheetFeature } from '@map-library';

/** null for a feature that can't be drawn, so that one bad row never costs the others. */
export function featureLayer(library: MapLibrary, feature: SheetFeature, options?: DrawingOptions): Layer | null {
  try {
    const layer = library.ExGeoJSON.geometryToLayer(feature, options);
    if ('getBounds' in layer && !(layer as Polyline).getBounds().isValid()) throw new Error('The outline has no corners');
    return layer;
  } catch (error) {
    console.warn('A feature of the drawing could not be shown', error);
    return null;
  }
}
