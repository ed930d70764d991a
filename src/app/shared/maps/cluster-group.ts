import type { MarkerClusterGroup } from 'leaflet';
import type { MapLibrary } from '@map-library';

/** Gathers markers that lie close together into one that tells their number. `style` names its look by that number. */
export function clusterGroup(library: MapLibrary, style: (count: number) => string): MarkerClusterGroup {
  return library.markerClusterGroup({
    maxClusterRadius: 40,
    iconCreateFunction: (cluster) => {
      const count = cluster.getChildCount();
      return library.divIcon({
        html: `<div><span>${count}</span></div>`,
        className: `marker-cluster marker-cluster-${style(count)}`,
        iconSize: [30, 30],
      });
    },
  });
}
