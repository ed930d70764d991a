import type { DrawingMarkerRecord } from './map-group-v2.component';

/** A camera or a video point of an operation picture; all else on it is an outline. */
export const isSitePoint = ({ geoData }: DrawingMarkerRecord): boolean => geoData?.geometry?.type === 'Point';

export const isVideoPoint = ({ geometry }: DrawingMarkerRecord): boolean => !!geometry?.includes('video');

/** Gives a camera or a video point its picture, before it is drawn. */
export function giveSiteIcon(marker: DrawingMarkerRecord): void {
  if (!isSitePoint(marker)) return;
  const iconUrl = `shared/images/${isVideoPoint(marker) ? 'video' : 'camera'}.png`;
  marker.geoData!.options = { icon: { iconUrl, iconSize: [30, 30], iconAnchor: [15, 15] } };
}
